// Uploads a large body and reports the progress, which `fetch` can't.
import type { Answer } from './remote';

/** After so many milliseconds without progress, a connection counts as dead. */
const STALLED_MS = 60_000;

export function upload(url: string, { method, headers, body }: RequestInit, onProgress: (share: number) => void) {
  return new Promise<Answer>((resolve, reject) => {
    const request = new XMLHttpRequest();
    let timer: ReturnType<typeof setTimeout> | undefined;
    // Each sign of progress moves the deadline, so a slow upload may take far longer than the
    // limit. After the last progress event, the server has the same time to answer.
    const restartTimer = () => {
      clearTimeout(timer);
      timer = setTimeout(() => request.abort(), STALLED_MS);
    };
    request.upload.onprogress = ({ loaded, total }) => {
      restartTimer();
      onProgress(loaded / total);
    };
    // Fires after success, failure and abort alike, so the promise is settled here alone. Status 0
    // means that no answer came, also after the timer's abort. Error statuses such as 500 resolve,
    // as with `fetch`.
    request.onloadend = () => {
      clearTimeout(timer);
      if (!request.status) return reject(new TypeError('Not sent'));
      const version = request.getResponseHeader('x-api-version');
      resolve({
        status: request.status,
        headers: new Headers(version ? { 'x-api-version': version } : {}),
        text: request.responseText,
      });
    };
    // Headers can only be set on an opened request, or the browser throws.
    request.open(method ?? 'POST', url);
    for (const [name, value] of new Headers(headers)) request.setRequestHeader(name, value);
    restartTimer();
    request.send(body as XMLHttpRequestBodyInit);
  });
}
