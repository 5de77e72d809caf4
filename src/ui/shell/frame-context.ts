// The header of the frame, into which a page renders its title bar, and where "back" leads from a page without a parent.
import { createContext } from 'react';
import type { RouteName } from '../../foundation/navigation/routes';

interface FrameContextValue {
  headerElement: HTMLElement | null;
  exit?: RouteName;
}

export const FrameContext = createContext<FrameContextValue>({ headerElement: null });
