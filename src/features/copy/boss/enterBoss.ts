import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { enterOnce } from '../../../ui/common/enterOnce'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The caption of the button for a free fight. A player below the required level reads that level. */
export function describeFreeButton(copyId: number) {
  const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[0]
  const needLevel = mission?.needLevel ?? 0
  const isOpen = gameData.selfPlayerInfo!.level >= needLevel
  const caption = isOpen ? getText('BossWorldPanel.text15') : getText('common.tabGroupTips1', needLevel)
  return { isOpen, caption }
}

/** Asks without checks on the client: the server decides whether the player may enter. */
export function enterBoss(owner: QVNode, copyId: number, button: string) {
  enterOnce(owner, () => facade.copyMessageSender.sendEnterCopy(copyId), button)
}
