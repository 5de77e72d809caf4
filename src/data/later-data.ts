// What the worker needs once a visit has begun, in one file: the first screen doesn't wait for it.
export { fetchLiveScores } from './live-scores';
export { laterOperations } from './operations/later-operations';
export { reads } from './reads';
