// What has been played of a game period, and what is to come.
import { ListStates } from '../../foundation/list-states';
import { useCompetition } from '../../foundation/scope';
import { useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { Tabs } from '../../ui/kit/tabs';
import { FixtureDays } from './fixture-days';
import { usePeriodFixtures } from './use-period-fixtures';

export function PeriodFixtures({ gamePeriodId }: { gamePeriodId: string }) {
  const t = useText();
  const competition = useCompetition()?.name ?? '';
  const list = usePeriodFixtures(gamePeriodId);
  const isAhead = ({ status }: (typeof list.rows)[number]) => status === 'upcoming';
  const tab = (id: 'latest' | 'upcoming', fixtures: typeof list.rows) => {
    const none = <EmptyState icon="noEvents" title={t('noFixturesNow', { competition })} />;
    const content = fixtures.length ? <FixtureDays fixtures={fixtures} results="shown" /> : none;
    return { id, label: t(id), content };
  };
  const tabs = [
    tab(
      'latest',
      list.rows.filter((row) => !isAhead(row)),
    ),
    tab('upcoming', list.rows.filter(isAhead)),
  ];
  return (
    <ListStates list={{ ...list, status: list.status === 'empty' ? 'ready' : list.status }} about={gamePeriodId}>
      {() => <Tabs label={t('fixtures')} tabs={tabs} />}
    </ListStates>
  );
}
