/**
 * What players do that tasks, daily points and races count, and what the number with it names. A feature tells its
 * own with `world.done.tell(player, 'duel', place, 1)`, and may name further ones by `declare module`.
 */
export interface Deeds {
  /** A monster's row. */
  kill: number
  /** What was gathered. */
  gather: number
  /** A copy that was won. */
  copy: number
  /** A ring or club task, by its id. */
  task: number
  /** The category of the piece of equipment. */
  strengthen: number
  /** The new level of the weapon soul. */
  weaponSoul: number
  /** One star more for an advance type. */
  star: number
  /** The place that was challenged. */
  duel: number
  /** A row of the shops. */
  purchase: number
  seed: number
}

export type Deed = keyof Deeds
