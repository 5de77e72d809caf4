// Reports errors to the developers, without secrets such as tokens.
import type { Event, EventHint } from '@sentry/react';
import { isUnanswered } from '../shared/errors';
import { type AppSettings, settingsLookupByPath } from '../shared/settings';
import { takeEarlyErrors } from './early-errors';

export async function startErrorReports(settings: AppSettings): Promise<void> {
  const dsn = settings.find('sentry.dsn', 'text');
  if (!dsn || settingsLookupByPath(settings.map, ['sentry', 'isEnabled']) !== true) return void takeEarlyErrors();
  const { browserTracingIntegration, captureException, init, withStaticSpan } = await import('@sentry/react');
  init({
    dsn,
    tracesSampleRate: settings.find('sentry.tracesSampleRate', 'number'),
    dataCollection: { userInfo: false }, // otherwise, each report asks the service to store the IP address
    // The address of a passport picture is all that it takes to open it. LCP reports that of the largest picture on a page.
    integrations: [
      browserTracingIntegration({ ignoreResourceSpans: ['resource.img'], webVitals: { ignore: ['lcp'] } }),
    ],
    traceLifecycle: 'static', // sends whole transactions, which `withoutSecrets` can clean
    beforeSend: (event, hint) => (isWorthReporting(hint) ? withoutSecrets(event) : null),
    beforeSendTransaction: withoutSecrets,
    // How fast the page reacts is sent without a transaction, but with the page's path.
    beforeSendSpan: withStaticSpan((span) => hideSecrets(span) as typeof span),
  });
  for (const error of takeEarlyErrors()) captureException(error);
}

/** Requests without an answer aren't reported: a lost connection is no fault of the app. */
const isWorthReporting = ({ originalException: error }: EventHint) => !isUnanswered(error);

/**
 * The links of mails hold a token in their path, other addresses in their query. A slow handler of a picture's "load" event is called
 * `IMG[src="…"].onload`.
 */
const secrets = /((?:reset-password|verify-email)\/|(?:token|jwt|key|password|code)=)[^\s/?#&"']+|(\[src=)[^\]]+/gi;

function hideSecrets(value: unknown): unknown {
  if (typeof value === 'string') return value.replace(secrets, '$1$2(hidden)');
  if (Array.isArray(value)) return value.map(hideSecrets);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, hideSecrets(inner)]));
}

/** Skips `sdkProcessingMetadata`, which the library doesn't send and which contains itself. */
export function withoutSecrets<Report extends Event>({ sdkProcessingMetadata, ...report }: Report): Report {
  return { ...(hideSecrets(report) as Report), sdkProcessingMetadata };
}
