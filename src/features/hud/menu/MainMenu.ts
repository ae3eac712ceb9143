import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { engine } from '../../../engine/engine'
import type { Point } from '../../../engine/geometry'
import { playClickSound } from '../../../ui/common/onClick'
import { Belongings, type Disposable, type Model } from '../../../ui/widgets/Belongings'
import type { ChatItemInfo } from '../../social/ChatItemInfo'
import { MenuIcon } from '../icons/MenuIcon'
import { MenuNumIcon } from '../icons/MenuNumIcon'
import { MenuXianweiIcon } from '../icons/MenuXianweiIcon'
import { SkillPad } from '../pad/SkillPad'
import { VirtualJoystick } from '../pad/VirtualJoystick'
import { SceneChatView } from '../SceneChatView'
import type { ScenePanelController } from '../ScenePanelController'
import { YugaoPanel } from '../YugaoPanel'
import { type CommandName, commands, iconsGlowingUntilPressed } from './commands'
import { EventIcons } from './EventIcons'
import { ExpBar } from './ExpBar'
import { MenuIcons } from './MenuIcons'
import { MenuLayout } from './MenuLayout'
import { MenuRedDots } from './MenuRedDots'
import { MenuTouch } from './MenuTouch'
import { PackDownloads } from './PackDownloads'
import { type TemporaryIconName, TemporaryIcons } from './TemporaryIcons'

/** Frames after a login or midnight until the data of the new role or day have arrived. */
const REFRESH_DELAY_FRAMES = 200
/** Above this level the menu shows the player's immortal rank. */
const LAST_LEVEL_WITHOUT_RANK = 35
const CLUB_CHANNELS: readonly number[] = [ChannelType.club, ChannelType.clubNotice]
const SKILL_PAD_Z_ORDER = 3
const JOYSTICK_POSITION: Readonly<Point> = { x: 130, y: 160 }
const CHAT_LINE_Y = 8
const RANK_ICON_POSITION: Readonly<Point> = { x: 280, y: 574 }

/** The pictures of icons that show a count, such as the number of unread mails. Without a count an icon is removed. */
const countIconPictures = {
  mail: 'sceneIcon/mainmenu_btn31.png',
  privateChat: 'sceneIcon/mainmenu_btn32.png',
  friendResponse: 'sceneIcon/mainmenu_btn33.png',
} as const

/**
 * The controls over the map: the icons that open the features, the joystick, the skill buttons, the experience bar and
 * the newest chat line. Each of these parts has its own class, and this one connects them with the game's events.
 */
export class MainMenu {
  readonly icons: MenuIcons
  readonly joystick = new VirtualJoystick()
  readonly skillPad: SkillPad
  readonly chatView = new SceneChatView()
  /** Preview of the companion that the player unlocks next. */
  companionPreview: YugaoPanel | null = null
  private readonly expBar = new ExpBar()
  readonly events: EventIcons
  private readonly redDots: MenuRedDots
  private readonly temporaryIcons: TemporaryIcons
  private readonly packDownloads: PackDownloads
  private readonly layout: MenuLayout
  private readonly belongings = new Belongings(this)
  private pendingRefresh: Disposable | null = null

  constructor(private readonly controller: ScenePanelController) {
    this.skillPad = new SkillPad(controller)
    this.icons = new MenuIcons(controller, name => this.runCommand(name))
    this.events = new EventIcons(this.icons.rows.top, this.icons.rows.events, controller)
    this.redDots = new MenuRedDots(this.icons, this.events, controller)
    this.temporaryIcons = new TemporaryIcons(this.icons, () => this.redDots.popUpdate())
    this.packDownloads = new PackDownloads(this.icons)
    this.layout = new MenuLayout(this)
    this.addViews()
    this.layout.update()
    this.playerInfoUpdate()
    this.addListeners()
    this.addTouchListener()
  }

  private addViews() {
    const { joystick, expBar, chatView, skillPad } = this
    const { mainMenuBgContainer, mainMenuLayer } = facade.layerManager
    mainMenuBgContainer.addChild(joystick, 0)
    joystick.setPosition(JOYSTICK_POSITION.x, JOYSTICK_POSITION.y)
    mainMenuBgContainer.addChild(expBar)
    mainMenuBgContainer.addChild(chatView)
    chatView.y = CHAT_LINE_Y
    mainMenuLayer.addChild(skillPad, SKILL_PAD_Z_ORDER)
    for (const part of [joystick, expBar, chatView, skillPad, this.icons, this.packDownloads, this.layout]) {
      this.belongings.own(part)
    }
  }

  private addTouchListener() {
    const { mainmenuClickContainer } = facade.layerManager
    const touch = new MenuTouch(
      point => this.icons.find(point),
      () => this.layout.handleMapTouch(),
    )
    engine.touches.listen(mainmenuClickContainer, touch)
    this.belongings.own({ dispose: () => engine.touches.unlisten(mainmenuClickContainer, touch) })
  }

  show() {
    this.layout.show()
  }

  hide() {
    this.layout.hide()
  }

  /** Called after every entry into a map, and whenever the player's skills have changed. */
  updateSkillPad() {
    this.skillPad.updateSkillPad()
    const { currentMapId, copyInfo, allTemplates } = gameData
    if (currentMapId < 0) return
    const { mapTemplateList, copyTemplateList } = allTemplates
    const canFightAutomatically =
      mapTemplateList.canAFK(currentMapId) && copyTemplateList.canAFK(copyInfo.currentId)
    this.icons.get('afk')?.setVisible(canFightAutomatically)
  }

  dispose() {
    this.events.clear()
    this.belongings.dispose()
  }

  // ---- the player

  /** Called after a login: everything about the player is new. */
  private playerInfoUpdate() {
    const career = gameData.selfPlayerInfo?.career || 1
    this.icons.get('role')?.changeImage(`sceneIcon/mainmenu_btn1_${career}.png`)
    this.icons.remove('mail')
    this.friendResponseUpdate()
    this.privateChatUpdate()
    this.vipLevelUpdate()
    this.levelUpdate()
    this.xianweiUpdate()
    this.icons.get('dailyRecharge')?.setEffect(true)
    this.dayUpdate()
  }

  /** Called at logout, so that the next role does not see the offers and chat lines of the previous one. */
  private forgetPlayer() {
    this.chatView.hideSceneChatView()
    this.temporaryIcons.clear()
    this.icons.get('chat')?.setClubImg(false)
  }

  private levelUpdate() {
    const level = gameData.selfPlayerInfo?.level ?? 0
    // The event for the experience came before that for the level, so the bar still shows the old level
    this.expBar.update()
    this.icons.updateLocks(level)
    this.events.updateAllAvailability()
    this.temporaryIcons.update(
      'online',
      'open',
      'feiXian',
      'loginGift',
      'dailyRecharge',
      'waiXingChongjie',
      'holiday',
    )
    this.packDownloads.update()
    this.updateYugaoLayer(level)
    this.updateRankIcon(level)
    this.redDots.popUpdate()
  }

  private updateRankIcon(level: number) {
    if (level <= LAST_LEVEL_WITHOUT_RANK) {
      this.icons.remove('xianwei')
      return
    }
    if (this.icons.get('xianwei')) return
    this.icons.addWithoutRow('xianwei', new MenuXianweiIcon(), RANK_ICON_POSITION)
    this.xianweiUpdate()
  }

  /** Shows the preview (预告) of the next companion until the player has unlocked the last one. */
  private updateYugaoLayer(level: number) {
    const hasNextCompanion = level < LevelType.shenjianLevel
    if (!hasNextCompanion) this.companionPreview = this.belongings.drop(this.companionPreview)
    else if (this.companionPreview) this.companionPreview.update()
    else this.addFeaturePreview()
  }

  private addFeaturePreview() {
    this.companionPreview = this.belongings.own(new YugaoPanel())
    this.companionPreview.setPosition(324, gameData.winHeight - 178)
    facade.layerManager.mainMenuBgContainer.addChild(this.companionPreview)
    this.layout.update()
  }

  private xianweiUpdate() {
    this.icons.get('xianwei')?.setXianwei(gameData.selfPlayerInfo?.xianwei ?? 1)
  }

  private vipLevelUpdate() {
    this.icons.get('vip')?.setLevelLabel(gameData.selfPlayerInfo?.vipLevel ?? 0)
  }

  /** Waits for all data of the new day before it updates the icons of offers. */
  private dayUpdate() {
    this.pendingRefresh = this.belongings.drop(this.pendingRefresh)
    this.pendingRefresh = this.belongings.afterFrames(REFRESH_DELAY_FRAMES, this.refreshTemporaryIcons)
  }

  private refreshTemporaryIcons() {
    gameData.allTemplates.openActivityTemplateList.updateList()
    this.temporaryIcons.update()
  }

  /** Called when the player chooses a role. After the login the server announces all events and offers again. */
  private reconnectHandler() {
    this.events.clear()
  }

  // ---- mails, chat and friend requests

  /** `null` removes the icon. */
  private showCount(name: keyof typeof countIconPictures, count: number | null) {
    if (count === null) {
      this.icons.remove(name)
      return
    }
    const icon =
      this.icons.get(name) ?? this.icons.add(name, new MenuNumIcon(countIconPictures[name]), 'second')
    icon.setShowNumPop(count)
  }

  private mailUpdate(count: number) {
    this.showCount('mail', count < 0 ? null : count)
  }

  private privateChatUpdate() {
    this.showCount('privateChat', gameData.chatInfo.getTotalUnreadCount() || null)
  }

  private friendResponseUpdate() {
    this.showCount('friendResponse', gameData.friendList.responseList.length || null)
  }

  private chatHandler(line: ChatItemInfo) {
    if (line.channel === ChannelType.system) return
    if (line.channel === ChannelType.privat) this.privateChatUpdate()
    if (gameData.chatPanelFlag) return
    this.chatView.show(line)
    if (CLUB_CHANNELS.includes(line.channel)) this.icons.get('chat')?.setClubImg(true)
  }

  // ---- the exit button

  /** In the copy of an event, the exit button counts down to the event's end. */
  private exitHandler(isShown: boolean) {
    if (!isShown) {
      this.icons.remove('exit')
      return
    }
    const icon = this.icons.get('exit') ?? this.addExitIcon()
    this.layout.update()
    const event = facade.copyTester.getActivityInfo(gameData.copyInfo.currentId)
    if (!event) {
      icon.setLabel()
      return
    }
    const secondsLeft = event.endTime - gameData.serverTime.getZeroPassTime()
    if (secondsLeft > 0) icon.setTime(TimeFormat.minutes, secondsLeft)
  }

  private addExitIcon() {
    const position = { x: gameData.winWidth - 50, y: gameData.winHeight - 185 }
    return this.icons.addWithoutRow('exit', new MenuIcon('sceneIcon/ui_exitIcon.png'), position)
  }

  /** Starts the countdown to the end of the copy, or hides it for 0. */
  private exitTimeUpdate(seconds: number) {
    const icon = this.icons.get('exit')
    if (!icon || gameData.copyInfo.currentId === 0) return
    if (seconds === 0) icon.setLabel()
    else icon.setTime(TimeFormat.minutes, seconds)
  }

  /** Hides the icons that are covered by a panel, a dialogue or the portrait of the selected target. */
  private hideCoveredIcons() {
    const { headViewPanel } = this.controller
    this.layout.hideCoveredParts([
      ...facade.layerManager.getPanelBoxes(),
      ...(headViewPanel?.getTargetPortraitAreas() ?? []),
    ])
  }

  // ---- touches and events

  private runCommand(name: CommandName) {
    playClickSound()
    if (iconsGlowingUntilPressed.includes(name)) {
      const icon = this.icons.get(name) as MenuIcon | undefined
      icon?.setEffect(false)
    }
    commands[name](this.controller, this)
  }

  private addListeners() {
    this.followPlayerEvents()
    this.followMessageEvents()
    this.followLayoutEvents()
    this.followOfferEvents()
  }

  private followPlayerEvents() {
    const { belongings } = this
    const { dispatcher } = facade
    const self = gameData.selfPlayerInfo!
    belongings.follow(dispatcher, EventNames.playerInfo_selfInfo, this.playerInfoUpdate)
    belongings.follow(self, EventNames.playerInfo_expUpdate, () => this.expBar.update())
    belongings.follow(self, EventNames.playerInfo_levelUpdate, this.levelUpdate)
    belongings.follow(self, EventNames.playerInfo_xianweiUpdate, this.xianweiUpdate)
    belongings.follow(self, EventNames.playerInfo_vipUpdate, this.vipLevelUpdate)
    belongings.follow(self, EventNames.playerInfo_club, () => this.events.updateAllAvailability())
    belongings.follow(dispatcher, EventNames.global_dayUpdate, this.dayUpdate)
    // After a login these icons are added before the server's date is known.
    belongings.follow(dispatcher, EventNames.global_hourUpdate, () =>
      this.temporaryIcons.update('loginGift', 'feiXian'),
    )
    belongings.follow(dispatcher, EventNames.global_reconnect, this.reconnectHandler)
    belongings.follow(dispatcher, EventNames.common_clearAllData, this.forgetPlayer)
    belongings.follow(dispatcher, EventNames.common_popData, reminder => this.redDots.popUpdate(reminder))
  }

  private followMessageEvents() {
    const { belongings } = this
    const { mailItemList, chatInfo, friendList } = gameData
    belongings.follow(mailItemList, EventNames.mainmenu_mailBtn, this.mailUpdate)
    belongings.follow(chatInfo, EventNames.chat_addItem, this.chatHandler)
    belongings.follow(friendList, EventNames.common_deleteFriend, this.privateChatUpdate)
    belongings.follow(facade.dispatcher, EventNames.chat_unreadCountReset, this.privateChatUpdate)
    belongings.follow(friendList, EventNames.common_friendResponseUpdate, this.friendResponseUpdate)
  }

  private followLayoutEvents() {
    const { belongings, layout } = this
    const { dispatcher } = facade
    belongings.follow(dispatcher, EventNames.mainmenu_foldBtn, isFold => layout.foldMenu(isFold))
    belongings.follow(dispatcher, EventNames.mainmenu_headClick, value => layout.handlePortraitTouch(value))
    belongings.follow(dispatcher, EventNames.mainmenu_fightMode, mode => layout.setFightMode(mode))
    belongings.follow(dispatcher, EventNames.mainmenu_coverUpdate, this.hideCoveredIcons)
    belongings.follow(dispatcher, EventNames.mainmenu_exitBtn, this.exitHandler)
    belongings.follow(dispatcher, EventNames.mainmenu_exitTimeUpdate, this.exitTimeUpdate)
    belongings.follow(dispatcher, EventNames.playerInfo_afkChange, isOn =>
      this.icons.get('afk')?.setAfk(isOn),
    )
  }

  private followOfferEvents() {
    const { belongings, events, temporaryIcons } = this
    const { activityIconList, statInfo, clubInfo, openInfo, dailyFirstRechargeInfo } = gameData
    const { moneyInfo } = gameData.selfPlayerInfo!
    belongings.follow(activityIconList, EventNames.mainmenu_actIconUpdate, () => {
      if (events.updateOfferIcons()) this.redDots.popUpdate()
    })
    belongings.follow(activityIconList, EventNames.mainmenu_timeIconUpdate, type =>
      events.updateEventIcon(type),
    )
    belongings.follow(activityIconList, EventNames.mainmenu_timeIconRemove, type =>
      events.removeEventIcon(type),
    )

    const updateOn = (model: Model, event: number, icon: TemporaryIconName) =>
      belongings.follow(model, event, () => temporaryIcons.update(icon))
    updateOn(statInfo, EventNames.returnGiftInfo, 'returnGift')
    updateOn(statInfo, EventNames.stat_online_update, 'online')
    updateOn(clubInfo, EventNames.club_bossInfoUpdate, 'clubBoss')
    updateOn(moneyInfo, EventNames.playerInfo_moneyUpdate, 'openLeiChong')
    updateOn(openInfo, EventNames.playerInfo_selfInfo_Update, 'openLeiChong')
    updateOn(openInfo, EventNames.playerInfo_waiXingChongJie, 'waiXingChongjie')
    updateOn(dailyFirstRechargeInfo, EventNames.dailyRechargeInfoUpdate, 'dailyRecharge')
    belongings.follow(facade.dispatcher, EventNames.kuozhanUpdate, () => this.packDownloads.update())
  }
}
