// The games that a team or lineup plays in.
import { ListStates } from '../../foundation/list-states';
import { useSeasonScope } from '../../foundation/scope';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { rosterTypeOf } from '../../shared/games';
import { EmptyState } from '../../ui/kit/states';
import { GameGrid } from '../lobby';
import type { HubPanelProps } from '../team_hub';
import styles from './games-tab.module.css';

export function RosterGamesGrid({ type, slot, period }: HubPanelProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const scope = useSeasonScope();
  const games = useStore('ownGames', scope && { ...scope, slot, gamePeriodIds: period && [period.id] });
  const none = t('noGamesInPeriod', { period: formatNoun(period ? gamePeriodWord : t('season')) });
  const empty = <EmptyState title={none} icon="myGames" />;
  return (
    <ListStates
      list={games}
      about={`${type} ${slot} ${period?.id}`}
      loading={<GameGrid label={t('games')} />}
      empty={empty}
      failed={t('gamesNotLoaded')}
      className={styles.games}
    >
      {(rows) => {
        const own = rows.filter((game) => rosterTypeOf(game) === type); // teams and lineups share their numbers
        return own.length ? <GameGrid label={t('games')} games={own} /> : empty;
      }}
    </ListStates>
  );
}
