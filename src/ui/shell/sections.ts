// How pages lie within each other: a game within the lobby, a team's editor within the list of teams.
import { useRouteLocation } from '../../foundation/navigation/navigation';
import { type Route, type RouteName, routes } from '../../foundation/navigation/routes';

const pages = Object.entries<Route>(routes).filter(([, { page }]) => page) as [RouteName, Route][];

/** The page around this one, to which "back" leads; none for a section of the menu. */
export function parentOf(name: RouteName): RouteName | undefined {
  const { path } = routes[name];
  const outerPages = pages.filter(([, route]) => path.startsWith(`${route.path}/`));
  return outerPages.sort(([, one], [, other]) => other.path.length - one.path.length)[0]?.[0];
}

export function sectionOf(name: RouteName): RouteName {
  const parent = parentOf(name);
  return parent ? sectionOf(parent) : name;
}

export const useSection = () => useRouteLocation((location) => location && sectionOf(location.name));
