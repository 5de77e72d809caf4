// The words of the current competition's sport: `const sport = useSport()`, then `sport.boosterName('mega')`.
import { useSportRules } from '../../l10n';
import { useCompetition } from './scope';

export const useSport = () => useSportRules(useCompetition());
