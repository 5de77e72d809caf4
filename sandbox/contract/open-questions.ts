// Questions that only the real back ends can answer, and what the contract assumes until then.
import * as v from 'valibot';
import { exactly } from './call';
import { id, listReply, text } from './values';

/** Whether an entry into a game is sent bare, or under "league_entrant". */
export const entryBody = (entry: v.GenericSchema) => entry;

/** Whether the competition that becomes a favourite is sent in the query, or in the body. */
export const newFavouriteCompetition = { query: exactly({ competition_slug: id }) };

/** Whether the code that confirms a withdrawal is sent in the query, or in the body. */
export const withdrawalCode = { query: exactly({ code: text }) };

/** Whether a position is named by its abbreviation in small letters, or in capitals. */
export const positionName = v.pipe(v.string(), v.regex(/^[^A-Z]+$/, 'A position is named in small letters'));

/** Whether lists that have no name of their own are sent bare, or under "data". */
export const unnamedList = (item: v.GenericSchema) => listReply('data', item);
