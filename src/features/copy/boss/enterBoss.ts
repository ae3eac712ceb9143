import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { enterOnce } from '../../../ui/common/enterOnce'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** What stands on the button of a boss who costs nothing: who is too young for him reads from which level on. */
export function describeFree(copyId: number) {
  const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[0]
  const needLevel = mission?.needLevel ?? 0
  const isOpen = gameData.selfPlayerInfo!.level >= needLevel
  const caption = isOpen ? getText('BossWorldPanel.text15') : getText('common.tabGroupTips1', needLevel)
  return { isOpen, caption }
}

/** The server judges. */
export function enterBoss(owner: QVNode, copyId: number, button: string) {
  enterOnce(owner, () => facade.copyMessageSender.sendEnterCopy(copyId), button)
}
