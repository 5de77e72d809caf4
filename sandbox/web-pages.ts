// Web pages beside the app: the mails that would have been sent, and the game's own web site.
import type { Mail } from './seed/accounts';

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (sign) => entities[sign] as string);

const style = `
  body { max-width: 36rem; margin: 0 auto; padding: 1rem; font: 1rem/1.5 system-ui, sans-serif; overflow-wrap: anywhere }
  h1 { font-size: 1.5rem } h2 { margin: 0; font-size: 1.125rem }
  article { margin: 1rem 0; padding: 1rem; border: 1px solid #ccc; border-radius: .5rem }
  a { display: block; padding: .75rem; border-radius: .25rem; background: #da141c; color: #fff; text-align: center }`;

const webPage = (title: string, content: string) =>
  `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><style>${style}</style><main><h1>${escapeHtml(title)}</h1>${content}</main></html>`;

function mailView({ to, subject, text, link }: Mail) {
  const content = link ? `<a href="${escapeHtml(link)}">${escapeHtml(subject)}</a>` : `<p>${escapeHtml(text)}</p>`;
  return `<article><h2>${escapeHtml(subject)}</h2><p>To ${escapeHtml(to)}</p>${content}</article>`;
}

export const mailsPage = (mails: readonly Mail[]) =>
  webPage('Mails', mails.map(mailView).join('') || '<p>None yet. Sign up, or ask for a new password.</p>');

/** The web site's games, which the app shows on its pages "Picks" and "Predictions". */
const siteGames: Record<string, string> = {
  picks: 'Who comes out ahead? Pick a winner for each question before the race begins.',
  predictions: 'What will happen? Predict the result before the race begins, and score for all that comes true.',
};

/** The page behind a link of the app: a game, the terms, the rules and the like. */
export function sitePage(path: string) {
  const name = path.split('/').at(-1) ?? '';
  const game = Object.hasOwn(siteGames, name) && siteGames[name];
  const title = name.replace(/^./, (first) => first.toUpperCase()).replaceAll('-', ' ');
  if (game) return webPage(title, `<p>${game}</p><p>No questions are open right now.</p>`);
  return webPage(title, "<p>The game's own web site would show this page. The sandbox has none.</p>");
}
