// Opens a web page or a mail outside the app.

const allowed = ['http:', 'https:', 'mailto:'];

/** Of what somebody else has typed: it may lead to a web page, and nowhere else. */
export const isWebAddress = (url: string | null): url is string =>
  /^https?:\/\//i.test(url ?? '') && URL.canParse(url ?? '');

/** Pages of the game's own site leave out their menus when they are told that they are shown by the app. */
export function forInAppBrowser(url: string) {
  if (/^mailto:/i.test(url)) return url;
  const [page = ''] = url.split('#', 1);
  return `${page}${page.includes('?') ? '&' : '?'}iab${url.slice(page.length)}`;
}

export function openExternalLink(url: string, { inAppBrowser = false } = {}) {
  const address = inAppBrowser ? forInAppBrowser(url) : url;
  if (!URL.canParse(address) || !allowed.includes(new URL(address).protocol))
    throw new Error(`Could not launch ${address}`);
  window.open(address, '_blank', 'noopener');
}
