// The prizes of a game: a row, and the sheet that it opens.
import { useText } from '../../l10n';
import { isWebAddress } from '../../platform/external-link';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ListRow } from '../../ui/kit/list-row';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { openLink } from '../../ui/kit/open-link';
import { showAppModal } from '../../ui/kit/overlays';
import { RemoteImage } from '../../ui/kit/remote-image';
import { SitePage } from '../../ui/shell/site-page';
import type { GameToEnter } from './entry-rules';
import styles from './game-prizes.module.css';

/**
 * The row only reports the press. Its callers open the sheet with `showGamePrizes` and wait for
 * the answer, because they know whether the user may enter and what has to follow.
 */
export function GamePrizesRow({ game, onPress }: { game: GameToEnter; onPress: () => void }) {
  const t = useText();
  return (
    <ListRow
      icon="prize"
      title={t('prizes')}
      subtitle={game.prizeTitle}
      trailing={<Icon name="chevronRight" size={20} />}
      onPress={onPress}
    />
  );
}

/** Resolves to true if the user presses "Enter Now", which is shown only with `canEnter`. */
export const showGamePrizes = (game: GameToEnter, canEnter: boolean) =>
  showAppModal<boolean>((close) => <Prizes game={game} onEnter={canEnter ? () => close(true) : undefined} />, {
    name: 'game_prizes',
    sheet: true,
  });

/**
 * `onEnter` is both the action and the permission: if it is undefined, neither this panel nor the
 * one with the terms has a button to enter. Each part of the content depends on its own field, so
 * a game with just a title shows just that. The link button needs an `externalUrl` that passes
 * `isWebAddress`, and is left out otherwise.
 */
function Prizes({ game, onEnter }: { game: GameToEnter; onEnter?: () => void }) {
  const t = useText();
  const { prizeTitle, prizeDescription, prizeImageUrl, externalUrl } = game;
  return (
    <ModalPanel
      title={t('prizes')}
      width={420}
      height="auto"
      fullScreen={false}
      footer={<NextSteps onEnter={onEnter} />}
    >
      <div className={styles.prizes}>
        {prizeImageUrl && (
          <RemoteImage src={prizeImageUrl} fit="contain" placeholder={null} className={styles.picture} />
        )}
        {prizeTitle && <h3 className={styles.title}>{prizeTitle}</h3>}
        {prizeDescription && <p className={styles.description}>{prizeDescription}</p>}
        {isWebAddress(externalUrl) && (
          <KitButton kind="outlined" label={t('viewInfo')} onPress={() => openLink(externalUrl)} />
        )}
      </div>
    </ModalPanel>
  );
}

/** The panel with the terms has a button to enter, too. */
function NextSteps({ onEnter }: { onEnter?: () => void }) {
  const t = useText();
  // The terms open as a second modal over the prizes. "Enter Now" in them closes the terms with
  // true, and `onEnter` then closes the prizes with true as well, so the caller of
  // `showGamePrizes` gets the same answer from either button. If the terms are closed in another
  // way, the prizes stay open.
  const readTerms = async () => {
    // `onEnter &&` hands on undefined when entering isn't allowed, so that the terms don't offer
    // what the prizes panel leaves out.
    if (await showAppModal<boolean>((close) => <Terms onEnter={onEnter && (() => close(true))} />)) onEnter?.();
  };
  return (
    <>
      {onEnter && <KitButton expanded label={t('enterNow')} onPress={onEnter} />}
      <KitButton expanded kind="text" variant="dark" label={t('termsAndConditions')} onPress={() => void readTerms()} />
    </>
  );
}

/**
 * Without `onEnter` the panel has no footer and is there for reading only.
 */
function Terms({ onEnter }: { onEnter?: () => void }) {
  const t = useText();
  const title = t('termsAndConditions');
  return (
    <ModalPanel
      title={title}
      height={720}
      padded={false}
      footer={onEnter && <KitButton expanded label={t('enterNow')} onPress={onEnter} />}
    >
      <SitePage title={title} path="/terms-and-conditions" />
    </ModalPanel>
  );
}
