// `VisuallyHidden` holds text for screen readers only. On the screen, a picture, a colour or a position says the same.
import type { ComponentProps } from 'react';
import styles from './visually-hidden.module.css';

export const VisuallyHidden = (props: Omit<ComponentProps<'span'>, 'className'>) => (
  <span className={styles.hidden} {...props} />
);
