// The menu of a team's card: straight to a tab of the team's page, and what can be done with the team itself.
import { useState } from 'react';
import { operate } from '../../foundation/use-store';
import { gameKindLabel, useKitText, useText } from '../../l10n';
import { rosterName } from '../../shared/rosters';
import { KitButton } from '../../ui/kit/kit-button';
import type { KitMenuEntry } from '../../ui/kit/kit-menu';
import { showAppModal } from '../../ui/kit/overlays';
import type { CardPeriod } from './card-period';
import { duplicateRoster, type Team } from './duplicate-roster';
import { openRosterEditor } from './open-roster-editor';
import { RosterNameForm } from './roster-name-form';

/** Tabs are named as an address names them. */
type MoreMenuAction = 'stats' | 'points' | 'games' | 'activity' | 'rename' | 'duplicate';

interface RosterCardMenuProps {
  type: 'team' | 'lineup';
  team: Team;
  period: CardPeriod;
  freeSlot: number | undefined;
}

export function RosterCardMenu({ type, team, period, freeSlot }: RosterCardMenuProps) {
  const t = useText();
  const kit = useKitText();
  const [isBusy, setBusy] = useState(false);
  const { slot } = team;
  const name = rosterName(team);
  const isTeam = type === 'team';
  const entries: KitMenuEntry<MoreMenuAction>[] = [
    { heading: t('quickAccess') },
    ...(isTeam ? [{ value: 'stats', label: t('stats'), icon: 'averagePoints' } as const] : []),
    { value: 'points', label: t('points'), icon: 'points' },
    { value: 'games', label: t('games'), icon: 'myGames' },
    ...(isTeam ? [{ value: 'activity', label: t('activity'), icon: 'undoAll' } as const] : []),
    'divider',
    { heading: t('itemOptions', { item: gameKindLabel(t, type) }) },
    { value: 'rename', label: t('rename'), icon: 'edit' },
    ...(freeSlot ? [{ value: 'duplicate', label: t('duplicate'), icon: 'copy' } as const] : []),
  ];

  const rename = () => {
    const { competitionUuid, seasonUuid } = team;
    const save = (wanted: string) =>
      operate('renameRoster', { competitionUuid, seasonUuid, roster: team, name: wanted });
    return showAppModal(
      (close) => <RosterNameForm type={type} slot={slot} current={name} onSave={save} onDone={close} />,
      { sheet: true },
    );
  };

  const duplicate = async () => {
    if (!freeSlot) return;
    setBusy(true);
    await duplicateRoster(t, kit, freeSlot, team).finally(() => setBusy(false));
  };

  const choose = (action: MoreMenuAction) => {
    if (action === 'rename') return void rename();
    if (action === 'duplicate') return void duplicate();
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
