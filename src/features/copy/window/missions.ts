import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { enterOnce } from '../../../ui/common/enterOnce'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'

/** The caption of the button for a free entry: "挑战" (fight). */
export const FIGHT_CAPTION = 'BossWorldPanel.text5'

/** The index of the mission in a copy that has only one. */
export const ONLY_MISSION = 0

/** The distance between the item cells in a row of rewards. */
export const CELL_SPACING = 91

/** Shows the rewards of a mission for the player's immortal rank, in a row of cells in the widget `cellLayer`. */
export function showMissionAwards(
  view: QVNode,
  cellLayer: string,
  mission: CopyMissionTemplateInfo | undefined,
  { max = 4 } = {},
) {
  const awards = mission?.awards[getOwnRank() - 1]
  showItems(view, cellLayer, awards, { spacing: CELL_SPACING, max })
}

/** Says which immortal rank a mission needs. Empty if the player has reached it. */
export function describeMissingRank(mission: CopyMissionTemplateInfo | undefined) {
  if (!mission || mission.needXianwei <= getOwnRank()) return ''
  return getText('CopyPanel.text3', NameType.getXianweiName(mission.needXianwei))
}

/** Shows how often the player can still enter the copy today, and returns that number. */
export function showEntriesLeft(view: QVNode, label: string, copyId: number) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  view.setTexts({ [label]: getText('CopyPanel.text8', Math.max(0, left)) })
  return left
}

/**
 * The price of the next entry in diamonds, or null if the player cannot enter any more today. The index in `prices` is
 * how many entries are left.
 */
export function getEntryPrice(copyId: number, prices: readonly number[]) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  return left > 0 ? (prices[left] ?? 0) : null
}

/** Asks the server to let the player in, unless the checks on the client fail. The button waits for the answer. */
export function enterCopy(view: QVNode, copyId: number, missionIndex: number, button: string) {
  if (!facade.copyTester.checkCopy(copyId, missionIndex)) return
  const enter = () => facade.copyTester.enterCopy(copyId, missionIndex)
  enterOnce(view, enter, button)
}
