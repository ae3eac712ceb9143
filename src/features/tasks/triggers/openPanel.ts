import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { ModuleIds } from '../../../data/ModuleIds'
import { PanelTabType as Tab } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { TriggerEventType as Action } from '../../../data/TriggerEventType'
import type { TriggerInfo } from '../../../data/TriggerInfo'
import { EventPhase } from '../../hud/ActivityIconInfo'
import { getTreasureRound } from '../../welfare/getTreasureRound'

/** A tab of the large window, with the player's level that it requires. */
interface TabTarget {
  group: readonly number[]
  /** The tab to open; by default the first one of the group. */
  tab?: number
  level?: number
  /** The level that each page of the tab requires. Pages without an entry require none. */
  pageLevels?: readonly number[]
}

const COMPANION_PAGE_LEVELS = [
  LevelType.riderLevel,
  LevelType.riderLevel,
  LevelType.petLevel,
  LevelType.wingLevel,
  LevelType.footLevel,
  LevelType.fabaoLevel,
  LevelType.zhenlingLevel,
  LevelType.shenjianLevel,
]
const COPY_PAGE_LEVELS = [
  LevelType.copyLevel,
  LevelType.copyLevel,
  LevelType.waiguanCopyLevel,
  LevelType.cailiaoCopyLevel,
  LevelType.yaotaCopyLevel,
  LevelType.tongtianLevel,
  LevelType.shouhuLevel,
]
const FAIRIES_TAB: TabTarget = {
  group: Tab.tuJianTab,
  tab: Tab.tuJianYaoJing,
  level: LevelType.dailyFirstRechargeLevel,
}

/** The tab that each action opens. */
const TAB_BY_ACTION: Readonly<Record<number, TabTarget>> = {
  [Action.popupClubPanel]: { group: Tab.sheJiaoGroup, tab: Tab.sheJiao_club },
  [Action.popupShejiaoPanel]: { group: Tab.sheJiaoGroup, tab: Tab.sheJiao_friend },
  [Action.popupActivePanel]: { group: Tab.llTab, tab: Tab.active },
  [Action.popupLilianPanel]: { group: Tab.llTab, tab: Tab.ll },
  [Action.popupWarPanel]: { group: Tab.warPlaceTab, tab: Tab.warPlace },
  [Action.popupShenjiangBossPanel]: { group: Tab.bossTab, tab: Tab.boss_shenJiang },
  [Action.popupPersonBossPanel]: { group: Tab.bossTab, tab: Tab.boss_person, level: LevelType.bossLevel },
  [Action.popupWorldBossPanel]: { group: Tab.bossTab, tab: Tab.boss_world, level: LevelType.bossLevel },
  [Action.popupWuhunPanel]: { group: Tab.weaponTabGroup, tab: Tab.weaponSoul, level: LevelType.wuhunLevel },
  [Action.popupBaoshiPanel]: {
    group: Tab.weaponTabGroup,
    tab: Tab.weaponStone,
    level: LevelType.baoshiLevel,
  },
  [Action.popupQianghuaPanel]: {
    group: Tab.weaponTabGroup,
    tab: Tab.weaponStrength,
    level: LevelType.strengthLevel,
  },
  [Action.popupShenbingPanel]: { group: Tab.weaponTabGroup, tab: Tab.weaponGod, level: LevelType.godLevel },
  [Action.popupRongLuPanel]: {
    group: Tab.weaponTabGroup,
    tab: Tab.weaponPot,
    level: LevelType.ronglianLevel,
  },
  [Action.popupWaiguanPanel]: { group: Tab.waiGuanTab, tab: Tab.advance, pageLevels: COMPANION_PAGE_LEVELS },
  [Action.popupHunPoPanel]: {
    group: Tab.waiGuanTab,
    tab: Tab.waiGuan_soul,
    pageLevels: COMPANION_PAGE_LEVELS,
  },
  [Action.popupHuanRiderPanel]: {
    group: Tab.waiGuanTab,
    tab: Tab.huaXing_rider,
    level: LevelType.riderLevel,
  },
  [Action.popupHuanWingPanel]: { group: Tab.waiGuanTab, tab: Tab.huaXing_wing, level: LevelType.wingLevel },
  [Action.popupHuanPetPanel]: { group: Tab.waiGuanTab, tab: Tab.huaXing_pet, level: LevelType.petLevel },
  [Action.popupFashionPanel]: { group: Tab.tabGroup1, tab: Tab.fashion },
  [Action.popupTitlePanel]: { group: Tab.tabGroup1, tab: Tab.title },
  [Action.popupShopPanel]: { group: Tab.tabGroup2, tab: Tab.shop },
  [Action.popupVipPanel]: { group: Tab.vipTab, tab: Tab.vip },
  [Action.popupCopyPanel]: { group: Tab.copyTab, tab: Tab.copy, pageLevels: COPY_PAGE_LEVELS },
  [Action.popupRankPanel]: { group: Tab.rankTab, tab: Tab.rank, level: LevelType.rankLevel },
  [Action.popupTujianPanel]: { group: Tab.tuJianTab, level: LevelType.tujianLevel },
  [Action.popupHuanZhuangPanel]: { group: Tab.tuJianTab, tab: Tab.huanZhuang, level: LevelType.tujianLevel },
  [Action.popupWelfarePanel]: { group: Tab.welfareTab, tab: Tab.welfare },
  [Action.popupHoliday]: { group: Tab.holidayTab, tab: Tab.holiday, level: LevelType.holidayLevel },
  [Action.popupXianYuanPanel]: {
    group: Tab.marryOathTab,
    tab: Tab.sheJiao_xianYuan,
    level: LevelType.marryLevel,
  },
  [Action.popupOathPanel]: { group: Tab.marryOathTab, tab: Tab.sheJiao_jieYi, level: LevelType.jieYiLevel },
}

/** Opens the panels that are no tabs, and tabs that are only available at times. */
const OPENER_BY_ACTION: Readonly<Record<number, (page: number) => unknown>> = {
  [Action.popupHome]: () => openHome(),
  [Action.popupHomeLiandan]: () => openHome(Tab.homeLianDan),
  [Action.popupYaoJing]: openFairies,
  [Action.popupTGXSPanel]: openBounties,
  [Action.popupLuckyTresurePanel]: openLuckyTreasure,
  [Action.popupOnlineAwardPanel]: openOnlineGifts,

  // The scene opens these panels when it hears the event.
  [Action.popupChatPanel]: () => facade.dispatcher.tell(EventNames.common_showChatPanel),
  [Action.popupPayPanel]: () => facade.dispatcher.tell(EventNames.panel_open_payPanel),
  [Action.popupWuShenMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showWushenMatchPanel),
  [Action.popupXunBaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showXunBaoMatchPanel),
  [Action.popupZhuoYaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel),
  [Action.popupTGHJMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showTGHJMatchPanel),
  [Action.popupLieMoMatch]: () => facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel),
}

/** Opens the panel that a trigger names, or tells the player which level he needs for it. */
export function openPanel({ action, params: [page = 0] }: TriggerInfo) {
  const target = TAB_BY_ACTION[action]
  if (target) openTab(target, page)
  else OPENER_BY_ACTION[action]?.(page)
}

function openTab({ group, tab, level = 0, pageLevels = [] }: TabTarget, page: number) {
  const requiredLevel = pageLevels[page] ?? level
  if (checkLevel(requiredLevel)) facade.layerManager.uiPanelContainer?.initTabs(group, tab, page)
}

/** If the player's level is too low, tells him so and returns false. */
function checkLevel(requiredLevel: number) {
  if ((gameData.selfPlayerInfo?.level ?? 0) >= requiredLevel) return true
  facade.tipsManager.quickTip.show(`${requiredLevel}级开放`)
  return false
}

function openHome(tab?: number) {
  if (checkLevel(LevelType.homeLevel)) facade.moduleManager.openModule(ModuleIds.home, tab)
}

/** The fairies are available from the server's second day on. */
function openFairies(page: number) {
  const isFirstDay = gameData.serverTime.getOpenDayByCurrentTime() <= 1
  if (!isFirstDay) openTab(FAIRIES_TAB, page)
}

function openBounties(page: number) {
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.bounties)
  const isOpen = event?.timeType === EventPhase.open && event.endTime > gameData.serverTime.getZeroPassTime()
  if (isOpen) openTab({ group: Tab.xuanshangTab }, page)
  else facade.tipsManager.quickTip.show('活动尚未开启')
}

function openLuckyTreasure() {
  const offer = gameData.activityIconList.activityIcons.get(TimedEvent.luckyTreasure)
  if (!offer) return
  if (offer.isShow) facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, getTreasureRound())
  else facade.tipsManager.quickTip.show('活动暂未开放!')
}

/** Opens the panel unless all gifts for staying online are claimed. */
function openOnlineGifts() {
  const areAllClaimed = gameData.statInfo.onlineAward_time === -1
  if (!areAllClaimed) facade.dispatcher.tell(EventNames.open_onlineAwardPanel)
}
