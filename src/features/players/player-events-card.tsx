// A player's points for a team, with the events behind them.
import { useCompetitionLook } from '../../foundation/season/competition-look';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { ListRow } from '../../ui/kit/list-row';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { TeamChip } from '../../ui/kit/team-image';
import { EventsTable } from './events-table';
import type { PickScore } from './pick-scores';
import styles from './player-events-card.module.css';
import { showPlayerModal } from './show-player-modal';
import type { ShownPlayer } from './shown-player';

/**
 * `lines` has three states: undefined shows the table with placeholders, an empty array shows the
 * text for no events, and anything else shows the events. `usePickScores` gives an empty array to
 * a player without a score.
 */
interface PlayerEventsCardProps extends PickScore {
  /** Null if the cache doesn't have him. */
  player: ShownPlayer | null;
  /** Passed on to the player's panel, which a tap opens. */
  kind: string;
  gamePeriodId: string;
  roster?: ShownRoster;
}

/**
 * `modalOptions` takes all props that aren't named before it, now `kind`, `gamePeriodId` and
 * `roster`, and hands them to `showPlayerModal`. A new prop that is meant for the card alone must
 * be named here, or it goes there too.
 */
export function PlayerEventsCard({ player, score, lines, bonus, ...modalOptions }: PlayerEventsCardProps) {
  const t = useText();
  const { hasBikes } = useCompetitionLook();
  const sport = useSport();
  // The player may be null. The card then has no picture and can't be pressed, as the panel needs
  // a player, but it still shows score and events.
  const position = player?.pitchPosition;
  // Also labels the table of events for screen readers.
  const name = player ? playerName(player) : t('unknown');
  return (
    <article className={styles.card}>
      <ListRow
        title={name}
        subtitle={
          <>
            {position && <PositionBadge>{sport.positionAbbreviation(position)}</PositionBadge>}{' '}
            <TeamChip team={player?.team ?? null} />
          </>
        }
        leading={player && <PlayerImage player={player} hasBikes={hasBikes} width={36} />}
        trailing={<SignedValueText value={score} colored className={styles.score} />}
        onPress={player ? () => void showPlayerModal(player, modalOptions) : undefined}
      />
      <div className={styles.lines}>
        {lines?.length === 0 ? (
          <p className={styles.none}>{t('noEvents')}</p>
        ) : (
          <EventsTable label={name} lines={lines} bonus={bonus} />
        )}
      </div>
    </article>
  );
}
