// The cloud project that a build may name. Without one, nothing of its client libraries is ever loaded.
import type { FirebaseApp, FirebaseOptions } from '@firebase/app';
import type { AppSettings } from '../shared/settings';

/** The project's options. Undefined without a project, or if the setting `service` is off. */
export function cloudProject(settings: AppSettings, service: string): FirebaseOptions | undefined {
  const project = settings.find('firebase.project', 'map') ?? {};
  return Object.keys(project).length && settings.get(service, 'flag', false) ? project : undefined;
}

let client: Promise<FirebaseApp> | undefined;

/** All services of the project share one client. */
export function openCloud(project: FirebaseOptions): Promise<FirebaseApp> {
  client ??= import('@firebase/app').then(({ initializeApp }) => initializeApp(project));
  return client;
}
