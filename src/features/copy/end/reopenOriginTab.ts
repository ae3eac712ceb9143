import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** Used in place of a copy id for duels, which are no copies. */
export const DUEL_ID = -99

// Page numbers: the first in the battlefield tab, the second in the club tab
const WAR_OF_KINGS_PAGE = 4
const EXPEDITION_PAGE = 4

/** A tab of the full-screen window. `page` is one of the pages inside the tab. */
type Tab = readonly [group: readonly number[], tab: number, page?: number]

/** Reopens the tab from which the player has started, unless he is in another copy or on his way elsewhere. */
export function reopenOriginTab(copyId: number, missionIndex: number, controller?: ScenePanelController) {
  const { currentId, noReturnCopyId } = gameData.copyInfo
  if (currentId > 0 || copyId === noReturnCopyId) return
  const origin = findOriginTab(copyId, missionIndex)
  if (origin) facade.layerManager.uiPanelContainer?.initTabs(...origin)
  // The war of kings searches for the next opponent at once while the event is open.
  const isWarOfKings = copyId === gameData.allTemplates.copyTemplateList.WANGZHE_COPYID
  if (isWarOfKings && facade.copyTester.checkTime(copyId)) controller?.showWarOfKingsMatchPanel()
}

function findOriginTab(copyId: number, missionIndex: number): Tab | null {
  const copies = gameData.allTemplates.copyTemplateList
  const { bossTab, copyTab, sheJiaoGroup, warPlaceTab, xuanshangTab } = PanelTabType
  if (copies.clubExpeditionCopyList.includes(copyId)) {
    return [sheJiaoGroup, PanelTabType.sheJiao_club, EXPEDITION_PAGE]
  }
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) return [bossTab, PanelTabType.boss_person]
  if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) return [bossTab, PanelTabType.boss_shenJiang]
  if (copyId === DUEL_ID) return [warPlaceTab, PanelTabType.warPlace]
  if (copyId === copies.WANGZHE_COPYID) return [warPlaceTab, PanelTabType.warPlace, WAR_OF_KINGS_PAGE]
  if (copyId === copies.TGXS_COPYID) {
    // Any other mission index means that the player has helped with another player's bounty.
    const isOwnBounty = missionIndex === 0
    return isOwnBounty && isBountyOpen() ? [xuanshangTab, PanelTabType.xuanshang] : null
  }
  const page = findCopyPage(copyId)
  return page > 0 ? [copyTab, PanelTabType.copy, page] : null
}

/** The page of an everyday copy in the copy window, or 0 if it has none. */
function findCopyPage(copyId: number) {
  const copies = gameData.allTemplates.copyTemplateList
  const pages = [
    [copies.XIUXIAN_COPYID],
    [copies.WAIGUAN_COPYID],
    [copies.CAILIAO_COPYID],
    [copies.YAOTA_COPYID],
    [copies.TONGTIAN_COPYID],
    [copies.SHOUHU_COPYID],
    [copies.XIANYUAN_COPYID, copies.JIEYI_COPYID],
  ]
  return pages.findIndex(ids => ids.includes(copyId)) + 1
}

function isBountyOpen() {
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.bounties)
  return event !== undefined && event.endTime > gameData.serverTime.getZeroPassTime()
}
