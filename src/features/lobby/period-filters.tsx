// The filters by game period: from one to another for leagues, any of several for contests.
import { useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { filterList, type StoreList, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { isInProgress } from '../../shared/game-period-status';
import { Checkbox } from '../../ui/kit/checkbox';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import { SelectField } from '../../ui/kit/select-field';
import { type ChosenPeriod, changeGamesQuery, useGamesQuery } from './games-query';
import styles from './period-filters.module.css';

type Bound = 'fromPeriod' | 'toPeriod';

/** `isOpenOnly` leaves out finished game periods. A running weekend still has days to play for. */
function usePeriods(isOpenOnly = false): StoreList<ChosenPeriod> {
  // Without `isOpenOnly` each period passes. With it, a period must be in its default state or in
  // progress.
  const periods = filterList(
    useStore('gamePeriods', useSeasonScope()),
    (period) => !isOpenOnly || period.state === 'default' || isInProgress(period),
  );
  // Cuts each row down to what the query keeps of a chosen period. A missing name becomes an empty
  // string, as the labels need text.
  return { ...periods, rows: periods.rows.map(({ id, order, name }) => ({ id, order, name: name ?? '' })) };
}

export const PeriodRange = () => (
  <ListStates list={usePeriods()} resetKey="periods">
    {(periods) => <Range periods={periods} />}
  </ListStates>
);

/** "From" and "to" offer no game periods beyond each other. */
function Range({ periods }: { periods: readonly ChosenPeriod[] }) {
  // Both limits include the chosen period itself, so that a range can be a single period. With
  // "from" at order 5, "to" offers 5, 6 and so on; with "to" at order 8, "from" ends at 8. A bound
  // that isn't set limits nothing.
  const t = useText();
  const { fromPeriod, toPeriod } = useGamesQuery();
  return (
    <div className={styles.range}>
      <PeriodField
        label={t('from')}
        bound="fromPeriod"
        periods={periods.filter(({ order }) => !toPeriod || order <= toPeriod.order)}
      />
      <PeriodField
        label={t('to')}
        bound="toPeriod"
        periods={periods.filter(({ order }) => !fromPeriod || order >= fromPeriod.order)}
      />
    </div>
  );
}

/**
 * The value of the entry for no bound, since the field needs a value even when nothing is chosen.
 * It must differ from the id of every period.
 */
const ANY = 'any';

function PeriodField({ label, bound, periods }: { label: string; bound: Bound; periods: ChosenPeriod[] }) {
  const t = useText();
  const chosenPeriod = useGamesQuery()[bound];
  const options = periods.map(({ id, name }) => ({ value: id, label: name }));
  return (
    <SelectField
      label={label}
      options={[{ value: ANY, label: t('all') }, ...options]}
      value={chosenPeriod?.id ?? ANY}
      onChange={(chosenId) => {
        // `ANY` matches no period, so `find` returns undefined, and storing that removes the
        // bound.
        const period = periods.find(({ id }) => id === chosenId);
        changeGamesQuery((query) => ({ ...query, [bound]: period }));
      }}
    />
  );
}

/**
 * Shows only the chosen periods, each as a ticked box; unticking one takes it out of the query at
 * once. Further ones are added in the picker, which starts from the current choice.
 */
export function Slates({ isUpcoming }: { isUpcoming: boolean }) {
  const t = useText();
  const { gamePeriods = [] } = useGamesQuery();
  const choose = async () => {
    const chosenPeriods = await showAppModal<ChosenPeriod[]>((close) => (
      <SlatePicker chosenPeriods={gamePeriods} isUpcoming={isUpcoming} onDone={close} />
    ));
    // An empty array counts as true here: "done" with nothing ticked clears the filter, whereas
    // closing without a result leaves it as it was.
    if (chosenPeriods) changeGamesQuery((query) => ({ ...query, gamePeriods: chosenPeriods }));
  };
  return (
    <>
      {gamePeriods.map((period) => (
        <Checkbox
          key={period.id}
          label={period.name}
          selected
          onChange={() =>
            changeGamesQuery((query) => ({ ...query, gamePeriods: gamePeriods.filter(({ id }) => id !== period.id) }))
          }
        />
      ))}
      <button type="button" className={styles.change} onClick={choose}>
        {t('changeSlates')}
        <Icon name="chevronRight" size={20} />
      </button>
    </>
  );
}

interface SlatePickerProps {
  chosenPeriods: readonly ChosenPeriod[];
  isUpcoming: boolean;
  onDone: (chosen: ChosenPeriod[]) => void;
}

/**
 * Keeps its own draft of the choice, and nothing reaches the query before "done". The result is
 * picked from the loaded rows, so it comes in their order, whatever the order of ticking, and an
 * id that is not among them drops out. That is why the button waits until the list is ready.
 */
function SlatePicker({ chosenPeriods, isUpcoming, onDone }: SlatePickerProps) {
  const t = useText();
  const periods = usePeriods(isUpcoming);
  // Read only when the picker mounts; later changes to `chosenPeriods` don't touch the draft.
  const [chosenIds, setChosenIds] = useState(() => new Set(chosenPeriods.map(({ id }) => id)));
  // Builds a new set each time, because React skips rendering when the state is the same object.
  // Adding an id twice does no harm.
  const toggle = (id: string, isOn: boolean) =>
    setChosenIds((before) => new Set(isOn ? [...before, id] : [...before].filter((one) => one !== id)));
  return (
    <ModalPanel
      title={t('slates')}
      width={420}
      footer={
        <KitButton
          expanded
          label={t('done')}
          enabled={periods.status === 'ready'}
          onPress={() => onDone(periods.rows.filter(({ id }) => chosenIds.has(id)))}
        />
      }
    >
      <ListStates list={periods} resetKey="periods">
        {(rows) =>
          rows.map(({ id, name }) => (
            <Checkbox key={id} label={name} selected={chosenIds.has(id)} onChange={(isOn) => toggle(id, isOn)} />
          ))
        }
      </ListStates>
    </ModalPanel>
  );
}
