// Measures later visits. Playwright would make the browser read the app's scripts twice, for their line numbers, so this file starts a
// browser without it.
import { spawn } from 'node:child_process';
import { addResult, repeat, SLOW, size, watchPage } from './measure.mjs';

/**
 * Chrome takes commands on descriptor 3 and answers on descriptor 4, so the two extra pipes must
 * stay at these places in `stdio`.
 */
function startBrowser(program, profile) {
  const browser = spawn(
    program,
    ['--headless', '--no-sandbox', `--user-data-dir=${profile}`, '--remote-debugging-pipe'],
    {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    },
  );
  const [, , , commands, answers] = browser.stdio;
  const waiting = new Map();
  let text = '';
  answers.setEncoding('utf8').on('data', (part) => {
    // Each message ends with a null byte, but a chunk can end anywhere. The last piece waits for
    // the next chunk: `{"id":1}\0{"id"` gives one message and keeps `{"id"`.
    const messages = (text + part).split('\0');
    text = messages.pop();
    for (const message of messages) {
      const { id, result, error } = JSON.parse(message);
      // Events have no id, so they find no waiting promise and are dropped. Resolving with a
      // rejected promise makes `send` itself reject.
      waiting.get(id)?.(error ? Promise.reject(new Error(error.message)) : result);
      waiting.delete(id);
    }
  });
  let lastId = 0;
  const send = (method, params = {}, sessionId = undefined) =>
    new Promise((answered) => {
      // One counter serves the browser and its tabs, so an answer is matched by its id alone.
      lastId += 1;
      waiting.set(lastId, answered);
      commands.write(`${JSON.stringify({ id: lastId, method, params, sessionId })}\0`);
    });
  // Listens from the start, so that the exit can't be missed while `close` waits for its answer.
  const closed = new Promise((done) => browser.on('close', done));
  return { send, close: () => Promise.all([send('Browser.close'), closed]) };
}

async function visit({ send }, url, slowness) {
  const { targetId } = await send('Target.createTarget', { url: 'about:blank' });
  const { sessionId } = await send('Target.attachToTarget', { targetId, flatten: true });
  const sendToPage = (method, params) => send(method, params, sessionId);
  await sendToPage('Page.enable');
  // The function is sent as source text, so `watchPage` can use nothing from outside its body. It
  // has to be registered before the page is opened, or `firstGames` wouldn't exist there.
  await sendToPage('Page.addScriptToEvaluateOnNewDocument', { source: `(${watchPage})()` });
  await sendToPage('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor: 1, mobile: true });
  await sendToPage('Emulation.setCPUThrottlingRate', { rate: slowness });
  await sendToPage('Page.navigate', { url });
  // `ms` counts from the start of the navigation, as `performance.now()` does in the page. The
  // block is read as soon as the games are seen.
  const expression = 'window.firstGames.then((ms) => ({ ms, blocked: window.longestBlock() }))';
  const { result } = await sendToPage('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
  await send('Target.closeTarget', { targetId });
  return result.value;
}

/** The user of the profile is signed in already. */
export async function measureLaterVisits(program, profile, url) {
  const browser = startBrowser(program, profile);
  await visit(browser, url, 1); // fills the browser's cache of compiled scripts
  addResult('later visit', '', await repeat(10, () => visit(browser, url, 1)));
  addResult('later visit, slow phone', '', await repeat(7, () => visit(browser, url, SLOW)));
  await browser.close();
}
