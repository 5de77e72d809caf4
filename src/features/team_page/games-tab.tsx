// The games that a team plays in: leagues with a team, contests with a lineup.
import { ListStates } from '../../foundation/list-states';
import { useSeasonScope } from '../../foundation/scope';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { GameGrid } from '../lobby';
import type { HubPanelProps } from '../team_hub';
import styles from './games-tab.module.css';

export function RosterGamesGrid({ type, slot, period }: HubPanelProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const scope = useSeasonScope();
  const gameType = type === 'team' ? ('league' as const) : ('contest' as const);
  // A lineup is picked for a day, and plays in contests of its whole weekend too.
  const gamePeriodIds = period && [period.id, ...(period.parentId ? [period.parentId] : [])];
  const games = useStore('ownGames', scope && { ...scope, type: gameType, slot, gamePeriodIds });
  const label = t(type === 'team' ? 'leagues' : 'contests');
  const none = t('noGamesInPeriod', { period: formatNoun(period ? gamePeriodWord : t('season')) });
  return (
    <ListStates
      list={games}
      about={`${type} ${slot} ${period?.id}`}
      loading={<GameGrid label={label} />}
      empty={<EmptyState title={none} icon="myGames" />}
      failed={t('gamesNotLoaded')}
      className={styles.games}
    >
      {(rows) => <GameGrid label={label} games={rows} />}
    </ListStates>
  );
}
