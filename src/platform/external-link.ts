// Opens a web page or a mail outside the app.

const allowedProtocols = ['http:', 'https:', 'mailto:'];

/** Undefined if the address is invalid. `URL.canParse` would need Safari 17. */
export function urlOf(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** For addresses that other users have typed: they may only lead to web pages. */
export const isWebAddress = (url: string | null): url is string =>
  /^https?:\/\//i.test(url ?? '') && urlOf(url ?? '') !== undefined;

/** Adds "iab" to the query: pages of the game's site then leave out their menus. */
export function forInAppBrowser(url: string) {
  if (/^mailto:/i.test(url)) return url;
  const [page = ''] = url.split('#', 1);
  return `${page}${page.includes('?') ? '&' : '?'}iab${url.slice(page.length)}`;
}

export function openExternalLink(url: string, { inAppBrowser = false } = {}) {
  const address = inAppBrowser ? forInAppBrowser(url) : url;
  if (!allowedProtocols.includes(urlOf(address)?.protocol ?? '')) throw new Error(`Could not launch ${address}`);
  window.open(address, '_blank', 'noopener');
}
