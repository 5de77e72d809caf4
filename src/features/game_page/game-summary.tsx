// `GameSummaryStrip` shows when a game is played, of which kind it is, and how full.
import { useSeason } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { useText } from '../../l10n';
import { isCreatedBy } from '../../shared/games';
import { GameMarks } from '../../ui/kit/game-marks';
import { GamePeriods } from '../../ui/kit/game-periods';
import { GameStat, OwnEntriesStat } from '../../ui/kit/game-stat';
import type { PageGame } from './game-actions';
import styles from './game-summary.module.css';

/**
 * `LoadedGame` places this either in the header row or in the sheet, so it can't rely on the width
 * of one of them.
 */
export function GameSummaryStrip({ game }: { game: PageGame }) {
  const t = useText();
  // `useSeason` and `useSession` are called within the JSX. They run in each render, in the same
  // order, and must not move into a conditional part.
  return (
    <div className={styles.strip}>
      <GamePeriods game={game} season={useSeason()} />
      <GameMarks game={game} isOwn={isCreatedBy(game, useSession()?.userId)} />
      <div className={styles.stats}>
        <GameStat icon="entrants" label={t('totalEntries')} value={game.rostersCount} limit={game.rostersLimit} />
        <OwnEntriesStat game={game} />
      </div>
    </div>
  );
}
