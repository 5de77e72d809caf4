// `CompetitionPicker` shows the competition that the app is about, and leads to the same page of another one.
import { useRef, useState } from 'react';
import { currentLocation, navigate } from '../../foundation/navigation/navigation';
import { useCompetition } from '../../foundation/season/scope';
import { useKitText } from '../../l10n';
import type { Competition } from '../../models/competition';
import { Icon } from '../kit/icon';
import { lazyComponent } from '../kit/lazy-component';
import { showPopover } from '../kit/overlays';
import { CompetitionBadge } from './competition-badge';
import styles from './menu.module.css';
import { sectionOf } from './sections';

/**
 * The dynamic import stays inside the function, so the list's code isn't loaded along with the
 * picker.
 */
const CompetitionList = lazyComponent(async () => (await import('./competition-list')).CompetitionList);

/** Opens the same page of another competition, or its teams, without period, game or team: these belong to one season. */
function goToCompetition({ uuid, seasons }: Competition) {
  // Read at the moment of the choice, not while rendering. The location may be undefined, hence
  // the fallbacks below.
  const location = currentLocation();
  const { period: _, slate: __, ...query } = location?.query ?? {};
  const { gameUid, slot } = location?.params ?? {};
  // A page with a `gameUid` or `slot` in its path can't be kept, as the new competition has no
  // such game or team, so its section takes its place.
  const page = location && (gameUid ?? slot) ? sectionOf(location.name) : location?.name;
  // The page is kept only if its path already names a competition; from any other page, the user
  // lands on `teams`. The rest of the query goes along.
  return navigate(page && location?.params.competition ? page : 'teams', {
    params: { competition: uuid, season: seasons[0] ?? '' },
    query,
  });
}

export function CompetitionPicker({ onChosen }: { onChosen?: () => void }) {
  const kit = useKitText();
  const anchor = useRef<HTMLButtonElement>(null);
  const current = useCompetition();

  const [isOpen, setOpen] = useState(false);

  // Waits for the popover: `close`, given to the list as `onChoose`, hands back the chosen
  // competition. `isOpen` follows it for `aria-expanded`.
  const choose = async () => {
    setOpen(true);
    const chosen = await showPopover<Competition>(anchor.current, (close) => <CompetitionList onChoose={close} />, {
      label: kit('competition'),
      width: 250,
    });
    setOpen(false);
    // Without a choice, or with the current competition, there is no navigation, and `onChosen`
    // isn't called either.
    if (!chosen || chosen.uuid === current?.uuid) return;
    onChosen?.();
    await goToCompetition(chosen);
  };

  return (
    <button
      ref={anchor}
      type="button"
      className={styles.entry}
      aria-haspopup="dialog"
      aria-expanded={isOpen}
      aria-label={`${kit('competition')}: ${current?.name ?? ''}`}
      onClick={choose}
    >
      <CompetitionBadge competition={current} />
      <span className={styles.label}>{current?.name}</span>
      <Icon name="chevronDown" size={20} className={styles.more} />
    </button>
  );
}
