import { facade } from '../../../core/roots'
import { TriggerEventType } from '../../../data/TriggerEventType'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { filled } from '../../../net/wire'

/** Sends the player to an NPC. If he is in a copy, the walk starts after he has left it. */
export function walkToNpc(npcId: number) {
  const { walk: type, walkToNpc: action } = TriggerEventType
  facade.triggerManager.handlerList([filled(TriggerInfo, { type, action, params: [npcId, 0, 0, 0] })])
}
