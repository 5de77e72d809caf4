// `GameCard` shows a game as a tile with its cover, or as a row of a list. The whole card leads to the game's page.
import { type MouseEvent, memo, type ReactNode } from 'react';
import { gamePage } from '../../foundation/destinations';
import { usePlace } from '../../foundation/navigation';
import { useCompetitionScope, useSeason } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { useText } from '../../l10n';
import type { Season } from '../../models/season';
import { isCreatedBy, isOpenForEntries } from '../../shared/games';
import { Deadline } from '../../ui/kit/deadline';
import { GameMarks } from '../../ui/kit/game-marks';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { EntrantsStat, OwnEntriesStat } from '../../ui/kit/game-stat';
import { PageLink } from '../../ui/shell/page-link';
import { CardMenuButton } from './card-menu';
import { EnterButton } from './enter-button';
import styles from './game-card.module.css';
import { GameAvatar, GameCover } from './game-pictures';
import type { ListedGame } from './listed-game';

export type GamesLayout = 'grid' | 'list';

interface GameCardProps {
  game: ListedGame;
  layout: GamesLayout;
}

export const GameCard = memo(function GameCard({ game, layout }: GameCardProps) {
  const { startGamePeriod: start, status } = game;
  const isTile = layout === 'grid';
  const userId = useSession()?.userId;
  const canEnter = useCompetitionScope(({ season }) => isOpenTo(season, game));
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has the link
    <article className={styles.card} data-layout={layout} data-open={canEnter || undefined} onClick={followLink}>
      {isTile && (
        <div className={styles.cover}>
          <GameCover game={game} />
        </div>
      )}
      <div className={styles.avatar}>
        <GameAvatar game={game} size={34} />
      </div>
      {status === 'upcoming' && start?.startsAt && (
        <div className={styles.deadline}>
          <Deadline time={start.startsAt} />
        </div>
      )}
      <div className={styles.title}>
        <GamePeriods game={game} />
        <p className={styles.name}>
          <GameLink game={game}>{game.name}</GameLink>
        </p>
      </div>
      <div className={styles.tags}>
        <GameMarks game={game} isOwn={isCreatedBy(game, userId)} />
      </div>
      <div className={styles.stats}>
        <EntrantsStat game={game} />
        <OwnEntriesStat game={game} />
      </div>
      {canEnter && (
        <div className={styles.enter}>
          <EnterButton game={game} />
        </div>
      )}
      <div className={styles.menu}>
        <CardMenuButton game={game} />
      </div>
    </article>
  );
});

/** The user's own entries are changed on the game's page; a league of a team or country takes in who belongs to it. */
const isOpenTo = (season: Season | undefined, game: ListedGame) =>
  !game.userEntriesCount && !game.teamId && !game.countryId && isOpenForEntries(season, game);

/** The signs lie over the link, or they couldn't show their tooltips. A press on them follows it all the same. */
function followLink({ currentTarget, target, nativeEvent }: MouseEvent<HTMLElement>) {
  if ((target as Element).closest('button')) return;
  const link = currentTarget.querySelector('a');
  if (!link?.contains(target as Node)) link?.dispatchEvent(new MouseEvent('click', nativeEvent));
}

/** Where the address of a game lies depends on the list that shows it. */
function GameLink({ game, children }: { game: ListedGame; children: ReactNode }) {
  const place = usePlace((current) => current);
  const [to, target] = gamePage('view', game)({ place, season: undefined }) ?? ['lobby'];
  return (
    <PageLink to={to} target={target} className={styles.link}>
      {children}
    </PageLink>
  );
}

/** When it starts, and what it is about: one game period, or from one to another. */
export function GamePeriods({ game }: { game: ListedGame }) {
  const t = useText();
  const season = useSeason();
  const { startGamePeriod: start, endGamePeriod: end, gamePeriodIds, status } = game;
  if (!start) return <p className={styles.periods} />;
  const isOne = !end || end.id === start.id || gamePeriodIds.length === 1;
  const range = isOne ? start.name : shortOf(start) + t('toSeparator') + shortOf(end);
  return (
    <p className={styles.periods}>
      {status === 'upcoming' && <GamePeriodLabel period={start} season={season} icon="startTime" iconSize={13} />}
      <span>{range}</span>
    </p>
  );
}

/** Two whole names don't fit into a card. */
const shortOf = ({ name, shortName }: { name: string | null; shortName: string | null }) => shortName ?? name ?? '';
