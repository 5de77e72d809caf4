// The page in which each job runs by turns through the app's code and with SQLite alone.
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { type StoreList, useStore } from '../src/foundation/store/use-store';
import { callWorker, openRead } from '../src/foundation/store/worker-link';
import { applyChange, type ListChange, type Shape } from '../src/shared/rows';
import { scope } from './players';
import type { BenchList, BenchPlayer } from './work';

type Score = [id: string, name: string, score: number];

/** Renders as many rows as a long phone screen shows. */
function Scores({ id, scores }: { id: string; scores: Score[] }) {
  return (
    <ol id={id}>
      {scores.slice(0, 50).map(([key, name, score]) => (
        <li key={key}>
          {name} {score}
        </li>
      ))}
    </ol>
  );
}

/**
 * The worker gets this read only when the bench adds it to the app's reads, so the cast tells the
 * hook its name and row type.
 */
const usePlayers = useStore as unknown as (name: 'benchPlayers', args: object) => StoreList<BenchPlayer>;
const StoreScores = ({ list }: { list: BenchList }) => (
  <Scores
    id="store"
    scores={usePlayers('benchPlayers', { ...scope, ...list }).rows.map((row) => [
      row.id,
      row.shortName,
      row.seasonScore,
    ])}
  />
);

/**
 * Set while `BareScores` renders, so it can be called only after `run` has rendered the lists.
 */
let showBare: (rows: Score[]) => void;
function BareScores() {
  const [scores, setScores] = useState<Score[]>([]);
  showBare = setScores;
  return <Scores id="bare" scores={scores} />;
}

/**
 * Resolves at the first change of the DOM under the element, which comes before it is painted.
 * Call it before the change can happen: a change that came earlier is not seen, and the promise
 * would stay open.
 */
const waitForChange = (id: string) =>
  new Promise<void>((seen) => {
    const observer = new MutationObserver(() => {
      observer.disconnect();
      seen();
    });
    observer.observe(document.getElementById(id) as Element, { childList: true, characterData: true, subtree: true });
  });

const readList = (list: BenchList) =>
  new Promise<void>((done) => {
    // Only a message with rows ends the job. Its change is applied to an empty list, so that the
    // time includes parsing and building the rows.
    const read = openRead('benchPlayers', { ...scope, ...list }, (message) => {
      if (message.type !== 'rows') return;
      applyChange(message.shape as Shape, [], JSON.parse(message.change) as ListChange);
      done();
      setTimeout(read.close); // as a screen does, some time after it has shown its rows
    });
  });

/**
 * Raised before each write, so that the texts on screen differ: the first live round writes 101
 * through the app and 102 in plain SQL. With an unchanged score, `waitForChange` would wait
 * forever.
 */
let seasonScore = 100;
const jobs: Record<string, (list: BenchList) => [own: () => Promise<unknown>, bare: () => Promise<unknown>]> = {
  store: () => [() => callWorker('benchStore', null), () => callWorker('bareStore', null)],
  list: (list) => [() => readList(list), async () => JSON.parse((await callWorker('bareList', list)) as string)],
  live: (list) => [
    () => {
      // Not awaited: the job ends when the new score reaches the list through the store. The
      // observer is in place before the worker can answer, since both calls run in the same turn.
      void callWorker('benchScore', { ...list, seasonScore: ++seasonScore });
      return waitForChange('store');
    },
    async () => {
      // The observer starts before the rows are sent to React, so that even a quick render is
      // noticed.
      const seen = waitForChange('bare');
      showBare(JSON.parse((await callWorker('bareScore', { ...list, seasonScore: ++seasonScore })) as string));
      await seen;
    },
  ],
};

/**
 * The first call throws away blocks from before the job. `ms` is taken before the wait for the
 * worker, but `blocked` also covers that wait, so late work in the page counts.
 */
async function measure(job: () => Promise<unknown>) {
  window.longestBlock();
  const start = performance.now();
  await job();
  const ms = performance.now() - start;
  await callWorker('isStoragePersistent', null); // the worker answers after its other work
  return { ms, blocked: window.longestBlock() };
}

async function run(name: string, rounds: number, list: BenchList = {}) {
  const [own, bare] = jobs[name]?.(list) ?? [];
  if (!own || !bare) throw new Error(`No job ${name}`);
  if (name === 'live') {
    createRoot(document.getElementById('root') as Element).render([
      <StoreScores key="store" list={list} />,
      <BareScores key="bare" />,
    ]);
    // The live job needs rows to change, so this polls until the store's list has its first one.
    // The bare list stays empty until its first round.
    while (!document.querySelector('#store li')) await new Promise((done) => setTimeout(done, 50));
  }
  const results = [];
  // The two jobs alternate within each round, so that a slow spell of the machine affects both.
  // The second starts only after the first has been measured.
  for (let i = 0; i < rounds; i++) results.push({ own: await measure(own), bare: await measure(bare) });
  return results;
}

declare global {
  interface Window {
    /** The page's longest block since the last call, in milliseconds. */
    longestBlock(): number;
    run: typeof run;
  }
}

// Fills the tables first. `run` appears on the window only afterwards, so its presence means that
// the page is ready.
await callWorker('benchStart', null);
window.run = run;
