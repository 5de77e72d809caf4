// What the page may ask the worker to do.
import type { Services } from '../services';

export type Operation<Args, Result> = (args: Args, services: Services) => Promise<Result>;

export const operation = <Args, Result>(declared: Operation<Args, Result>) => declared;
