// What the page may ask the worker to do.
import type { Services } from '../services';

type Operation<Args, Result> = (
  args: Args,
  services: Services,
  /** Gets the share that is done, from 0 to 1. */
  onProgress?: (share: number) => void,
) => Promise<Result>;

export const operation = <Args, Result>(declared: Operation<Args, Result>) => declared;
