/**
 * The state, the message senders and the reply handlers of a feature. Each feature exports them from its `model.ts`.
 */
export interface Model {
  /** State of the player's session, by its names in `gameData`. That of all features is created before any sender. */
  state?: Makers<Clearable>
  /** Objects in `gameData` that keep their content after a logout. */
  keptAfterLogout?: Makers
  /** Message senders, by their names in `facade`. Their `add` registers the handlers of replies. */
  senders?: Makers<{ add(): void }>
  /** Registers the handlers of replies that do not belong to a sender of the feature. */
  addReplyHandlers?(): void
}

export interface Clearable {
  /** Called at a logout, and before each login. */
  clearData(): void
}

export type Makers<T extends object = object> = Readonly<Record<string, () => T>>

/** The type of the objects that `Makers` create, by their names. */
export type Made<M extends Makers> = { [Name in keyof M]: ReturnType<M[Name]> }
