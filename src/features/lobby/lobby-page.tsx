// The public leagues and contests that a user can still enter.
import { useFormat, useKitText, useText } from '../../l10n';
import { useSeasonScope } from '../../page/scope';
import { type StoreList, useStore } from '../../page/use-store';
import { KitButton } from '../../ui/kit/kit-button';
import { PageScaffold } from '../../ui/shell';
import styles from './lobby-page.module.css';

type Game = StoreList<ReturnType<typeof useStore<'lobbyGames'>>['rows'][number]>['rows'][number];

export function LobbyPage() {
  const t = useText();
  const games = useStore('lobbyGames', useSeasonScope());
  return (
    <PageScaffold title={t('lobby')}>
      <div className={styles.page}>
        <GameList games={games} />
      </div>
    </PageScaffold>
  );
}

function GameList({ games }: { games: StoreList<Game> }) {
  const t = useKitText();
  if (games.status === 'loading') return <p role="status">{t('loading')}</p>;
  if (games.status === 'empty') return <p>{t('nothingToShow')}</p>;
  if (games.status === 'error') {
    return (
      <div role="alert">
        <p>{t('couldNotLoad')}</p>
        <KitButton label={t('tryAgain')} onPress={games.refresh} />
      </div>
    );
  }
  return (
    <ul className={styles.list}>
      {games.rows.map((game) => (
        <GameRow key={game.id} game={game} />
      ))}
    </ul>
  );
}

function GameRow({ game }: { game: Game }) {
  const t = useText();
  const { formatDecimal } = useFormat();
  return (
    <li className={styles.row}>
      <strong>{game.name}</strong>
      <span>{t(game.type === 'contest' ? 'contest' : 'league')}</span>
      <span>{game.startGamePeriod?.name}</span>
      <span>
        {formatDecimal(game.rostersCount)} / {game.rostersLimit === null ? '∞' : formatDecimal(game.rostersLimit)}
      </span>
    </li>
  );
}
