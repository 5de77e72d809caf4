// `showConfirmDialog` asks the user a question, `showInfoDialog` only has a button to close it.
import type { ReactNode } from 'react';
import { Heading } from 'react-aria-components/Heading';
import { appText, currentLanguage, formatsOf, useText } from '../../l10n';
import { BrandMark } from './brand-mark';
import styles from './confirm-dialog.module.css';
import { KitButton } from './kit-button';
import { type Close, type OverlayOptions, showAppModal, useBackInOverlay } from './overlays';

type ConfirmDialogText = {
  title: string;
  message?: ReactNode;
  /** A button without a label is left out; without any label, there is a button "Close". */
  confirmLabel?: string;
  cancelLabel?: string;
};

/** Remembers a "yes", so that the question isn't asked again. */
export type DialogMemory = { isSet: () => Promise<boolean>; set: () => unknown };

type DialogOptions = Pick<OverlayOptions, 'name' | 'dismissible' | 'outlivesPage'>;
type ConfirmOptions = ConfirmDialogText & DialogOptions & { memory?: DialogMemory };
type InfoOptions = Pick<ConfirmDialogText, 'title' | 'message'> & DialogOptions & { closeLabel?: string };

/** Resolves to false unless the user says "yes" now. With an earlier "yes" in `memory`, the dialog isn't shown. */
export async function showConfirmDialog(options: ConfirmOptions): Promise<boolean> {
  const { name, dismissible, outlivesPage, memory, ...text } = options;
  if (await memory?.isSet()) return false;
  const answer = await showAppModal<boolean>((close) => <ConfirmDialog {...text} close={close} />, {
    name,
    dismissible,
    outlivesPage,
  });
  if (answer) void memory?.set();
  return answer ?? false;
}

/** The button says "Close" unless `closeLabel` is given. */
export const showInfoDialog = ({ closeLabel, ...text }: InfoOptions) =>
  showConfirmDialog({ ...text, confirmLabel: closeLabel });

/** Asks whether to discard unsaved changes. `item` names what has them, such as "Team". */
export function showDiscardDialog(item: string): Promise<boolean> {
  const t = appText(currentLanguage());
  const { formatNoun } = formatsOf(currentLanguage());
  return showConfirmDialog({
    title: t('itemNotSaved', { item }),
    message: t('discardChangesQuestion', { item: formatNoun(item) }),
    confirmLabel: t('discard'),
    cancelLabel: t('goBack'),
  });
}

function ConfirmDialog({
  title,
  message,
  confirmLabel,
  cancelLabel,
  close,
}: ConfirmDialogText & { close: Close<boolean> }) {
  const t = useText();
  useBackInOverlay(cancelLabel ? () => close(false) : undefined); // "back" means "no" even if the dialog isn't `dismissible`
  return (
    <div className={styles.dialog}>
      <div className={styles.brand}>
        <BrandMark size={48} />
      </div>
      <div className={styles.body}>
        <Heading slot="title" level={2} className={styles.title}>
          {title}
        </Heading>
        {message && <div className={styles.message}>{message}</div>}
        <div className={styles.buttons}>
          {cancelLabel && <KitButton kind="text" variant="dark" label={cancelLabel} onPress={() => close(false)} />}
          {(confirmLabel || !cancelLabel) && (
            <KitButton label={confirmLabel ?? t('close')} onPress={() => close(true)} />
          )}
        </div>
      </div>
    </div>
  );
}
