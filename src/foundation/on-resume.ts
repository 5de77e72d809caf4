/** Calls back each time the app comes to the front again. Gives what ends this. */
export function onResume(listener: () => void): () => void {
  const tell = () => document.visibilityState === 'visible' && listener();
  document.addEventListener('visibilitychange', tell);
  return () => document.removeEventListener('visibilitychange', tell);
}
