// Creates a league or a contest, or lets its creator change it.
import { useEffect } from 'react';
import { type Destination, goTo } from '../../foundation/navigation/destinations';
import { useParams } from '../../foundation/navigation/navigation';
import { isRouteName } from '../../foundation/navigation/routes';
import { ScreenScope } from '../../foundation/screen-state';
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { useStore } from '../../foundation/store/use-store';
import { gameKindNoun, useText } from '../../l10n';
import { isNotFound } from '../../shared/errors';
import { isCreatedBy } from '../../shared/games';
import { EmptyState, LoadingState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { draftOf, newDraft, type Period } from './draft';
import { gameEditor, useEditedGame } from './editor';
import { Wizard } from './wizard';

/**
 * Decides whether the editor can be shown, and with which first draft. `GameEditorPage` sets the
 * title and stops at a finished season; otherwise `EditorLoader` goes through the obstacles in
 * order: a redirect, an unknown lock, a game that isn't there yet, and periods that are still
 * loading. Only then does it put `Wizard` into a `ScreenScope` whose draft comes from the saved
 * game or, for a new one, from the season's periods.
 */
export function GameEditorPage() {
  const t = useText();
  const season = useSeason();
  const { mode, gameType = '' } = useParams();
  const isEditing = mode === 'edit';
  const { model: game } = useEditedGame();
  const title = isEditing ? t('editingGame', { name: game?.name ?? gameKindNoun(t, gameType) }) : t('createGame');
  return (
    <PageScaffold title={title}>
      {season?.isFinished ? (
        <EmptyState icon="season" title={t(isEditing ? 'seasonOverForEditing' : 'seasonOverForNew')} />
      ) : (
        <EditorLoader />
      )}
    </PageScaffold>
  );
}

/**
 * Takes the ending off the current route's name, so `abc/edit` becomes `abc`. If the rest is no
 * known route, there is no destination.
 */
const pageOfGame: Destination = ({ location }) => {
  const name = location?.name.replace(/\/edit$/, '') ?? '';
  return isRouteName(name) ? [name, {}] : undefined;
};

/** Leads to the game's page if another user has created the game, or if it doesn't exist, as that page says. */
function useRedirectToGame(): boolean {
  const userId = useSession()?.userId;
  const { model: game, status, isFetched, error } = useEditedGame();
  const isGone = status === 'empty' || isNotFound(error);
  // The creator is compared only after the game is fetched; a missing game needs no such wait.
  const isRedirecting = isGone || (game !== undefined && isFetched && !isCreatedBy(game, userId));
  // Depends on the flag alone, so further renders with the same result don't navigate again.
  useEffect(() => {
    if (isRedirecting) void goTo(pageOfGame, undefined, { replace: true });
  }, [isRedirecting]);
  // The caller needs this to keep the wizard hidden while the navigation is under way.
  return isRedirecting;
}

/** Shows the wizard once all data for its first draft is loaded. */
function EditorLoader() {
  const scope = useSeasonScope();
  const isEditing = useParams().mode === 'edit';
  const isRedirecting = useRedirectToGame();
  const { model: game, ...gameState } = useEditedGame();
  const periods = useStore('gamePeriods', scope);
  const entries = useStore('enteredGames', isEditing ? scope : undefined);
  // Until the user's own entries are fetched, they count as those of others, and would lock the rules.
  const isLockUnknown = game && game.rostersCount > game.userEntriesCount && !entries.isFetched && !entries.error;
  // Another competition, season or game gives another key, and React then mounts a fresh scope
  // instead of carrying the old draft over. For a new game the last part is empty, as in `a,b,`.
  const gameKey = [scope?.competitionUuid, scope?.seasonUuid, game?.id].join();
  const editor = (rows: readonly Period[]) => (
    <ScreenScope key={gameKey} of={gameEditor} options={game ? draftOf(game) : newDraft(rows, Math.random())}>
      <Wizard gameKey={gameKey} />
    </ScreenScope>
  );
  if (isRedirecting || isLockUnknown) return <LoadingState />;
  // Has to come before the editor is returned: without a game, `editor` would begin with
  // `newDraft` although the user wants to edit. The list has no rows and serves only to show the
  // state of the game's query.
  if (isEditing && !game) {
    return (
      <ListStates list={{ ...gameState, rows: [] }} resetKey={gameKey}>
        {() => null}
      </ListStates>
    );
  }
  // A season without periods still gets the editor, with a draft made from an empty list.
  return (
    <ListStates list={periods} resetKey={gameKey} empty={editor([])}>
      {editor}
    </ListStates>
  );
}
