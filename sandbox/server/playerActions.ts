/**
 * The actions of players that tasks and daily activities count, each with the meaning of its id. A feature reports an
 * action with `world.actionDone.emit(player, 'duel', rank, 1)`, and can add new kinds with `declare module`.
 */
export interface PlayerActions {
  /** The template id of the monster. */
  kill: number
  /** The template id of the plant. */
  gather: number
  /** The id of the copy that was won. */
  copy: number
  /** The id of the ring task or club task. */
  task: number
  /** The category of the piece of equipment. */
  strengthen: number
  /** The new level of the weapon soul. */
  weaponSoul: number
  /** The advance type of the companion that has gained a star. */
  star: number
  /** The opponent's rank at the duel altar. */
  duel: number
  /** The id of the shop's row. */
  purchase: number
  seed: number
}

export type PlayerAction = keyof PlayerActions
