/** The callback of a listener or of a tick. */
// biome-ignore lint/suspicious/noExplicitAny: the owner of a list knows what its callbacks take
export type Callback<Args extends unknown[] = any[]> = (...args: Args) => unknown

/**
 * A callback with its target (its `this`), which together identify a registration. Removing one only clears its flag,
 * so that the list can be iterated meanwhile; the owner of the list deletes such entries later.
 */
export class CallbackEntry {
  /** 1 is active, 0 is removed. */
  flag: 0 | 1 = 0

  constructor(
    public callback: Callback | null,
    public target: unknown,
  ) {}

  get isActive() {
    return this.flag === 1
  }

  matches(callback: Callback, target: unknown) {
    return this.callback === callback && this.target === target
  }

  dispose() {
    this.callback = null
    this.target = null
  }
}
