/** Calls back each time the app comes to the front again. Gives what ends this. */
export function onResume(listener: () => void): () => void {
  const notify = () => document.visibilityState === 'visible' && listener();
  document.addEventListener('visibilitychange', notify);
  return () => document.removeEventListener('visibilitychange', notify);
}
