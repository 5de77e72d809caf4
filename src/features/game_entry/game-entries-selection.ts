// The user's selection of teams for a game, by slot. Immutable: a change returns a new selection, or the same one if nothing changes.

type Slots = ReadonlySet<number>;

interface Slotted {
  slot: number;
}

interface Values {
  /** How many teams one user may have in the game. */
  maxEntries: number;
  /** The slots of the teams in the game. */
  initialSlots: Slots;
  selectedSlots: Slots;
  /** False during a save, and while the user can't enter the game. */
  changesAllowed: boolean;
}

const without = (slots: Slots, others: Slots) => new Set([...slots].filter((slot) => !others.has(slot)));
const isSame = (slots: Slots, others: Slots) => slots.size === others.size && !without(slots, others).size;

export class GameEntriesSelection {
  private readonly values: Values;
  private constructor(values: Values) {
    this.values = values;
  }

  static of(maxEntries: number, entries: readonly Slotted[]) {
    const initialSlots = new Set(entries.map(({ slot }) => slot));
    return new GameEntriesSelection({ maxEntries, initialSlots, selectedSlots: initialSlots, changesAllowed: true });
  }

  private with(changes: Partial<Values>) {
    return new GameEntriesSelection({ ...this.values, ...changes });
  }

  get changesAllowed() {
    return this.values.changesAllowed;
  }
  get selectedCount() {
    return this.values.selectedSlots.size;
  }
  get addedCount() {
    return without(this.values.selectedSlots, this.values.initialSlots).size;
  }
  get removedCount() {
    return this.slotsToLeave.length;
  }
  get canSelectMore() {
    return this.changesAllowed && this.selectedCount < this.values.maxEntries;
  }
  /** If another tab has entered a team meanwhile, more may be selected than the limit allows. */
  get canSave() {
    const isChanged = this.addedCount + this.removedCount > 0;
    return this.changesAllowed && isChanged && this.selectedCount <= this.values.maxEntries;
  }
  get slotsToLeave(): number[] {
    return [...without(this.values.initialSlots, this.values.selectedSlots)];
  }

  isSelected = (slot: number) => this.values.selectedSlots.has(slot);

  rostersToJoin = <Roster extends Slotted>(rosters: readonly Roster[]) =>
    rosters.filter(({ slot }) => this.isSelected(slot) && !this.values.initialSlots.has(slot));

  canToggle = (slot: number) => (this.isSelected(slot) ? this.changesAllowed : this.canSelectMore);

  toggle = (roster: Slotted) => (this.isSelected(roster.slot) ? this.deselect(roster) : this.select(roster));

  select({ slot }: Slotted) {
    if (!this.canSelectMore || this.isSelected(slot)) return this;
    return this.with({ selectedSlots: new Set([...this.values.selectedSlots, slot]) });
  }

  deselect({ slot }: Slotted) {
    if (!this.changesAllowed || !this.isSelected(slot)) return this;
    return this.with({ selectedSlots: without(this.values.selectedSlots, new Set([slot])) });
  }

  setChangesAllowed(changesAllowed: boolean) {
    return changesAllowed === this.changesAllowed ? this : this.with({ changesAllowed });
  }

  /** Applies the user's changes to the latest entries, after a save or a change in another tab. */
  rebase(maxEntries: number, entries: readonly Slotted[]) {
    const { initialSlots, selectedSlots } = this.values;
    const latestSlots = new Set(entries.map(({ slot }) => slot));
    if (maxEntries === this.values.maxEntries && isSame(latestSlots, initialSlots)) return this;
    const added = without(selectedSlots, initialSlots);
    const removed = without(initialSlots, selectedSlots);
    return this.with({
      maxEntries,
      initialSlots: latestSlots,
      selectedSlots: new Set([...without(latestSlots, removed), ...added]),
    });
  }
}
