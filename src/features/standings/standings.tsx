// `StandingsView` shows the standings of the championship, with the figures of its sport.
import type { ComponentType } from 'react';
import { useCompetition } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import { type Sport, sportOf } from '../../shared/sports';
import { EmptyState } from '../../ui/kit/states';
import { MotorsportStandings } from './standings-motorsport';
import type { StandingsPeriod } from './standings-rows';
import { TeamStandings } from './standings-teams';

interface StandingsProps {
  /** The game period of the page, if it has one. */
  period?: StandingsPeriod;
}

const tables: Record<Sport, ComponentType<StandingsProps>> = {
  motorsport: MotorsportStandings,
  football: () => <TeamStandings sport="football" />,
  basketball: () => <TeamStandings sport="basketball" />,
};

export function StandingsView({ period }: StandingsProps) {
  const t = useText();
  const competition = useCompetition();
  const sport = competition ? sportOf(competition) : 'motorsport'; // shows placeholders until it is known
  if (!sport) return <EmptyState title={t('missingStandings', { competition: competition?.name ?? '' })} />;
  const Table = tables[sport];
  return <Table period={period} />;
}
