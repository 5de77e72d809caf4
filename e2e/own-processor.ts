// Keeps a process of journeys, and the browser that it starts, on one processor: the many threads of a browser that has all of them
// spend half of its time on waking each other.
import { execFileSync } from 'node:child_process';
import { availableParallelism } from 'node:os';

// Several runs beside each other begin at different ones.
const processor = (Number(process.env.VITEST_POOL_ID) + process.ppid) % availableParallelism();
try {
  execFileSync('taskset', ['-apc', String(processor), String(process.pid)], { stdio: 'ignore' });
} catch {
  // Only Linux has it. Elsewhere, the journeys take longer.
}
