import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PanelTabType } from '../../../data/PanelTabType'
import { ask } from '../../../ui/common/ask'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The row of the day's limits. */
const LIMITS = 1
const ICON = 'icon.jpg'
const MEMBERS_PAGE = 2
const JOIN_WAIT = 5
/** The offers, their prices and other ones for them change together: one waits for the other. */
export const DIGGING = 'offers of treasures'

export function getLimits() {
  return gameData.allTemplates.familyTreasuresBaseTemplateList.list.get(LIMITS)
}

/** What a box is and holds; half things are rounded down. */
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

/** Whether the player belongs to a club; who doesn't is asked to join one. */
export function checkMember(owner: QVNode) {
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
