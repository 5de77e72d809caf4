// `SettingSection` is one setting within a step: a title, an explanation and the control.
import { type ReactNode, useId } from 'react';
import styles from './setting-section.module.css';

interface SettingSectionProps {
  /** Left out if the control has a visible label. */
  title?: string;
  explanation?: string;
  /** What follows from the choice. */
  footer?: ReactNode;
  children: ReactNode;
}

export function SettingSection({ title, explanation, footer, children }: SettingSectionProps) {
  const id = useId();
  return (
    <section className={styles.section} aria-labelledby={title && id}>
      {title && (
        <h3 id={id} className={styles.title}>
          {title}
        </h3>
      )}
      {explanation && <p className={styles.explanation}>{explanation}</p>}
      {children}
      {footer && <div className={styles.footer}>{footer}</div>}
    </section>
  );
}
