export { QuickSwapButton } from './open-quick-swap';
export { QuickSwapPage, swapPlayers } from './quick-swap-page';
