// `GameCard` shows a game as a tile with its cover, or as a row of a list. The whole card leads to the game's page.
import { type MouseEvent, memo, type ReactNode } from 'react';
import { gamePage } from '../../foundation/navigation/destinations';
import { useRouteLocation } from '../../foundation/navigation/navigation';
import { useSeason } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import type { Season } from '../../models/season';
import { isCreatedBy, isOpenForEntries } from '../../shared/games';
import { Deadline } from '../../ui/kit/deadline';
import { GameMarks } from '../../ui/kit/game-marks';
import { GamePeriods } from '../../ui/kit/game-periods';
import { GameAvatar, GameCover } from '../../ui/kit/game-pictures';
import { EntrantsStat, OwnEntriesStat } from '../../ui/kit/game-stat';
import { useFocusHandover } from '../../ui/kit/lost-focus';
import { PageLink } from '../../ui/shell/page-link';
import { CardMenuButton } from './card-menu';
import { EnterButton } from './enter-button';
import styles from './game-card.module.css';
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
  const season = useSeason();
  const canEnter = hasEnterButton(season, game);
  const card = useFocusHandover<HTMLElement>();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has the link
    <article
      ref={card}
      className={styles.card}
      data-layout={layout}
      data-open={canEnter || undefined}
      onClick={followLink}
    >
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
        <GamePeriods game={game} season={season} className={styles.periods} />
        <p dir="auto" className={styles.name}>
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

/** Whether the card has a button to enter. Entries are changed on the game's page. A team's or country's league can't be entered. */
const hasEnterButton = (season: Season | undefined, game: ListedGame) =>
  !game.userEntriesCount && !game.teamId && !game.countryId && isOpenForEntries(season, game);

/** Icons lie on top of the link, to show their tooltips. A press on them follows the link, too. */
function followLink({ currentTarget, target, nativeEvent }: MouseEvent<HTMLElement>) {
  if ((target as Element).closest('button')) return;
  const link = currentTarget.querySelector('a');
  if (!link?.contains(target as Node)) link?.dispatchEvent(new MouseEvent('click', nativeEvent));
}

/** A game's address depends on the list that shows it. */
function GameLink({ game, children }: { game: ListedGame; children: ReactNode }) {
  const location = useRouteLocation((current) => current);
  const [to, target] = gamePage('view', game)({ location, season: undefined }) ?? ['lobby'];
  return (
    <PageLink to={to} target={target} className={styles.link}>
      {children}
    </PageLink>
  );
}
