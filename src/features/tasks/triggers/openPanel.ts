import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { ModuleIds } from '../../../data/ModuleIds'
import { PanelTabType as Tab } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { TriggerEventType as Action } from '../../../data/TriggerEventType'
import type { TriggerInfo } from '../../../data/TriggerInfo'
import { TimeType } from '../../hud/ActivityIconInfo'
import { getTreasureRound } from '../../welfare/getTreasureRound'

type Opening = (page: number) => unknown

/** By the page that a step names; other pages are open to everybody. */
const COMPANIONS = [
  LevelType.riderLevel,
  LevelType.riderLevel,
  LevelType.petLevel,
  LevelType.wingLevel,
  LevelType.footLevel,
  LevelType.fabaoLevel,
  LevelType.zhenlingLevel,
  LevelType.shenjianLevel,
]
const COPIES = [
  LevelType.copyLevel,
  LevelType.copyLevel,
  LevelType.waiguanCopyLevel,
  LevelType.cailiaoCopyLevel,
  LevelType.yaotaCopyLevel,
  LevelType.tongtianLevel,
  LevelType.shouhuLevel,
]

const OPENINGS: Readonly<Record<number, Opening>> = {
  [Action.popupClubPanel]: tab(Tab.sheJiaoGroup, Tab.sheJiao_club),
  [Action.popupShejiaoPanel]: tab(Tab.sheJiaoGroup, Tab.sheJiao_friend),
  [Action.popupActivePanel]: tab(Tab.llTab, Tab.active),
  [Action.popupLilianPanel]: tab(Tab.llTab, Tab.ll),
  [Action.popupWarPanel]: tab(Tab.warPlaceTab, Tab.warPlace),
  [Action.popupShenjiangBossPanel]: tab(Tab.bossTab, Tab.boss_shenJiang),
  [Action.popupPersonBossPanel]: from(LevelType.bossLevel, tab(Tab.bossTab, Tab.boss_person)),
  [Action.popupWorldBossPanel]: from(LevelType.bossLevel, tab(Tab.bossTab, Tab.boss_world)),
  [Action.popupWuhunPanel]: from(LevelType.wuhunLevel, tab(Tab.weaponTabGroup, Tab.weaponSoul)),
  [Action.popupBaoshiPanel]: from(LevelType.baoshiLevel, tab(Tab.weaponTabGroup, Tab.weaponStone)),
  [Action.popupQianghuaPanel]: from(LevelType.strengthLevel, tab(Tab.weaponTabGroup, Tab.weaponStrength)),
  [Action.popupShenbingPanel]: from(LevelType.godLevel, tab(Tab.weaponTabGroup, Tab.weaponGod)),
  [Action.popupRongLuPanel]: from(LevelType.ronglianLevel, tab(Tab.weaponTabGroup, Tab.weaponPot)),
  [Action.popupWaiguanPanel]: fromPage(COMPANIONS, tab(Tab.waiGuanTab, Tab.advance)),
  [Action.popupHunPoPanel]: fromPage(COMPANIONS, tab(Tab.waiGuanTab, Tab.waiGuan_soul)),
  [Action.popupHuanRiderPanel]: from(LevelType.riderLevel, tab(Tab.waiGuanTab, Tab.huaXing_rider)),
  [Action.popupHuanWingPanel]: from(LevelType.wingLevel, tab(Tab.waiGuanTab, Tab.huaXing_wing)),
  [Action.popupHuanPetPanel]: from(LevelType.petLevel, tab(Tab.waiGuanTab, Tab.huaXing_pet)),
  [Action.popupFashionPanel]: tab(Tab.tabGroup1, Tab.fashion),
  [Action.popupTitlePanel]: tab(Tab.tabGroup1, Tab.title),
  [Action.popupShopPanel]: tab(Tab.tabGroup2, Tab.shop),
  [Action.popupVipPanel]: tab(Tab.vipTab, Tab.vip),
  [Action.popupCopyPanel]: fromPage(COPIES, tab(Tab.copyTab, Tab.copy)),
  [Action.popupRankPanel]: from(LevelType.rankLevel, tab(Tab.rankTab, Tab.rank)),
  [Action.popupTujianPanel]: from(LevelType.tujianLevel, tab(Tab.tuJianTab)),
  [Action.popupHuanZhuangPanel]: from(LevelType.tujianLevel, tab(Tab.tuJianTab, Tab.huanZhuang)),
  [Action.popupWelfarePanel]: tab(Tab.welfareTab, Tab.welfare),
  [Action.popupHoliday]: from(LevelType.holidayLevel, tab(Tab.holidayTab, Tab.holiday)),
  [Action.popupXianYuanPanel]: from(LevelType.marryLevel, tab(Tab.marryOathTab, Tab.sheJiao_xianYuan)),
  [Action.popupOathPanel]: from(LevelType.jieYiLevel, tab(Tab.marryOathTab, Tab.sheJiao_jieYi)),
  [Action.popupHome]: from(LevelType.homeLevel, () => facade.moduleManager.openModule(ModuleIds.home)),
  [Action.popupHomeLiandan]: from(LevelType.homeLevel, () =>
    facade.moduleManager.openModule(ModuleIds.home, Tab.homeLianDan),
  ),
  [Action.popupYaoJing]: openFairies,
  [Action.popupTGXSPanel]: openBounties,
  [Action.popupLuckyTresurePanel]: openLuckyTreasure,

  // The switchboard over the map opens these.
  [Action.popupChatPanel]: () => facade.dispatcher.tell(EventNames.common_showChatPanel),
  [Action.popupPayPanel]: () => facade.dispatcher.tell(EventNames.panel_open_payPanel),
  [Action.popupOnlineAwardPanel]: openOnlineAward,
  [Action.popupWuShenMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showWushenMatchPanel),
  [Action.popupXunBaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showXunBaoMatchPanel),
  [Action.popupZhuoYaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel),
  [Action.popupTGHJMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showTGHJMatchPanel),
  [Action.popupLieMoMatch]: () => facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel),
}

/** Leads the player to a feature, or says from which level on it is open. */
export function openPanel({ action, params: [page = 0] }: TriggerInfo) {
  OPENINGS[action]?.(page)
}

function tab(group: readonly number[], tab?: number): Opening {
  return page => facade.layerManager.uiPanelContainer?.initTabs(group, tab, page)
}

function from(level: number, open: Opening): Opening {
  return page => checkLevel(level) && open(page)
}

function fromPage(levels: readonly number[], open: Opening): Opening {
  return page => checkLevel(levels[page] ?? 0) && open(page)
}

function checkLevel(level: number) {
  if ((gameData.selfPlayerInfo?.level ?? 0) >= level) return true
  facade.tipsManager.quickTip.show(`${level}级开放`)
  return false
}

/** From the server's second day on. */
function openFairies(page: number) {
  if (gameData.serverTime.getOpenDayByCurrentTime() <= 1) return
  from(LevelType.dailyFirstRechargeLevel, tab(Tab.tuJianTab, Tab.tuJianYaoJing))(page)
}

function openBounties(page: number) {
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.bounties)
  const isOpen = event?.timeType === TimeType.open && event.endTime > gameData.serverTime.getZeroPassTime()
  if (isOpen) tab(Tab.xuanshangTab)(page)
  else facade.tipsManager.quickTip.show('活动尚未开启')
}

function openLuckyTreasure() {
  const offer = gameData.activityIconList.activityIcons.get(TimedEvent.luckyTreasure)
  if (!offer) return
  if (offer.isShow) facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, getTreasureRound())
  else facade.tipsManager.quickTip.show('活动暂未开放!')
}

/** As long as there is one to take. */
function openOnlineAward() {
  if (gameData.statInfo.onlineAward_time !== -1) facade.dispatcher.tell(EventNames.open_onlineAwardPanel)
}
