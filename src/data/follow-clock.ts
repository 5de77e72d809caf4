// Lets the app's clock follow a service's, so that the sandbox can move the time of everything at once.
import { shiftClock } from '../shared/clock';

const NAME = 'clock';
/** Sent by a new tab, to ask the others for the offset. */
const QUESTION = 'offset?';

/** Only one tab listens to the service, and tells the others: a browser allows few connections to a host, and this one stays open. */
export function followClock(url: string, onShift: (offset: number) => void) {
  const tabs = new BroadcastChannel(NAME);
  let lastOffset: number | undefined;
  const shift = (offset: number) => {
    lastOffset = offset;
    shiftClock(offset);
    onShift(offset);
  };
  tabs.onmessage = ({ data }: MessageEvent<number | typeof QUESTION>) => {
    if (data !== QUESTION) shift(data);
    else if (lastOffset !== undefined) tabs.postMessage(lastOffset);
  };
  tabs.postMessage(QUESTION);
  const follow = () =>
    new Promise(() => {
      new EventSource(url).onmessage = ({ data }) => {
        shift(Number(data));
        tabs.postMessage(lastOffset);
      };
    });
  void navigator.locks.request(NAME, follow);
}
