import type { TriggerInfo } from '../../data/TriggerInfo'

/** Runs the steps that the game's rows and buttons carry. */
export class TriggerManager {
  handlerList(_triggers: readonly TriggerInfo[]) {}
}
