// The two players of a swap, what it will do to which teams, and the button that does it.
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { useScreen } from '../../foundation/screen-state';
import { useSeason } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { geometryFor, measuresOf, PickedPlayerSlot } from '../pitch';
import { canSwap, type QuickSwapModel, type QuickSwapPlayersListContentType, shownConflicts } from './quick-swap-model';
import { quickSwap, useQuickSwapModel } from './quick-swap-state';
import styles from './swap-panel.module.css';
import { useSwapWords } from './swap-words';
import { useSwap } from './use-swap';

interface SwapPanelProps {
  /** Opens a list of players. Only if the lists don't stand beside the panel. */
  openList?: (content: QuickSwapPlayersListContentType) => void;
  /** Only if the lists stand beside the panel: moves the focus to one of them, since the cleared place is no longer a button. */
  onCleared?: (index: 0 | 1, options: FocusOptions) => void;
  /** Called after all teams were changed. */
  onDone: () => void;
}

export function SwapPanel({ openList, onCleared, onDone }: SwapPanelProps) {
  const t = useText();
  const isSaving = useScreen(quickSwap, (state) => state.isSaving);
  const model = useFrozen(useQuickSwapModel(), isSaving);
  const type = useScreen(quickSwap, ({ teamsRef }) => teamsRef.type);
  const swap = useSwap(onDone);
  const { summary } = useSwapWords(type);
  useLeaveGuard(isSaving, () => true); // the page may be left, but the browser asks before the app is closed
  if (!model) return null;
  const summaryText = summary(model);
  return (
    <section className={styles.panel} data-theme="dark">
      <div className={styles.players} style={measuresOf(geometryFor(type, 'medium'), true)}>
        <Place index={0} label={t('swap')} players={model.players} openList={openList} onCleared={onCleared} />
        <Icon name="swap" size={24} className={styles.sign} />
        <Place index={1} label={t('swapWith')} players={model.players} openList={openList} onCleared={onCleared} />
      </div>
      <div role="status" className={styles.news}>
        {summaryText && (
          <p className={styles.summary}>
            <Icon name="info" size={20} />
            {summaryText}
          </p>
        )}
        <Notes model={model} />
      </div>
      <div className={styles.foot} data-half={model.players.filter(Boolean).length === 1 || undefined}>
        <KitButton
          expanded
          className={styles.swap}
          label={isSaving ? t('saving') : t('swap')}
          enabled={canSwap(model) || isSaving}
          busy={isSaving}
          onPress={() => void swap(model)}
        />
      </div>
    </section>
  );
}

/** During a save, the teams change one after the other. The panel keeps showing what the user has confirmed. */
function useFrozen<Value>(value: Value, isFrozen: boolean): Value {
  const [last, setLast] = useState(value);
  if (!isFrozen && last !== value) setLast(value);
  return last;
}

interface PlaceProps extends Pick<SwapPanelProps, 'openList' | 'onCleared'>, Pick<QuickSwapModel, 'players'> {
  index: 0 | 1;
  label: string;
}

function Place({ index, label, players, openList, onCleared }: PlaceProps) {
  const t = useText();
  const player = players[index];
  const otherPlayer = players[1 - index];
  const isOfLineup = useScreen(quickSwap, ({ teamsRef }) => teamsRef.type === 'lineup');
  const isSaving = useScreen(quickSwap, (state) => state.isSaving);
  const setSlot = useScreen(quickSwap, (state) => state.setSlot);
  const anyPosition = { id: '', slug: '', name: t('player'), abbreviation: '' };
  const position = { ...((player ?? otherPlayer)?.pitchPosition ?? anyPosition), isFlex: false };
  const clear = () => {
    const isByPointer = !document.activeElement?.matches(':focus-visible'); // after a click or tap, the list isn't scrolled
    flushSync(() => setSlot(index, null));
    onCleared?.(index, { preventScroll: isByPointer });
  };
  const open = openList && (() => openList(index === 0 ? 'ownPlayers' : 'availablePlayers'));
  return (
    <div className={styles.place}>
      <span className={styles.label}>{label}</span>
      <PickedPlayerSlot
        slot={{ index, position, player }}
        editable="normal"
        size="medium"
        isOfLineup={isOfLineup}
        enabled={!isSaving}
        onTap={player ? clear : open}
        onRemove={clear}
      />
    </div>
  );
}

function Notes({ model }: { model: QuickSwapModel }) {
  const t = useText();
  const season = useSeason();
  const { note } = useSwapWords(useScreen(quickSwap, ({ teamsRef }) => teamsRef.type));
  const conflicts = shownConflicts(model);
  if (!season || !conflicts.length) return null;
  return (
    <div className={styles.notes}>
      <h2 className={styles.label}>{t('notes')}</h2>
      <ul>
        {conflicts.map((conflict) => {
          const { icon, title, text } = note(conflict, model, season);
          return (
            <li key={conflict.type + conflict.level} className={styles.note} data-level={conflict.level}>
              <Icon name={icon} size={24} />
              <div>
                <h3 className={styles.title}>{title}</h3>
                <p className={styles.text}>{text}</p>
              </div>
              <Icon name="warning" size={24} className={styles.level} />
            </li>
          );
        })}
      </ul>
    </div>
  );
}
