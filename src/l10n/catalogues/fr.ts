/*
 * Exports an empty app catalogue, so French lookups return English texts.
 */
import type { Translations } from './index';

export const app = {} satisfies Translations['app'];
