// `PageLink` is a link to a route. It can be opened in another tab, as every link.
import type { ComponentProps, MouseEvent } from 'react';
import { navigate, type Target, useHref } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';

type PageLinkProps = Omit<ComponentProps<'a'>, 'href' | 'target'> & { to: RouteName; target?: Target };

const isForBrowser = (event: MouseEvent) => event.ctrlKey || event.metaKey || event.shiftKey || event.altKey;

export function PageLink({ to, target, onClick, ...link }: PageLinkProps) {
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    if (isForBrowser(event)) return;
    event.preventDefault();
    onClick?.(event);
    void navigate(to, target);
  };
  return <a {...link} href={useHref(to, target)} onClick={follow} />;
}
