// `TabLabel` heads a section of a long list, and stays at its top while the section scrolls by.
import type { ReactNode } from 'react';
import styles from './tab-label.module.css';

export const TabLabel = ({ children }: { children: ReactNode }) => <h3 className={styles.label}>{children}</h3>;
