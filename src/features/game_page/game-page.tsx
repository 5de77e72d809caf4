// The page of a game: its cover, its summary and its tabs.
import { memo, useEffect, useState } from 'react';
import { useParams } from '../../foundation/navigation/navigation';
import { useRefreshAtDeadline } from '../../foundation/navigation/refresh-at-deadline';
import { useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useSeasonScope } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { useModel, useStore } from '../../foundation/store/use-store';
import { gameKindNoun, useText } from '../../l10n';
import { isWebAddress } from '../../platform/external-link';
import { isNotFound } from '../../shared/errors';
import { isCreatedBy } from '../../shared/games';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { closeOverlaysOfPage } from '../../ui/kit/overlays';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { HeaderRow, PageScaffold } from '../../ui/shell/page-scaffold';
import { type PageGame, runGameAction } from './game-actions';
import { GameCodeCopyBox } from './game-code';
import { GameCoverView } from './game-cover';
import { GameActionsMenuButton, ShareGameButton } from './game-menu';
import styles from './game-page.module.css';
import { GameSummaryStrip } from './game-summary';
import { GameTabs, LeaderboardBeside } from './game-tabs';
import { isSystemLeague } from './share-links';

/** A creator who deletes the game leaves its page within this time. If the page is still open then, it shows that the game is gone. */
const REDIRECT_MS = 1000;

export function GamePage() {
  const { gameUid = '', gameType = '' } = useParams();
  // A `uid` from another address remounts the page, so the `lastGame`, the timer and the effects
  // of one game never carry over to the next.
  return <PageOfGame key={gameUid} uid={gameUid} type={gameType} />;
}

function PageOfGame({ uid, type }: { uid: string; type: string }) {
  const t = useText();
  const scope = useSeasonScope();
  const { model, status, error, refresh } = useModel('game', scope && { ...scope, uid });
  useStore('enteredGames', scope); // refetches the entries, which another phone may have changed
  const { periods, period } = useRosterPeriod();
  // Two moments make the shown data stale: the start of the roster period, after which the periods
  // are refetched, and the start of the game's own first period, after which the game is.
  useRefreshAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  useRefreshAtDeadline(model?.startGamePeriod?.startsAt?.getTime(), refresh);
  // The last game received, kept for when `model` is empty again.
  const [lastGame, setLastGame] = useState(model);
  // Set during the render, so React renders again with the new value before it shows anything.
  // Without the comparison, this would loop.
  if (model && model !== lastGame) setLastGame(model);
  const isMissing = status === 'empty';
  // Forgets the last game once it has been missing for 1000 ms. If it comes back sooner or the
  // page closes, the cleanup stops the timer. Clearing an `undefined` timer does nothing.
  useEffect(() => {
    const timer = isMissing ? setTimeout(() => setLastGame(undefined), REDIRECT_MS) : undefined;
    return () => clearTimeout(timer);
  }, [isMissing]);
  // A game counts as gone if it is missing and there is no last game, either because none ever
  // arrived or because the timer has cleared it. A "not found" error needs no such wait.
  const isGone = (isMissing && !lastGame) || isNotFound(error);
  useEffect(() => {
    if (isGone) closeOverlaysOfPage(); // they are about the game that is gone
  }, [isGone]);
  const userId = useSession()?.userId;
  const mayBeRedirected = lastGame && isCreatedBy(lastGame, userId);
  // A present model wins. Without one, a failed refresh keeps showing the last game, not the error
  // state. When the game goes missing at 0 ms, its creator keeps seeing it until the timer ends at
  // 1000 ms, and then the notice that it is gone. Another user sees the skeleton in that time,
  // because `isGone` is still false and the status is `empty`, not `error`.
  const game = model ?? (isGone || (isMissing && !mayBeRedirected) ? undefined : lastGame);
  if (game) return <LoadedGame key={game.id} game={game} />;
  return (
    <PageScaffold title={gameKindNoun(t, type)}>
      {isGone ? (
        <EmptyState
          title={t('gameGone')}
          message={t('gameGoneAbout')}
          action={<KitButton kind="outlined" label={t('lobby')} link={<PageLink to="index-lobby" />} />}
        />
      ) : status === 'error' ? (
        <ErrorState onRetry={refresh} />
      ) : (
        <div className={styles.columns}>
          <div className={styles.page}>
            <Skeleton height="var(--cover)" />
            <div className={styles.sheet}>
              <Skeleton height={170} />
            </div>
          </div>
        </div>
      )}
    </PageScaffold>
  );
}

/**
 * A phone shows the name on the page instead of in the title, where a long one has no room. `memo` avoids a render for each answer to
 * the page's other requests.
 */
const LoadedGame = memo(function LoadedGame({ game }: { game: PageGame }) {
  const t = useText();
  // This decides the title, whether the code is in the header, and where the summary goes: in a
  // header row from 768 on, else in the sheet. It has to stay one value for both places, or the
  // summary would show twice or not at all.
  const isWide = useBreakpoint() >= 768;
  // Gives only the creator an `onChange` for the cover. Likewise, `onVisit` is passed only if the
  // game's external address passes `isWebAddress`.
  const isOwn = isCreatedBy(game, useSession()?.userId);
  const noun = gameKindNoun(t, game.type);
  return (
    <PageScaffold
      title={isWide ? game.name : noun}
      documentTitle={`${noun} - ${game.name}`}
      actions={
        <>
          {isWide && !isSystemLeague(game) && game.code && <GameCodeCopyBox code={game.code} />}
          <ShareGameButton
            game={game}
            kind="text"
            variant="dark"
            size="custom"
            square={36}
            shape="circle"
            iconSize={24}
            aria-label={t('share')}
          />
          {!game.isGlobal && <GameActionsMenuButton game={game} />}
        </>
      }
      rows={
        isWide && (
          <HeaderRow>
            <GameSummaryStrip game={game} />
          </HeaderRow>
        )
      }
    >
      <div className={styles.columns}>
        <div className={styles.page}>
          <GameCoverView
            game={game}
            onChange={isOwn ? (kind) => void runGameAction(kind, game) : undefined}
            onVisit={isWebAddress(game.externalUrl) ? () => void runGameAction('openExternalUrl', game) : undefined}
          />
          <div className={styles.sheet}>
            {!isWide && (
              <>
                <h2 dir="auto" className={styles.name}>
                  {game.name}
                </h2>
                <GameSummaryStrip game={game} />
              </>
            )}
            <GameTabs game={game} />
          </div>
        </div>
        <LeaderboardBeside game={game} />
      </div>
    </PageScaffold>
  );
});
