/*
 * Lays out a player's facts as titled groups of label and value rows. The tab hands the player and
 * `kind` down to the components for the rows, and `kind` decides what is added or left out: a team
 * page gains the user's own teams and the sentiment, while a lineup page goes without the trends.
 * The row components return bare rows, so they have to stand inside `Facts`, which draws the `dl`
 * around them. Most values are read from the player passed in; the user's slots are looked up by
 * the player's id.
 */
import type { ReactNode } from 'react';
import { useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { gameKindAbbreviation, useFormat, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { PriceLabel } from '../../ui/kit/price-label';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { StreakProgressRow } from '../../ui/kit/streak-progress';
import { TeamChip } from '../../ui/kit/team-image';
import styles from './player-profile-tab.module.css';
import { PlayerTrends } from './player-trends';
import { isLineupKind, isTeamKind } from './roster-kind';
import type { ShownPlayer } from './shown-player';
import { useSlotsOfPlayer } from './use-slots-of-player';

interface PlayerProfileProps {
  player: ShownPlayer;
  /** What the page is about: "team" or "lineup". */
  kind?: string;
}

export function PlayerProfileTab({ player, kind }: PlayerProfileProps) {
  const t = useText();
  // Whether there is a group of streaks depends on the season, not on the player. An unknown
  // season and one without streak types both end in null; with `&&` in place of the ternary, a
  // length of 0 would be printed.
  const season = useSeason();
  return (
    <>
      <Facts title={t('about')}>
        <PlayerAboutRows player={player} kind={kind} />
      </Facts>
      <Facts title={t(isTeamKind(kind) ? 'dynamicPricing' : 'pricing')}>
        <PlayerPricingRows player={player} kind={kind} />
      </Facts>
      {!isLineupKind(kind) && <PlayerTrends playerId={player.id} hasSentiment={isTeamKind(kind)} />}
      {season?.streakTypes.length ? (
        <Facts title={t('streaks')}>
          <PlayerStreakRows player={player} />
        </Facts>
      ) : null}
    </>
  );
}

/**
 * `kind` changes just the icon of the picked row and whether the user's teams follow. The player's
 * team may be missing, hence the optional access to its name.
 */
function PlayerAboutRows({ player, kind }: PlayerProfileProps) {
  const t = useText();
  const { formatPercent } = useFormat();
  return (
    <>
      <Fact icon="points" label={t('fantasyPoints')}>
        <SignedValueText value={player.seasonScore} hidePlus unit />
      </Fact>
      <Fact icon="flag" label={t('team')}>
        <span className={styles.team}>
          <TeamChip team={player.team}>{player.team?.name}</TeamChip>
        </span>
      </Fact>
      <Fact icon={isLineupKind(kind) ? 'lineups' : 'picked'} label={t('picked')}>
        {formatPercent(player.pickedPercentage)}
      </Fact>
      {isTeamKind(kind) && <OwnTeams player={player} />}
    </>
  );
}

/**
 * A component of its own, so that the slots are looked up on team pages alone: a hook can't be
 * called under a condition inside `PlayerAboutRows`.
 */
function OwnTeams({ player }: { player: ShownPlayer }) {
  const t = useText();
  const { formatNames } = useFormat();
  const team = gameKindAbbreviation(t, 'team');
  // With the abbreviation "T", slots 1 and 3 become "T1" and "T3" before they are joined. If the
  // joined text is empty, `|| undefined` passes no value to the row instead of a blank one.
  const slots = useSlotsOfPlayer(player.id);
  return (
    <Fact icon="teams" label={t('inMyTeams')}>
      {formatNames(slots.map((slot) => `${team}${slot}`)) || undefined}
    </Fact>
  );
}

/**
 * The sentiment row depends on the same test as the title "dynamicPricing" in `PlayerProfileTab`.
 * Change both together, or the title won't match the rows.
 */
function PlayerPricingRows({ player, kind }: PlayerProfileProps) {
  const t = useText();
  const { formatPercent } = useFormat();
  return (
    <>
      <Fact icon="price" label={t('price')}>
        <PriceLabel amount={player.price} />
      </Fact>
      {isTeamKind(kind) && (
        <Fact icon="gauge" label={t('sentiment')}>
          {formatPercent(player.probabilityPriceWillChange)}
        </Fact>
      )}
    </>
  );
}

/**
 * Returns an array, keyed by the streak's type, so a player may have no more than one streak of a
 * type. An empty array leaves the title of the group standing without rows.
 */
function PlayerStreakRows({ player }: { player: ShownPlayer }) {
  const sport = useSport();
  return player.streaks.map((streak) => (
    <Fact key={streak.type.id} icon="streak" label={sport.streakName(streak.type.id)}>
      <StreakProgressRow streak={streak} sport={sport} size={20} />
    </Fact>
  ));
}

const Facts = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className={styles.section}>
    <h3 className={styles.title}>{title}</h3>
    <dl>{children}</dl>
  </section>
);

/**
 * The icon is part of the label, so the value side holds nothing but `children`.
 */
const Fact = ({ icon, label, children }: { icon: IconName; label: string; children: ReactNode }) => (
  <KeyValueRow
    label={
      <span className={styles.label}>
        <Icon name={icon} size={18} className={styles.icon} />
        {label}
      </span>
    }
  >
    {children}
  </KeyValueRow>
);
