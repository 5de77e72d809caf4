// The teams with which the creator enters the new game at once.
import { ListStates } from '../../foundation/list-states';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { gameKindLabel } from '../../l10n';
import { rosterName } from '../../shared/rosters';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { showCreateRosterSheet } from '../lineup';
import { useEditor } from './editor';
import styles from './entries-step.module.css';
import { entriesWord, useWords } from './words';

export function EntriesStep() {
  const words = useWords();
  const { t, format } = words;
  const season = useSeason();
  const scope = useSeasonScope();
  const { plan, change } = useEditor();
  const { slate, playedFor } = plan;
  const type = plan.type === 'league' ? 'team' : 'lineup';
  const gamePeriodId = type === 'team' ? season && openPeriodId(season) : slate?.id;
  const rosters = useStore('rosters', scope && gamePeriodId ? { ...scope, type, gamePeriodId } : undefined);
  const item = gameKindLabel(t, type);
  const hasRoom = plan.rosters.length < plan.entriesLimit;

  const toggle = (roster: Parameters<typeof rosterName>[0] & { slot: number; externalId: string }) =>
    change({
      do: 'toggleRoster',
      roster: { slot: roster.slot, externalId: roster.externalId, name: rosterName(roster), playedFor },
    });
  const create = async (slot: number) => {
    const created = await showCreateRosterSheet({ type, slot, gamePeriodId });
    if (created && hasRoom) toggle(created);
  };

  const rowsOf = (own: typeof rosters.rows) => {
    const slots = Array.from({ length: season?.maxSlots ?? 0 }, (_, index) => index + 1);
    const free = slots.find((slot) => !own.some((roster) => roster.slot === slot));
    return (
      <>
        {own.map((roster) => {
          const isChosen = plan.rosters.some(({ slot }) => slot === roster.slot);
          const canChange = isChosen || hasRoom;
          return (
            <ListRow
              key={roster.slot}
              title={rosterName(roster)}
              subtitle={`${t('budget')} ${format.formatPrice(roster.remainingBudget)}`}
              icon={isChosen ? 'checkboxOn' : 'checkboxOff'}
              selected={isChosen}
              enabled={canChange}
              onPress={() => toggle(roster)}
            />
          );
        })}
        {free && (
          <ListRow
            icon="add"
            title={t('createItemCount', { item, current: free, total: slots.length })}
            trailing={<Icon name="chevronRight" size={20} />}
            onPress={() => void create(free)}
          />
        )}
      </>
    );
  };

  return (
    <section className={styles.entries}>
      <p className={styles.about}>
        {t('selectEntries', { entries: format.formatNoun(entriesWord(plan, words)) })}{' '}
        <b>{t('chosenOf', { count: plan.rosters.length, most: plan.entriesLimit })}</b>
      </p>
      <ListStates list={rosters} about={playedFor} empty={rowsOf([])}>
        {rowsOf}
      </ListStates>
    </section>
  );
}
