/*
 * Exports a sample of a page header, with the title bar above a row of six tabs whose selection is
 * kept in local state.
 */
import { useState } from 'react';
import { BarButton } from '../kit/bar-button';
import type { Samples } from '../kit/samples';
import { AppBar } from './app-bar';
import { HeaderTabs } from './header-tabs';

const kinds = ['All', 'Leagues', 'Contests', 'Private leagues', 'Prized contests', 'Finished'];

function Header() {
  // Tab ids are positions in `kinds` written as strings, so "0" selects "All" at first and "2"
  // would be "Contests".
  const [kind, setKind] = useState('0');
  return (
    <header data-testid="header">
      <AppBar title="Lobby" actions={<BarButton icon="filter" aria-label="Filter games" onPress={() => {}} />} />
      <HeaderTabs
        label="Kind of game"
        tabs={kinds.map((label, id) => ({ id: `${id}`, label }))}
        selected={kind}
        onSelect={setKind}
      />
    </header>
  );
}

export default {
  title: 'Page header',
  rows: [['Title bar and tabs', <Header key="header" />, 'wide']],
} satisfies Samples;
