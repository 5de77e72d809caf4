// A team whose game period has begun: what it has scored, its players in their places, and the events that brought their points.

import { useRosterPeriod } from '../../foundation/roster-period';
import { useScreen } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { useLiveScores } from '../../foundation/use-live-scores';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { RosterPitch } from '../pitch';
import { RosterEventsList, RosterPointsSummary, showPlayerModal } from '../players';
import { currentPicks, teamPicker } from './team-picker';
import styles from './team-view.module.css';

/**
 * Combines two sources: the places come from the picker's current picks, while the points,
 * boosters and events come from the saved team.
 */
export function TeamView() {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const { saved, type, gamePeriodId } = useScreen(teamPicker, ({ task }) => task);
  const { slots } = useScreen(teamPicker, currentPicks);
  // Called before the early return below, as hooks must run in the same order on each render, with
  // or without a saved team.
  useLiveScores(useRosterPeriod().period);
  if (!saved) {
    const period = formatNoun(gamePeriodWord);
    return <EmptyState title={t('noTeamHere', { item: formatNoun(gameKindLabel(t, type)), period })} />;
  }
  // The scores are keyed by player so that they can be laid over the slots, whatever the order of
  // either list. If the saved team has 7 points for a player, the slot that holds him gets 7; an
  // empty slot, or a player who isn't in the saved team, gets undefined rather than 0.
  const scores = new Map(saved.pickedPlayers.map(({ playerId, score }) => [playerId, score]));
  return (
    <div className={styles.view}>
      <div className={styles.summary} data-theme="dark">
        <RosterPointsSummary roster={saved} />
      </div>
      <div className={styles.team} data-theme="dark">
        <RosterPitch
          type={type}
          slots={slots.map((slot) => ({ ...slot, score: slot.player ? scores.get(slot.player.id) : undefined }))}
          turboPlayerId={saved.turboPlayerId}
          megaPlayerId={saved.megaPlayerId}
          onTap={({ player }) => player && void showPlayerModal(player, { kind: type, gamePeriodId })}
        />
      </div>
      <div className={styles.events}>
        <RosterEventsList roster={saved} />
      </div>
    </div>
  );
}
