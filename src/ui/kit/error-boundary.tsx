// `ErrorBoundary` confines an error to the components inside it: the page around them stays. Faults of the app are reported.
import { Component, type ReactNode } from 'react';

/** `missing`: a part of the program couldn't be loaded. `fault`: any other error. */
export type Failure = 'fault' | 'missing';

const missingParts = new WeakSet<Error>();
globalThis.addEventListener?.('vite:preloadError', ({ payload }) => void missingParts.add(payload));

const failureOf = (error: Error): Failure => (missingParts.has(error) ? 'missing' : 'fault');

type ErrorBoundaryProps = {
  children: ReactNode;
  /** Shown instead of the children after an error; nothing by default. */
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
