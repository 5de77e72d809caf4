// The layout around the pages of each part of the app.
import type { ComponentType, ReactNode } from 'react';
import type { FrameName } from '../foundation/navigation/routes';
import { AccountFrame } from '../tessary_engine/frame/account-frame';
import { SignInFrame } from '../tessary_engine/frame/sign-in-frame';
import { AppFrame } from '../ui/shell/app-frame';

type Frame = ComponentType<{ children: ReactNode }>;

export const frames: Record<FrameName, Frame> = { authentication: SignInFrame, account: AccountFrame, main: AppFrame };
