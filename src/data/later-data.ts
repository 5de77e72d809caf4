// The part of the worker that the first screen doesn't need, and so doesn't wait for.
export { fetchLiveScores } from './live-scores';
export { laterOperations } from './operations/later-operations';
export { reads } from './reads';
