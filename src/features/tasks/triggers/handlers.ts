import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TriggerEventType } from '../../../data/TriggerEventType'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { filled } from '../../../net/wire'

/** Sends the player to an NPC, a monster, a plant or a point on a map. */
export function walk({ action, params }: TriggerInfo) {
  const { dispatcher, layerManager } = facade
  const [target = 0] = params
  switch (action) {
    case TriggerEventType.walkToNpc:
      if (gameData.copyInfo.currentId > 0) return walkAfterCopy(params)
      return dispatcher.tell(EventNames.trigger_walkToNpc, target)
    case TriggerEventType.walkToMonster:
      return dispatcher.tell(EventNames.trigger_walkToMonster, target)
    case TriggerEventType.walkToCollect:
      return dispatcher.tell(EventNames.trigger_walkToCollect, target)
    case TriggerEventType.walkToPoint: {
      const mapAndPoint = params.slice(0, 3)
      dispatcher.tell(EventNames.trigger_walkToPoint, mapAndPoint)
      layerManager.uiPanelContainer?.close()
    }
  }
}

/**
 * Copies have no NPCs, so the walk starts after the player has left the copy. If several walks wait for that, only the
 * last one is made.
 */
function walkAfterCopy(params: number[]) {
  const { walk: type, walkToNpc: action } = TriggerEventType
  gameData.selfPlayerInfo!.outCopyTrigger = filled(TriggerInfo, { type, action, params })
}

export function acceptTask({ action, params: [taskId = 0] }: TriggerInfo) {
  if (action === TriggerEventType.taskAccept) facade.selfDataMessageSender.sendTaskAccept(taskId)
}

/** Starts a story dialog, the riding lesson or a tutorial. */
export function startGuide({ action, params: [id = 0] }: TriggerInfo) {
  const { dispatcher } = facade
  if (action === TriggerEventType.newlyNpcTalk) dispatcher.tell(EventNames.guide_npcTalkView, id)
  if (action === TriggerEventType.newlyRiderTip) dispatcher.tell(EventNames.open_guideRiderPanel)
  if (action === TriggerEventType.newlyGuideClick) facade.guideShow(id)
}

/** Enters a copy, shows a tip or closes all windows. */
export function doModuleEvent({ action, params: [copyId = 0, mission = 0], descript }: TriggerInfo) {
  if (action === TriggerEventType.enterCopy) facade.copyTester.enterCopy(copyId, mission)
  if (action === TriggerEventType.showQuickTip) facade.tipsManager.quickTip.show(descript)
  if (action === TriggerEventType.triggerType5001) closeAllWindows()
}

function closeAllWindows() {
  const { dispatcher, layerManager } = facade
  layerManager.uiPanelContainer?.close()
  dispatcher.tell(EventNames.common_closeOtherPanel)
  dispatcher.tell(EventNames.common_hideChatPanel)
}
