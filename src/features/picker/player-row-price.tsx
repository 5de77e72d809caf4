// A player's price in the list, marked if the team has a place for him, but not the money.

import { useScreen } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { PriceLabel } from '../../ui/kit/price-label';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import type { ShownPlayer } from '../players';
import { isTooExpensive } from './picks';
import styles from './player-row-price.module.css';
import { currentPicks, teamPicker } from './team-picker';

export function PlayerRowPrice({ player }: { player: ShownPlayer }) {
  const t = useText();
  const isMarked = useScreen(teamPicker, (state) => isTooExpensive(currentPicks(state), player));
  if (!isMarked) return <PriceLabel amount={player.price} />;
  return (
    <span className={styles.marked}>
      <PriceLabel amount={player.price} />
      <VisuallyHidden>, {t('overBudget')}</VisuallyHidden>
    </span>
  );
}
