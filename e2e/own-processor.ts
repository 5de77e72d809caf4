// Binds each test process and its browser to one processor: on all of them, a browser's many threads spend half of its time on waking
// each other. Test runs on the same machine share the processors: a test process waits for a free one, and then is as quick as alone.
import { execFileSync } from 'node:child_process';
import { createServer } from 'node:net';
import { availableParallelism } from 'node:os';

/** Listening at a processor's port locks the processor. The lock ends with the process, even if it crashes. */
const FIRST_PORT = 47_100;

const tryLock = (processor: number) =>
  new Promise<boolean>((resolve) => {
    const server = createServer().unref();
    server.once('error', () => resolve(false));
    server.listen(FIRST_PORT + processor, '127.0.0.1', () => resolve(true));
  });

async function lockAny(): Promise<number> {
  for (let processor = 0; processor < availableParallelism(); processor++)
    if (await tryLock(processor)) return processor;
  await new Promise((done) => setTimeout(done, 1000));
  return lockAny();
}

const processor = await lockAny();
try {
  execFileSync('taskset', ['-apc', String(processor), String(process.pid)], { stdio: 'ignore' });
} catch {
  // Only Linux has `taskset`. Elsewhere, the journeys take longer.
}
