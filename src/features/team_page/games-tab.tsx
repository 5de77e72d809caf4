// The games that a team or lineup plays in.
import { ListStates } from '../../foundation/season/list-states';
import { usePeriodText } from '../../foundation/season/period-text';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { rosterTypeOf } from '../../shared/games';
import { EmptyState } from '../../ui/kit/states';
import { GameGrid } from '../lobby';
import type { HubPanelProps } from '../team_hub';
import styles from './games-tab.module.css';

/**
 * Both the list and its empty message follow `period`: with one, the grid covers that game period,
 * and without one, the season.
 */
export function RosterGamesGrid({ type, slot, period }: HubPanelProps) {
  const t = useText();
  const periodText = usePeriodText();
  const scope = useSeasonScope();
  // With a period of id 7 the query gets `gamePeriodIds: [7]`. Without a period the field is
  // undefined, so the query names no game period.
  const games = useStore('ownGames', scope && { ...scope, slot, gamePeriodIds: period && [period.id] });
  const empty = <EmptyState title={periodText('noGamesInPeriod', period ?? 'season')} icon="myGames" />;
  return (
    <ListStates
      list={games}
      resetKey={`${type} ${slot} ${period?.id}`}
      loading={<GameGrid label={t('games')} />}
      empty={empty}
      failed={t('gamesNotLoaded')}
      className={styles.games}
    >
      {(rows) => {
        // The store is asked for a slot, not for a type, so this filter is what separates the two.
        // Rows that all belong to the other type end in the same `empty` element as no rows at
        // all.
        const gamesOfType = rows.filter((game) => rosterTypeOf(game) === type); // a team and a lineup can have the same slot
        return gamesOfType.length ? <GameGrid label={t('games')} games={gamesOfType} /> : empty;
      }}
    </ListStates>
  );
}
