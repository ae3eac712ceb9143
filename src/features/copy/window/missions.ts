import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { enterOnce } from '../../../ui/common/enterOnce'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'

/** Between item cells that stand in one place of the layout. */
const CELL_PITCH = 91

/** What a mission gives to a player of his rank. */
export function showMissionAwards(view: QVNode, place: string, mission?: CopyMissionTemplateInfo, most = 4) {
  showItems(view, place, mission?.awards[getOwnRank() - 1], { pitch: CELL_PITCH, most })
}

export function showEntriesLeft(view: QVNode, label: string, copyId: number) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  view.setTexts({ [label]: getText('CopyPanel.text8', Math.max(0, left)) })
  return left
}

/** What a general or a boss with a bounty leaves, by the type of those awards. */
export function findBossAwards(type: number, monsterId: number) {
  const rows = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  return rows.find(({ condition }) => Number(condition) === monsterId)?.awardList
}

/** Asks the server once, if nothing speaks against it. */
export function enterCopy(view: QVNode, copyId: number, mission: number, button: string) {
  if (!facade.copyTester.checkCopy(copyId, mission)) return
  const enter = () => facade.copyTester.enterCopy(copyId, mission)
  enterOnce(view, enter, button)
}
