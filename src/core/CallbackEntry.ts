/** What a listener or a tick is: a callback for its target. Both together identify it. */
// biome-ignore lint/suspicious/noExplicitAny: the owner of a list knows what its callbacks take
export type Callback<Args extends unknown[] = any[]> = (...args: Args) => unknown

/** A registered callback with a mark instead of an early removal, so that a list never shifts while it is walked. */
export class CallbackEntry {
  /** 1 live, 0 removed. */
  flag: 0 | 1 = 0

  constructor(
    public callback: Callback | null,
    public target: unknown,
  ) {}

  matches(callback: Callback, target: unknown) {
    return this.callback === callback && this.target === target
  }

  dispose() {
    this.callback = null
    this.target = null
  }
}
