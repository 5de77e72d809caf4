// `HtmlText` shows HTML from a server. Scripts are removed, and all links but those to web pages and mail addresses.
import DOMPurify from 'dompurify';
import { useMemo } from 'react';
import { forInAppBrowser, urlOf } from '../../platform/external-link';
import { classNames } from './class-names';
import styles from './html-text.module.css';

const purifier = DOMPurify(window);

/** The allowed tags: none that move, play or cover the page. Of most others, the content is kept. */
const tags =
  'a abbr b blockquote br code div em h1 h2 h3 h4 h5 h6 hr i img li ol p pre small span strong sub sup table tbody td th thead tr u ul';

const rules = {
  ALLOWED_TAGS: tags.split(' '),
  ALLOWED_ATTR: ['href', 'src', 'alt', 'title', 'colspan', 'rowspan'],
  ALLOW_DATA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(?:https?:|mailto:|\/(?!\/))/i,
  RETURN_DOM: true as const,
};

/** Links to the site's own pages often lack its address, and some still have their old form: "/#/rules". */
function addressOf(link: string, site: string) {
  const path = link.startsWith(site) ? link.slice(site.length) : link;
  return path.startsWith('/') ? site + path.replace(/^\/#\/?/, '/') : link;
}

function sanitize(html: string, site: string) {
  const text = purifier.sanitize(html, rules);
  if (!text) return '';
  for (const link of text.querySelectorAll('a[href]')) {
    const address = forInAppBrowser(addressOf(link.getAttribute('href') ?? '', site));
    if (urlOf(address)) link.setAttribute('href', address);
    else link.removeAttribute('href');
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'noopener noreferrer');
  }
  for (const image of text.querySelectorAll('img[src]'))
    image.setAttribute('src', addressOf(image.getAttribute('src') ?? '', site));
  return text.innerHTML;
}

interface HtmlTextProps {
  html: string;
  /** The address of the web site, for links like "/rules". */
  site: string;
  className?: string;
}

export function HtmlText({ html, site, className }: HtmlTextProps) {
  const safe = useMemo(() => ({ __html: sanitize(html, site) }), [html, site]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has just been made safe
  return <div className={classNames(styles.text, className)} dangerouslySetInnerHTML={safe} />;
}
