// The frame's element for a page's title bar, and where "back" leads from a page without a parent.
import { createContext } from 'react';
import type { RouteName } from '../../foundation/routes';

interface FrameAround {
  bar: HTMLElement | null;
  exit?: RouteName;
}

export const FrameContext = createContext<FrameAround>({ bar: null });
