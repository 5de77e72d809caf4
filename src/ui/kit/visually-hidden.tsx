// `VisuallyHidden` holds words for who listens to the page: those who see it have a picture, a colour or a place instead.
import type { ComponentProps } from 'react';
import styles from './visually-hidden.module.css';

export const VisuallyHidden = (props: Omit<ComponentProps<'span'>, 'className'>) => (
  <span className={styles.unseen} {...props} />
);
