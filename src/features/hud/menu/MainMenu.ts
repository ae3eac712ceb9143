import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { engine } from '../../../engine/engine'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import type { ChatItemInfo } from '../../social/ChatItemInfo'
import { MenuIcon } from '../icons/MenuIcon'
import { MenuNumIcon } from '../icons/MenuNumIcon'
import { MenuXianweiIcon } from '../icons/MenuXianweiIcon'
import { SkillPad } from '../pad/SkillPad'
import { VirtualJoystick } from '../pad/VirtualJoystick'
import { SceneChatView } from '../SceneChatView'
import type { ScenePanelController } from '../ScenePanelController'
import { YugaoPanel } from '../YugaoPanel'
import { type CommandName, commands, glowsUntilSeen } from './commands'
import { DatedIcons } from './DatedIcons'
import { EventIcons } from './EventIcons'
import { ExpBar } from './ExpBar'
import { MenuDots } from './MenuDots'
import { MenuIcons } from './MenuIcons'
import { MenuLayout } from './MenuLayout'
import { MenuTouch } from './MenuTouch'
import { PackDownloads } from './PackDownloads'

/** In frames, until a new day or a new player has settled. */
const REFRESH_DELAY = 200
/** From the next level on the player sees his rank. */
const LAST_LEVEL_WITHOUT_RANK = 35
const CLUB_CHANNELS: readonly number[] = [ChannelType.club, ChannelType.clubNotice]
const SKILL_PAD_ORDER = 3

/** How many of them the player should see, by the name of their icon. */
const counted = {
  mail: 'sceneIcon/mainmenu_btn31.png',
  privateChat: 'sceneIcon/mainmenu_btn32.png',
  friendResponse: 'sceneIcon/mainmenu_btn33.png',
} as const

/**
 * What the player holds in his hands over the map: the icons that lead to every feature, the pad, the skills, the
 * experience and the newest words. Others know only this object; each of its parts has a file of its own.
 */
export class MainMenu {
  readonly icons: MenuIcons
  readonly joystick = new VirtualJoystick()
  readonly skillPad: SkillPad
  readonly chatView = new SceneChatView()
  /** Of what comes next. */
  preview: YugaoPanel | null = null
  private readonly expBar = new ExpBar()
  readonly events: EventIcons
  private readonly dots: MenuDots
  private readonly dated: DatedIcons
  private readonly packs: PackDownloads
  private readonly layout: MenuLayout
  private readonly belongings = new Belongings(this)
  private refresh: Disposable | null = null

  constructor(private readonly controller: ScenePanelController) {
    const { mainMenuBgContainer, mainMenuLayer, mainmenuClickContainer } = facade.layerManager
    this.skillPad = new SkillPad(controller)
    this.icons = new MenuIcons(controller, name => this.runCommand(name))
    this.events = new EventIcons(this.icons.rows[1], this.icons.rows[6], controller)
    this.dots = new MenuDots(this.icons, this.events, controller)
    this.dated = new DatedIcons(this.icons, () => this.dots.popUpdate())
    this.packs = new PackDownloads(this.icons)
    this.layout = new MenuLayout(this)
    mainMenuBgContainer.addChild(this.joystick, 0)
    this.joystick.setPosition(130, 160)
    mainMenuBgContainer.addChild(this.expBar)
    mainMenuBgContainer.addChild(this.chatView)
    this.chatView.y = 8
    mainMenuLayer.addChild(this.skillPad, SKILL_PAD_ORDER)
    for (const part of [
      this.joystick,
      this.expBar,
      this.chatView,
      this.skillPad,
      this.icons,
      this.packs,
      this.layout,
    ]) {
      this.belongings.own(part)
    }
    this.layout.update()
    this.playerInfoUpdate()
    this.addListeners()
    const touch = new MenuTouch(
      point => this.icons.find(point),
      () => this.layout.touchMap(),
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

  /** After every entry into a map, and whenever there are other skills. */
  updateSkillPad() {
    this.skillPad.updateSkillPad()
    const { currentMapId, copyInfo, allTemplates } = gameData
    if (currentMapId < 0) return
    const { mapTemplateList, copyTemplateList } = allTemplates
    const canFight = mapTemplateList.canAFK(currentMapId) && copyTemplateList.canAFK(copyInfo.currentId)
    this.icons.get('afk')?.setVisible(canFight)
  }

  dispose() {
    this.events.clear()
    this.belongings.dispose()
  }

  // ---- the player

  /** Everything about him is new. */
  private playerInfoUpdate() {
    this.icons.get('role')?.changeImage(`sceneIcon/mainmenu_btn1_${gameData.selfPlayerInfo?.career || 1}.png`)
    this.icons.remove('mail')
    this.friendResponseUpdate()
    this.privateChatUpdate()
    this.vipLevelUpdate()
    this.levelUpdate()
    this.xianweiUpdate()
    this.icons.get('dailyRecharge')?.setEffect(true)
    this.dayUpdate()
  }

  /** Whose offers they were, whose club has spoken, and what was whispered to him, nobody knows any more. */
  private forgetPlayer() {
    this.chatView.hideSceneChatView()
    this.dated.clear()
    this.icons.get('chat')?.setClubImg(false)
  }

  private levelUpdate() {
    const level = gameData.selfPlayerInfo?.level ?? 0
    // The experience that brought it came first.
    this.expBar.update()
    this.icons.updateLocks(level)
    this.events.updatePlayer()
    this.dated.update('online', 'open', 'feiXian', 'loginGift', 'dailyRecharge', 'waiXingChongjie', 'holiday')
    this.packs.update()
    this.updateYugaoLayer(level < LevelType.shenjianLevel)
    if (level <= LAST_LEVEL_WITHOUT_RANK) this.icons.remove('xianwei')
    else if (!this.icons.get('xianwei')) {
      this.icons.addLoose('xianwei', new MenuXianweiIcon(), { x: 280, y: 574 })
      this.xianweiUpdate()
    }
    this.dots.popUpdate()
  }

  private updateYugaoLayer(isThere: boolean) {
    if (!isThere) this.preview = this.belongings.drop(this.preview)
    else if (this.preview) this.preview.update()
    else {
      this.preview = this.belongings.own(new YugaoPanel())
      this.preview.setPosition(324, gameData.winHeight - 178)
      facade.layerManager.mainMenuBgContainer.addChild(this.preview)
      this.layout.update()
    }
  }

  private xianweiUpdate() {
    this.icons.get('xianwei')?.setXianwei(gameData.selfPlayerInfo?.xianwei ?? 1)
  }

  private vipLevelUpdate() {
    this.icons.get('vip')?.setLevelLabel(gameData.selfPlayerInfo?.vipLevel ?? 0)
  }

  /** What has its days is looked at once all of the new day is known. */
  private dayUpdate() {
    this.refresh = this.belongings.drop(this.refresh)
    this.refresh = this.belongings.afterFrames(REFRESH_DELAY, this.refreshDated)
  }

  private refreshDated() {
    gameData.allTemplates.openActivityTemplateList.updateList()
    this.dated.update()
  }

  /** The server tells of its events and offers after every login. */
  private reconnectHandler() {
    this.events.clear()
  }

  // ---- what is counted

  /** Without a number the icon goes. */
  private count(name: keyof typeof counted, count: number | null) {
    if (count === null) {
      this.icons.remove(name)
      return
    }
    const icon = this.icons.get(name) ?? this.icons.add(name, new MenuNumIcon(counted[name]), 2)
    icon.setShowNumPop(count)
  }

  private mailUpdate(count: number) {
    this.count('mail', count < 0 ? null : count)
  }

  private privateChatUpdate() {
    this.count('privateChat', gameData.chatInfo.getTotalUnreadCount() || null)
  }

  private friendResponseUpdate() {
    this.count('friendResponse', gameData.friendList.responseList.length || null)
  }

  private chatHandler(line: ChatItemInfo) {
    if (line.channel === ChannelType.system) return
    if (line.channel === ChannelType.privat) this.privateChatUpdate()
    if (gameData.chatPanelFlag) return
    this.chatView.show(line)
    if (CLUB_CHANNELS.includes(line.channel)) this.icons.get('chat')?.setClubImg(true)
  }

  // ---- the way out

  private exitHandler(isThere: boolean) {
    if (!isThere) {
      this.icons.remove('exit')
      return
    }
    const { winWidth, winHeight, copyInfo, serverTime } = gameData
    const icon =
      this.icons.get('exit') ??
      this.icons.addLoose('exit', new MenuIcon('sceneIcon/ui_exitIcon.png'), {
        x: winWidth - 50,
        y: winHeight - 185,
      })
    this.layout.update()
    const event = facade.copyTester.getActivityInfo(copyInfo.currentId)
    const left = event ? event.endTime - serverTime.getZeroPassTime() : 0
    if (left > 0) icon.setTime(TimeForm.minutes, left)
    else if (!event) icon.setLabel()
  }

  private exitTimeUpdate(seconds: number) {
    const icon = this.icons.get('exit')
    if (!icon || gameData.copyInfo.currentId === 0) return
    if (seconds === 0) icon.setLabel()
    else icon.setTime(TimeForm.minutes, seconds)
  }

  /** Panels, talks, and the head of whom he has selected. */
  private coverUpdate() {
    const { headViewPanel } = this.controller
    this.layout.hideBelow([
      ...facade.layerManager.getPanelBoxes(),
      ...(headViewPanel?.getTargetBoxes() ?? []),
    ])
  }

  // ---- touches and events

  private runCommand(name: CommandName) {
    facade.soundManager.playSound(facade.soundManager.BTN)
    if (glowsUntilSeen.includes(name)) (this.icons.get(name) as MenuIcon | undefined)?.setEffect(false)
    commands[name](this.controller, this)
  }

  private addListeners() {
    const { belongings, dated } = this
    const { dispatcher } = facade
    const { mailItemList, chatInfo, friendList, activityIconList, statInfo, clubInfo, openInfo } = gameData
    const self = gameData.selfPlayerInfo!

    belongings.follow(dispatcher, EventNames.playerInfo_selfInfo, this.playerInfoUpdate)
    belongings.follow(self, EventNames.playerInfo_expUpdate, () => this.expBar.update())
    belongings.follow(self, EventNames.playerInfo_levelUpdate, this.levelUpdate)
    belongings.follow(self, EventNames.playerInfo_xianweiUpdate, this.xianweiUpdate)
    belongings.follow(self, EventNames.playerInfo_vipUpdate, this.vipLevelUpdate)
    belongings.follow(self, EventNames.playerInfo_club, () => this.events.updatePlayer())
    belongings.follow(dispatcher, EventNames.global_dayUpdate, this.dayUpdate)
    belongings.follow(dispatcher, EventNames.global_reconnect, this.reconnectHandler)
    belongings.follow(dispatcher, EventNames.common_popData, kind => this.dots.popUpdate(kind))

    belongings.follow(mailItemList, EventNames.mainmenu_mailBtn, this.mailUpdate)
    belongings.follow(chatInfo, EventNames.chat_addItem, this.chatHandler)
    belongings.follow(friendList, EventNames.common_deleteFriend, this.privateChatUpdate)
    belongings.follow(dispatcher, EventNames.chat_unreadCountReset, this.privateChatUpdate)
    belongings.follow(friendList, EventNames.common_friendResponseUpdate, this.friendResponseUpdate)

    belongings.follow(dispatcher, EventNames.mainmenu_foldBtn, value => this.layout.foldMenu(value))
    belongings.follow(dispatcher, EventNames.mainmenu_headClick, value => this.layout.headClick(value))
    belongings.follow(dispatcher, EventNames.mainmenu_fightMode, mode => this.layout.setFightMode(mode))
    belongings.follow(dispatcher, EventNames.mainmenu_exitBtn, this.exitHandler)
    belongings.follow(dispatcher, EventNames.mainmenu_exitTimeUpdate, this.exitTimeUpdate)
    belongings.follow(dispatcher, EventNames.mainmenu_coverUpdate, this.coverUpdate)
    belongings.follow(dispatcher, EventNames.playerInfo_afkChange, isOn =>
      this.icons.get('afk')?.setAfk(isOn),
    )

    belongings.follow(activityIconList, EventNames.mainmenu_actIconUpdate, () => {
      if (this.events.updateOffers()) this.dots.popUpdate()
    })
    belongings.follow(activityIconList, EventNames.mainmenu_timeIconUpdate, type =>
      this.events.updateEvent(type),
    )
    belongings.follow(activityIconList, EventNames.mainmenu_timeIconRemove, type =>
      this.events.removeEvent(type),
    )

    belongings.follow(statInfo, EventNames.returnGiftInfo, () => dated.update('returnGift'))
    belongings.follow(statInfo, EventNames.stat_online_update, () => dated.update('online'))
    belongings.follow(clubInfo, EventNames.club_bossInfoUpdate, () => dated.update('clubBoss'))
    belongings.follow(self.moneyInfo, EventNames.playerInfo_moneyUpdate, () => dated.update('openLeiChong'))
    belongings.follow(openInfo, EventNames.playerInfo_selfInfo_Update, () => dated.update('openLeiChong'))
    belongings.follow(openInfo, EventNames.playerInfo_waiXingChongJie, () => dated.update('waiXingChongjie'))
    belongings.follow(gameData.dailyFirstRechargeInfo, EventNames.dailyRechargeInfoUpdate, () =>
      dated.update('dailyRecharge'),
    )
    belongings.follow(dispatcher, EventNames.kuozhanUpdate, () => this.packs.update())
    belongings.follow(dispatcher, EventNames.common_clearAllData, this.forgetPlayer)
  }
}
