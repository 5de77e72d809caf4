// Takes the place of what fails while it is drawn, so that the rest of the app stays. Those who mend the app hear of it.
import { Component, type ReactNode } from 'react';
import { useKitText } from '../l10n';
import { ErrorState, LoadingState } from '../ui/kit/states';

/** No faults: parts of the program that didn't come over the network. */
const missingParts = new WeakSet<Error>();
addEventListener('vite:preloadError', ({ payload }) => void missingParts.add(payload));

type Condition = 'fine' | 'faulty' | 'incomplete' | 'retrying';

export class FaultBoundary extends Component<{ children: ReactNode }, { condition: Condition }> {
  override state: { condition: Condition } = { condition: 'fine' };

  static getDerivedStateFromError = (error: Error) => ({
    condition: missingParts.has(error) ? 'incomplete' : 'faulty',
  });

  override componentDidCatch(error: Error) {
    if (!missingParts.has(error)) reportError(error);
  }

  /**
   * Browsers may remember that a part failed to load, and a new release has other parts: only the whole app helps, loaded anew
   * at the same address. Without a network that would end in an empty window, so the message stays until there is one.
   */
  private readonly retry = async () => {
    const { condition } = this.state;
    this.setState({ condition: 'retrying' });
    const answer = await fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined);
    if (answer?.ok) location.reload();
    else this.setState({ condition });
  };

  override render() {
    const { condition } = this.state;
    if (condition === 'fine') return this.props.children;
    if (condition === 'retrying') return <LoadingState />;
    return <Failure isFault={condition === 'faulty'} onRetry={this.retry} />;
  }
}

function Failure({ isFault, onRetry }: { isFault: boolean; onRetry: () => void }) {
  const kit = useKitText();
  return <ErrorState message={isFault ? kit('appFault') : undefined} onRetry={onRetry} />;
}
