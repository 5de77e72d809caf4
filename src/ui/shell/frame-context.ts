// Where a page puts its title bar in the frame around it, and where "back" leads from a page that lies in no other.
import { createContext } from 'react';
import type { RouteName } from '../../foundation/routes';

interface FrameAround {
  bar: HTMLElement | null;
  exit?: RouteName;
}

export const FrameContext = createContext<FrameAround>({ bar: null });
