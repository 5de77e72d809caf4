// `ErrorBoundary` keeps a fault to the part that it happened in: what stands around it stays. Those who mend the app hear of it.
import { Component, type ReactNode } from 'react';

/** A `missing` part of the program didn't come over the network, which is nobody's fault. */
export type Failure = 'fault' | 'missing';

const missingParts = new WeakSet<Error>();
globalThis.addEventListener?.('vite:preloadError', ({ payload }) => void missingParts.add(payload));

const failureOf = (error: Error): Failure => (missingParts.has(error) ? 'missing' : 'fault');

type ErrorBoundaryProps = {
  children: ReactNode;
  /** Takes the place of what failed; nothing when left out. */
  fallback?: (failure: Failure) => ReactNode;
  onFailure?: (failure: Failure) => void;
};

export class ErrorBoundary extends Component<ErrorBoundaryProps, { failure?: Failure }> {
  override state: { failure?: Failure } = {};

  static getDerivedStateFromError = (error: Error) => ({ failure: failureOf(error) });

  override componentDidCatch(error: Error) {
    const failure = failureOf(error);
    if (failure === 'fault') reportError(error);
    this.props.onFailure?.(failure);
  }

  override render() {
    const { failure } = this.state;
    return failure ? this.props.fallback?.(failure) : this.props.children;
  }
}
