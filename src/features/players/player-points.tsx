// What a player has scored in a game period or in the whole season, event by event.
import { ListStates } from '../../foundation/list-states';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState } from '../../ui/kit/states';
import type { ShownPlayer } from './show-player-modal';

interface PlayerPointsProps {
  player: ShownPlayer;
  /** "overall" for the season. */
  gamePeriodId: string;
}

export function PlayerPoints({ player, gamePeriodId }: PlayerPointsProps) {
  const t = useText();
  const scope = useSeasonScope();
  const period = gamePeriodId === OVERALL ? {} : { gamePeriodId };
  const events = useStore('playerEvents', scope && { ...scope, playerId: player.id, ...period });
  return (
    <ListStates list={events} about={gamePeriodId} empty={<EmptyState title={t('noEvents')} />}>
      {(rows) => (
        <dl>
          {rows.map(({ id, name, points, count }) => (
            <KeyValueRow key={id} label={`${name} x${count}`}>
              <SignedValueText value={points * count} colored />
            </KeyValueRow>
          ))}
        </dl>
      )}
    </ListStates>
  );
}
