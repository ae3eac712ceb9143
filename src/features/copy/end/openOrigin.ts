import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** Stands for a duel, which is no copy. */
export const DUEL = -99

const KINGS_PAGE = 4
const EXPEDITION_PAGE = 4

type Tab = readonly [group: readonly number[], tab: number, page?: number]

/** Leads the player back to where he entered from; in a copy he stays, and on his way to somebody. */
export function openOrigin(copyId: number, missionIndex: number, controller?: ScenePanelController) {
  const { currentId, leadingOnId } = gameData.copyInfo
  if (currentId > 0 || copyId === leadingOnId) return
  const origin = findOrigin(copyId, missionIndex)
  if (origin) facade.layerManager.uiPanelContainer?.initTabs(...origin)
  // He waits for the next fight at once, as long as there is one.
  const isKing = copyId === gameData.allTemplates.copyTemplateList.WANGZHE_COPYID
  if (isKing && facade.copyTester.checkTime(copyId)) controller?.showWarOfKingsMatchPanel()
}

function findOrigin(copyId: number, missionIndex: number): Tab | null {
  const copies = gameData.allTemplates.copyTemplateList
  const { bossTab, copyTab, warPlaceTab, xuanshangTab, sheJiaoGroup, ...tabs } = PanelTabType
  if (copies.clubExpeditionCopyList.includes(copyId))
    return [sheJiaoGroup, tabs.sheJiao_club, EXPEDITION_PAGE]
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) return [bossTab, tabs.boss_person]
  if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) return [bossTab, tabs.boss_shenJiang]
  if (copyId === copies.TGXS_COPYID) {
    // Who helped somebody else has no bounty of his own there.
    return missionIndex === 0 && isBountyOpen() ? [xuanshangTab, tabs.xuanshang] : null
  }
  if (copyId === DUEL) return [warPlaceTab, tabs.warPlace]
  if (copyId === copies.WANGZHE_COPYID) return [warPlaceTab, tabs.warPlace, KINGS_PAGE]
  const pages = [
    [copies.XIUXIAN_COPYID],
    [copies.WAIGUAN_COPYID],
    [copies.CAILIAO_COPYID],
    [copies.YAOTA_COPYID],
    [copies.TONGTIAN_COPYID],
    [copies.SHOUHU_COPYID],
    [copies.XIANYUAN_COPYID, copies.JIEYI_COPYID],
  ]
  const page = pages.findIndex(ids => ids.includes(copyId)) + 1
  return page > 0 ? [copyTab, tabs.copy, page] : null
}

function isBountyOpen() {
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.bounties)
  return event !== undefined && event.endTime > gameData.serverTime.getZeroPassTime()
}
