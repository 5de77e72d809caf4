// The page's connection to the worker: sends requests, and passes each answer to its caller.

import workerScript from '../../data/worker?worker&url';
import { ownScripts, refetchScripts } from '../../platform/fresh-files';
import { shiftClock } from '../../shared/clock';
import { AdapterError, errorFromRecord, failureCodes } from '../../shared/errors';
import type { DataStrategy, LivePeriod, ToPage, ToWorker } from '../../shared/messages';
import { appSettings } from '../app-settings';
import { setSession } from './session';
import { keepNote, onNoteOfOtherTab, readSessionNote } from './session-note';
import { setWorkerCondition } from './worker-condition';

/** After a crash, the next worker starts at least this much later, unless a screen needs it sooner. */
const RESTART_MS = 1000;
/** After more crashes within a minute, the next worker would crash, too. */
const MAX_CRASHES = 3;
/** For a worker's first message: without a connection, its script may never arrive. Each timeout doubles it. */
let startTimeout = 20_000;

type ReadListener = (message: Extract<ToPage, { type: 'rows' | 'state' | 'failed' }>) => void;

export type ProgressListener = (share: number) => void;

interface Call {
  onProgress?: ProgressListener;
  resolve: (result: unknown) => void;
  reject: (error: Error) => void;
}

interface OpenRead {
  request: Extract<ToWorker, { type: 'read' }>;
  listener: ReadListener;
}

/** Called with errors that the user must know of, whatever the page shows: a session that has ended, or an app that is too old. */
type AlertListener = (error: ReturnType<typeof errorFromRecord>) => void;

let worker: Worker | undefined;
let hasAnswered = false;
/** Messages that the next worker gets, too, if the script of this one never arrives. */
let unanswered: ToWorker[] = [];
let crashTimes: number[] = [];
/** What each new worker gets, such as the language. */
const forEveryWorker = new Map<ToWorker['type'], ToWorker>();
let lastId = 0;
const calls = new Map<number, Call>();
const openReads = new Map<number, OpenRead>();
const alertListeners = new Set<AlertListener>();

function start(): Worker {
  const newWorker = new Worker(workerScript, { type: 'module', name: 'data' });
  hasAnswered = false;
  newWorker.onmessage = ({ data }: MessageEvent<ToPage>) => receive(data);
  newWorker.onerror = () => {
    newWorker.onerror = null; // one crash may cause several events
    crashTimes = [...crashTimes.filter((time) => time > performance.now() - 60_000), performance.now()];
    if (crashTimes.length > MAX_CRASHES) return setWorkerCondition('broken'); // the next would crash, too, so the user says when to retry
    if (hasAnswered) return restart(newWorker, RESTART_MS);
    setTimeout(() => void loadAgain(newWorker), RESTART_MS * 2 ** (crashTimes.length - 1));
  };
  const { map, application } = appSettings;
  setTimeout(() => {
    if (worker !== newWorker || hasAnswered) return;
    startTimeout *= 2;
    replace(newWorker);
  }, startTimeout);
  for (const message of [{ type: 'settings', map, application, note: readSessionNote() }, ...forEveryWorker.values()])
    newWorker.postMessage(message);
  return newWorker;
}

const send = (message: ToWorker) => {
  worker ??= start();
  worker.postMessage(message);
  if (!hasAnswered) unanswered.push(message);
};

/** Replaces a worker whose script didn't arrive, or was cut short: the browser may have kept the incomplete file. */
async function loadAgain(missing: Worker) {
  const scripts = ownScripts(({ initiatorType }) => initiatorType !== 'script'); // scripts of type "script" belong to the page
  await refetchScripts([workerScript, ...scripts]);
  replace(missing);
}

/** The next worker gets all messages that this one hasn't answered. */
function replace(missing: Worker) {
  missing.terminate();
  if (worker !== missing) return;
  worker = start();
  for (const message of unanswered) worker.postMessage(message);
}

/** Ends a worker that can't answer any more: waiting calls fail, and open reads are sent to the next one. */
function restart(dead: Worker | undefined, pause: number) {
  dead?.terminate();
  if (worker !== dead) return;
  worker = undefined;
  unanswered = [];
  for (const { reject } of calls.values()) reject(new AdapterError(failureCodes.unknown, 'The data worker stopped'));
  calls.clear();
  const lostReads = [...openReads.values()]; // a read that is opened meanwhile starts the next worker itself
  setTimeout(() => {
    for (const { request } of lostReads) if (openReads.has(request.id)) send(request);
  }, pause);
}

/** Called when the user retries after the worker has broken down. */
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

/** The token proves that the app is genuine. With an empty one, requests no longer wait for it. */
export const sendAttestation = (token: string) => sendToEveryWorker({ type: 'attestation', token });

/** The worker sorts names as is usual in this language. */
export const sendLanguage = (language: string) => sendToEveryWorker({ type: 'language', language });

/** The worker polls the points of these periods until the next call. */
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
  const request = { type: 'read', id, name, args, strategy } as const;
  openReads.set(id, { request, listener });
  send(request);
  return {
    refresh: () => send({ type: 'refresh', id }),
    close: () => {
      openReads.delete(id);
      send({ type: 'stop', id });
    },
  };
}

/** Starts the worker early, so that it opens the cache while the page is still being rendered. */
export function startWorker() {
  const sendVisibility = () => {
    sendToEveryWorker({ type: 'front', inFront: document.visibilityState === 'visible' });
    worker ??= start();
  };
  document.addEventListener('visibilitychange', sendVisibility);
  window.addEventListener('online', sendVisibility); // some browsers don't tell workers that the connection is back
  onNoteOfOtherTab((note) => send({ type: 'note', note }));
  sendVisibility();
}
