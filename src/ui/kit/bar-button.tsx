// `BarButton` is an icon button of a bar, be it a page's or a panel's.
import { KitButton, type KitButtonProps } from './kit-button';

export const BarButton = (
  props: Pick<KitButtonProps, 'icon' | 'onPress' | 'link' | 'enabled' | 'selected'> & { 'aria-label': string },
) => <KitButton kind="text" variant="dark" size="custom" square={36} shape="circle" iconSize={24} {...props} />;
