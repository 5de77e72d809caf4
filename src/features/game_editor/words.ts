// Texts of the editor, with the terms of the sport.
import { useSport } from '../../foundation/season/sport';
import { type AppText, type Formats, gameKindAbbreviation, type SportRules, useFormat, useText } from '../../l10n';
import { isInProgress } from '../../shared/game-period-status';
import { nameBounds } from '../../shared/names';
import { formatPeriodNames, shortName } from '../../ui/kit/game-periods';
import type { ChosenRoster, Period } from './draft';
import type { GamePlan, Missing } from './plan';

export interface Words {
  t: AppText;
  format: Formats;
  sport: SportRules;
}

export function useWords(): Words {
  return { t: useText(), format: useFormat(), sport: useSport() };
}

/** What the game is entered with: "Teams" or "Lineups". */
export const entriesWord = ({ type }: GamePlan, { t }: Words) => t(type === 'league' ? 'teams' : 'lineups');

/** "TE1 - Night Riders". */
export const rosterText = ({ slot, name }: ChosenRoster, { type }: GamePlan, { t }: Words) =>
  `${gameKindAbbreviation(t, type === 'league' ? 'team' : 'lineup')}${slot} - ${name}`;

/** "FJO Sunday (04 Jan, Live)": a weekend has several. */
const slateText = (slate: Period, { t, format }: Words) => {
  const { name, startsAt } = slate;
  const notes = [startsAt && format.formatDate('day', startsAt), isInProgress(slate) && t('live')].filter(Boolean);
  return [name, notes.length && `(${notes.join(', ')})`].filter(Boolean).join(' ');
};

/** When the game is played: "From FJO to COS", "HOL, PUS and 3 more", or its slate. */
export function periodsText({ type, isCustom, periods, slate }: GamePlan, words: Words): string {
  const { t, format } = words;
  if (type === 'contest') return slate ? slateText(slate, words) : '-';
  const [first, ...others] = periods;
  const last = others.at(-1);
  if (!first) return '-';
  if (isCustom) return formatPeriodNames(periods, t, format);
  return last ? t('fromTo', { start: shortName(first), end: shortName(last) }) : '-';
}

export function missingText(missing: Missing, { t, sport, format }: Words): string {
  switch (missing) {
    case 'choosePeriods':
    case 'leagueTooLate':
      return t(missing, { periods: format.formatNoun(sport.gamePeriodsWord) });
    case 'nameMinLength':
    case 'nameMaxLength':
      return t(missing, { item: format.formatNoun(t('game')), ...nameBounds });
    default:
      return t(missing);
  }
}
