// Lets the app's clock follow a service's, so that the sandbox can move the time of everything at once.
import { shiftClock } from '../shared/clock';

export function followClock(url: string, onShift: (offset: number) => void) {
  new EventSource(url).onmessage = ({ data }) => {
    const offset = Number(data);
    shiftClock(offset);
    onShift(offset);
  };
}
