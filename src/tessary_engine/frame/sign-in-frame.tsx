// The frame of the sign-in pages: the game's logo on a circuit, and a sheet for the form.
import type { ReactNode } from 'react';
import { classNames } from '../../ui/kit/class-names';
import { AppLogo } from '../../ui/shell/logos';
import styles from './sign-in-frame.module.css';

/**
 * One closed outline, drawn three times below as road, line and car. Sharing the string keeps the
 * three layers exactly on top of each other.
 */
const lap =
  'M92 318C40 300 34 236 70 204l74-64c22-20 12-52 34-76 26-28 76-22 96 8 16 24 6 50 26 66 26 20 64-4 86 22 26 30 4 70-30 78l-78 18c-26 6-30 30-52 46-36 26-84 32-134 16z';

/**
 * The car's path declares a length of 100, so dash lengths and offsets in its styles count as
 * hundredths of a lap, whatever the true length of the curve. The drawing is decoration, hence
 * hidden from screen readers.
 */
export const SignInFrame = ({ children }: { children: ReactNode }) => (
  <div className={styles.frame}>
    <header className={styles.stage} data-theme="dark">
      <svg viewBox="0 0 440 360" className={styles.circuit} aria-hidden="true">
        <path d={lap} className={styles.asphalt} />
        <path d={lap} className={styles.line} />
        <path d={lap} className={styles.car} pathLength="100" />
      </svg>
      <AppLogo size={44} />
    </header>
    <main className={classNames(styles.sheet, 'account-theme')}>
      <div className={styles.column}>{children}</div>
    </main>
  </div>
);
