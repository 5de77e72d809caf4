// The tabs `GameRules` and `GameScoring`: a few facts, and a link to the full text on the web site.
import type { ReactNode } from 'react';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { type BoosterKind, multipliersIn } from '../../shared/boosters';
import { rosterTypeOf } from '../../shared/games';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { KitButton } from '../../ui/kit/kit-button';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { openHelpPage } from '../team_hub';
import type { PageGame } from './game-actions';
import styles from './game-guide.module.css';

/** Lineups have no substitutions, as they are picked anew for each day. */
export function GameRules({ game }: { game: PageGame }) {
  // The rows on substitutions need both a game played with teams and a season that has the cost
  // enabled. The cost is stored as a positive number and negated for display, so a cost of 4
  // appears as minus 4 points.
  const t = useText();
  const { gamePeriodWord } = useSport();
  const { formatNoun, formatTeamValue } = useFormat();
  const season = useSeason();
  const isPlayedWithTeams = rosterTypeOf(game) === 'team';
  // Undefined until the season is known. The row is then left out, as it is for a budget of 0; the
  // ternary with `null` matters there, because `budget && …` would print the 0.
  const budget = isPlayedWithTeams ? season?.budgetForTeams : season?.budgetForLineups;
  return (
    <Guide game={game} page="gameRules" introduction={t('rulesAbout')}>
      {budget ? <KeyValueRow label={t('budget')}>{formatTeamValue(budget)}</KeyValueRow> : null}
      {isPlayedWithTeams && season?.substitutionCostEnabled && (
        <>
          <KeyValueRow label={t('freeSubstitutions', { period: formatNoun(gamePeriodWord) })}>
            {season.maxFreeSubstitutions}
          </KeyValueRow>
          <KeyValueRow label={t('furtherSubstitution')}>
            <SignedValueText value={-season.substitutionCost} colored unit />
          </KeyValueRow>
        </>
      )}
    </Guide>
  );
}

/**
 * The rows come from `multipliersIn` for the game's roster type, not from the loaded boosters. So
 * the list has its full length from the start, and the values fill in when the store has them.
 */
export function GameScoring({ game }: { game: PageGame }) {
  const t = useText();
  const sport = useSport();
  const scope = useSeasonScope();
  // Without a scope the store gets `undefined` instead of a query, since the hook itself can't be
  // skipped.
  const boosters = useStore('boosters', scope && { ...scope, slot: 1 }).rows; // they are worth the same in every slot
  // Gives the first match, or undefined if that kind isn't loaded. A value of 2 is shown as "2x",
  // while undefined or 0 becomes "-".
  const factorOf = (kind: BoosterKind) => boosters.find(({ type }) => type === kind)?.value;
  return (
    <Guide game={game} page="pointsScoring" introduction={t('playersScorePointsOnEvents')}>
      {multipliersIn(rosterTypeOf(game)).map((kind) => (
        <KeyValueRow
          key={kind}
          label={
            <span className={styles.booster}>
              <BoosterBadge kind={kind} sport={sport} /> {sport.boosterName(kind)}
            </span>
          }
        >
          {factorOf(kind) ? `${factorOf(kind)}x` : '-'}
        </KeyValueRow>
      ))}
    </Guide>
  );
}

/**
 * What `GameRules` and `GameScoring` pass to their common layout.
 */
interface GuideProps {
  game: PageGame;
  /**
   * Serves twice, as the text key of the button's label and as the name of the help page to open.
   * A new value needs both.
   */
  page: 'gameRules' | 'pointsScoring';
  introduction: string;
  /** Facts that are worth knowing without the whole page. */
  children: ReactNode;
}

/**
 * The children are placed in a `dl`, so they have to be rows of a term and its value. Until the
 * competition is known the button has no `onPress`, because the help page is opened with the
 * competition's uuid and the game's roster type.
 */
function Guide({ game, page, introduction, children }: GuideProps) {
  const t = useText();
  const competition = useCompetition();
  return (
    <div className={styles.guide}>
      <p>{introduction}</p>
      <dl className={styles.facts}>{children}</dl>
      <KitButton
        kind="outlined"
        variant="dark"
        icon="website"
        iconPlacement="end"
        label={t(page)}
        onPress={competition && (() => openHelpPage(page, competition.uuid, rosterTypeOf(game)))}
      />
    </div>
  );
}
