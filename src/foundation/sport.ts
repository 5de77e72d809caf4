// How the sport of the current competition calls things: `const sport = useSport()`, then `sport.boosterName('mega')`.
import { useSportRules } from '../l10n';
import { useCompetition } from './scope';

export const useSport = () => useSportRules(useCompetition());
