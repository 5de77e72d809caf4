// What stands around the pages of each part of the app.
import type { ComponentType, ReactNode } from 'react';
import type { FrameName } from '../page/routes';

const Plain = ({ children }: { children: ReactNode }) => <main>{children}</main>;

export const frames: Record<FrameName, ComponentType<{ children: ReactNode }>> = {
  authentication: Plain,
  account: Plain,
  main: Plain,
};
