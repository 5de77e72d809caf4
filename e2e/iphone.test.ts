// The browser engine of iPhones runs some things in another way, which no other journey would show.
import { inject } from 'vitest';
import { journey } from './journey';
import { openWebKit } from './webkit';

const webKit = inject('webKit');
if (!webKit) console.warn('No WebKit found (webkit2gtk-driver and xvfb, on Debian): its journey is left out.');

journey.override({ user: null });

journey.runIf(webKit)(
  'a team is changed on an iPhone, and is as it was saved when the app is opened again',
  async ({ sandbox }) => {
    const { goto, fill, press, waitForText } = await openWebKit(webKit!);
    await sandbox.fail({ isFile: true, path: '/assets/sign-in', drop: true, times: 4 }); // it would remember that this failed
    await goto(`${sandbox.url}/`);
    await fill('Email', 'driver@example.com');
    await fill('Password', 'pole-position');
    await press('Log In');
    await waitForText('Featured Leagues');
    await goto(`${sandbox.url}/?at-once#/motorsport/2026/teams/team/2/edit`); // by then they are kept
    await press('Change name');
    await fill('Name', 'Night Express');
    await press('Save');
    await waitForText('Night Express');
    await press('Save');
    await waitForText('Your Team has been saved.');
    await goto(`${sandbox.url}/?anew#/motorsport/2026/teams`);
    await waitForText('Night Express');
  },
);
