// `AccountMenuButton` shows the balance in the navigation drawer, and opens the wallet's menu.
import { BalanceView } from './balance-view';
import type { Wallet } from './menu';
import styles from './menu.module.css';
import { MenuControl } from './menu-control';

interface AccountMenuButtonProps extends Wallet {
  isExpanded: boolean;
  onChosen?: () => void;
}

export const AccountMenuButton = ({ balance, menu, isExpanded, onChosen }: AccountMenuButtonProps) => (
  <MenuControl item={menu} className={styles.wallet} onChosen={onChosen}>
    <BalanceView balance={balance} isVertical={!isExpanded} />
  </MenuControl>
);
