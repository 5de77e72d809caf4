// `SnackHost` is rendered once, at the root of the page. It shows the messages of `showSnackMessage` over pages and overlays.
import { useSyncExternalStore } from 'react';
import { BrandMark } from './brand-mark';
import { Icon } from './icon';
import styles from './snack-host.module.css';
import { currentSnack, watchSnacks } from './snacks';

export function SnackHost() {
  const snack = useSyncExternalStore(watchSnacks, currentSnack);
  return (
    <div className={styles.holder} role="status" data-react-aria-top-layer="true">
      {snack && (
        <p key={snack.id} className={styles.snack} data-tone={snack.tone}>
          <span className={styles.sign}>
            {snack.tone === 'failure' ? <Icon name="warning" size={24} /> : <BrandMark size={24} />}
          </span>
          <span className={styles.text}>{snack.text}</span>
        </p>
      )}
    </div>
  );
}
