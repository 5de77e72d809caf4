// The menu of a team's card opens a tab of the team's page, and renames or copies the team.
import { useState } from 'react';
import type { Roster } from '../../data/reads';
import { useSeason } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { gameKindLabel, useKitText, useText } from '../../l10n';
import { pricingLaunchOf } from '../../shared/game-period-status';
import { rosterName } from '../../shared/rosters';
import { KitButton } from '../../ui/kit/kit-button';
import type { KitMenuEntry } from '../../ui/kit/kit-menu';
import { showAppModal } from '../../ui/kit/overlays';
import { type CardPeriod, isOpen } from './card-period';
import { duplicateRoster } from './duplicate-roster';
import { openRosterEditor } from './open-roster-editor';
import { renameRoster } from './rename-roster';
import { RosterNameForm } from './roster-name-form';
import { slotCount, slotsWith } from './roster-slots';

/** Tabs have the names that `details` has in an address. */
type MoreMenuAction = 'stats' | 'points' | 'games' | 'activity' | 'rename' | 'duplicate';

interface RosterCardMenuProps {
  type: 'team' | 'lineup';
  team: Roster;
  period: CardPeriod;
}

export function RosterCardMenu({ type, team, period }: RosterCardMenuProps) {
  const t = useText();
  const kit = useKitText();
  // Covers copying only; renaming has its own dialog.
  const [isBusy, setBusy] = useState(false);
  const season = useSeason();
  const count = slotCount(season);
  const { competitionUuid, seasonUuid, gamePeriodId, slot } = team;
  // All teams, even if the page shows only those of a game: a copy must not take another team's slot.
  const allTeamsArgs = { competitionUuid, seasonUuid, type, gamePeriodId };
  const teams = useStore('rosters', allTeamsArgs);
  // Compared with false because the value is undefined if the period has no pricing launch, and
  // that must not block copying.
  const isBeforeLaunch = pricingLaunchOf(period, season)?.isOver === false;
  // Waits for "ready", since in an incomplete list a taken slot could look free. This only decides
  // whether the entry is offered: `duplicateRoster` fetches the teams again and picks the slot
  // itself.
  const canCopy =
    isOpen(period) && !isBeforeLaunch && teams.status === 'ready' && slotsWith(teams.rows, count).freeSlot;
  const name = rosterName(team);
  const isTeam = type === 'team';
  // A lineup gets neither "stats" nor "activity", matching `hubTabsFor`. The `as const` in the
  // spreads keeps the values literal; as plain strings they wouldn't fit `MoreMenuAction`.
  const entries: KitMenuEntry<MoreMenuAction>[] = [
    { heading: t('quickAccess').toUpperCase() },
    ...(isTeam ? [{ value: 'stats', label: t('stats'), icon: 'averagePoints' } as const] : []),
    { value: 'points', label: t('points'), icon: 'points' },
    { value: 'games', label: t('games'), icon: 'myGames' },
    ...(isTeam ? [{ value: 'activity', label: t('activity'), icon: 'undoAll' } as const] : []),
    'divider',
    { heading: t('itemOptions', { item: gameKindLabel(t, type) }).toUpperCase() },
    { value: 'rename', label: t('rename'), icon: 'edit' },
    ...(canCopy ? [{ value: 'duplicate', label: t('duplicate'), icon: 'copy' } as const] : []),
  ];

  const rename = async () => {
    // `renameRoster` throws only if the new name can't be found on the back end either, so the
    // form learns of real failures.
    const save = (newName: string) => renameRoster(team, newName);
    // Resolves when the dialog closes, by saving or otherwise, so the refresh below runs in both
    // cases.
    await showAppModal(
      (close) => <RosterNameForm type={type} slot={slot} currentName={name} onSave={save} onDone={close} />,
      { sheet: true },
    );
    teams.refresh(); // a failed rename may have been saved
  };

  const duplicate = async () => {
    setBusy(true);
    try {
      // Handles failures itself by offering another try, so the button stays busy through that
      // dialog and every retry.
      await duplicateRoster(t, kit, count, team);
    } finally {
      // In `finally`, so that an unexpected error can't leave the button busy for good.
      setBusy(false);
      teams.refresh(); // a failed copy may have been saved
    }
  };

  const choose = (action: MoreMenuAction) => {
    if (action === 'rename') return void rename();
    if (action === 'duplicate') return void duplicate();
    // The remaining actions are tab names and pass unchanged as `details`: "games" opens the page
    // at its games. A new action that isn't a tab needs its own branch above.
    void openRosterEditor(t, { type, slot, period, details: action });
  };

  return (
    <KitButton
      kind="text"
      variant="dark"
      size="custom"
      square={30}
      icon="options"
      iconSize={20}
      busy={isBusy}
      aria-label={`${t('options')}: ${name}`}
      menu={{ entries, placement: 'top end', onSelected: choose }}
    />
  );
}
