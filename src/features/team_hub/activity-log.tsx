// All that was done with a team, the latest first: players who went and came, boosters that were played.
import { useSport } from '../../foundation/sport';
import { useText } from '../../l10n';
import { hasPlayed, optionalBoosterKinds } from '../../shared/boosters';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { Activities } from './activities';
import { ActivityCard } from './activity-card';
import styles from './activity-log.module.css';
import { RosterKestrum, yesNo } from './hub-figures';
import type { HubPanelProps } from './hub-panel';

export const ActivityLogTab = ({ period, roster }: HubPanelProps) => (
  <div className={styles.log}>
    <Header roster={roster} />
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

function Header({ roster }: Pick<HubPanelProps, 'roster'>) {
  const t = useText();
  const sport = useSport();
  return (
    <dl className={styles.header}>
      <KeyValueRow label={t('kestrum')}>
        <RosterKestrum roster={roster} />
      </KeyValueRow>
      {optionalBoosterKinds.map((kind) => (
        <KeyValueRow key={kind} label={t('boosterPlayed', { booster: sport.boosterName(kind) })}>
          {yesNo(t, roster && hasPlayed(roster, kind))}
        </KeyValueRow>
      ))}
    </dl>
  );
}
