// Gives each process of journeys, and the browser that it starts, a processor of its own: the many threads of a browser that has all of
// them spend half of its time on waking each other. Other test runs on this machine share the processors out in the same way: a journey
// waits for its turn, and then is as quick as it would be alone.
import { execFileSync } from 'node:child_process';
import { createServer } from 'node:net';
import { availableParallelism } from 'node:os';

/** A processor is taken as long as somebody listens at its port, which ends with that process, whatever becomes of it. */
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
  // Only Linux has it. Elsewhere, the journeys take longer.
}
