// Flags that can be changed without a release: `useRemoteFlag('holdingScreen.isEnabled')`. Their values are fetched after the first page;
// `readRemoteSetting` says what applies until then.
import { create } from 'zustand';
import { type RemoteValues, readRemoteSetting } from '../shared/remote-settings';
import { appSettings } from './app-settings';

const useValues = create<RemoteValues>(() => ({}));

export const setRemoteValues = (values: RemoteValues) => useValues.setState(values, true);

export const useRemoteFlag = (key: string) =>
  useValues((values) => readRemoteSetting(appSettings, values, key, 'flag', false));
