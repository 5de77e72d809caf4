// Switches that can be turned while the app is out: `useRemoteFlag('holdingScreen.isEnabled')`. What they are turned to comes
// after the first page; until then the built-in settings hold.
import { create } from 'zustand';
import { type RemoteValues, readRemoteSetting } from '../shared/remote-settings';
import { appSettings } from './app-settings';

const useValues = create<RemoteValues>(() => ({}));

export const setRemoteValues = (values: RemoteValues) => useValues.setState(values, true);

export const useRemoteFlag = (key: string) =>
  useValues((values) => readRemoteSetting(appSettings, values, key, 'flag', false));
