// For tests and the kit's page, which look at any screen: nothing has to be fetched first.
import { loadLaterTexts } from './catalogues';

await loadLaterTexts();
