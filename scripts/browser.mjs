// The browsers for tests and measurements: finds a Chromium, or installs one. `node scripts/browser.mjs` prints its path.
import { execFileSync } from 'node:child_process';
import { accessSync, constants, existsSync, readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { delimiter, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';

/** Has no toolbars to draw, which saves a quarter of a test run's time, but can't show push messages. */
const shell = 'chromium-headless-shell';
const names = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'chrome.exe',
  'msedge.exe',
];
const usualPaths = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  `${process.env.PROGRAMFILES}\\Google\\Chrome\\Application\\chrome.exe`,
];

const isProgram = (file) => {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};

const onPath = (name) => (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, name));

function findBrowser(isFull) {
  const { CHROMIUM_PATH } = process.env;
  if (CHROMIUM_PATH) return CHROMIUM_PATH;
  const full = [...names.flatMap(onPath), ...usualPaths, chromium.executablePath()];
  return (isFull ? full : [...onPath(shell), ...full]).find(isProgram);
}

const run = (command, ...args) =>
  execFileSync(command, args, {
    stdio: ['ignore', 2, 2],
    timeout: 600_000,
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });

const isRoot = process.getuid?.() === 0;
const isDebian = existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'));

function installPackages(...names) {
  run('apt-get', 'update', '-q');
  run('apt-get', 'install', '-qy', '--no-install-recommends', '-o', 'DPkg::Lock::Timeout=120', ...names);
}

function install(name) {
  if (isDebian && isRoot) installPackages(name);
  else {
    const cli = createRequire(import.meta.url).resolve('playwright-core/cli.js');
    run(process.execPath, cli, 'install', ...(isRoot ? ['--with-deps'] : []), 'chromium');
  }
}

/** The path of the fastest Chromium, or of a full one, which also shows push messages. Installs it if there is none. */
export function ensureBrowser({ isFull = false } = {}) {
  const found = findBrowser(isFull);
  if (found) return found;
  console.error('No Chromium found (CHROMIUM_PATH or PATH): installing one for the tests.');
  install(isFull ? 'chromium' : shell);
  const installed = findBrowser(isFull);
  if (!installed) throw new Error('Chromium could not be installed. Install Chromium or Chrome and set CHROMIUM_PATH.');
  return installed;
}

const libraries = '/usr/lib';

function findWebKit() {
  const [driver, screen] = ['WebKitWebDriver', 'Xvfb'].map((name) => onPath(name).find(isProgram));
  const browser =
    driver &&
    readdirSync(libraries)
      .map((folder) => join(libraries, folder, 'webkit2gtk-4.1/MiniBrowser'))
      .find(isProgram);
  return browser && screen ? { driver, browser, screen } : undefined;
}

/** The paths of WebKit (the engine of every iPhone), its driver and a virtual screen. Undefined unless all are installed. */
export function ensureWebKit() {
  try {
    if (!findWebKit() && isDebian && isRoot) installPackages('webkit2gtk-driver', 'xvfb');
  } catch (error) {
    console.error(String(error));
  }
  return findWebKit();
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) console.log(ensureBrowser());
