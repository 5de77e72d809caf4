// The tour of the teams: the players, boosters, budget and points of a team.
import type { ReadRow } from '../../data/reads';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { type AppText, type SportRules, useFormat, useText } from '../../l10n';
import { Boost, FullTeam, GrowingBudget, Scoring, WildcardSwaps } from './teams-pictures';
import { TourPager, type TourProps } from './tour-pager';

type Position = ReadRow<'pitchPositions'>;

/** For "5 Drivers and 2 Teams". With more than two positions, only the number of players. */
function playerCounts(positions: readonly Position[], t: AppText, sport: SportRules): string[] {
  // A position with a quantity of 0 or less is neither counted nor named, so quantities of 5, 2
  // and 0 count as two positions.
  const filledPositions = positions.filter(({ quantity }) => quantity > 0);
  if (filledPositions.length > 2) {
    // Quantities of 1, 4, 4 and 2 become a single text for 11 players.
    const count = filledPositions.reduce((sum, { quantity }) => sum + quantity, 0);
    return [t('countWithNoun', { count, singular: sport.playerWord, plural: sport.playersWord })];
  }
  // One text for each position, in the order of the store's rows: 5 and 2 give two texts, which
  // `TeamsTour` joins with `formatNames`. Without positions the result is an empty array.
  return filledPositions.map((position) => {
    const singular = sport.positionLabel(position);
    return t('countWithNoun', { count: position.quantity, singular, plural: sport.positionFilterName(position) });
  });
}

/**
 * Gathers the words of the sport and the numbers of the season first, then builds the pages from
 * them, so that the same tour fits each sport.
 */
export function TeamsTour(props: TourProps) {
  const t = useText();
  const { formatNames, formatNoun } = useFormat();
  const sport = useSport();
  const season = useSeason();
  const positions = useStore('pitchPositions', useSeasonScope()).rows;
  const target = formatNoun(sport.playerWord);
  // Each booster's name is read once and used for both the title and the text of its page, so the
  // two can't differ.
  const turbo = sport.boosterName('turbo');
  const mega = sport.boosterName('mega');
  const wildcard = sport.boosterName('wildcard');
  // The 12 is used while the season is unknown or has no such number. Because of `??`, a season
  // with 0 keeps its 0.
  const count = season?.substitutionsPerGameweekWithWildcard ?? 12;
  // The pages appear in the order of this array: first the team, then the three boosters, the
  // budget and the scoring.
  return (
    <TourPager
      {...props}
      label={t('learnTheBasics')}
      lastLabel={t('startPicking')}
      pages={[
        {
          id: 'team',
          title: t('readyToPlay'),
          text: t('budgetToSelect', { players: formatNames(playerCounts(positions, t, sport)) }),
          picture: <FullTeam />,
        },
        {
          id: 'turbo',
          title: turbo,
          text: t('boosterDescriptionTurboWithTarget', { booster: turbo, target }),
          picture: <Boost kind="turbo" />,
        },
        {
          id: 'mega',
          title: mega,
          text: t('boosterDescriptionMegaWithTarget', { booster: mega, target }),
          picture: <Boost kind="mega" />,
        },
        {
          id: 'wildcard',
          title: wildcard,
          text: t('boosterDescriptionWildcard', { booster: wildcard, count }),
          picture: <WildcardSwaps />,
        },
        { id: 'budget', title: t('budget'), text: t('growYourBudget'), picture: <GrowingBudget /> },
        { id: 'scoring', title: t('scoring'), text: t('playersScorePointsOnEvents'), picture: <Scoring /> },
      ]}
    />
  );
}
