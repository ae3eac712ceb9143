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

type Opener = (page: number) => unknown

// The player's level that each page of a window requires. Further pages require none.

const COMPANION_LEVELS = [
  LevelType.riderLevel,
  LevelType.riderLevel,
  LevelType.petLevel,
  LevelType.wingLevel,
  LevelType.footLevel,
  LevelType.fabaoLevel,
  LevelType.zhenlingLevel,
  LevelType.shenjianLevel,
]
const COPY_LEVELS = [
  LevelType.copyLevel,
  LevelType.copyLevel,
  LevelType.waiguanCopyLevel,
  LevelType.cailiaoCopyLevel,
  LevelType.yaotaCopyLevel,
  LevelType.tongtianLevel,
  LevelType.shouhuLevel,
]

/** Opens the panel of each action. */
const OPENERS: Readonly<Record<number, Opener>> = {
  [Action.popupClubPanel]: openTab(Tab.sheJiaoGroup, Tab.sheJiao_club),
  [Action.popupShejiaoPanel]: openTab(Tab.sheJiaoGroup, Tab.sheJiao_friend),
  [Action.popupActivePanel]: openTab(Tab.llTab, Tab.active),
  [Action.popupLilianPanel]: openTab(Tab.llTab, Tab.ll),
  [Action.popupWarPanel]: openTab(Tab.warPlaceTab, Tab.warPlace),
  [Action.popupShenjiangBossPanel]: openTab(Tab.bossTab, Tab.boss_shenJiang),
  [Action.popupPersonBossPanel]: fromLevel(LevelType.bossLevel, openTab(Tab.bossTab, Tab.boss_person)),
  [Action.popupWorldBossPanel]: fromLevel(LevelType.bossLevel, openTab(Tab.bossTab, Tab.boss_world)),
  [Action.popupWuhunPanel]: fromLevel(LevelType.wuhunLevel, openTab(Tab.weaponTabGroup, Tab.weaponSoul)),
  [Action.popupBaoshiPanel]: fromLevel(LevelType.baoshiLevel, openTab(Tab.weaponTabGroup, Tab.weaponStone)),
  [Action.popupQianghuaPanel]: fromLevel(
    LevelType.strengthLevel,
    openTab(Tab.weaponTabGroup, Tab.weaponStrength),
  ),
  [Action.popupShenbingPanel]: fromLevel(LevelType.godLevel, openTab(Tab.weaponTabGroup, Tab.weaponGod)),
  [Action.popupRongLuPanel]: fromLevel(LevelType.ronglianLevel, openTab(Tab.weaponTabGroup, Tab.weaponPot)),
  [Action.popupWaiguanPanel]: fromPageLevel(COMPANION_LEVELS, openTab(Tab.waiGuanTab, Tab.advance)),
  [Action.popupHunPoPanel]: fromPageLevel(COMPANION_LEVELS, openTab(Tab.waiGuanTab, Tab.waiGuan_soul)),
  [Action.popupHuanRiderPanel]: fromLevel(LevelType.riderLevel, openTab(Tab.waiGuanTab, Tab.huaXing_rider)),
  [Action.popupHuanWingPanel]: fromLevel(LevelType.wingLevel, openTab(Tab.waiGuanTab, Tab.huaXing_wing)),
  [Action.popupHuanPetPanel]: fromLevel(LevelType.petLevel, openTab(Tab.waiGuanTab, Tab.huaXing_pet)),
  [Action.popupFashionPanel]: openTab(Tab.tabGroup1, Tab.fashion),
  [Action.popupTitlePanel]: openTab(Tab.tabGroup1, Tab.title),
  [Action.popupShopPanel]: openTab(Tab.tabGroup2, Tab.shop),
  [Action.popupVipPanel]: openTab(Tab.vipTab, Tab.vip),
  [Action.popupCopyPanel]: fromPageLevel(COPY_LEVELS, openTab(Tab.copyTab, Tab.copy)),
  [Action.popupRankPanel]: fromLevel(LevelType.rankLevel, openTab(Tab.rankTab, Tab.rank)),
  [Action.popupTujianPanel]: fromLevel(LevelType.tujianLevel, openTab(Tab.tuJianTab)),
  [Action.popupHuanZhuangPanel]: fromLevel(LevelType.tujianLevel, openTab(Tab.tuJianTab, Tab.huanZhuang)),
  [Action.popupWelfarePanel]: openTab(Tab.welfareTab, Tab.welfare),
  [Action.popupHoliday]: fromLevel(LevelType.holidayLevel, openTab(Tab.holidayTab, Tab.holiday)),
  [Action.popupXianYuanPanel]: fromLevel(
    LevelType.marryLevel,
    openTab(Tab.marryOathTab, Tab.sheJiao_xianYuan),
  ),
  [Action.popupOathPanel]: fromLevel(LevelType.jieYiLevel, openTab(Tab.marryOathTab, Tab.sheJiao_jieYi)),
  [Action.popupHome]: fromLevel(LevelType.homeLevel, () => facade.moduleManager.openModule(ModuleIds.home)),
  [Action.popupHomeLiandan]: fromLevel(LevelType.homeLevel, () =>
    facade.moduleManager.openModule(ModuleIds.home, Tab.homeLianDan),
  ),
  [Action.popupYaoJing]: openFairies,
  [Action.popupTGXSPanel]: openBounties,
  [Action.popupLuckyTresurePanel]: openLuckyTreasure,

  // The scene opens these panels when it hears the event.
  [Action.popupChatPanel]: () => facade.dispatcher.tell(EventNames.common_showChatPanel),
  [Action.popupPayPanel]: () => facade.dispatcher.tell(EventNames.panel_open_payPanel),
  [Action.popupOnlineAwardPanel]: openOnlineAward,
  [Action.popupWuShenMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showWushenMatchPanel),
  [Action.popupXunBaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showXunBaoMatchPanel),
  [Action.popupZhuoYaoMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel),
  [Action.popupTGHJMatchPanel]: () => facade.dispatcher.tell(EventNames.war_showTGHJMatchPanel),
  [Action.popupLieMoMatch]: () => facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel),
}

/** Opens the panel that a trigger names, or tells the player which level he needs for it. */
export function openPanel({ action, params: [page = 0] }: TriggerInfo) {
  OPENERS[action]?.(page)
}

function openTab(group: readonly number[], tab?: number): Opener {
  return page => facade.layerManager.uiPanelContainer?.initTabs(group, tab, page)
}

function fromLevel(level: number, open: Opener): Opener {
  return page => checkLevel(level) && open(page)
}

function fromPageLevel(levels: readonly number[], open: Opener): Opener {
  return page => checkLevel(levels[page] ?? 0) && open(page)
}

function checkLevel(level: number) {
  if ((gameData.selfPlayerInfo?.level ?? 0) >= level) return true
  facade.tipsManager.quickTip.show(`${level}级开放`)
  return false
}

/** The fairies are available from the server's second day on. */
function openFairies(page: number) {
  if (gameData.serverTime.getOpenDayByCurrentTime() <= 1) return
  fromLevel(LevelType.dailyFirstRechargeLevel, openTab(Tab.tuJianTab, Tab.tuJianYaoJing))(page)
}

function openBounties(page: number) {
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.bounties)
  const isOpen = event?.timeType === TimeType.open && event.endTime > gameData.serverTime.getZeroPassTime()
  if (isOpen) openTab(Tab.xuanshangTab)(page)
  else facade.tipsManager.quickTip.show('活动尚未开启')
}

function openLuckyTreasure() {
  const offer = gameData.activityIconList.activityIcons.get(TimedEvent.luckyTreasure)
  if (!offer) return
  if (offer.isShow) facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, getTreasureRound())
  else facade.tipsManager.quickTip.show('活动暂未开放!')
}

/** Opens the panel unless all rewards are claimed. */
function openOnlineAward() {
  if (gameData.statInfo.onlineAward_time !== -1) facade.dispatcher.tell(EventNames.open_onlineAwardPanel)
}
