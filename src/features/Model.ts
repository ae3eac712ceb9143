/**
 * The state, the message senders and the reply handlers of a feature. Each feature exports them from its `model.ts`.
 */
export interface Model {
  /** State of the player's session, by its names in `gameData`. That of all features is created before any sender. */
  sessionState?: Makers<Clearable>
  /** Objects in `gameData` that keep their content after a logout. */
  keptAfterLogout?: Makers
  /** Message senders, by their names in `facade`. Their `add` registers the handlers of replies. */
  senders?: Makers<{ add(): void }>
  /** Registers handlers for replies, besides those that the feature's message senders register themselves. */
  addReplyHandlers?(): void
}

export interface Clearable {
  /** Called at a logout, and before each login. */
  clearData(): void
}

/** Functions that create objects, by the names of these objects. */
export type Makers<T extends object = object> = Readonly<Record<string, () => T>>

/** The type of the objects that `Makers` create, by their names. */
export type Made<M extends Makers> = { [Name in keyof M]: ReturnType<M[Name]> }
