// `BarButton` is an icon button, as in the bar of a page or panel.
import { KitButton, type KitButtonProps } from './kit-button';

export const BarButton = (
  props: Pick<KitButtonProps, 'icon' | 'onPress' | 'link' | 'enabled' | 'selected'> & { 'aria-label': string },
) => <KitButton kind="text" variant="dark" size="custom" square={36} shape="circle" iconSize={24} {...props} />;
