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

/** Pages of the club window. */
const ClubPage = { joining: 2, boss: 5 } as const
/** Seconds until the question about joining a club is answered with yes automatically. */
const JOIN_QUESTION_SECONDS = 5

type Command = (controller: ScenePanelController, menu: MainMenu) => unknown

/** Opens the large window with a group of tabs. The data, such as the number of a page, is passed to the tab. */
function openTabs(group: readonly number[], tab?: number, data?: unknown) {
  facade.layerManager.uiPanelContainer?.initTabs(group, tab, data)
}

/** The action of each icon. */
export const commands = {
  role: () => openTabs(PanelTabType.tabGroup1),
  charge: () => facade.dispatcher.tell(EventNames.panel_open_payPanel),
  chat: toggleChat,
  shop: () => openTabs(PanelTabType.tabGroup2),
  welfare: () => openTabs(PanelTabType.welfareTab),
  holiday: () => openTabs(PanelTabType.holidayTab),
  copy: () => openTabs(PanelTabType.copyTab),
  mail: controller => controller.showMailPanel(),
  privateChat: openPrivateChat,
  friendResponse: controller => controller.showFriendResponsePanel(),
  friend: () => openTabs(PanelTabType.sheJiaoGroup),
  online: controller => controller.showOnlineAwardPanel(),
  set: controller => controller.showSetPanel(),
  boss: () => openTabs(PanelTabType.bossTab),
  home: () => facade.moduleManager.openModule(ModuleIds.home),
  lilian: () => openTabs(PanelTabType.llTab),
  warPlace: () => openTabs(PanelTabType.warPlaceTab),
  waiGuan: () => openTabs(PanelTabType.waiGuanTab),
  weapon: () => openTabs(PanelTabType.weaponTabGroup),
  tuJian: () => openTabs(PanelTabType.tuJianTab),
  rank: () => openTabs(PanelTabType.rankTab),
  exit: leaveMap,
  xianwei: controller => controller.showXianWeiTipView(),
  vip: openVip,
  returnGift: controller => controller.showReturnGiftPanel(),
  open: () => openTabs(PanelTabType.openTab),
  loginGift: () => openTabs(PanelTabType.loginGiftTab),
  feiXian: () => openTabs(PanelTabType.feiXianTab),
  openLeiChong: () => openTabs(PanelTabType.openLeiChongTab),
  dailyRecharge: controller => controller.showDailyFirstRechargePanel(),
  clubBoss: openClubBoss,
  kuozhan: controller => controller.showKuozhanGiftPanel(),
  waiXingChongjie: controller => controller.showWaiXingChongJiePanel(),
} satisfies Record<string, Command>

export type CommandName = keyof typeof commands

/** Icons that glow until the player presses them. */
export const iconsGlowingUntilPressed: readonly CommandName[] = [
  'holiday',
  'feiXian',
  'openLeiChong',
  'dailyRecharge',
  'waiXingChongjie',
]

// ---- icons of events and offers, by `TimedEvent`

/** The page of an event in the battlefield window, from 1. Events that are not listed are in the activity window. */
const battlefieldPageByEvent: Readonly<Record<number, number>> = {
  [TimedEvent.melee]: 5,
  [TimedEvent.kings]: 4,
  [TimedEvent.clubWar]: 3,
  [TimedEvent.clubWarSigning]: 3,
  [TimedEvent.warGods]: 2,
}

export function openEvent(type: number) {
  const page = battlefieldPageByEvent[type]
  if (page) {
    openTabs(PanelTabType.warPlaceTab, PanelTabType.warPlace, page)
    return
  }
  openTabs(PanelTabType.llTab, PanelTabType.active)
  facade.dispatcher.tell(EventNames.timing_active_jumpTo, type)
}

const commandByOffer: Readonly<Record<number, (controller: ScenePanelController) => unknown>> = {
  [TimedEvent.prePay]: controller => controller.showPrePayPanel(),
  [TimedEvent.luckyTreasure]: openLuckyTreasure,
  [TimedEvent.clubTreasures]: openFamilyTreasures,
}

export function openOffer(type: number, controller: ScenePanelController) {
  commandByOffer[type]?.(controller)
}

function openLuckyTreasure() {
  facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, getTreasureRound())
}

/** A player without a club is asked to join one, unless he still has treasures from his last club. */
function openFamilyTreasures(controller: ScenePanelController) {
  const hasClub = (gameData.selfPlayerInfo?.clubId ?? 0) !== 0
  if (hasClub || gameData.familyTreasuresInfo.isNoClubButHasTask()) {
    controller.showFamilyTreasuresPanel()
    return
  }
  ask(null, {
    text: getText('FamilyTreasuresPanel.text6'),
    kind: AlertKind.goOrGiveUp,
    seconds: JOIN_QUESTION_SECONDS,
    yes: () => openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_club, ClubPage.joining),
  })
}

// ---- longer commands

/** Opens or closes the chat. With unread messages of the club it opens the club's channel. */
function toggleChat(controller: ScenePanelController, menu: MainMenu) {
  const icon = menu.icons.get('chat')
  const hasClubMessages = icon?.getClubImg()
  icon?.setClubImg(false)
  if (gameData.chatPanelFlag) controller.hideChatPanel()
  else if (hasClubMessages) controller.showChatPanel(ChannelType.club)
  else controller.showChatPanel()
}

function openPrivateChat() {
  const userId = gameData.chatInfo.getAUnreadPlayerId()
  if (userId === undefined) return
  openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_friend)
  facade.dispatcher.tell(EventNames.common_friendSelectItem, userId)
}

/** Teleports to the city. Leaving a copy is confirmed first, since the player may lose his rewards. */
function leaveMap() {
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
  if (!gameData.clubInfo.isBossFightOpen) return
  openTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_club, ClubPage.boss)
}
