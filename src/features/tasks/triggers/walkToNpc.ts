import { facade } from '../../../core/roots'
import { TriggerEventType } from '../../../data/TriggerEventType'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { filled } from '../../../net/wire'

/** In a copy the walk starts after the player has left it. */
export function walkToNpc(npcId: number) {
  const { walk: type, walkToNpc: action } = TriggerEventType
  facade.triggerManager.handlerList([filled(TriggerInfo, { type, action, params: [npcId, 0, 0, 0] })])
}
