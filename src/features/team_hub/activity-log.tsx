// All that was done with a team, the latest first: players who went and came, boosters that were played.
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { hasPlayed, optionalBoosterKinds } from '../../shared/boosters';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { Activities } from './activities';
import { ActivityCard } from './activity-card';
import styles from './activity-log.module.css';
import { BoosterPlaysLeft, RosterSubstitutionsLeft, yesNo } from './hub-figures';
import type { HubPanelProps } from './hub-panel';

/**
 * Without a period the tab is about the whole season: the header then shows booster plays left
 * instead of whether each was played, and `Activities` doesn't filter by period. Both must get the
 * same period, or the header and the list would disagree.
 */
export const ActivityLogTab = ({ period, roster, ...team }: HubPanelProps) => (
  <div className={styles.log}>
    <Header roster={roster} isOverall={!period} {...team} />
    <Activities roster={roster} period={period}>
      {(activities) => (
        <ul className={styles.list}>
          {activities.map((activity) => (
            <li key={activity.id}>
              <ActivityCard activity={activity} />
            </li>
          ))}
        </ul>
      )}
    </Activities>
  </div>
);

function Header({ type, slot, roster, isOverall }: Omit<HubPanelProps, 'period'> & { isOverall: boolean }) {
  const t = useText();
  const sport = useSport();
  return (
    <dl className={styles.header}>
      <KeyValueRow label={t('kestrum')}>
        <RosterSubstitutionsLeft roster={roster} />
      </KeyValueRow>
      {optionalBoosterKinds.map((kind) => {
        const booster = sport.boosterName(kind);
        // Plays left are looked up by type and slot, while the answer for one period comes from
        // the roster itself. If there is no roster yet, `yesNo` gets that missing value rather
        // than a false.
        return (
          <KeyValueRow key={kind} label={t(isOverall ? 'boosterPlaysLeft' : 'boosterPlayed', { booster })}>
            {isOverall ? (
              <BoosterPlaysLeft kind={kind} type={type} slot={slot} />
            ) : (
              yesNo(t, roster && hasPlayed(roster, kind))
            )}
          </KeyValueRow>
        );
      })}
    </dl>
  );
}
