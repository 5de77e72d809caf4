// `ActivityPeriods` lists what was done with a team by game period and day, the latest first, and what the substitutions cost.
import { useCurrentPrices } from '../../foundation/season/current-prices';
import { useSeason } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { groupListBy } from '../../shared/scoring';
import { AccordionGroup } from '../../ui/kit/accordion';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { CountryFlag } from '../../ui/kit/country-flag';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { PlayerTile } from '../pitch';
import { showPlayerModal } from '../players';
import { Activities, type Activity, boosterOf, penaltyOf } from './activities';
import styles from './activity-periods.module.css';
import { SubstitutionsLeft } from './hub-figures';

/**
 * No period is passed on, so the activities of all periods arrive in one list, which `Periods`
 * splits by game period and `Days` then by day.
 */
export function ActivityPeriods({ roster }: { roster: ShownRoster }) {
  useCurrentPrices(roster);
  // `Periods` has to be a component of its own. `Activities` calls this function only once it has
  // rows, after its early returns, so hooks used directly in here would change its hook order
  // between renders.
  return <Activities roster={roster}>{(activities) => <Periods activities={activities} />}</Activities>;
}

const isSubstitution = ({ type }: Activity) => type === 'substitution';

/** A game period that isn't in the calendar comes last. */
const orderOf = ([{ gamePeriod } = {}]: readonly Partial<Activity>[]) => gamePeriod?.order ?? -1;

function Periods({ activities }: { activities: readonly Activity[] }) {
  const t = useText();
  const costInPoints = useSeason()?.substitutionCost ?? 0;
  // Spreading makes a new array, so the sort below, which works in place, leaves the grouped
  // result alone.
  const periods = [...groupListBy(activities, ({ gamePeriodId }) => gamePeriodId)];
  // Higher orders go first: periods with the orders 1, 3 and none, which counts as -1, end up as
  // 3, 1, none.
  const items = periods
    .sort(([, one], [, other]) => orderOf(other) - orderOf(one))
    .map(([id, periodActivities]) => {
      // Any activity of the group would do, as all share one `gamePeriodId`. If it has no period,
      // the header says unknown.
      const period = periodActivities[0]?.gamePeriod;
      // Boosters are left out of the sum. With a `substitutionCost` of 4, two charged
      // substitutions and one under a wildcard give 0 - 4 - 4 + 0 = -8.
      const cost = periodActivities
        .filter(isSubstitution)
        .reduce((sum, activity) => sum + penaltyOf(activity, costInPoints), 0);
      return {
        key: id,
        header: (
          <span className={styles.period}>
            <span className={styles.name}>
              {period?.countryId && <CountryFlag code={period.countryId} border />}
              {period?.shortName ?? period?.name ?? t('unknown')}
            </span>
            <span className={styles.cost}>
              {t('substitutions')}: <SignedValueText value={cost} zeroText={t('free')} colored />
            </span>
          </span>
        ),
        body: <Days activities={periodActivities} />,
      };
    });
  // Opens the latest period, which is first only because of the sort above.
  return <AccordionGroup items={items} initially="onlyFirstOpen" />;
}

function Days({ activities }: { activities: readonly Activity[] }) {
  const { formatDate } = useFormat();
  // The formatted day is both the grouping key and the heading, so activities fall together
  // exactly when their dates read the same. Nothing is sorted here: the order within a period is
  // the one in which the activities came.
  return [...groupListBy(activities, ({ date }) => formatDate('dayOfYear', date))].map(([day, dayActivities]) => (
    <section key={day} className={styles.day}>
      <h3>{day}</h3>
      <ul className={styles.entries}>
        {dayActivities.map((activity) => (
          <li key={activity.id} className={styles.entry}>
            <Person activity={activity} side="In" />
            <ActivitySummary activity={activity} />
            <Person activity={activity} side="Out" />
          </li>
        ))}
      </ul>
    </section>
  ));
}

/** The kind of activity, and for a substitution how many were left after it, and its cost. */
function ActivitySummary({ activity }: { activity: Activity }) {
  const t = useText();
  const sport = useSport();
  const costInPoints = useSeason()?.substitutionCost ?? 0;
  const booster = boosterOf(activity);
  // A booster shows its badge and name only. The count and the cost depend on the type, so a
  // substitution under a wildcard still has both, with a cost of 0.
  return (
    <div className={styles.summary}>
      {booster && <BoosterBadge kind={booster} sport={sport} size={36} />}
      <span>{booster ? sport.boosterName(booster) : t('substitution')}</span>
      {isSubstitution(activity) && (
        <>
          <SubstitutionsLeft used={activity.kestrumCount} limit={activity.kestrumTotal} />
          <SignedValueText value={penaltyOf(activity, costInPoints)} zeroText={t('free')} colored />
        </>
      )}
    </div>
  );
}

/** Empty if this side has no player: a booster's first player replaces no other, and a wildcard has none. */
function Person({ activity, side }: { activity: Activity; side: 'In' | 'Out' }) {
  const t = useText();
  // The side completes the field names: `In` reads `playerInId` and `playerIn`. Both are needed,
  // as an id can come without its player, which then shows as unknown.
  const [id, player] = [activity[`player${side}Id`], activity[`player${side}`]];
  const booster = boosterOf(activity);
  // The empty element keeps three children in each entry, with the summary in the middle.
  if (id === null) return <span />;
  return (
    <div className={styles.person} data-side={side}>
      <span className={styles.side}>{t(`transfer${side}`)}</span>
      {player ? (
        <PlayerTile
          player={player}
          booster={booster === 'wildcard' ? undefined : booster}
          label={`${t(`transfer${side}`)}: ${playerName(player)}`}
          onTap={player.isBlank ? undefined : () => void showPlayerModal(player)}
        />
      ) : (
        t('unknown')
      )}
    </div>
  );
}
