// The sheets of the boosters: to choose the player to boost, or to play a wildcard. Each can also explain its booster.
import { type ReactNode, useState } from 'react';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useCompetition } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { gameKindLabel, useFormat, useLanguage, useText } from '../../l10n';
import { boosterChoiceText, boosterInfoText, wildcardInfoInShort } from '../../l10n/booster-info';
import { BarButton } from '../../ui/kit/bar-button';
import { BoosterBadge, boosterColors } from '../../ui/kit/booster-badge';
import { showConfirmDialog, showInfoDialog } from '../../ui/kit/confirm-dialog';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { EmptyState } from '../../ui/kit/states';
import { RosterPitch } from '../pitch';
import styles from './booster-sheet.module.css';
import { isInUse, isPlayable, type PickerBooster, useHasLaterBooster } from './picker-boosters';
import { boostedIn, boostsBy, isEligibleForBooster, type Multiplier, placeToFillForBooster, type Slot } from './picks';
import { substitutionsLeftWithoutWildcard } from './substitutions';
import { currentPicks, teamPicker } from './team-picker';
import { useIsFirstTeam } from './use-is-first-team';
import { usePickerLog } from './use-picker-log';
import { usePlayerSelector } from './use-player-selector';

export interface SheetProps<Booster extends PickerBooster = PickerBooster> {
  booster: Booster;
  /** The sheet is a step of a save. */
  isSaving: boolean;
  /**
   * True means that the user has confirmed, false that they have cancelled or gone to pick a
   * player first.
   */
  onDone: (isConfirmed?: boolean) => void;
}

type BoosterSheetProps = SheetProps<PickerBooster & Multiplier>;

/**
 * Shows one of three views: the explanation, the way to the list of players while a place has to
 * be filled first, or the pitch on which the player is ticked. Only the pitch has the buttons to
 * cancel and confirm.
 */
export function BoosterSheet({ booster, isSaving, onDone }: BoosterSheetProps) {
  const t = useText();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  // Worked out once, when the sheet opens, and kept. Ticking a player changes the picker's state,
  // and the answer must not switch under the user while the sheet is open.
  const [canPlay] = useState(() => isPlayable(booster, picker.getState()));
  // If the booster can't be played, the sheet opens with the explanation. It gets no `onBack`
  // then, so the pitch can't be reached from there.
  const [isAboutOpen, setAboutOpen] = useState(!canPlay);
  // Only a required booster that isn't in use yet blocks the primary button. One that isn't
  // required can be passed over by confirming without a player.
  const isBoosterMissing = useScreen(teamPicker, (state) => booster.required && !isInUse(booster, state));
  // Follows the picker's state, so the sheet changes to the pitch as soon as no place has to be
  // filled any more.
  const placeToFill = useScreen(teamPicker, (state) => placeToFillForBooster(currentPicks(state), booster));
  const name = sport.boosterName(booster.type);
  if (isAboutOpen)
    return (
      <AboutBooster booster={booster} canPlay={canPlay} onBack={canPlay ? () => setAboutOpen(false) : undefined} />
    );
  return (
    <ModalPanel
      title={`${t('selectYourPrefix')}${name}`}
      padded={false}
      actions={<BarButton icon="info" aria-label={t('about')} onPress={() => setAboutOpen(true)} />}
      footer={
        !placeToFill && (
          <div className={styles.buttons}>
            <KitButton variant="light" label={t('cancel')} onPress={() => onDone(false)} />
            <PrimaryButton isSaving={isSaving} enabled={!isBoosterMissing} onPress={() => onDone(true)} />
          </div>
        )
      }
    >
      {placeToFill ? (
        <PickPlayersFirst booster={booster} place={placeToFill} onDone={onDone} />
      ) : (
        <BoosterPlayerPitch booster={booster} />
      )}
    </ModalPanel>
  );
}

/** Leads to the list of players, as long as the team has none to boost. */
function PickPlayersFirst({ booster, place, onDone }: Omit<SheetProps, 'isSaving'> & { place: Slot }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const { language } = useLanguage();
  const competition = useCompetition();
  const openSelector = usePlayerSelector();
  const pick = () => {
    // Ends this sheet as not confirmed before the list of players opens, so the two aren't open
    // for the same step.
    onDone(false);
    void openSelector(place.index);
  };
  return (
    <EmptyState
      icon="pickPlayer"
      title={t('pickFirst', { players: formatNoun(sport.playersWord) })}
      message={boosterChoiceText(booster, competition, language)}
      action={<KitButton label={t('addItem', { item: sport.positionLabel(place.position) })} onPress={pick} />}
    />
  );
}

function PrimaryButton({ isSaving, ...button }: { isSaving: boolean; enabled: boolean; onPress: () => void }) {
  const t = useText();
  const task = useScreen(teamPicker, (state) => state.task);
  const isFirstTeam = useIsFirstTeam();
  const createLabel = isFirstTeam ? t('next') : `${t('createPrefix')}${gameKindLabel(t, task.type)}`;
  // Outside a save the label is "done" whatever the task is. As a step of a save, a team that was
  // saved before gets "save", and a new one gets "next" if it is the user's first, else the text
  // for creating its kind of game.
  return <KitButton {...button} label={!isSaving ? t('done') : task.saved ? t('save') : createLabel} />;
}

/** The team, in which the user ticks the player for the booster. */
function BoosterPlayerPitch({ booster }: Pick<BoosterSheetProps, 'booster'>) {
  const picker = useScreenStore(teamPicker);
  const log = usePickerLog();
  // The pitch gets the whole team, but its `boosted` mark only for this booster: the callback
  // gives null for the other kinds, so their players aren't shown as boosted here.
  const picks = useScreen(teamPicker, currentPicks);
  const type = useScreen(teamPicker, ({ task }) => task.type);
  const { language } = useLanguage();
  const competition = useCompetition();
  return (
    <div data-theme="dark" className={styles.pitch}>
      <p className={styles.rule}>{boosterChoiceText(booster, competition, language)}</p>
      <RosterPitch
        type={type}
        slots={picks.slots}
        editable="selectable"
        size="normal"
        boosted={boostedIn(boostsBy((kind) => (kind === booster.type ? picks[kind] : null)))}
        isSelectable={({ index }) => {
          const slot = picks.slots[index];
          // An index without a slot can't be selected. For the others, eligibility is checked
          // against the current picks, so it follows each change to the team.
          return slot !== undefined && isEligibleForBooster(picks, booster, slot);
        }}
        onTap={({ player }) => {
          // A tap on an empty place has no player to boost, and is neither logged nor passed on.
          if (!player) return;
          log(`change_${booster.type}_player`);
          picker.getState().boostPlayer(booster, player.id);
        }}
      />
    </div>
  );
}

interface AboutBoosterProps {
  booster: PickerBooster;
  canPlay: boolean;
  /**
   * Without it there is no way back to the sheet, as for a booster that can't be played.
   */
  onBack?: () => void;
}

function AboutBooster({ booster, canPlay, onBack }: AboutBoosterProps) {
  const t = useText();
  const sport = useSport();
  const { language } = useLanguage();
  const competition = useCompetition();
  // The hook has to stay on the left: behind `!canPlay &&` it would be called in some renders and
  // not in others, which React doesn't allow. A later booster is mentioned only if this one can't
  // be played.
  const isAnotherToCome = useHasLaterBooster(booster) && !canPlay;
  // Each paragraph serves as its own key, so the texts for one booster have to differ from each
  // other.
  return (
    <ModalPanel title={t('about')} onBack={onBack} padded={false}>
      <div className={styles.head} style={boosterColors[booster.type]}>
        <BoosterBadge kind={booster.type} sport={sport} size={65} className={styles.large} />
      </div>
      <div className={styles.text}>
        {boosterInfoText(booster, competition, { language, isAnotherToCome }).map((paragraph) => (
          <p key={paragraph}>{paragraph}</p>
        ))}
      </div>
    </ModalPanel>
  );
}

/**
 * Activates or deactivates the wildcard with one button, whose label and effect both depend on
 * `isUsed`. There is no player to choose, so it needs no pitch.
 */
export function WildcardSheet({ booster, onDone }: SheetProps) {
  const t = useText();
  const { language } = useLanguage();
  const sport = useSport();
  const competition = useCompetition();
  const picker = useScreenStore(teamPicker);
  const log = usePickerLog();
  const deactivate = useWildcardDeactivation();
  // Unlike in `BoosterSheet`, this follows the picker's state while the sheet is open. The
  // explanation opens only on request and can always be left again.
  const canPlay = useScreen(teamPicker, (state) => isPlayable(booster, state));
  const isUsed = useScreen(teamPicker, (state) => isInUse(booster, state));
  const [isAboutOpen, setAboutOpen] = useState(false);
  const toggle = async () => {
    // Deactivating may open a dialog, so `onDone` waits until that has been answered. Activating
    // takes effect without a question.
    if (isUsed) await deactivate();
    else {
      log('use_wildcard');
      picker.getState().playWildcard(booster);
    }
    onDone(true);
  };
  if (isAboutOpen) return <AboutBooster booster={booster} canPlay={canPlay} onBack={() => setAboutOpen(false)} />;
  const footer: ReactNode = (
    <KitButton expanded label={t(isUsed ? 'deactivate' : 'activate')} enabled={canPlay} onPress={() => void toggle()} />
  );
  return (
    <ModalPanel
      title={sport.boosterName('wildcard')}
      padded={false}
      actions={<BarButton icon="info" aria-label={t('about')} onPress={() => setAboutOpen(true)} />}
      footer={footer}
    >
      <div className={styles.picture} style={boosterColors[booster.type]} data-off={!canPlay || undefined}>
        <Icon name="wildcard" size={96} />
      </div>
      <div className={styles.text} data-centred>
        <p>{wildcardInfoInShort(booster, competition, language)}</p>
      </div>
    </ModalPanel>
  );
}

/** A wildcard can be deactivated only while the team would be within its substitutions without it. */
function useWildcardDeactivation() {
  const t = useText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  const log = usePickerLog();
  return async () => {
    // Read when the button is pressed, not when the sheet was rendered, so the count fits the team
    // as it is now.
    const state = picker.getState();
    const substitutionsLeft = substitutionsLeftWithoutWildcard(currentPicks(state), state.rules);
    // A negative number is how many substitutions the team has made beyond its allowance. With -2,
    // the message names 2, and the wildcard stays in use.
    if (substitutionsLeft < 0) {
      const message = t('wildcardAdditionalSubstitutionsUsed', { count: -substitutionsLeft });
      return showInfoDialog({ title: t('cantDeactivateWildcard'), message });
    }
    // An infinite number means that no limit applies, so there is nothing to warn about and the
    // dialog is skipped. Any finite number from 0 up is shown in the question: with 1, the user
    // reads that 1 is left, and decides.
    const isConfirmed =
      !Number.isFinite(substitutionsLeft) ||
      (await showConfirmDialog({
        title: t('aboutToDeactivateWildcard'),
        message: t('deactivateWildcardRemaining', {
          period: formatNoun(sport.gamePeriodWord),
          count: substitutionsLeft,
        }),
        confirmLabel: t('deactivate'),
        cancelLabel: t('cancel'),
      }));
    if (!isConfirmed) return;
    log('deactivate_wildcard');
    // Null takes the wildcard out through the same method that `WildcardSheet` calls with the
    // booster to activate it. This changes the team in the picker; nothing is sent from here.
    picker.getState().playWildcard(null);
  };
}
