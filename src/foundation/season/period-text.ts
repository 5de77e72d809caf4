// `usePeriodText` puts a game period into a sentence: "this raceweek", or "FJO Saturday" if a lineup or a contest is for a single day.
import { useFormat, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { useSport } from './sport';

/** Each sentence, and the one to use for a single day. */
const sentencesForDay = {
  deadlinePassedMessage: 'deadlinePassedForDay',
  noGamesInPeriod: 'noGamesForDay',
  noResultsBeforeFirst: 'noResultsBeforeDay',
  noTeamHere: 'noTeamForDay',
  nothingScoredYet: 'nothingScoredForDay',
  viewOtherTeamsAfterFirstLock: 'viewOtherTeamsAfterDayLocks',
} as const;

type ShownPeriod = Partial<Pick<GamePeriod, 'parentId' | 'name'>>;

/** "FJO Saturday", if the period is a single day. Its short name is that of the weekend. */
export const nameOfDay = (period: ShownPeriod | null | undefined) => (period?.parentId ? period.name : undefined);

export function usePeriodText() {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  return (sentence: keyof typeof sentencesForDay, period: ShownPeriod | 'season' | null | undefined, item = '') => {
    const isSeason = period === 'season';
    const day = isSeason ? undefined : nameOfDay(period);
    if (day) return t(sentencesForDay[sentence], { item, day });
    return t(sentence, { item, period: formatNoun(isSeason ? t('season') : gamePeriodWord) });
  };
}
