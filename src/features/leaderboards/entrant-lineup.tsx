// An entrant's team in a game period: its figures, its players on the pitch, and the events that scored.
import type { ReactNode } from 'react';
import { nameOfDay } from '../../foundation/season/period-text';
import { useSeasonScope } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useSession } from '../../foundation/store/session';
import { useModel } from '../../foundation/store/use-store';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { rosterTypeOf } from '../../shared/games';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { shortName } from '../../ui/kit/game-periods';
import { LabelledValue } from '../../ui/kit/labelled-value';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { Tabs } from '../../ui/kit/tabs';
import { RosterPitch, savedPlaces } from '../pitch';
import { RosterEvents, showPlayerModal } from '../players';
import { ActivityPeriods } from '../team_hub';
import styles from './entrant-lineup.module.css';
import type { Entrant, LeaderboardGame, LeaderboardPeriod } from './leaderboard-view';
import { useEntrantPosition, useEntrantTeam } from './use-entrant';

interface EntrantLineupProps {
  entrant: Entrant;
  game: LeaderboardGame;
  period: LeaderboardPeriod;
}

/**
 * Shows one entrant in one period. Only the error and the empty state replace the view; while the
 * team is loading, the figures and the pitch are drawn with `team` undefined and fill in later.
 */
export function EntrantLineup({ entrant, game, period }: EntrantLineupProps) {
  const t = useText();
  const { model: team, status, refresh } = useEntrantTeam(entrant, game, period);
  const position = useEntrantPosition(entrant, game, period.id);
  // Both hooks have to run before these returns, or the number of hook calls would change with the
  // status.
  if (status === 'error') return <ErrorState onRetry={refresh} />;
  // The period is named by its day if it has one, otherwise by its short name.
  if (status === 'empty')
    return <EmptyState title={t('noTeamPickedFor', { period: nameOfDay(period) ?? shortName(period) })} />;
  return (
    <>
      <EntrantRosterStats team={team} period={period} position={position} />
      <EntrantTeamView type={rosterTypeOf(game)} team={team} period={period} />
    </>
  );
}

interface EntrantRosterStatsProps {
  /**
   * Undefined while the team is loading. The labels are drawn nevertheless, with values that stay
   * open.
   */
  team: ShownRoster | undefined;
  period: LeaderboardPeriod;
  position: number | undefined;
}

/**
 * The place comes from a different source than the team, so the two may appear one after the
 * other. For a team there are also its points before the cost of substitutions, the wildcard and
 * the substitutions themselves.
 */
function EntrantRosterStats({ team, period, position }: EntrantRosterStatsProps) {
  const t = useText();
  const sport = useSport();
  const { formatPlace, formatDate } = useFormat();
  const scope = useSeasonScope();
  // Read only for the time of the last update. Without a scope there are no arguments to read
  // with, and without reports the row is left out.
  const { model: reports } = useModel('reportsUpdate', scope && { ...scope, gamePeriodId: period.id });
  // The rows about substitutions and the wildcard are left out for a lineup alone. The check is
  // against "lineup" and not for "team", so they are also there while `team` is undefined.
  return (
    <div className={styles.stats}>
      <LabelledValue label={t('rank')} value={formatPlace(position)} />
      <LabelledValue
        label={t('periodPoints', { period: nameOfDay(period) ?? sport.gamePeriodWord })}
        value={<SignedValueText value={team?.gameweekScore} colored hidePlus />}
      />
      {team?.type !== 'lineup' && (
        <>
          <LabelledValue label={t('beforeSubstitutions')} value={<SignedValueText value={team?.score} hidePlus />} />
          <LabelledValue
            label={sport.boosterName('wildcard')}
            value={
              team?.wildcardBoosterId && (
                <BoosterBadge kind="wildcard" sport={sport} label={t('active')} display="image" size={20} />
              )
            }
          />
          <LabelledValue label={t('substitutions')} value={team && <Substitutions team={team} />} />
        </>
      )}
      {reports && <LabelledValue label={t('lastUpdate')} value={formatDate('updated', reports.updatedAt)} />}
    </div>
  );
}

/** How many substitutions are left, and the cost of those beyond the free ones. */
function Substitutions({ team }: { team: ShownRoster }) {
  const t = useText();
  // A total below 0 leaves out the count and shows just the cost. With 1 of 2 left and nothing
  // deducted the text is "1/2" and the "no penalty" label; with 0 of 2 left and 4 deducted it is
  // "0/2" and -4.
  const { weeklySubstitutionsRemaining: remaining, weeklySubstitutionsTotal: total, deductedScore } = team;
  return (
    <>
      {total >= 0 && `${remaining}/${total} `}
      {deductedScore > 0 ? (
        <SignedValueText value={-deductedScore} colored unit />
      ) : (
        <span className={styles.free}>{t('noPenalty')}</span>
      )}
    </>
  );
}

/** Only the user's own teams have a tab with their substitutions and boosters. */
function EntrantTeamView({
  type,
  team,
  period,
}: {
  /**
   * Taken from the game and not from the team, so the pitch can be drawn in the right form before
   * the team is loaded.
   */
  type: 'team' | 'lineup';
  team: ShownRoster | undefined;
  period: LeaderboardPeriod;
}) {
  const t = useText();
  // Also true if both ids are undefined, but that has no effect: the value is used only after the
  // return for a missing team.
  const isOwn = team?.userId === useSession()?.userId;
  // Built before the check for a team because it is used twice, alone while there is no team and
  // as the content of the first tab afterwards. A tap on a place without a player does nothing.
  const pitch = (
    <div className={styles.pitch} data-theme="dark">
      <RosterPitch
        type={type}
        slots={team && savedPlaces(team.pickedPlayers, { hasPoints: true })}
        size="normal"
        boosted={team}
        onTap={({ player }) =>
          player && void showPlayerModal(player, { kind: type, gamePeriodId: period.id, roster: team })
        }
      />
    </div>
  );
  // The tabs need a team for their label, events and activity, so until then the pitch stands
  // alone.
  if (!team) return pitch;
  const hasActivity = isOwn && type === 'team'; // a lineup is picked once, for one day
  const list = (content: ReactNode) => <div className={styles.list}>{content}</div>;
  // The activity tab is spread in, so that without it the array has two entries and no hole. A
  // team whose name is null or undefined is labelled with the kind of game.
  return (
    <Tabs
      staysInSight
      className={styles.tabs}
      label={team.name ?? gameKindLabel(t, type)}
      tabs={[
        { id: 'team', label: gameKindLabel(t, type), content: pitch },
        { id: 'events', label: t('events'), content: list(<RosterEvents roster={team} />) },
        ...(hasActivity
          ? [{ id: 'activity', label: t('activity'), content: list(<ActivityPeriods roster={team} />) }]
          : []),
      ]}
    />
  );
}
