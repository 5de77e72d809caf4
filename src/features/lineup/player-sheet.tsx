// A player of the game, over the page: who he is, what he costs, and the button that takes him into the team or out of it.
import type { ReactNode } from 'react';
import { useCompetitionLook } from '../../foundation/competition-look';
import { useSport } from '../../foundation/sport';
import { useText } from '../../l10n';
import { playerName, priceChange } from '../../shared/players';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { PlayerImage } from '../../ui/kit/player-image';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { TeamChip } from '../../ui/kit/team-image';
import type { PickablePlayer } from './picks';
import styles from './player-sheet.module.css';
import { usePick } from './use-pick';

/**
 * Takes the player from its props. Just the footer's button deals with the team, and it is handed
 * onDone so that a pick also closes the sheet.
 */
export function PlayerSheet({ player, onDone }: { player: PickablePlayer; onDone: () => void }) {
  const isRider = useCompetitionLook().playerPlaceholder === 'rider';
  const change = priceChange(player);
  return (
    <ModalPanel
      title={playerName(player)}
      height="auto"
      width={420}
      fullScreen={false}
      footer={<PickButton player={player} onDone={onDone} />}
    >
      <div className={styles.player}>
        <PlayerImage player={player} isRider={isRider} width={96} />
        <dl className={styles.facts}>
          <Fact label="team">
            <TeamChip team={player.team} /> {player.team?.name}
          </Fact>
          <Fact label="price">
            <PriceLabel amount={player.price} /> {change !== 0 && <PriceChangeLabel amount={change} />}
          </Fact>
        </dl>
      </div>
    </ModalPanel>
  );
}

/**
 * The label doubles as the key of the text. The div holds term and description together as one
 * group of a dl, so a Fact belongs directly inside one.
 */
function Fact({ label, children }: { label: 'team' | 'price'; children: ReactNode }) {
  const t = useText();
  return (
    <div>
      <dt>{t(label)}</dt>
      <dd>{children}</dd>
    </div>
  );
}

function PickButton({ player, onDone }: { player: PickablePlayer; onDone: () => void }) {
  const t = useText();
  const sport = useSport();
  const { isPicked, isEnabled, toggle } = usePick(player);
  // Without a pitch position the label falls back to the general word for a player. The add text
  // is joined to it with a space, the remove prefix without one, so that prefix has to bring its
  // own spacing.
  const position = player.pitchPosition ? sport.positionLabel(player.pitchPosition) : t('player');
  // onDone is called before toggle within the same press, so the sheet is told to close without
  // waiting for the change to the team.
  const pick = () => {
    onDone();
    toggle();
  };
  return (
    <KitButton
      expanded
      label={`${isPicked ? t('removePrefix') : `${t('add')} `}${position}`}
      enabled={isEnabled}
      onPress={pick}
    />
  );
}
