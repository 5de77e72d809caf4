// `callThrottleFor` guards background work: it doesn't run twice at once without a `reset`, and no more than `maxRuns` times.

class CallThrottle<Options = void> {
  private runCount = 0;
  private inFlight: Promise<unknown> | undefined;
  private readonly call: (options: Options) => Promise<unknown>;
  private readonly maxRuns: number;
  private readonly onClose: () => void;
  isOpen = true;

  constructor(call: (options: Options) => Promise<unknown>, maxRuns = Number.POSITIVE_INFINITY, onClose = () => {}) {
    this.call = call;
    this.maxRuns = maxRuns;
    this.onClose = onClose;
  }

  /** Starts the call, and resolves when it ends. While one is running, others count as runs, but are dropped. */
  run(options: Options): Promise<void> | undefined {
    if (this.runCount >= this.maxRuns) return undefined;
    this.runCount++;
    return this.inFlight ? undefined : this.start(options);
  }

  private async start(options: Options) {
    const running = this.call(options);
    this.inFlight = running;
    try {
      await running;
    } finally {
      if (this.inFlight === running) this.inFlight = undefined;
    }
  }

  /** Lets the next run start though an earlier one hasn't ended. */
  reset() {
    this.inFlight = undefined;
  }

  /** Frees the key: the next `callThrottleFor` with it creates a new throttle. */
  close() {
    this.isOpen = false;
    this.onClose();
  }
}

const throttles = new Map<string, unknown>();

/** The throttle of a key. If there is one already, `call` and `maxRuns` are ignored. */
export function callThrottleFor<Options = void>(
  key: string,
  call: (options: Options) => Promise<unknown>,
  maxRuns?: number,
): CallThrottle<Options> {
  const existing = throttles.get(key) as CallThrottle<Options> | undefined;
  if (existing) return existing;
  const throttle = new CallThrottle(call, maxRuns, () => void throttles.delete(key));
  throttles.set(key, throttle);
  return throttle;
}
