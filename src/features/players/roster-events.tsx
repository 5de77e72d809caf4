// `RosterEvents` lists the players of a team with the events that brought their points: the best three of each, and the others once
// he is unfolded.
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { AccordionGroup } from '../../ui/kit/accordion';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { ErrorState } from '../../ui/kit/states';
import { TeamChip } from '../../ui/kit/team-image';
import { EventsTable } from './events-table';
import { usePickScores } from './pick-scores';
import { PickedPlayerSummary } from './picked-player-summary';
import styles from './roster-events.module.css';

const PREVIEW_LINES = 3;

export function RosterEvents({ roster }: { roster: ShownRoster }) {
  const t = useText();
  const { scoreOf, isFailed, refresh } = usePickScores(roster);
  if (isFailed) return <ErrorState onRetry={refresh} />;
  const items = roster.pickedPlayers.map((pick) => {
    // `lines` can be undefined as well as empty, and the two differ below: undefined still renders
    // the preview table, without lines, while an empty list drops the preview, as its length is 0.
    const { score, lines, bonus } = scoreOf(pick);
    const name = pick.player ? playerName(pick.player) : t('unknown');
    // Undefined lines count as none here, so such a player can't be unfolded. The bonus goes to
    // the preview table alone, or it would appear twice in an open item.
    const moreLines = lines?.slice(PREVIEW_LINES) ?? [];
    return {
      key: pick.playerId,
      header: (
        <span className={styles.head}>
          <PickedPlayerSummary pick={pick} roster={roster}>
            <TeamChip team={pick.player?.team} />
          </PickedPlayerSummary>
          <SignedValueText value={score} colored className={styles.score} />
        </span>
      ),
      preview: lines?.length !== 0 && (
        <div className={styles.lines}>
          <EventsTable label={name} lines={lines?.slice(0, PREVIEW_LINES)} bonus={bonus} />
        </div>
      ),
      body: moreLines.length > 0 && (
        <div className={styles.lines}>
          <EventsTable label={name} lines={moreLines} />
        </div>
      ),
    };
  });
  return <AccordionGroup items={items} initially="onlyFirstOpen" />;
}
