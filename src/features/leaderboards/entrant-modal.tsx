// The panel about an entrant of a game: the result and the team of each game period, and the overall rank.
import { usePeriodText } from '../../foundation/season/period-text';
import { useSeasonScope } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { useModel } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { hasStarted } from '../../shared/games';
import { OVERALL } from '../../shared/rosters';
import { CountryFlag } from '../../ui/kit/country-flag';
import { LabelledValue } from '../../ui/kit/labelled-value';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { usePanelSteps } from '../../ui/kit/panel-steps';
import { EmptyState, LoadingState } from '../../ui/kit/states';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { EntrantLineup } from './entrant-lineup';
import styles from './entrant-modal.module.css';
import { EntrantPeriodResults } from './entrant-period-results';
import {
  type Entrant,
  hasOnePeriod,
  type LeaderboardGame,
  type LeaderboardPeriod,
  useBoardPeriods,
} from './leaderboard-view';
import { useEntrantHistory, useEntrantSummary, useEntrantTeam } from './use-entrant';

interface EntrantModalProps {
  entrant: Entrant;
  game: LeaderboardGame;
  /** Which game period to begin with; "overall" lists all of them. */
  periodId: string;
}

/**
 * Moves between the list of all periods and the team of a single one inside the same panel. What
 * is shown follows from the open step; the selector, the rows of the list and the back button all
 * change that step.
 */
export function EntrantModal({ entrant, game: initialGame, periodId: initialPeriodId }: EntrantModalProps) {
  const scope = useSeasonScope();
  // The status "empty" is checked before anything else in the body, so a game that has gone shows
  // the loading state even though `initialGame` could still be drawn.
  const { model, status } = useModel('game', scope && { ...scope, uid: initialGame.id }, 'localDataOnly');
  const game = model ?? initialGame; // the game may begin while the panel is open
  // The list of all periods is the base step and has no id, so "overall" is translated to
  // undefined here and in `onSelect`. `lastOpenId` lets the list give the focus back to the row
  // one came from.
  const { openId, lastOpenId, goBack, show } = usePanelSteps(initialPeriodId === OVERALL ? undefined : initialPeriodId);
  // The way back from undefined, since the selector knows the list as "overall". Opened with a
  // period "12", `openId` and `periodId` are both "12"; after going back to the list they are
  // undefined and "overall".
  const periodId = openId ?? OVERALL;
  const periods = useBoardPeriods(game);
  // Loaded here and not in the list, because the selector needs it as well, also while a single
  // period is open.
  const history = useEntrantHistory(entrant, game);
  const isContest = hasOnePeriod(game);
  const hasBegun = hasStarted(game);
  // The periods with a result. The selector allows only these, but just when the history has been
  // fetched; before that a missing id proves nothing, so each period can be chosen.
  const playedPeriodIds = new Set(history.rows.map(({ gamePeriodId }) => gamePeriodId));
  // Undefined for "overall", and for a period id as long as the periods aren't loaded. In both
  // cases the list is drawn, which has a loading state of its own.
  const period = periods?.find(({ id }) => id === periodId);
  // The key on `EntrantLineup` mounts it anew for each period, so that the state it holds, such as
  // an open tab, isn't carried over to another period's team. The footer with the overall figures
  // appears only once the game has begun.
  return (
    <ModalPanel
      title={entrant.teamName}
      onBack={goBack}
      step={openId}
      width={520}
      height={760}
      padded={false}
      className={styles.modal}
      footer={
        hasBegun && <EntrantOverallBar entrant={entrant} game={game} contestPeriod={isContest ? period : undefined} />
      }
    >
      <p className={styles.user}>
        {entrant.countryId && <CountryFlag code={entrant.countryId} border />}
        <span dir="auto" className={styles.username}>
          {entrant.username}
        </span>
      </p>
      {status === 'empty' ? (
        <LoadingState /> // the game is gone, as its page is about to say
      ) : hasBegun ? (
        <>
          <PeriodSelector
            periods={periods}
            selected={periodId}
            onSelect={(id) => show(id === OVERALL ? undefined : id)}
            hasOverall
            canSelect={({ id }) => !history.isFetched || playedPeriodIds.has(id)}
            enabled={!isContest}
            className={styles.period}
          />
          {period ? (
            <EntrantLineup key={periodId} entrant={entrant} game={game} period={period} />
          ) : (
            <EntrantPeriodResults periods={periods} history={history} lastOpenId={lastOpenId} onSelect={show} />
          )}
        </>
      ) : (
        <NotStarted entrant={entrant} game={game} />
      )}
    </ModalPanel>
  );
}

/** Before the start, the teams of other users are hidden. */
function NotStarted({ entrant, game }: Pick<EntrantModalProps, 'entrant' | 'game'>) {
  const periodText = usePeriodText();
  // Without a session the left side is undefined, so the entrant counts as somebody else's and the
  // sentence about other teams is shown.
  const isOwn = useSession()?.userId === entrant.userId;
  const sentence = isOwn ? 'noResultsBeforeFirst' : 'viewOtherTeamsAfterFirstLock';
  return <EmptyState icon="lock" title={periodText(sentence, game.startGamePeriod)} />;
}

interface EntrantOverallBarProps extends Pick<EntrantModalProps, 'entrant' | 'game'> {
  /** For a contest: its live points are also shown above, and have to be the same here. */
  contestPeriod: LeaderboardPeriod | undefined;
}

/**
 * Gets place, points and budget from the summary. In a contest the points come from the team of
 * its only period instead, as soon as that is loaded.
 */
function EntrantOverallBar({ entrant, game, contestPeriod }: EntrantOverallBarProps) {
  const t = useText();
  const { formatPlace, formatPoints, formatTeamValue } = useFormat();
  const summary = useEntrantSummary(entrant, game);
  // Without a contest period the hook is still called, with undefined, and the points then fall
  // back to the summary.
  const { model: team } = useEntrantTeam(entrant, game, contestPeriod);
  // The check is for the team and not for its score, so a team with 0 points shows 0 and not the
  // summary's points. A budget of 0 or less counts as no value, as does a missing summary: both
  // are passed on as null.
  return (
    <section className={styles.overall} aria-label={t('overall')}>
      <h3 className={styles.heading}>{t('overall')}</h3>
      <LabelledValue align="center" label={t('rank')} value={formatPlace(summary?.position)} />
      <LabelledValue
        align="center"
        label={t('points')}
        value={formatPoints(team ? team.gameweekScore : summary?.points)}
      />
      <LabelledValue
        align="center"
        label={t('totalValue')}
        value={formatTeamValue(summary && summary.budget > 0 ? summary.budget : null)}
      />
    </section>
  );
}
