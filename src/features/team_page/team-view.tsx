// A team whose game period has begun: its points, and its players on the pitch; or its results over the season.
import type { ReactNode } from 'react';
import { useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useScreen } from '../../foundation/screen-state';
import { usePeriodText } from '../../foundation/season/period-text';
import { withPeriodPoints } from '../../foundation/season/shown-roster';
import { useLiveScores } from '../../foundation/season/use-live-scores';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { EmptyState } from '../../ui/kit/states';
import { teamPicker } from '../picker';
import { RosterPitch } from '../pitch';
import { RosterPointsSummary, showPlayerModal } from '../players';
import { SeasonResults } from './season-results';
import styles from './team-view.module.css';

/** `sidePanel` is the open tab, in a wide window. */
export function TeamView({ sidePanel }: { sidePanel?: ReactNode }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const periodText = usePeriodText();
  const { saved, type, gamePeriodId } = useScreen(teamPicker, ({ task }) => task);
  // These are the picks as last saved, not those being edited, so the pitch matches the `saved`
  // roster that the points come from.
  const { slots } = useScreen(teamPicker, ({ savedPicks }) => savedPicks);
  const { period, periodId } = useRosterPeriod();
  const isOverall = periodId === OVERALL;
  // Stands above the return for a missing team, since a hook can't be skipped on some renders. For
  // the season as a whole it gets an object with just the `OVERALL` id in place of a game period.
  useLiveScores(isOverall ? { id: OVERALL } : period);
  // Without a saved team there are no points to show, but the side panel is still rendered, so the
  // open tab stays usable.
  if (!saved) {
    return (
      <div className={styles.view}>
        <div className={styles.team}>
          <EmptyState title={periodText('noTeamHere', period, formatNoun(gameKindLabel(t, type)))} />
        </div>
        {sidePanel && <div className={styles.beside}>{sidePanel}</div>}
      </div>
    );
  }
  // The summary, the pitch and the player's modal all take their points from this one roster, so
  // they agree with each other.
  const roster = withPeriodPoints(saved, period);
  // The slots know their players, and the roster knows the scores; the map joins them by id. An
  // entry of 12 with 8 points gives the slot of player 12 a score of 8. A player who isn't in the
  // roster gets undefined, and a slot without a player looks nothing up.
  const scores = new Map(roster.pickedPlayers.map(({ playerId, score }) => [playerId, score]));
  // For the season, the total comes from `slotInfo` and falls back to 0 if that is missing, and
  // the list of periods replaces the pitch.
  return (
    <div className={styles.view}>
      <div className={styles.summary} data-theme="dark">
        {isOverall ? (
          <SeasonPoints points={saved.slotInfo?.overallScore ?? 0} />
        ) : (
          <RosterPointsSummary roster={roster} />
        )}
      </div>
      {isOverall ? (
        <div className={styles.results}>
          <SeasonResults slot={saved.slot} />
        </div>
      ) : (
        <div className={styles.team} data-theme="dark">
          <RosterPitch
            type={type}
            slots={slots.map((slot) => ({
              ...slot,
              hasPoints: true,
              score: slot.player && scores.get(slot.player.id),
            }))}
            boosted={saved}
            onTap={({ player }) => player && void showPlayerModal(player, { kind: type, gamePeriodId, roster })}
          />
        </div>
      )}
      {sidePanel && <div className={styles.beside}>{sidePanel}</div>}
    </div>
  );
}

/**
 * Used only for the season as a whole. `TeamView` has already replaced a missing total, so
 * `points` is a number here.
 */
function SeasonPoints({ points }: { points: number }) {
  const t = useText();
  const { formatPoints } = useFormat();
  return (
    <p className={styles.season}>
      <b>{formatPoints(points)}</b> {t('seasonPoints')}
    </p>
  );
}
