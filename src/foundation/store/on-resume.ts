/** Calls the listener when the app comes to the front again. Returns a function that removes the listener. */
export function onResume(listener: () => void): () => void {
  const notify = () => document.visibilityState === 'visible' && listener();
  document.addEventListener('visibilitychange', notify);
  return () => document.removeEventListener('visibilitychange', notify);
}
