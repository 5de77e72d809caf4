// The page's end of the worker: sends questions, and hands each answer to the one who asked.

import workerScript from '../data/worker?worker&url';
import { ownScripts, refetchScripts } from '../platform/fresh-files';
import { shiftClock } from '../shared/clock';
import { AdapterError, errorFromRecord, failureCodes } from '../shared/errors';
import type { DataStrategy, LivePeriod, ToPage, ToWorker } from '../shared/messages';
import { appSettings } from './app-settings';
import { setSession } from './session';
import { keepNote, onOtherNote, readNote } from './session-note';
import { setWorkerCondition } from './worker-condition';

/** After a worker has died, the next one starts this much later. */
const RESTART_MS = 1000;
/** What kills so many of them within a minute would kill the next one, too. */
const MAX_CRASHES = 3;
/** For a worker's first word: on a connection that is gone, its script may never come. Each further one gets twice the time. */
let startTimeout = 20_000;

/** Hears what the worker says about one read. */
type ReadListener = (message: Extract<ToPage, { type: 'rows' | 'state' | 'failed' }>) => void;

export type ProgressListener = (share: number) => void;

interface Call {
  onProgress?: ProgressListener;
  resolve: (result: unknown) => void;
  reject: (error: Error) => void;
}

interface OpenRead {
  question: Extract<ToWorker, { type: 'read' }>;
  listener: ReadListener;
}

/** Hears of failures that a user must know of whatever the screen shows: signed out by the back end, or an app too old. */
type AlertListener = (error: ReturnType<typeof errorFromRecord>) => void;

let worker: Worker | undefined;
let hasAnswered = false;
/** What has been sent to a worker that hasn't answered yet, and may never come. */
let unanswered: ToWorker[] = [];
let crashTimes: number[] = [];
/** What every worker must be told, the first one and those after it. */
const forEveryWorker = new Map<ToWorker['type'], ToWorker>();
let lastId = 0;
const calls = new Map<number, Call>();
const openReads = new Map<number, OpenRead>();
const alertListeners = new Set<AlertListener>();

function start(): Worker {
  const started = new Worker(workerScript, { type: 'module', name: 'data' });
  hasAnswered = false;
  started.onmessage = ({ data }: MessageEvent<ToPage>) => receive(data);
  started.onerror = () => {
    started.onerror = null; // one crash may be told several times
    crashTimes = [...crashTimes.filter((time) => time > performance.now() - 60_000), performance.now()];
    if (crashTimes.length > MAX_CRASHES) return setWorkerCondition('broken'); // it would fail again, so the user says when to try
    if (hasAnswered) return restart(started, RESTART_MS);
    setTimeout(() => void loadAgain(started), RESTART_MS * 2 ** (crashTimes.length - 1));
  };
  const { map, application } = appSettings;
  setTimeout(() => {
    if (worker !== started || hasAnswered) return;
    startTimeout *= 2;
    replace(started);
  }, startTimeout);
  for (const message of [{ type: 'settings', map, application, note: readNote() }, ...forEveryWorker.values()])
    started.postMessage(message);
  return started;
}

const send = (message: ToWorker) => {
  worker ??= start();
  worker.postMessage(message);
  if (!hasAnswered) unanswered.push(message);
};

/** For one whose script has broken off on its way, or come cut short. Nobody but the user's patience notices. */
async function loadAgain(missing: Worker) {
  const scripts = ownScripts(({ initiatorType }) => initiatorType !== 'script'); // those are the page's own
  await refetchScripts([workerScript, ...scripts]);
  replace(missing);
}

/** For one that has heard nothing yet. */
function replace(missing: Worker) {
  missing.terminate();
  if (worker !== missing) return;
  worker = start();
  for (const message of unanswered) worker.postMessage(message);
}

/** A worker that died answers nobody: waiting calls fail, and open reads are asked again at the next one. */
function restart(dead: Worker | undefined, pause: number) {
  dead?.terminate();
  if (worker !== dead) return;
  worker = undefined;
  unanswered = [];
  for (const { reject } of calls.values()) reject(new AdapterError(failureCodes.unknown, 'The data worker stopped'));
  calls.clear();
  const lost = [...openReads.values()]; // what is opened meanwhile starts the next one by itself
  setTimeout(() => {
    for (const { question } of lost) if (openReads.has(question.id)) send(question);
  }, pause);
}

/** For a worker that can't open its cache. */
export function retryWorker() {
  setWorkerCondition('retrying');
  restart(worker, 0);
}

export function onAlert(listener: AlertListener) {
  alertListeners.add(listener);
  return () => void alertListeners.delete(listener);
}

function report({ error, isForUser }: Extract<ToPage, { type: 'report' }>) {
  if (isForUser) for (const listener of alertListeners) listener(errorFromRecord(error));
  else reportError(errorFromRecord(error)); // it goes where the page's own uncaught errors go
}

function receive(message: ToPage) {
  hasAnswered = true;
  unanswered = [];
  if (message.type === 'rows') setWorkerCondition('fine');
  if (message.type === 'broken') {
    reportError(errorFromRecord(message.error));
    return setWorkerCondition('broken');
  }
  if (message.type === 'clock') return shiftClock(message.offset);
  if (message.type === 'report') return report(message);
  if (message.type === 'session') {
    keepNote(message.note);
    return setSession(message.session);
  }
  if (message.type === 'rows' || message.type === 'state') return openReads.get(message.id)?.listener(message);
  if (message.type === 'failed') openReads.get(message.id)?.listener(message);
  const call = calls.get(message.id);
  if (message.type === 'progress') return call?.onProgress?.(message.share);
  calls.delete(message.id);
  if (message.type === 'done') call?.resolve(message.result);
  else call?.reject(errorFromRecord(message.error));
}

function sendToEveryWorker(message: ToWorker) {
  forEveryWorker.set(message.type, message);
  worker?.postMessage(message);
}

/** Tells the worker how it may prove that the app is genuine. */
export const sendAttestation = (token: string) => sendToEveryWorker({ type: 'attestation', token });

/** Names are sorted as people expect who speak the app's language. */
export const sendLanguage = (language: string) => sendToEveryWorker({ type: 'language', language });

/** Points are asked for as long as a screen shows them. */
export const sendLivePeriods = (periods: readonly LivePeriod[]) => sendToEveryWorker({ type: 'live', periods });

export function callWorker(name: string, args: unknown, onProgress?: ProgressListener): Promise<unknown> {
  const id = ++lastId;
  return new Promise((resolve, reject) => {
    calls.set(id, { resolve, reject, onProgress });
    send({ type: 'call', id, name, args });
  });
}

export function openRead(name: string, args: unknown, listener: ReadListener, strategy?: DataStrategy) {
  const id = ++lastId;
  const question = { type: 'read', id, name, args, strategy } as const;
  openReads.set(id, { question, listener });
  send(question);
  return {
    refresh: () => send({ type: 'refresh', id }),
    close: () => {
      openReads.delete(id);
      send({ type: 'stop', id });
    },
  };
}

/** Starts the worker early, so that it opens the cache while the page is still being drawn. */
export function startWorker() {
  const sendVisibility = () => {
    sendToEveryWorker({ type: 'front', inFront: document.visibilityState === 'visible' });
    worker ??= start();
  };
  document.addEventListener('visibilitychange', sendVisibility);
  window.addEventListener('online', sendVisibility); // not every worker hears that the connection is back
  onOtherNote((note) => send({ type: 'note', note }));
  sendVisibility();
}
