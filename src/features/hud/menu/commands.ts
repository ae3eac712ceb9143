import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ModuleIds } from '../../../data/ModuleIds'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { ask } from '../../../ui/common/ask'
import { getTreasureRound } from '../../welfare/getTreasureRound'
import type { ScenePanelController } from '../ScenePanelController'
import type { MainMenu } from './MainMenu'

/** Pages of the club's window. */
const ClubPage = { joining: 2, boss: 5 } as const
/** Seconds until the way to the clubs is taken by itself. */
const JOIN_WAIT = 5

type Command = (controller: ScenePanelController, menu: MainMenu) => unknown

const openTabs = (group: readonly number[], tab?: number, data?: unknown) => {
  facade.layerManager.uiPanelContainer?.initTabs(group, tab, data)
}
const tabs = (group: readonly number[]) => () => openTabs(group)

/** What a touch on each icon does. */
export const commands = {
  role: tabs(PanelTabType.tabGroup1),
  charge: () => facade.dispatcher.tell(EventNames.panel_open_payPanel),
  chat: turnChat,
  shop: tabs(PanelTabType.tabGroup2),
  welfare: tabs(PanelTabType.welfareTab),
  holiday: tabs(PanelTabType.holidayTab),
  copy: tabs(PanelTabType.copyTab),
  mail: controller => controller.showMailPanel(),
  privateChat: openPrivateChat,
  friendResponse: controller => controller.showFriendResponsePanel(),
  friend: tabs(PanelTabType.sheJiaoGroup),
  online: controller => controller.showOnlineAwardPanel(),
  set: controller => controller.showSetPanel(),
  boss: tabs(PanelTabType.bossTab),
  home: () => facade.moduleManager.openModule(ModuleIds.home),
  lilian: tabs(PanelTabType.llTab),
  warPlace: tabs(PanelTabType.warPlaceTab),
  waiGuan: tabs(PanelTabType.waiGuanTab),
  weapon: tabs(PanelTabType.weaponTabGroup),
  tuJian: tabs(PanelTabType.tuJianTab),
  rank: tabs(PanelTabType.rankTab),
  exit: leavePlace,
  xianwei: controller => controller.showXianWeiTipView(),
  vip: openVip,
  returnGift: controller => controller.showReturnGiftPanel(),
  open: tabs(PanelTabType.openTab),
  loginGift: tabs(PanelTabType.loginGiftTab),
  feiXian: tabs(PanelTabType.feiXianTab),
  openLeiChong: tabs(PanelTabType.openLeiChongTab),
  dailyRecharge: controller => controller.showDailyFirstRechargePanel(),
  clubBoss: openClubBoss,
  kuozhan: controller => controller.showKuozhanGiftPanel(),
  waiXingChongjie: controller => controller.showWaiXingChongJiePanel(),
} satisfies Record<string, Command>

export type CommandName = keyof typeof commands

/** Whose light goes out once the player has looked. */
export const glowsUntilSeen: readonly CommandName[] = [
  'holiday',
  'feiXian',
  'openLeiChong',
  'dailyRecharge',
  'waiXingChongjie',
]

// ---- events and offers, by their timed activities

/** Pages of the battlefield window. */
const warPages: Readonly<Record<number, number>> = {
  [TimedEvent.melee]: 5,
  [TimedEvent.kings]: 4,
  [TimedEvent.clubWar]: 3,
  [TimedEvent.clubWarSigning]: 3,
  [TimedEvent.warGods]: 2,
}

export function openEvent(type: number) {
  const page = warPages[type]
  if (page) {
    openTabs(PanelTabType.warPlaceTab, PanelTabType.warPlace, page)
    return
  }
  openTabs(PanelTabType.llTab, PanelTabType.active)
  facade.dispatcher.tell(EventNames.timing_active_jumpTo, type)
}

const offers: Readonly<Record<number, (controller: ScenePanelController) => unknown>> = {
  [TimedEvent.prePay]: controller => controller.showPrePayPanel(),
  [TimedEvent.luckyTreasure]: openLuckyTreasure,
  [TimedEvent.clubTreasures]: openFamilyTreasures,
}

export function openOffer(type: number, controller: ScenePanelController) {
  offers[type]?.(controller)
}

function openLuckyTreasure() {
  facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, getTreasureRound())
}

function openFamilyTreasures(controller: ScenePanelController) {
  if (gameData.selfPlayerInfo?.clubId || gameData.familyTreasuresInfo.isNoClubButHasTask()) {
    controller.showFamilyTreasuresPanel()
    return
  }
  ask(null, {
    text: getText('FamilyTreasuresPanel.text6'),
    kind: AlertKind.goOrGiveUp,
    seconds: JOIN_WAIT,
    yes: () => openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_club, ClubPage.joining),
  })
}

// ---- commands with a rule of their own

/** Whom the flag told of the club's words finds them. */
function turnChat(controller: ScenePanelController, menu: MainMenu) {
  const icon = menu.icons.get('chat')
  const hasClubWords = icon?.getClubImg()
  icon?.setClubImg(false)
  if (gameData.chatPanelFlag) controller.hideChatPanel()
  else if (hasClubWords) controller.showChatPanel(ChannelType.club)
  else controller.showChatPanel()
}

function openPrivateChat() {
  const userId = gameData.chatInfo.getAUnreadPlayerId()
  if (userId === undefined) return
  openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_friend)
  facade.dispatcher.tell(EventNames.common_friendSelectItem, userId)
}

/** Who leaves a copy may lose what he came for. */
function leavePlace() {
  const { copyTemplateList, mapTemplateList } = gameData.allTemplates
  const { currentId } = gameData.copyInfo
  if (currentId <= 0) {
    facade.dispatcher.tell(EventNames.trigger_flyToMap, mapTemplateList.CITY_ID)
    return
  }
  ask(null, {
    text: copyTemplateList.getExitDes(currentId),
    yes: () => facade.copyTester.exitCopy(),
  })
}

function openVip() {
  if (gameData.accountInfo.getCurrent()?.isPay) openTabs(PanelTabType.vipTab)
  else facade.tipsManager.quickTip.show('VIP未开放，敬请期待！')
}

function openClubBoss() {
  if (!gameData.clubInfo.isBossNear) return
  openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_club, ClubPage.boss)
}
