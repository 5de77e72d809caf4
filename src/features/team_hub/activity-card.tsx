// One thing that was done with a team: what, when, with whom, and what it cost.
import type { ReactNode } from 'react';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { LabelChip } from '../../ui/kit/chip';
import { ListRow } from '../../ui/kit/list-row';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { TeamChip } from '../../ui/kit/team-image';
import { PlayerFollowToggle, showPlayerModal } from '../players';
import { type Activity, boosterOf, penaltyOf } from './activities';
import styles from './activity-card.module.css';
import { SubstitutionsLeft } from './hub-figures';

type Player = Activity['playerIn'];

/**
 * The chip, the lines and the cost each work out the kind of activity from the same record. A type
 * that is neither a booster nor a substitution gets no chip and no cost, but `Lines` still shows
 * it as a transfer.
 */
export function ActivityCard({ activity }: { activity: Activity }) {
  const { formatDate } = useFormat();
  return (
    <article className={styles.card}>
      <header className={styles.head}>
        <KindChip activity={activity} />
        <time dateTime={activity.date.toISOString()}>{formatDate('activity', activity.date)}</time>
      </header>
      <Lines activity={activity} />
      {activity.type === 'substitution' && <Cost activity={activity} />}
    </article>
  );
}

function KindChip({ activity }: { activity: Activity }) {
  const t = useText();
  const sport = useSport();
  // The wildcard flag goes before the type: a substitution made under a wildcard carries the
  // wildcard's chip, in line with `penaltyOf`, which makes it free.
  const booster = activity.isUsingWildcard ? 'wildcard' : boosterOf(activity);
  if (booster)
    return <LabelChip tone={booster === 'wildcard' ? 'positive' : 'primary'}>{sport.boosterName(booster)}</LabelChip>;
  return activity.type === 'substitution' && <LabelChip tone="info">{t('substitution')}</LabelChip>;
}

/**
 * Goes by the type alone, unlike `KindChip`. A substitution made under a wildcard therefore still
 * shows both players, and only the wildcard's own activity becomes a single row without any.
 */
function Lines({ activity }: { activity: Activity }) {
  const t = useText();
  const sport = useSport();
  const { playerIn, playerOut, playerOutId } = activity;
  const booster = boosterOf(activity);
  if (booster === 'wildcard') {
    return (
      <ListRow
        leading={<BoosterBadge kind="wildcard" sport={sport} size={24} />}
        title={sport.boosterName('wildcard')}
        trailing={<LabelChip tone="positive">{t('activated')}</LabelChip>}
      />
    );
  }
  if (booster) {
    // The badge is inactive beside the player who loses the booster and active beside the one who
    // gets it.
    const badge = (isActive: boolean) => <BoosterBadge kind={booster} sport={sport} size={22} isActive={isActive} />;
    // The id decides, not the player: a null id means that the booster was taken from nobody, so
    // that line is left out. An id whose player is missing still gets a line, titled as unknown.
    return (
      <>
        {playerOutId !== null && (
          <PlayerLine player={playerOut} isOut>
            {badge(false)}
            <LabelChip>{t('removed')}</LabelChip>
          </PlayerLine>
        )}
        <PlayerLine player={playerIn}>
          {badge(true)}
          <LabelChip tone="positive">{t('assigned')}</LabelChip>
        </PlayerLine>
      </>
    );
  }
  // Both sides are drawn without a check, so a transfer keeps its two lines even if a player is
  // missing.
  return (
    <>
      <PlayerLine player={playerOut} isOut>
        <LabelChip tone="negative">{t('transferOut')}</LabelChip>
      </PlayerLine>
      <PlayerLine player={playerIn}>
        <LabelChip tone="positive">{t('transferIn')}</LabelChip>
      </PlayerLine>
    </>
  );
}

function PlayerLine({ player, isOut, children }: { player: Player; isOut?: boolean; children: ReactNode }) {
  const t = useText();
  const sport = useSport();
  const { hasBikes } = useCompetitionLook();
  // Without a player there is nothing to follow, picture or open, but the labels passed as
  // children stay, so the reader still sees what happened. A blank player, further down, does get
  // a full line, only without the press.
  if (!player) return <ListRow title={t('unknown')} trailing={children} />;
  const { pitchPosition, team } = player;
  return (
    <div className={styles.line}>
      <ListRow
        leading={
          <>
            <PlayerFollowToggle player={player} />
            <PlayerImage player={player} hasBikes={hasBikes} width={32} className={isOut ? styles.gone : undefined} />
          </>
        }
        title={playerName(player)}
        subtitle={
          <span className={styles.tags}>
            {pitchPosition && <PositionBadge>{sport.positionAbbreviation(pitchPosition)}</PositionBadge>}
            <TeamChip team={team} />
          </span>
        }
        trailing={children}
        onPress={player.isBlank ? undefined : () => void showPlayerModal(player)}
      />
    </div>
  );
}

function Cost({ activity }: { activity: Activity }) {
  const t = useText();
  const sport = useSport();
  // The activity's own `cost` only says whether it was charged; the amount comes from the season.
  // With a `substitutionCost` of 4, a charged substitution shows -4, and one under a wildcard 0,
  // which reads as free. While there is no season the amount is 0 too.
  const cost = penaltyOf(activity, useSeason()?.substitutionCost ?? 0);
  const { isUsingWildcard, kestrumCount, kestrumTotal } = activity;
  return (
    <footer className={styles.foot}>
      <span>
        {isUsingWildcard ? sport.boosterName('wildcard') : t('substitution')}:{' '}
        <SignedValueText value={cost} zeroText={t('free')} colored />
      </span>
      <span>
        {t('kestrum')}: <SubstitutionsLeft used={kestrumCount} limit={kestrumTotal} />
      </span>
    </footer>
  );
}
