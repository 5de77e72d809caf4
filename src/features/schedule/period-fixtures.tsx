// What has been played of a game period, and what is to come.
import { useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useCompetition } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { Tabs } from '../../ui/kit/tabs';
import { FixtureDays } from './fixture-days';
import { usePeriodFixtures } from './use-period-fixtures';

/**
 * Splits the fixtures of a game period into two tabs, by whether they are still to come. The tabs
 * also serve as the empty view, so they stay in place when there are no fixtures, with a message
 * inside.
 */
export function PeriodFixtures({ gamePeriodId }: { gamePeriodId: string }) {
  const t = useText();
  const competition = useCompetition()?.name ?? '';
  const list = usePeriodFixtures(gamePeriodId);
  // Stays undefined until the user picks a tab. Until then the selection follows the data:
  // "latest" as soon as something has begun, else "upcoming".
  const [chosenTab, setChosenTab] = useState<'latest' | 'upcoming'>();
  const upcoming = list.rows.filter(({ status }) => status === 'upcoming');
  // Takes whatever isn't upcoming, so running matches are here too. `includes` compares by
  // identity, which works because both lists come from the same rows.
  const latest = list.rows.filter((fixture) => !upcoming.includes(fixture));
  const contentOf = (fixtures: typeof list.rows) =>
    fixtures.length ? (
      <FixtureDays fixtures={fixtures} results="shown" />
    ) : (
      <EmptyState icon="noEvents" title={t('noFixturesNow', { competition })} />
    );
  const tabs = (
    <Tabs
      label={t('fixtures')}
      selected={chosenTab ?? (latest.length ? 'latest' : 'upcoming')}
      onChange={setChosenTab}
      tabs={[
        { id: 'latest', label: t('latest'), content: contentOf(latest) },
        { id: 'upcoming', label: t('upcoming'), content: contentOf(upcoming) },
      ]}
    />
  );
  return (
    <ListStates list={list} resetKey={gamePeriodId} empty={tabs}>
      {() => tabs}
    </ListStates>
  );
}
