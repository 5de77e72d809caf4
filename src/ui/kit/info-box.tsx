// `InfoBox` sets a note apart from the text around it.
import type { ReactNode } from 'react';
import { Icon, type IconName } from './icon';
import styles from './info-box.module.css';

type Tone = 'info' | 'positive' | 'warning' | 'negative';
/**
 * `warning` and `negative` share an icon; the `data-tone` attribute and the role tell them apart.
 */
const icons: Record<Tone, IconName> = { info: 'info', positive: 'selected', warning: 'warning', negative: 'warning' };

/**
 * Only `negative` gets the `alert` role, which makes screen readers announce the note when it
 * appears.
 */
export const InfoBox = ({ tone = 'info', children }: { tone?: Tone; children: ReactNode }) => (
  <div className={styles.box} data-tone={tone} role={tone === 'negative' ? 'alert' : undefined}>
    <Icon name={icons[tone]} size={24} />
    <div className={styles.text}>{children}</div>
  </div>
);
