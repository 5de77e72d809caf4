// The page of a game: the user's teams in it.
import { useParams } from '../../foundation/navigation';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useSeasonScope } from '../../foundation/scope';
import { useModel } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { rosterTypeOf } from '../../shared/games';
import { part } from '../../ui/kit/part';
import { Skeleton } from '../../ui/kit/skeleton';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { RosterCards } from '../team_hub';

const GameEntryCard = part(async () => (await import('../game_entry')).GameEntryCard, <Skeleton height={290} />);

/**
 * The uid in the route finds the game, and the game's id then selects the teams. Until the game is
 * there, the page has only its general title.
 */
export function EnteredGamePage() {
  const t = useText();
  const { gameUid = '' } = useParams();
  const { period } = useRosterPeriod();
  const scope = useSeasonScope();
  // Without a season scope the arguments are undefined, so no game is asked for yet.
  const { model: game } = useModel('game', scope && { ...scope, uid: gameUid });
  // A contest is played in its own period, so its teams are shown for that one. Other games, and a
  // contest without a start period, fall back to the roster period.
  const played = game?.type === 'contest' ? game.startGamePeriod : undefined;
  return (
    <PageScaffold title={game?.name ?? t('game')}>
      {game && <GameEntryCard game={game} />}
      {game && game.userEntriesCount > 0 && (
        <RosterCards type={rosterTypeOf(game)} period={played ?? period} gameId={game.id} />
      )}
    </PageScaffold>
  );
}
