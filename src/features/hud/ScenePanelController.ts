import type { DataOf } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'
import type { Point } from '../../engine/geometry'
import { ByteArray } from '../../net/ByteArray'
import type { SceneInfo } from '../../scene/SceneInfo'
import type { SceneModule } from '../../scene/SceneModule'
import { AwardPanel } from '../../ui/common/AwardPanel'
import { AwardZhanChangPanel } from '../../ui/common/AwardZhanChangPanel'
import { NumberPanel } from '../../ui/common/NumberPanel'
import { Belongings } from '../../ui/widgets/Belongings'
import type { QVNode } from '../../ui/widgets/QVNode'
import type { CopySweepInfo } from '../copy/CopySweepInfo'
import type { PanelClasses } from '../Feature'
import type { ItemInfo } from '../player/ItemInfo'
import { findFollowPanel } from './followPanels'
import { PanelOperations } from './panelOperations'

type PanelOf<Name extends keyof PanelClasses> = InstanceType<PanelClasses[Name]>

type RankAwards =
  ConstructorParameters<typeof AwardZhanChangPanel> extends [unknown, ...infer Rest] ? Rest : never

const ORIGIN: Readonly<Point> = { x: 0, y: 0 }
/** Distance of the task tracker from the upper edge of the window. */
const TASK_TRACKER_FROM_TOP = 213
const TASK_TRACKER_X = 4
/** Above the touch areas of the menu's icons: that of the icon for payments reaches into the panel. */
const FOLLOW_PANEL_Z_ORDER = 3
/** Distance of the kill streak counter from the upper and the right edge of the window. */
const KILL_STREAK_MARGIN = 150
/** Shorter kill streaks are not shown. */
const MIN_KILL_STREAK = 2

/**
 * Opens the panels of all features over the map, and owns the views that are always on the screen. Each panel is open
 * only once at a time. Other classes open panels through its methods or by events. Methods that only open or close a
 * panel are made from the tables in `panelOperations.ts`.
 */
export class ScenePanelController extends PanelOperations {
  readonly sceneInfo: SceneInfo
  /** Always set when a battlefield panel is open, because the same feature provides the panels and the sender. */
  warMessageSender!: PanelOf<'WarMessageSender'>
  sceneTaskPanel?: PanelOf<'SceneTaskPanel'>
  mainMenu?: PanelOf<'MainMenu'>
  headViewPanel?: PanelOf<'HeadViewController'>
  private cifuController?: PanelOf<'CifuController'>
  private followPanel: QVNode | null = null
  private warPlacePanel: PanelOf<'WarPlacePanel'> | null = null

  constructor(readonly sceneModule: SceneModule) {
    super()
    this.sceneInfo = sceneModule.sceneInfo
  }

  /** Separate from the constructor, because the views made here read this controller from the scene module. */
  init() {
    const { panels, layerManager } = facade
    const warMessageSender = panels.make('WarMessageSender')
    if (warMessageSender) {
      warMessageSender.add(this.sceneModule)
      this.warMessageSender = warMessageSender
    }
    this.sceneTaskPanel = panels.make('SceneTaskPanel')
    this.sceneTaskPanel?.setPosition(TASK_TRACKER_X, gameData.winHeight - TASK_TRACKER_FROM_TOP)
    if (this.sceneTaskPanel) layerManager.mainMenuLayer.addChild(this.sceneTaskPanel)
    this.mainMenu = panels.make('MainMenu', this)
    this.headViewPanel = panels.make('HeadViewController', this)
    this.cifuController = panels.make('CifuController', this)
    this.addListeners()
  }

  /** Called when the player enters another map. Hides the kill streak; panels of the old map close by themselves. */
  clear() {
    this.setLianZhan(0)
  }

  /** Called at logout. Closes the views that are not in the stack of panels, which is closed elsewhere. */
  clearData() {
    this.cifuController?.clear()
    this.followPanel?.dispose()
    this.slots.closeAll()
  }

  updateSkillPad() {
    this.mainMenu?.updateSkillPad()
  }

  // ---- views over the map

  /**
   * Called whenever the player has entered a map. In copies and on the maps of world bosses, a panel about the current
   * copy or boss takes the place of the task tracker.
   */
  showFollowPanel() {
    const { mainMenuLayer } = facade.layerManager
    const taskTracker = this.sceneTaskPanel
    this.followPanel?.dispose()
    this.followPanel = this.makeFollowPanel()
    if (this.followPanel) {
      mainMenuLayer.addChild(this.followPanel, FOLLOW_PANEL_Z_ORDER)
      taskTracker?.removeFromParent(false)
    } else if (taskTracker && !taskTracker.parent) {
      mainMenuLayer.addChild(taskTracker)
    }
    this.updateSkillPad()
  }

  private makeFollowPanel(): QVNode | null {
    const found = findFollowPanel()
    if (!found) return null
    const { currentMapId, copyInfo, winHeight } = gameData
    const copyOrMapId = copyInfo.currentId > 0 ? copyInfo.currentId : currentMapId
    const panel = facade.panels.make(found.name, this, copyOrMapId) ?? null
    panel?.setPosition(TASK_TRACKER_X, winHeight - found.fromTop)
    return panel
  }

  /** Shows the length of the player's kill streak (连斩). */
  setLianZhan(count?: number) {
    if (count === undefined) return
    if (count < MIN_KILL_STREAK) {
      this.slots.close('LianZhanView')
      return
    }
    const { winWidth, winHeight } = gameData
    const layer = facade.layerManager.mainMenuLayer
    const corner = { x: winWidth - KILL_STREAK_MARGIN, y: winHeight - KILL_STREAK_MARGIN, layer }
    this.slots.showAt(corner, 'LianZhanView')?.setData(count)
  }

  // ---- dialogues and the welcome panel

  /** Replaces the text of a story dialogue that is open already. */
  showNpcTalkView(descriptionId: string | number) {
    this.openWhenUnblocked(() => {
      this.slots.showAt(ORIGIN, 'NewlyCopyTalkView', this)?.setInfo(descriptionId)
      this.updateMenuVisibility()
    })
  }

  /**
   * Opens the dialogue of an NPC that the player has walked to. While another window is open the dialogue waits, and it
   * is dropped if the player has moved away by then.
   */
  showNpcPanel(npcId: number) {
    const { layerManager } = facade
    const mapId = gameData.currentMapId
    const { x, y } = this.sceneInfo.scenePlayerList.selfPlayer!.getPos()
    const openDialogue = () => {
      if (this.hasPlayerStayedAt(mapId, { x, y })) layerManager.showNpcPanel(npcId)
    }
    this.openWhenUnblocked(openDialogue, { isBlocked: () => layerManager.hasModalWindow })
  }

  /** Whether the player still stands at this position, and is not about to be taken to another map. */
  private hasPlayerStayedAt(mapId: number, position: Readonly<Point>) {
    const self = this.sceneInfo.scenePlayerList.selfPlayer
    if (!self || self.isWalking || gameData.currentMapId !== mapId) return false
    const mapsAhead = gameData.selfPlayerInfo!.scenePath?.length ?? 0
    return mapsAhead === 0 && facade.stringUtils.pointsEqual(self.getPos(), position)
  }

  showWelcomeAwardPanel() {
    this.slots.show('WelcomePanel')
    this.updateMenuVisibility()
  }

  /** Hides the menu behind a dialogue and the welcome panel. Called when one of them opens or any panel closes. */
  private updateMenuVisibility() {
    const isWelcomeOpen = this.slots.get('WelcomePanel') !== null
    const isDialogueOpen = this.slots.get('NewlyCopyTalkView') !== null
    if (isWelcomeOpen || isDialogueOpen) this.mainMenu?.hide()
    else this.mainMenu?.show()
    // A dialogue covers only the upper part of the player's portrait, so the portrait is hidden.
    if (this.headViewPanel) this.headViewPanel.selfHeadView.visible = !isDialogueOpen
    if (this.sceneTaskPanel) this.sceneTaskPanel.visible = !isWelcomeOpen
  }

  // ---- panels with a rule of their own

  showRelivePanel() {
    const { copyTemplateList } = gameData.allTemplates
    // In the melee event (大乱斗) each player has a limited number of lives.
    const { selfInfo } = gameData.warDatas.luanDou2Info
    const hasNoLifeLeft = selfInfo && selfInfo.sign <= 0
    if (hasNoLifeLeft) return
    if (copyTemplateList.isShowRelivePanel(gameData.copyInfo.currentId)) this.slots.show('RelivePanel', this)
  }

  showPayPanel() {
    if (gameData.accountInfo.getCurrent()?.isPay) this.slots.show('PayPanel')
    else facade.tipsManager.quickTip.show('充值未开放，敬请期待！')
  }

  /** Offers the player a gift pack (专属礼包), by its id in the pay table. */
  showZhuanShuGiftBuyPanel(payId?: number) {
    const gift = payId === undefined ? undefined : gameData.allTemplates.payTemplateList.getInfoById(payId)
    this.slots.show('WelfareZhuanShuGiftBuyView', this, gift)
  }

  /** Opens the panel that re-rolls a property of worn equipment (洗炼). The item is the material. */
  showXiLianPanel(item: ItemInfo) {
    this.slots.show('WeaponXiLianPanel', item)
  }

  /** Tabs are numbered from 1. Without a number the panel chooses one itself. */
  showDailyFirstRechargePanel(tab?: number) {
    if (this.slots.get('DailyFirstRechargePanel')) return
    const panel = this.slots.show('DailyFirstRechargePanel')
    if (tab) panel?.selectTabIndex(tab - 1)
  }

  showTeamPanel([kind, isLeader, boss]: DataOf<typeof EventNames.common_showTeamPanel>) {
    if (!this.slots.get('TeamPanel')) this.slots.show('TeamPanel', this, kind, isLeader, boss)?.updateInfo()
  }

  /** Shows the result of a copy. It is dropped if another result is still open. */
  showCopyComplatePanel([copyId, result]: DataOf<typeof EventNames.copy_showComplatePanel>) {
    if (this.slots.get('SettlementPanel')) return
    const panel = this.slots.show('SettlementPanel', this)
    const { WANGZHE_COPYID, WUSHEN_COPYID } = gameData.allTemplates.copyTemplateList
    if (!(result instanceof ByteArray)) panel?.initDouShen(result)
    else if (copyId === WANGZHE_COPYID) panel?.initWarOfKings(result)
    else if (copyId === WUSHEN_COPYID) panel?.initWuShen(result)
    else panel?.initData(copyId, result)
  }

  showSweepPanel(sweep: CopySweepInfo) {
    if (!this.slots.get('SettlementPanel')) this.slots.show('SettlementPanel')?.initSweep(sweep)
  }

  /** The battlefield is a tab of the large window but has no module, so the window opens it through this method. */
  showWarPlacePanel(tabIndex = 0) {
    if (!this.warPlacePanel || this.warPlacePanel.isDisposed) {
      this.warPlacePanel = facade.panels.make('WarPlacePanel', this, tabIndex) ?? null
    }
    if (!this.warPlacePanel) return
    facade.layerManager.uiPanelContainer?.showPanel(this.warPlacePanel, PanelTabType.warPlace)
  }

  // ---- panels that several features share

  showAwardPanel(award: ConstructorParameters<typeof AwardPanel>) {
    this.slots.show(AwardPanel, ...award)
  }

  hideAwardPanel() {
    this.slots.close(AwardPanel)
  }

  /** Lists the awards for each rank of an event. */
  showAwardZhanChangPanel(...awards: RankAwards) {
    this.slots.show(AwardZhanChangPanel, this, ...awards)
  }

  hideAwardZhanChangPanel() {
    this.slots.close(AwardZhanChangPanel)
  }

  showNumberPanel(question: ConstructorParameters<typeof NumberPanel>) {
    this.slots.show(NumberPanel, ...question)
  }

  // ---- events that open and close panels

  private addListeners() {
    const { copyInfo, warDatas } = gameData
    const listeners = new Belongings(this)
    listeners.follow(copyInfo, EventNames.copy_sweepComplate, this.showSweepPanel)
    listeners.follow(warDatas.douShenInfo, EventNames.war_doushen_result, this.showDoushenPanel)

    const on = <Code extends number>(event: Code, operation: (data: DataOf<Code>) => unknown) =>
      listeners.follow(facade.dispatcher, event, operation)
    on(EventNames.global_panelClose, this.updateMenuVisibility)
    on(EventNames.common_showFollowPanel, this.showFollowPanel)
    on(EventNames.common_showLianzhanView, this.setLianZhan)
    on(EventNames.common_showNumberPanel, this.showNumberPanel)
    on(EventNames.common_showChatPanel, this.showChatPanel)
    on(EventNames.common_hideChatPanel, this.hideChatPanel)
    on(EventNames.common_showTeamPanel, this.showTeamPanel)
    on(EventNames.common_hideTeamPanel, this.hideTeamPanel)
    on(EventNames.common_taskClubAndDailyUpdate, this.showTaskCompleteView)
    on(EventNames.copy_showComplatePanel, this.showCopyComplatePanel)
    on(EventNames.guide_npcTalkView, this.showNpcTalkView)
    on(EventNames.open_guideRiderPanel, this.showGuideRiderPanel)
    on(EventNames.open_luckyTreasurePanel, this.showLuckyTreasurePanel)
    on(EventNames.open_onlineAwardPanel, this.showOnlineAwardPanel)
    on(EventNames.open_xianWeiUpLevelPanel, this.showXianWeiUpLevelPanel)
    on(EventNames.open_xianweiTipsPanel, this.showXianWeiTipView)
    on(EventNames.panel_open_awardPanel, this.showAwardPanel)
    on(EventNames.panel_close_awardPanel, this.hideAwardPanel)
    on(EventNames.panel_open_dailyFirst, this.showDailyFirstRechargePanel)
    on(EventNames.panel_open_payPanel, this.showPayPanel)
    on(EventNames.panel_open_waiXingChongJie, this.showWaiXingChongJiePanel)
    on(EventNames.war_showLieMoMatchPanel, this.showLieMoMatchPanel)
    on(EventNames.war_showTGHJMatchPanel, this.showTGHJMatchPanel)
    on(EventNames.war_showWOKMatchPanel, this.showWarOfKingsMatchPanel)
    on(EventNames.war_showWushenMatchPanel, this.showWuShenMatchPanel)
    on(EventNames.war_showXunBaoMatchPanel, this.showXunBaoMatchPanel)
    on(EventNames.war_showZhuoYaoMatchPanel, this.showZhuoYaoMatchPanel)
    on(EventNames.warPlacePanel, this.showWarPlacePanel)
    on(EventNames.weapon_showXiLianPanel, this.showXiLianPanel)
    on(EventNames.welcome_awardPanel, this.showWelcomeAwardPanel)
    on(EventNames.welfare_ZhuanShuShowBuyView, this.showZhuanShuGiftBuyPanel)
  }
}
