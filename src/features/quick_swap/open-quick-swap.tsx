// `QuickSwapButton` opens the quick swap over any page. The sheet is loaded when it is first opened.
import { useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { KitButton } from '../../ui/kit/kit-button';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import type { QuickSwapSheetProps } from './quick-swap-sheet';

const QuickSwapSheet = lazyComponent(async () => (await import('./quick-swap-sheet')).QuickSwapSheet);

const openQuickSwapSheet = (props: QuickSwapSheetProps) =>
  showAppModal<void>((close) => <QuickSwapSheet {...props} onDone={close} />, { name: 'QuickSwap' });

/** For pages about teams whose game period hasn't begun. */
export function QuickSwapButton({ isCompact, ...sheetProps }: QuickSwapSheetProps & { isCompact?: boolean }) {
  const t = useText();
  const open = () => void openQuickSwapSheet(sheetProps);
  if (isCompact) return <BarButton icon="swap" aria-label={t('quickSwap')} onPress={open} />;
  return <KitButton variant="muted" icon="swap" label={t('quickSwap')} onPress={open} />;
}
