// The bar at the lower edge while the user chooses two teams to compare.
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import styles from './comparison-bar.module.css';
import { type Entrant, type LeaderboardGame, toggleCompared } from './leaderboard-view';
import { openComparison } from './open-entrant';

interface ComparisonBarProps {
  game: LeaderboardGame;
  periodId: string;
  /**
   * In the order of choice, which is also the order of the chips. The bar keeps no copy: pressing
   * a chip calls `toggleCompared`, as a press on a row of the board does.
   */
  compared: readonly Entrant[];
}

export function ComparisonBar({ game, periodId, compared }: ComparisonBarProps) {
  const t = useText();
  // Exactly two teams make a pair. With none the prompt asks for a team, with one it asks for one
  // more, and at two the button that opens the comparison takes the prompt's place, so
  // `openComparison` isn't offered here for half a pair.
  const isReady = compared.length === 2;
  return (
    <div className={styles.bar}>
      {compared.map((entrant) => (
        <KitButton
          key={`${entrant.userId} ${entrant.slot}`}
          kind="outlined"
          variant="dark"
          size="sm"
          icon="close"
          className={styles.entrant}
          label={entrant.teamName}
          aria-label={`${t('removePrefix')}${entrant.teamName}`}
          onPress={() => toggleCompared(entrant)}
        />
      ))}
      {isReady ? (
        <KitButton label={t('compareTeams')} onPress={() => openComparison(compared, game, periodId)} />
      ) : (
        <p role="status" className={styles.prompt}>
          {t(compared.length ? 'selectOneMoreTeam' : 'selectTeamFromLeaderboard')}
        </p>
      )}
    </div>
  );
}
