// Lets the app's clock follow a service's, so that the sandbox can move the time of everything at once.
import { shiftClock } from '../shared/clock';

const NAME = 'clock';
/** What a tab that opens asks those that know the time. */
const QUESTION = 'offset?';

/** One tab follows for all: a browser keeps few connections to a host, and one of them for good here. */
export function followClock(url: string, onShift: (offset: number) => void) {
  const tabs = new BroadcastChannel(NAME);
  let known: number | undefined;
  const shift = (offset: number) => {
    known = offset;
    shiftClock(offset);
    onShift(offset);
  };
  tabs.onmessage = ({ data }: MessageEvent<number | typeof QUESTION>) => {
    if (data !== QUESTION) shift(data);
    else if (known !== undefined) tabs.postMessage(known);
  };
  tabs.postMessage(QUESTION);
  const follow = () =>
    new Promise(() => {
      new EventSource(url).onmessage = ({ data }) => {
        shift(Number(data));
        tabs.postMessage(known);
      };
    });
  void navigator.locks.request(NAME, follow);
}
