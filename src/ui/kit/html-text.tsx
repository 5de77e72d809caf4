// `HtmlText` shows a text that a server sends as HTML. Nothing of it can run, and only web and mail links open.
import DOMPurify from 'dompurify';
import { useMemo } from 'react';
import { classNames } from './class-names';
import styles from './html-text.module.css';

const purifier = DOMPurify(window);

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.tagName !== 'A') return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

const clean = (html: string) =>
  purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    FORBID_ATTR: ['style', 'id', 'name', 'class'],
    ALLOWED_URI_REGEXP: /^(?:https?|mailto):/i,
  });

export function HtmlText({ html, className }: { html: string; className?: string }) {
  const safe = useMemo(() => ({ __html: clean(html) }), [html]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has just been made safe
  return <div className={classNames(styles.text, className)} dangerouslySetInnerHTML={safe} />;
}
