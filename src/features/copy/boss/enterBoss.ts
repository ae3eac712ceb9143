import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { enterOnce } from '../../../ui/common/enterOnce'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The caption of the button for a free fight. If the player's level is too low, it names the level that he needs. */
export function describeFreeButton(copyId: number) {
  const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[0]
  const needLevel = mission?.needLevel ?? 0
  const isOpen = gameData.selfPlayerInfo!.level >= needLevel
  const caption = isOpen ? getText('BossWorldPanel.text15') : getText('common.tabGroupTips1', needLevel)
  return { isOpen, caption }
}

/** Sends the request without the client's usual checks: for bosses, the server alone decides who may enter. */
export function enterBoss(owner: QVNode, copyId: number, button: string) {
  enterOnce(owner, () => facade.copyMessageSender.sendEnterCopy(copyId), button)
}
