import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PanelTabType } from '../../../data/PanelTabType'
import { ask } from '../../../ui/common/ask'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** Id of the table row with the daily limits. */
const LIMITS = 1
const ICON = 'icon.jpg'
const MEMBERS_PAGE = 2
const JOIN_WAIT = 5
/**
 * Requests with the same name wait for each other: digging and refreshing both change the offers and their prices.
 */
export const DIG_REQUEST = 'offers of treasures'

export function getLimits() {
  return gameData.allTemplates.familyTreasuresBaseTemplateList.list.get(LIMITS)
}

/** Shows a box with its name, icon and rewards. Reward counts are multiplied by `factor` and rounded down. */
export function showBox(row: QVNode, templateId: number, factor = 1) {
  const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
  const box = boxes.getBoxInfoById(templateId)
  const color = boxes.getStageColor(templateId)
  row.setTexts({ nameLabel: color ? [box?.name, color] : box?.name })
  row.showPicture('icon', box ? facade.resPath.getIconPath(String(box.icon), ICON) : '')
  const awards = box?.common_award.map(([id = 0, count = 0]) => [id, Math.floor(count * factor)])
  showItems(row, 'cell', awards)
  return box
}

/** Whether the player is in a club. If not, he is asked whether to join one. */
export function isMemberOrAsk(owner: QVNode) {
  if (gameData.selfPlayerInfo!.clubId !== 0) return true
  ask(owner, {
    text: getText('FamilyTreasuresPanel.text6'),
    kind: AlertKind.goOrGiveUp,
    seconds: JOIN_WAIT,
    yes: () => {
      facade.dispatcher.tell(EventNames.closeFamilyTreasuresPanel)
      const { sheJiaoGroup, sheJiao_club } = PanelTabType
      facade.layerManager.uiPanelContainer?.initTabs(sheJiaoGroup, sheJiao_club, MEMBERS_PAGE)
    },
  })
  return false
}
