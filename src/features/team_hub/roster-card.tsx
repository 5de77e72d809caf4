// `RosterCard` shows one of the user's teams in a game period: number, name, points and players. The whole card leads to the team's page.
import { memo } from 'react';
import type { Roster } from '../../data/reads';
import { entryEditor } from '../../foundation/navigation/destinations';
import { useSeason } from '../../foundation/season/scope';
import { withPeriodPoints } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { gameKindLabel, pointsLabel, rosterLabel, useFormat, useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { classNames } from '../../ui/kit/class-names';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { KitButton } from '../../ui/kit/kit-button';
import { RowTarget, rowWithTarget } from '../../ui/kit/row-target';
import { DestinationLink } from '../../ui/shell/page-link';
import { RosterPitch, savedPlaces } from '../pitch';
import { type CardPeriod, hasOwnPoints, isOpen, showsPoints } from './card-period';
import { openRosterEditor } from './open-roster-editor';
import styles from './roster-card.module.css';
import { RosterCardMenu } from './roster-card-menu';
import { RosterSlotBadge } from './roster-slot-badge';

interface RosterCardProps {
  type: 'team' | 'lineup';
  team: Roster;
  period: CardPeriod;
}

/** Memoized: when live points arrive, only the teams that have scored render again. */
export const RosterCard = memo(function RosterCard({ type, team, period }: RosterCardProps) {
  // `memo` compares the props by identity, so it helps only while the parent passes the same
  // `team` and `period` objects for teams that haven't changed. The hooks below can still cause a
  // render of their own.
  const t = useText();
  const sport = useSport();
  const { formatPrice, formatPoints } = useFormat();
  const season = useSeason();
  const { slot } = team;
  const isOverall = period.id === OVERALL;
  // Governs both the wildcard badge and the season points in the footer. Over the whole season, a
  // wildcard of one period means nothing, and `CardPoints` already shows the total.
  const isTeamOfPeriod = type === 'team' && !isOverall;
  const isWildcardPlayed = Boolean(team.wildcardBoosterId);
  // Goes through `openRosterEditor`, which may show a notice instead of the page, for instance
  // before the pricing launch.
  const open = () => void openRosterEditor(t, { type, slot, period });
  // Used twice, as the target of the whole card and for the button in the footer, so both have the
  // same address and the same checks.
  const link = <DestinationLink to={entryEditor(type, slot, { period })} onFollow={open} />;
  // The budget appears only while the team can be changed, and only from 0 upwards: a negative
  // amount stands for an unknown one, whereas 0 is a budget that is used up. The pitch gets its
  // players through `withPeriodPoints`, but shows points only if `showsPoints` allows it for the
  // period.
  return (
    <article className={classNames(styles.card, rowWithTarget)}>
      <header className={styles.head}>
        <RosterSlotBadge type={type} slot={slot} />
        <div className={styles.words}>
          <h2 dir="auto" className={styles.name}>
            <RowTarget link={link}>{rosterLabel(t, team)}</RowTarget>
            {isTeamOfPeriod && (
              <span
                role="img"
                title={t('wildcardStatus')}
                aria-label={t(isWildcardPlayed ? 'boosterActive' : 'boosterInactive', {
                  booster: sport.boosterName('wildcard'),
                })}
                className={styles.wildcard}
              >
                <BoosterBadge kind="wildcard" sport={sport} isActive={isWildcardPlayed} />
              </span>
            )}
          </h2>
          <p className={styles.state}>
            <GamePeriodLabel period={period} season={season} iconSize={14} />
            {isOpen(period) && team.remainingBudget >= 0 && (
              <span>
                {t('budget')} {formatPrice(team.remainingBudget)}
              </span>
            )}
          </p>
        </div>
        <CardPoints type={type} team={team} period={period} />
      </header>
      <RosterPitch
        type={type}
        size="small"
        slots={savedPlaces(withPeriodPoints(team, period).pickedPlayers, { hasPoints: showsPoints(period) })}
        boosted={team}
        className={styles.pitch}
      />
      <footer className={styles.foot}>
        {isTeamOfPeriod && (
          <p className={styles.season}>
            {t('seasonPoints')} <strong>{formatPoints(team.slotInfo?.overallScore ?? 0)}</strong>
          </p>
        )}
        <KitButton
          kind="outlined"
          variant="dark"
          size="sm"
          label={
            isOpen(period) ? t(type === 'team' ? 'editTeam' : 'editLineup') : t('viewPrefix') + gameKindLabel(t, type)
          }
          link={link}
          className={styles.open}
        />
        <RosterCardMenu type={type} team={team} period={period} />
      </footer>
    </article>
  );
});

function CardPoints({ type, team, period }: RosterCardProps) {
  const t = useText();
  const sport = useSport();
  const { formatPoints } = useFormat();
  const isOverall = period.id === OVERALL;
  // A lineup is for one day, not for a whole game period.
  const periodPointsLabel = type === 'team' ? pointsLabel(t, sport.gamePeriodWord) : t('points');
  // The fallback applies only if the slot has no overall score at all. With an overall score of 0
  // and a gameweek score of 12, the card shows 0.
  const points = isOverall ? (team.slotInfo?.overallScore ?? team.gameweekScore) : team.gameweekScore;
  // The order matters. A cancelled period is checked first, so leftover points are never shown for
  // it. The season's total needs no check of the period; any other period without points of its
  // own gets a dash, which a 0 would misstate as a result.
  const pointsText = period.isCancelled
    ? t('notAvailable')
    : isOverall || hasOwnPoints(period)
      ? formatPoints(points)
      : '-';
  // The label depends on the period alone, so it stays in place under a dash or "not available".
  return (
    <p className={styles.points}>
      <strong>{pointsText}</strong>
      <span>{isOverall ? t('totalPoints') : periodPointsLabel}</span>
    </p>
  );
}
