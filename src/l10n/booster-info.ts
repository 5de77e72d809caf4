// Explains at length what a booster does.
import type { Booster } from '../models/booster';
import type { BoosterKind } from '../shared/boosters';
import { appText, type Language } from './catalogues';
import { formatsOf } from './format';
import { numberFormat } from './number-format';
import { sportRulesFor } from './sport';
import type { CompetitionOfSport } from './sport-words';

/**
 * Only these three fields are read, so a caller can pass any object that has them, not just a
 * whole booster.
 */
type DescribedBooster = Pick<Booster, 'type' | 'value' | 'threshold'>;

/** The paragraphs about a booster. `isAnotherToCome`: the first of the season is played, and there will be another. */
export function boosterInfoText(
  booster: DescribedBooster,
  competition: CompetitionOfSport | undefined,
  { language, isAnotherToCome = false }: { language: Language; isAnotherToCome?: boolean },
): string[] {
  const t = appText(language);
  const values = valuesOf(booster, competition, language);
  // This sentence and the next two are shared by the mega and the wildcard, and each gets the name
  // of the booster passed in.
  const forOnePeriod = t('boosterForOnePeriod', values);
  const twicePerSeason = t('boosterTwicePerSeason', values);
  const onlyOnce = t('boosterOnlyOnce', values);
  const mega = [
    t('megaMultiplies', values),
    t('megaForAnybody', values),
    `${forOnePeriod} ${twicePerSeason}`,
    `${onlyOnce} ${t('megaOfNegativePoints', values)}`,
  ];
  // All three lists are built on every call and one is picked by type, so each text must be able
  // to take the values of any booster. The Record type makes the compiler ask for an entry when a
  // kind is added.
  const texts: Record<BoosterKind, string[]> = {
    mega: isAnotherToCome ? [t('megaAlreadyUsed', values), ...mega] : mega,
    turbo: [t('turboMultiplies', values), t('turboBelowLimit', values), t('turboAboveLimit', values)],
    wildcard: [t('wildcardSubstitutions', values), forOnePeriod, twicePerSeason, onlyOnce],
  };
  return texts[booster.type];
}

/** What there is to know while choosing a player to boost. */
export function boosterChoiceText(
  booster: DescribedBooster,
  competition: CompetitionOfSport | undefined,
  language: Language,
): string {
  const t = appText(language);
  const values = valuesOf(booster, competition, language);
  const scores = t('boostedScores', values);
  // A threshold below 1 means there is no price limit. Without this case, a threshold of 0 would
  // give a sentence with the limit "$0.0m".
  return booster.threshold < 1 ? scores : `${scores} ${t('boostedBelowLimit', values)}`;
}

/** The one sentence under the wildcard's picture. */
export const wildcardInfoInShort = (
  booster: DescribedBooster,
  competition: CompetitionOfSport | undefined,
  language: Language,
) => appText(language)('wildcardInShort', valuesOf(booster, competition, language));

function valuesOf(
  { type, value, threshold }: DescribedBooster,
  competition: CompetitionOfSport | undefined,
  language: Language,
) {
  const sport = sportRulesFor(language, competition);
  const { formatNoun } = formatsOf(language);
  // The threshold is in hundredths of a million and is rounded up to a whole million, yet shown
  // with one decimal: 750 becomes 7.5, then 8, and reads "$8.0m" in English.
  const millions = numberFormat(language, { minimumFractionDigits: 1 }).format(Math.ceil(threshold / 100));
  // One set of values serves all the texts here, though each uses only some of them. `factor` is
  // finished text such as "3x", while `value` stays a number so that the lookup formats it for the
  // language.
  return {
    name: sport.boosterName(type),
    turbo: sport.boosterName('turbo'),
    player: formatNoun(sport.playerWord),
    players: formatNoun(sport.playersWord),
    period: formatNoun(sport.gamePeriodWord),
    factor: `${value}x`,
    limit: `$${millions}m`,
    value,
  };
}
