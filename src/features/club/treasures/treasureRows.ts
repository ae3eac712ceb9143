import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PanelTabType } from '../../../data/PanelTabType'
import { ask } from '../../../ui/common/ask'
import { showItems } from '../../../ui/common/showItem'
import type { QVNode } from '../../../ui/widgets/QVNode'

const BOX_PICTURE_FILE = 'icon.jpg'
/** The question whether to join a club answers itself with yes after this many seconds. */
const JOIN_QUESTION_TIMEOUT = 5
const MEMBERS_PAGE = 2
/**
 * The id of two requests: digging for a box, and replacing the offers. Only one of them can be pending at a time,
 * because both change the offers and their prices.
 */
export const OFFERS_REQUEST_ID = 'offers of treasures'

/**
 * Shows a box in a row: its name, picture and rewards. The counts of the rewards are multiplied by `rewardFactor` and
 * rounded down. Returns the table row of the box.
 */
export function showBox(row: QVNode, templateId: number, rewardFactor = 1) {
  const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
  const box = boxes.getBoxInfoById(templateId)
  const color = boxes.getStageColor(templateId)
  const picture = box ? facade.resPath.getIconPath(String(box.icon), BOX_PICTURE_FILE) : ''
  const awards = box?.common_award.map(([id = 0, count = 0]) => [id, Math.floor(count * rewardFactor)])
  row.setTexts({ nameLabel: color ? [box?.name, color] : box?.name })
  row.showPicture('icon', picture)
  showItems(row, 'cell', awards)
  return box
}

/** How long it takes to dig out a box. */
export function describeDigTime(seconds = 0) {
  const hours = seconds / 3600
  return getText('familyTreasuresItemOne.text1', hours)
}

/** Returns whether the player is in a club. If not, he is asked whether to join one. */
export function requireClub(owner: QVNode) {
  const hasClub = gameData.selfPlayerInfo!.clubId !== 0
  if (!hasClub) {
    ask(owner, {
      text: getText('FamilyTreasuresPanel.text6'),
      kind: AlertKind.goOrGiveUp,
      seconds: JOIN_QUESTION_TIMEOUT,
      yes: openClubMembers,
    })
  }
  return hasClub
}

function openClubMembers() {
  const { sheJiaoGroup, sheJiao_club } = PanelTabType
  facade.dispatcher.tell(EventNames.closeFamilyTreasuresPanel)
  facade.layerManager.uiPanelContainer?.initTabs(sheJiaoGroup, sheJiao_club, MEMBERS_PAGE)
}
