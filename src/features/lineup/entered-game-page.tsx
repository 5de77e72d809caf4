// The page of a game: the user's teams in it.
import { useParams } from '../../foundation/navigation';
import { useSeasonScope } from '../../foundation/scope';
import { useModel } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './rosters-page.module.css';
import { TeamSlots } from './team-slots';

export function EnteredGamePage() {
  const t = useText();
  const { gameUid = '', gameType } = useParams();
  const scope = useSeasonScope();
  const { model: game } = useModel('game', scope && { ...scope, uid: gameUid });
  return (
    <PageScaffold title={game?.name ?? t('game')}>
      <div className={styles.teams}>
        {game && <TeamSlots type={gameType === 'contest' ? 'lineup' : 'team'} gameId={game.id} />}
      </div>
    </PageScaffold>
  );
}
