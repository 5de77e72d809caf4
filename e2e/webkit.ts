// A small client for the Linux driver of WebKit, the engine of every iPhone. The other journeys' library can't use it.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import type { Readable } from 'node:stream';
import { onTestFinished } from 'vitest';
import type { ensureWebKit } from '../scripts/browser.mjs';

/**
 * `ensureWebKit` may yield nothing, so callers have to rule that out before they open the browser.
 */
export type WebKit = NonNullable<ReturnType<typeof ensureWebKit>>;

const TIMEOUT_MS = 20_000;

/** Starts the browser, and stops it after the journey. */
export async function openWebKit({ browser, driver, screen }: WebKit) {
  // Registers the kill at once, so a process is also stopped if a later step of the start fails.
  const start = (...[program, args, options]: Parameters<typeof spawn>) => {
    const process = spawn(program, args, options);
    onTestFinished(() => void process.kill());
    return process;
  };
  // The X server picks a free display number itself and writes it to file descriptor 3, the fourth
  // entry of `stdio`. Parallel journeys therefore don't compete for a number.
  const display = start(screen, ['-displayfd', '3', '-screen', '0', '460x910x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  // Also serves as the wait for the screen. The output ends with a line break, so "99" and a
  // newline become ":99" below.
  const [number] = await once(display.stdio[3] as Readable, 'data');
  const port = await freePort();
  const env = {
    ...process.env,
    DISPLAY: `:${String(number).trim()}`,
    GDK_BACKEND: 'x11',
    LIBGL_ALWAYS_SOFTWARE: '1',
    WEBKIT_DISABLE_DMABUF_RENDERER: '1',
    WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1', // a sandbox needs rights that a container lacks
  };
  // Needs the display from above. Nothing waits for the driver to listen; creating the session is
  // retried instead.
  start(driver, [`--port=${port}`], { env, stdio: 'ignore' });

  async function sendCommand<Result>(method: string, path: string, body?: object): Promise<Result> {
    const response = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: body && JSON.stringify(body) });
    const { value } = (await response.json()) as { value: Result & { error?: string; message?: string } };
    // The protocol reports errors inside `value`, which is null for many successful commands,
    // hence the `?.`.
    if (value?.error) throw new Error(`${path}: ${value.error}: ${value.message}`);
    return value;
  }

  async function retry<Result>(failure: string, attempt: () => Promise<Result>): Promise<Result> {
    const end = Date.now() + TIMEOUT_MS;
    for (;;) {
      try {
        return await attempt();
      } catch (error) {
        // The time is checked only after a failure, so there is at least one attempt, and a
        // running one is not interrupted. The last error is kept as the cause.
        if (Date.now() > end) throw new Error(`WebKit: ${failure}`, { cause: error });
        await new Promise((done) => setTimeout(done, 100));
      }
    }
  }

  const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': { binary: browser, args: ['--automation'] } } };
  const { sessionId } = await retry('it does not start', () =>
    sendCommand<{ sessionId: string }>('POST', '/session', { capabilities }),
  );
  const session = `/session/${sessionId}`;
  // Vitest runs these callbacks in reverse order, so the session ends before the driver and the
  // screen are killed. A failure here must not fail the journey.
  onTestFinished(() => sendCommand<void>('DELETE', session).catch(() => undefined));
  await sendCommand('POST', `${session}/window/rect`, { width: 400, height: 890 });

  /** Retries until the element is there and the action succeeds. */
  const runOnElement = (path: string, action: string, body = {}) =>
    retry(`${action} ${path}`, async () => {
      // The answer has a single entry whose key is fixed by the standard; only its value, the id,
      // is needed. The element is looked up in each attempt, as a redraw makes an old id useless.
      const [id] = Object.values(
        await sendCommand<object>('POST', `${session}/element`, { using: 'xpath', value: path }),
      );
      return sendCommand('POST', `${session}/element/${id}/${action}`, body);
    });

  return {
    goto: (url: string) => sendCommand('POST', `${session}/url`, { url }),
    fill: async (label: string, text: string) => {
      const field = `//input[@id=//label[normalize-space()="${label}"]/@for]`;
      // Sending text adds to what is in the field, so it is emptied first.
      await runOnElement(field, 'clear');
      await runOnElement(field, 'value', { text });
    },
    /** Presses the last button with this name that is enabled, and not in a closing dialog. */
    press: (name: string) => {
      const isNamed = `normalize-space()="${name}" or @aria-label="${name}"`;
      // The parentheses make `last()` count over the whole page rather than within each parent.
      return runOnElement(`(//button[${isNamed}][not(@aria-disabled or ancestor::*[@data-exiting])])[last()]`, 'click');
    },
    // Compares only an element's first text node, so callers must pass a text that no nested
    // element interrupts.
    waitForText: (text: string) =>
      retry(`"${text}" is not there`, () =>
        sendCommand('POST', `${session}/element`, { using: 'xpath', value: `//*[contains(text(), "${text}")]` }),
      ),
  };
}

async function freePort(): Promise<number> {
  // Port 0 lets the system choose. The number is read before closing, as a closed server has no
  // address, and closing frees it for the driver.
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}
