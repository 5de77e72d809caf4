// Shows one team on the pitch, with a button to select it for a game.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { rosterLabel, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { slotsOf } from '../picker';
import { RosterPitch } from '../pitch';
import styles from './roster-preview.module.css';

interface RosterPreviewProps {
  roster: Roster;
  /**
   * The selection belongs to the caller: the panel shows what it is told and reports a press
   * through `onToggle`, so the button changes only when the caller passes a new value.
   */
  isSelected: boolean;
  /**
   * Switches off the button only; the team stays visible.
   */
  canToggle: boolean;
  onToggle: () => void;
  /** For a preview that replaces the list of teams in its panel. */
  onBack?: () => void;
}

export function RosterPreview({ roster, isSelected, canToggle, onToggle, onBack }: RosterPreviewProps) {
  const t = useText();
  const scope = useSeasonScope();
  // The positions decide how the picked players are laid out. Until there are rows, the pitch gets
  // undefined for its slots, and not a layout worked out from an empty list. A roster of any type
  // but "lineup" is drawn as a team.
  const positions = useStore('pitchPositions', scope && { ...scope, hasFlex: true });
  return (
    <ModalPanel
      title={rosterLabel(t, roster)}
      onBack={onBack}
      width={434}
      height={720}
      padded={false}
      footer={
        <KitButton
          expanded
          variant={isSelected ? 'dark' : 'accent'}
          icon={isSelected ? 'close' : 'add'}
          label={t(isSelected ? 'remove' : 'add')}
          enabled={canToggle}
          onPress={onToggle}
        />
      }
    >
      <div className={styles.team} data-theme="dark">
        <RosterPitch
          type={roster.type === 'lineup' ? 'lineup' : 'team'}
          slots={positions.rows.length ? slotsOf(positions.rows, roster.gamePeriodId, roster.pickedPlayers) : undefined}
          boosted={roster}
        />
      </div>
    </ModalPanel>
  );
}
