import { facade } from '../../../core/roots'
import { TriggerEventType } from '../../../data/TriggerEventType'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { filled } from '../../../net/wire'

/** From a copy the way begins when the player is out. */
export function walkToNpc(npcId: number) {
  const { walk: type, walkToNpc: action } = TriggerEventType
  facade.triggerManager.handlerList([filled(TriggerInfo, { type, action, params: [npcId, 0, 0, 0] })])
}
