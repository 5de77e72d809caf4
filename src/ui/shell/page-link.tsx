// `PageLink` is a link to a route, `DestinationLink` one whose address depends on the current page, such as a team's editor. Both can be
// opened in another tab.
import type { ComponentProps, MouseEvent } from 'react';
import type { Destination } from '../../foundation/navigation/destinations';
import { navigate, type Target, useHref, useRouteLocation } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { useSeason } from '../../foundation/season/scope';

type LinkProps = Omit<ComponentProps<'a'>, 'href' | 'target'> & {
  /** Opens the page in this tab, if the user has to be asked or shown something first. */
  onFollow?: () => void;
};
type PageLinkProps = LinkProps & { to: RouteName; target?: Target };

const hasModifierKey = (event: MouseEvent) => event.ctrlKey || event.metaKey || event.shiftKey || event.altKey;

export function PageLink({ to, target, onClick, onFollow, ...link }: PageLinkProps) {
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    if (hasModifierKey(event)) return;
    event.preventDefault();
    onClick?.(event);
    if (onFollow) onFollow();
    else void navigate(to, target);
  };
  return <a {...link} href={useHref(to, target)} onClick={follow} />;
}

export function DestinationLink({ to: destination, ...link }: LinkProps & { to: Destination }) {
  const location = useRouteLocation((current) => current);
  const season = useSeason();
  const [to, target] = destination({ location, season }) ?? ['index'];
  return <PageLink {...link} to={to} target={target} />;
}
