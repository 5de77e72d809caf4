// `GamesBrowser` is the page around a list of games, the lobby's and the user's own: its header searches, filters and switches
// between leagues and contests.

import type { ReactNode } from 'react';
import { navigate } from '../../foundation/navigation/navigation';
import { useIsSearching } from '../../foundation/navigation/search';
import { useSeason } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { FilterButton } from '../../ui/kit/filter-button';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { SearchButton } from '../../ui/shell/app-bar';
import { HeaderTabs } from '../../ui/shell/header-tabs';
import { HeaderRow, PageScaffold } from '../../ui/shell/page-scaffold';
import { EntryButtons } from './entry-buttons';
import styles from './games-browser.module.css';
import { GamesMenuButton } from './games-menu';
import { changeGamesQuery, currentGamesQuery, isFiltering, useGamesQuery, withGamesQuery } from './games-query';
import { type GamesSelection, staysOpen, targetOfList, useGamesSelection } from './games-selection';
import { gameStatuses, gamesLabel, gameTypes } from './labels';

/**
 * Keeps the panel's code out of the page's own bundle: it is imported when the panel is first
 * needed.
 */
const FilterPanel = lazyComponent(async () => (await import('./filter-panel')).FilterPanel);

interface GamesBrowserProps {
  title: string;
  /** For the user's own games, which have a status to choose. */
  isOwn?: boolean;
  children: ReactNode;
}

export function GamesBrowser({ title, isOwn = false, children }: GamesBrowserProps) {
  const t = useText();
  const selection = useGamesSelection();
  // `HeaderRows` tests the same width. The two have to agree, because the entry buttons stand
  // among the actions on a wide window and in a row of their own on a narrow one; different limits
  // would show them twice or not at all in between.
  const isWide = useBreakpoint() >= 768;
  // Without a season this is `undefined`, which counts as not finished.
  const isFinished = useSeason()?.isFinished;
  return (
    <PageScaffold
      title={title}
      documentTitle={[title, gamesLabel(t, selection.type), t(selection.status)].join(' - ')}
      actions={
        <>
          {isWide && !isFinished && <EntryButtons isWide />}
          <SearchButton />
          {selection.type !== 'all' && <GameFilterButton selection={selection} />}
          <GamesMenuButton />
        </>
      }
      rows={<HeaderRows isOwn={isOwn} selection={selection} />}
    >
      {children}
    </PageScaffold>
  );
}

function HeaderRows({ isOwn, selection }: { isOwn: boolean; selection: GamesSelection }) {
  const t = useText();
  // During a search the rows are hidden but stay mounted, so they are back as they were when it
  // ends.
  const isSearching = useIsSearching();
  const isWide = useBreakpoint() >= 768;
  // Serves the tabs and the status switch alike: each passes the current selection with one part
  // changed. In the lobby only the type counts. On the user's own page, a press on what is already
  // open does nothing, except for "all".
  const open = ({ type, status }: GamesSelection) => {
    const { params, extra } = targetOfList(type);
    if (!isOwn) return void navigate('lobby', { params, extra });
    // Decides what becomes of the filters. From upcoming to started leagues, the current query
    // goes along, since the list is of the same kind. From leagues to contests with the same
    // status, the new page gets the `extra` that `targetOfList` gives for contests.
    const isSameStatus = status === selection.status;
    // "All" clears the filters and the order, also if it is open already.
    if (type === selection.type && isSameStatus) return type === 'all' ? changeGamesQuery(() => ({})) : undefined;
    // With `staysOpen`, the page doesn't redirect to a status that has games.
    void navigate('my-games', {
      params: { ...params, gameStatus: status },
      extra: { ...(isSameStatus ? extra : withGamesQuery(currentGamesQuery())), ...staysOpen.with(true) },
    });
  };
  // `false` in the lobby, so neither of the two places below draws it there: beside the tabs on a
  // wide window, in a row under them on a narrow one. An index outside `gameStatuses` would keep
  // the current status.
  const statuses = isOwn && (
    <SegmentedSwitch
      label={t('status')}
      labels={gameStatuses.map((status) => t(status))}
      selected={gameStatuses.indexOf(selection.status)}
      onTap={(index) => open({ ...selection, status: gameStatuses[index] ?? selection.status })}
      className={styles.statuses}
    />
  );
  return (
    <div hidden={isSearching}>
      {!isWide && (
        <HeaderRow>
          <EntryButtons isWide={false} />
        </HeaderRow>
      )}
      <div className={styles.tabs}>
        <HeaderTabs
          label={t('gameTypes')}
          tabs={gameTypes.map((type) => ({ id: type, label: type === 'all' ? t('all') : gamesLabel(t, type) }))}
          selected={selection.type}
          onSelect={(type) => open({ ...selection, type })}
        />
        {isWide && statuses}
      </div>
      {!isWide && statuses && <HeaderRow>{statuses}</HeaderRow>}
    </div>
  );
}

function GameFilterButton({ selection }: { selection: GamesSelection }) {
  const t = useText();
  const isActive = isFiltering(useGamesQuery());
  // The panel keeps the selection from the moment of the press. It reads the query itself, so its
  // ticks still follow each choice.
  const open = () =>
    void showAppModal(() => <FilterPanel selection={selection} />, { label: t('filters'), side: 'end' });
  return <FilterButton isActive={isActive} onPress={open} />;
}
