/** What every listener gets: the event's code, who dispatches it and what it carries. */
export class GameEvent<T = unknown> {
  constructor(
    readonly type: number,
    readonly target: unknown,
    readonly data?: T,
  ) {}
}
