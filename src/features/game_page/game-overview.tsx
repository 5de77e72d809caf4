// The tab of a game's page with the user's teams, and the buttons to enter the game and to invite friends.
import { newGamePage } from '../../foundation/navigation/destinations';
import { useSeason } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { gameKindNoun, useFormat, useText } from '../../l10n';
import { hasRoom, isCreatedBy, isOpenForEntries, rosterTypeOf, seasonAllowsGameActions } from '../../shared/games';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { classNames } from '../../ui/kit/class-names';
import { KitButton } from '../../ui/kit/kit-button';
import { Skeleton } from '../../ui/kit/skeleton';
import { DestinationLink } from '../../ui/shell/page-link';
import { SeasonFinishedMessage } from '../../ui/shell/season-notices';
import { entryCountText, GameEntryButton, GamePrizesButton, useEntryBlocker, useHasNoTeam } from '../game_entry';
import type { PageGame } from './game-actions';
import { GameCodeCopyBox } from './game-code';
import { ShareGameButton } from './game-menu';
import styles from './game-overview.module.css';
import { GameTeamView } from './game-team-view';
import { RankPositionBar } from './rank-bar';
import { isSystemLeague } from './share-links';

/**
 * `userEntriesCount` decides between the user's teams and the prompt to enter, so the content
 * switches by itself once the game's data include an entry. From a width of 992 on, the bar with
 * the rank is left out because the leaderboard stands beside this tab.
 */
export function GameOverview({ game }: { game: PageGame }) {
  const isLeaderboardBeside = useBreakpoint() >= 992;
  return (
    <>
      {!isLeaderboardBeside && <RankPositionBar game={game} />}
      {game.hasPrizes && (
        <div className={styles.fromEdgeToEdge}>
          <GamePrizesButton game={game} />
        </div>
      )}
      {game.userEntriesCount ? <OwnTeams game={game} /> : <NoEntryPrompt game={game} />}
    </>
  );
}

/**
 * Rendered when the user has at least one entry. `Invitation` can turn out empty, and the entry
 * button then stands alone in the row.
 */
function OwnTeams({ game }: { game: PageGame }) {
  return (
    <>
      <div className={styles.actions}>
        <Invitation game={game} />
        <GameEntryButton game={game} />
      </div>
      <div className={styles.fromEdgeToEdge}>
        <GameTeamView game={game} />
      </div>
    </>
  );
}

/** Invites friends: the main button for a creator who has entered. */
function Invitation({ game }: { game: PageGame }) {
  // The hooks all come before the early return below, since React needs the same calls in the same
  // order at each render.
  const t = useText();
  const isWide = useBreakpoint() >= 768;
  const isOwn = isCreatedBy(game, useSession()?.userId);
  const isOpen = isOpenForEntries(useSeason(), game);
  // Inviting makes no sense where friends couldn't get in: the game is closed for entries or full.
  // A system league has no invitation either.
  if (!isOpen || !hasRoom(game) || isSystemLeague(game)) return null;
  const hasEntered = game.userEntriesCount > 0;
  // With no style given, the button keeps its default look, for a creator with an entry. For
  // others it is outlined, so that it doesn't compete with the button to enter. The size follows
  // separately: 'md' for someone who has entered another user's game, otherwise 'lg'.
  const buttonStyle = isOwn && hasEntered ? {} : ({ kind: 'outlined', variant: 'dark' } as const);
  return (
    <div className={styles.invitation}>
      <ShareGameButton
        {...buttonStyle}
        game={game}
        size={hasEntered && !isOwn ? 'md' : 'lg'}
        expanded
        label={t('inviteFriends')}
      />
      {!isWide && game.code && <GameCodeCopyBox code={game.code} />}
    </div>
  );
}

/** For a user who isn't in the game: the button to enter, or why that isn't possible. */
function NoEntryPrompt({ game }: { game: PageGame }) {
  // What is shown depends on three things in turn: a finished season replaces the whole prompt, a
  // blocker replaces the entry button with its reason, and otherwise the rules and the button
  // appear.
  const t = useText();
  const { formatNoun } = useFormat();
  const season = useSeason();
  // A text key, or undefined if nothing stands in the way. It has to be read before the return
  // below, as it is a hook, even though a finished season makes no use of it.
  const blocker = useEntryBlocker(game);
  const isOwn = isCreatedBy(game, useSession()?.userId);
  if (season?.isFinished) return <SeasonFinishedMessage season={season} />;
  // The text key is put together from the roster type, as 'team' becomes 'teams'. A search for the
  // full key won't find this use, and a new roster type needs a text with an added "s".
  const items = formatNoun(t(`${rosterTypeOf(game)}s`));
  // In the league of a team or country the user takes part through that team or country, so the
  // rules on how many teams can enter are left out.
  const isEnteredByChoice = !game.teamId && !game.countryId;
  return (
    <div className={styles.prompt}>
      <h2 className={styles.title}>{t('noJoined') + items}</h2>
      {blocker
        ? season && <p className={styles.about}>{t(blocker)}</p>
        : isEnteredByChoice && <EntryRules game={game} items={items} />}
      <div className={styles.actions}>
        {!blocker && <GameEntryButton game={game} />}
        <Invitation game={game} />
      </div>
      {!isOwn && seasonAllowsGameActions(season, game.isInPlay) && (
        <p className={styles.about}>
          {t('createOwnLeagueInstead')}
          <KitButton kind="text" label={t('createGame')} link={<DestinationLink to={newGamePage} />} />
        </p>
      )}
    </div>
  );
}

/** Shows a user without a team how many teams each user can enter. */
function EntryRules({ game, items }: { game: PageGame; items: string }) {
  // The text has two forms. A user with no team reads how many can enter, and one who has teams
  // reads that none of them is in this game.
  const t = useText();
  const { formatNoun } = useFormat();
  // Undefined while the teams load, which shows the skeleton. The text inside is then the second
  // form, as undefined counts as false, and it is replaced if the user turns out to have no team.
  const hasNoTeam = useHasNoTeam(game);
  const noun = formatNoun(gameKindNoun(t, game.type));
  // Words the game's `entriesLimit` as a count of teams or lineups, to be put into
  // `joinUpToCount`.
  const entries = formatNoun(entryCountText(t, rosterTypeOf(game), game.entriesLimit));
  return (
    <p className={classNames(styles.about, styles.rules)}>
      <Skeleton loading={hasNoTeam === undefined}>
        {hasNoTeam ? t('joinUpToCount', { entries, game: noun }) : t('youHaventJoinedAny', { items, game: noun })}
      </Skeleton>
    </p>
  );
}
