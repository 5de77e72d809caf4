// Counts what users do: `logEvent('open_external_url', { content_type: 'rules' })`, at any time and from anywhere.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

type Parameters = Record<string, string | number | boolean>;
type Send = (name: string, parameters?: Parameters) => void;

const queued: [name: string, parameters?: Parameters][] = [];
let send: Send = (...event) => void queued.push(event);

export const logEvent: Send = (name, parameters) => send(name, parameters);

/** Sends the queued events, then each new one at once. Without a cloud project, events are dropped. */
export async function startAnalytics(settings: AppSettings): Promise<void> {
  try {
    send = (await openAnalytics(settings)) ?? (() => {});
    for (const event of queued) send(...event);
  } finally {
    queued.length = 0;
  }
}

async function openAnalytics(settings: AppSettings): Promise<Send | undefined> {
  const project = cloudProject(settings, 'analytics.enabled');
  if (!project?.measurementId) return undefined;
  const [app, library] = await Promise.all([openCloud(project), import('@firebase/analytics')]);
  if (!(await library.isSupported())) return undefined;
  // The whole address may hold the token of a link from a mail.
  const config = { send_page_view: false, page_location: `${location.origin}${location.pathname}` };
  const analytics = library.initializeAnalytics(app, { config });
  return (name, parameters) => library.logEvent(analytics, name, parameters);
}
