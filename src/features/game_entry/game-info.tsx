// The game at the top of the entry sheet: its pictures, when it is played, and how full it is.
import { useSeason } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { isCreatedBy } from '../../shared/games';
import { GameMarks } from '../../ui/kit/game-marks';
import { GamePeriods } from '../../ui/kit/game-periods';
import { GameAvatar, GameCover } from '../../ui/kit/game-pictures';
import { EntrantsStat, OwnEntriesStat } from '../../ui/kit/game-stat';
import type { GameToEnter } from './entry-rules';
import styles from './game-info.module.css';

/**
 * Holds no state of its own: the pieces all get the same `game`, so the periods, marks and counts
 * are as fresh as the object that the caller passes in. The name has `dir="auto"`, so that the
 * browser takes its direction from the text itself and not from the language of the app.
 */
export function GameInfo({ game }: { game: GameToEnter }) {
  // Without a session this is undefined, and `isCreatedBy` gets it like that.
  const userId = useSession()?.userId;
  return (
    <div>
      <div className={styles.cover}>
        <GameCover game={game} />
        <div className={styles.avatar}>
          <GameAvatar game={game} size={34} />
        </div>
      </div>
      <div className={styles.facts}>
        <GamePeriods game={game} season={useSeason()} />
        <p dir="auto" className={styles.name}>
          {game.name}
        </p>
        <GameMarks game={game} isOwn={isCreatedBy(game, userId)} />
        <div className={styles.stats}>
          <EntrantsStat game={game} />
          <OwnEntriesStat game={game} />
        </div>
      </div>
    </div>
  );
}
