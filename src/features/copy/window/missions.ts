import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { enterOnce } from '../../../ui/common/enterOnce'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'

/** The distance between item cells that share one place of the layout. */
const CELL_PITCH = 91

/** Shows the rewards of a mission for the player's immortal rank. */
export function showMissionAwards(view: QVNode, place: string, mission?: CopyMissionTemplateInfo, most = 4) {
  showItems(view, place, mission?.awards[getOwnRank() - 1], { spacing: CELL_PITCH, max: most })
}

export function showEntriesLeft(view: QVNode, label: string, copyId: number) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  view.setTexts({ [label]: getText('CopyPanel.text8', Math.max(0, left)) })
  return left
}

/** The rewards of a divine general or a bounty. `type` is their type in the award table. */
export function findBossAwards(type: number, monsterId: number) {
  const rows = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  return rows.find(({ condition }) => Number(condition) === monsterId)?.awardList
}

/** Asks the server to let the player in, unless the checks on the client fail. */
export function enterCopy(view: QVNode, copyId: number, mission: number, button: string) {
  if (!facade.copyTester.checkCopy(copyId, mission)) return
  const enter = () => facade.copyTester.enterCopy(copyId, mission)
  enterOnce(view, enter, button)
}
