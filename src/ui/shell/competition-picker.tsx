// `CompetitionPicker` shows the competition that the app is about, and leads to the same page of another one.
import { useRef } from 'react';
import { ListStates } from '../../foundation/list-states';
import { currentPlace, navigate } from '../../foundation/navigation';
import { useCompetition } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { useKitText } from '../../l10n';
import type { Competition } from '../../models/competition';
import { Icon } from '../kit/icon';
import { ListRow } from '../kit/list-row';
import { showPopover } from '../kit/overlays';
import { CompetitionBadge } from './competition-badge';
import styles from './menu.module.css';
import { sectionOf } from './sections';

/** Periods and games belong to one season: what the address says of them doesn't go along. */
function goToCompetition({ uuid, seasons }: Competition) {
  const place = currentPlace();
  const { period: _, slate: __, ...query } = place?.query ?? {};
  const page = place?.params.gameUid ? sectionOf(place.name) : place?.name;
  return navigate(page && place?.params.competition ? page : 'teams', {
    params: { competition: uuid, season: seasons[0] ?? '' },
    query,
  });
}

export function CompetitionPicker({ onChosen }: { onChosen?: () => void }) {
  const kit = useKitText();
  const anchor = useRef<HTMLButtonElement>(null);
  const current = useCompetition();

  const choose = async () => {
    const chosen = await showPopover<Competition>(anchor.current, (close) => <Competitions onChoose={close} />, {
      label: kit('competition'),
      width: 250,
    });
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
      aria-label={`${kit('competition')}: ${current?.name ?? ''}`}
      onClick={choose}
    >
      <CompetitionBadge competition={current} />
      <span className={styles.label}>{current?.name}</span>
      <Icon name="chevronDown" size={20} className={styles.more} />
    </button>
  );
}

/** Follows the list, which may come only after it was opened. */
function Competitions({ onChoose }: { onChoose: (competition: Competition) => void }) {
  const current = useCompetition();
  return (
    <ListStates list={useStore('competitions', null)} about="competitions">
      {(competitions) =>
        competitions.map((competition) => (
          <ListRow
            key={competition.uuid}
            leading={<CompetitionBadge competition={competition} />}
            title={competition.name}
            selected={competition.uuid === current?.uuid}
            onPress={() => onChoose(competition)}
          />
        ))
      }
    </ListStates>
  );
}
