/** What a feature knows and hears, in its `model.ts`. It is found there, listed nowhere else, and comes with the login. */
export interface Model {
  /** What a player's session fills, by its names in `gameData`. All features have theirs before anybody hears. */
  state?: Makers<Clearable>
  /** The same for what belongs to the phone, and stays when somebody else plays. */
  lasting?: Makers
  /** Who carries the feature's requests, by their names in `facade`. */
  senders?: Makers<{ add(): void }>
  /** Hears the answers that no sender hears. */
  replies?(): void
}

export interface Clearable {
  /** At a logout, and before each login. */
  clearData(): void
}

export type Makers<T extends object = object> = Readonly<Record<string, () => T>>

/** The names of a feature's state or senders, with what stands under them in the two roots. */
export type Made<M extends Makers> = { [Name in keyof M]: ReturnType<M[Name]> }
