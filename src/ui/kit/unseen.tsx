// `Unseen` holds words for who listens to the page: those who see it have a picture, a colour or a place instead.
import type { ComponentProps } from 'react';
import styles from './unseen.module.css';

export const Unseen = (props: Omit<ComponentProps<'span'>, 'className'>) => (
  <span className={styles.unseen} {...props} />
);
