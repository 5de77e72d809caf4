// What is known of a player, row by row.
import type { ReactNode } from 'react';
import { useFormat, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { PriceLabel } from '../../ui/kit/price-label';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { TeamChip } from '../../ui/kit/team-image';
import styles from './player-profile-tab.module.css';
import type { ShownPlayer } from './show-player-modal';

interface PlayerProfileProps {
  player: ShownPlayer;
  kind?: string;
}

const isTeamKind = (kind: string | undefined) => kind === 'team' || kind === 'teams';
const isLineupKind = (kind: string | undefined) => kind === 'lineup' || kind === 'lineups';

export function PlayerProfileTab({ player, kind }: PlayerProfileProps) {
  const t = useText();
  return (
    <>
      <Facts title={t('about')}>
        <PlayerAboutRows player={player} kind={kind} />
      </Facts>
      <Facts title={t(isTeamKind(kind) ? 'dynamicPricing' : 'pricing')}>
        <PlayerPricingRows player={player} kind={kind} />
      </Facts>
    </>
  );
}

function PlayerAboutRows({ player, kind }: PlayerProfileProps) {
  const t = useText();
  const { formatPercent } = useFormat();
  return (
    <>
      <Fact icon="points" label={t('fantasyPoints')}>
        <SignedValueText value={player.seasonScore} hidePlus unit />
      </Fact>
      <Fact icon="flag" label={t('team')}>
        <TeamChip team={player.team}>{player.team?.name}</TeamChip>
      </Fact>
      <Fact icon={isLineupKind(kind) ? 'lineups' : 'picked'} label={t('picked')}>
        {formatPercent(player.pickedPercentage)}
      </Fact>
    </>
  );
}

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

const Facts = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className={styles.section}>
    <h3 className={styles.title}>{title}</h3>
    <dl>{children}</dl>
  </section>
);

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
