// The page of a game: the user's teams in it.
import { useParams } from '../../foundation/navigation';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useSeasonScope } from '../../foundation/scope';
import { useModel } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { RosterCards } from '../team_hub';

export function EnteredGamePage() {
  const t = useText();
  const { gameUid = '' } = useParams();
  const { period } = useRosterPeriod();
  const scope = useSeasonScope();
  const { model: game } = useModel('game', scope && { ...scope, uid: gameUid });
  // A league goes on with the season, a contest stays with its period: a whole weekend's team, or the lineup of a day.
  const played = game?.type === 'contest' ? game.startGamePeriod : undefined;
  const isOfDay = played?.isShortTerm;
  return (
    <PageScaffold title={game?.name ?? t('game')}>
      {game && <RosterCards type={isOfDay ? 'lineup' : 'team'} period={played ?? period} gameId={game.id} />}
    </PageScaffold>
  );
}
