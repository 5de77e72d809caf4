export { openQuickSwapSheet, QuickSwapButton } from './open-quick-swap';
export { QuickSwapPage, swappedPlayer } from './quick-swap-page';
