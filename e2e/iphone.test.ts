// The only journey in the browser engine of iPhones, which does some things differently.
import { inject } from 'vitest';
import { journey } from './journey';
import { openWebKit } from './webkit';

const webKit = inject('webKit');
if (!webKit) console.warn('No WebKit found (webkit2gtk-driver and xvfb, on Debian): its journey is left out.');

journey.override({ user: null });

journey.runIf(webKit)(
  'a team that is renamed and saved on an iPhone has its new name when the app is reopened',
  async ({ sandbox }) => {
    const { goto, fill, press, waitForText } = await openWebKit(webKit!);
    await sandbox.fail({ isFile: true, path: '/assets/sign-in', drop: true, times: 4 }); // WebKit remembers failed preloads
    await goto(`${sandbox.url}/`);
    await fill('Email', 'driver@example.com');
    await fill('Password', 'pole-position');
    await press('Log In');
    await waitForText('Featured Leagues');
    // The new query makes the browser load the app again. The session must be stored by then.
    await goto(`${sandbox.url}/?reload=1#/motorsport/2026/teams/team/2/edit`);
    await press('Change name');
    await fill('Name', 'Night Express');
    await press('Save');
    await waitForText('Night Express');
    await press('Save');
    await waitForText('Your Team has been saved.');
    await goto(`${sandbox.url}/?reload=2#/motorsport/2026/teams`);
    await waitForText('Night Express');
  },
);
