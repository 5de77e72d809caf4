// Opens a web page or a mail outside the app.

const allowed = ['http:', 'https:', 'mailto:'];

/** Nothing for what is no address. Safari has `URL.canParse` only since its version 17. */
export function urlOf(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** Of what somebody else has typed: it may lead to a web page, and nowhere else. */
export const isWebAddress = (url: string | null): url is string =>
  /^https?:\/\//i.test(url ?? '') && urlOf(url ?? '') !== undefined;

/** Pages of the game's own site leave out their menus when they are told that they are shown by the app. */
export function forInAppBrowser(url: string) {
  if (/^mailto:/i.test(url)) return url;
  const [page = ''] = url.split('#', 1);
  return `${page}${page.includes('?') ? '&' : '?'}iab${url.slice(page.length)}`;
}

export function openExternalLink(url: string, { inAppBrowser = false } = {}) {
  const address = inAppBrowser ? forInAppBrowser(url) : url;
  if (!allowed.includes(urlOf(address)?.protocol ?? '')) throw new Error(`Could not launch ${address}`);
  window.open(address, '_blank', 'noopener');
}
