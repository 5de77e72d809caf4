// A team whose game period has begun: its players with their points.

import { useScreen } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { RosterPitch } from '../pitch';
import { currentPicks, teamPicker } from './team-picker';
import styles from './team-view.module.css';

export function TeamView() {
  const t = useText();
  const { formatPoints, formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const { saved, type } = useScreen(teamPicker, ({ task }) => task);
  const { slots } = useScreen(teamPicker, currentPicks);
  if (!saved) {
    const period = formatNoun(gamePeriodWord);
    return <EmptyState title={t('noTeamHere', { item: formatNoun(gameKindLabel(t, type)), period })} />;
  }
  const scores = new Map(saved.pickedPlayers.map(({ playerId, score }) => [playerId, score]));
  return (
    <section className={styles.view} data-theme="dark">
      <dl className={styles.points}>
        <dt>{t('points')}</dt>
        <dd>{formatPoints(saved.gameweekScore)}</dd>
      </dl>
      <RosterPitch
        type={type}
        slots={slots.map((slot) => ({ ...slot, score: slot.player ? scores.get(slot.player.id) : undefined }))}
        turboPlayerId={saved.turboPlayerId}
        megaPlayerId={saved.megaPlayerId}
      />
    </section>
  );
}
