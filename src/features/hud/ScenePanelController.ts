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

type Made<Name extends keyof PanelClasses> = InstanceType<PanelClasses[Name]>

type RankAwards =
  ConstructorParameters<typeof AwardZhanChangPanel> extends [unknown, ...infer Rest] ? Rest : never

const CORNER: Readonly<Point> = { x: 0, y: 0 }
/** How far the task track stands below the upper edge. */
const TASK_TRACK_TOP = 213
const LEFT = 4
/** From the upper right corner. */
const LIAN_ZHAN_EDGE = 150
/** Fewer kills in a row are not counted. */
const LEAST_LIAN_ZHAN = 2

/**
 * The switchboard over the map: opens the features' panels, by their events and by its operations, and keeps what is
 * always there. There is never a second panel of a kind. Those that need no more than a line stand in
 * `panelOperations.ts`.
 */
export class ScenePanelController extends PanelOperations {
  readonly sceneInfo: SceneInfo
  /** The panels that ask with it come from the same feature. */
  warMessageSender!: Made<'WarMessageSender'>
  sceneTaskPanel?: Made<'SceneTaskPanel'>
  mainMenu?: Made<'MainMenu'>
  headViewPanel?: Made<'HeadViewController'>
  private cifuController?: Made<'CifuController'>
  private followPanel: QVNode | null = null
  private warPlacePanel: Made<'WarPlacePanel'> | null = null

  constructor(readonly sceneModule: SceneModule) {
    super()
    this.sceneInfo = sceneModule.sceneInfo
  }

  /** The scene module knows the switchboard by now, and what is made here finds it there. */
  init() {
    const { panels, layerManager } = facade
    const sender = panels.make('WarMessageSender')
    sender?.add(this.sceneModule)
    if (sender) this.warMessageSender = sender
    this.sceneTaskPanel = panels.make('SceneTaskPanel')
    this.sceneTaskPanel?.setPosition(LEFT, gameData.winHeight - TASK_TRACK_TOP)
    if (this.sceneTaskPanel) layerManager.mainMenuLayer.addChild(this.sceneTaskPanel)
    this.mainMenu = panels.make('MainMenu', this)
    this.headViewPanel = panels.make('HeadViewController', this)
    this.cifuController = panels.make('CifuController', this)
    this.addListeners()
  }

  /** Another map. What must not stay open closes by itself. */
  clear() {
    this.setLianZhan(0)
  }

  /** The player logs out, and takes along what does not stand in the stack of panels. */
  clearData() {
    this.cifuController?.clear()
    this.followPanel?.dispose()
    this.slots.closeAll()
  }

  updateSkillPad() {
    this.mainMenu?.updateSkillPad()
  }

  // ---- in place of the task track

  /** At the end of every entry into a map, also into another one of the same copy. */
  showFollowPanel() {
    const { mainMenuLayer } = facade.layerManager
    this.followPanel?.dispose()
    this.followPanel = this.makeFollowPanel()
    if (this.followPanel) {
      mainMenuLayer.addChild(this.followPanel)
      this.sceneTaskPanel?.removeFromParent(false)
    } else if (this.sceneTaskPanel && !this.sceneTaskPanel.parent) mainMenuLayer.addChild(this.sceneTaskPanel)
    this.updateSkillPad()
  }

  private makeFollowPanel(): QVNode | null {
    const [name, top] = findFollowPanel() ?? []
    if (!name) return null
    const { currentMapId, copyInfo, winHeight } = gameData
    const place = copyInfo.currentId > 0 ? copyInfo.currentId : currentMapId
    const panel = facade.panels.make(name, this, place) ?? null
    panel?.setPosition(LEFT, winHeight - top!)
    return panel
  }

  /** How many somebody has killed in a row. */
  setLianZhan(count?: number) {
    if (count === undefined) return
    if (count < LEAST_LIAN_ZHAN) {
      this.slots.close('LianZhanView')
      return
    }
    const { winWidth, winHeight } = gameData
    const layer = facade.layerManager.mainMenuLayer
    const corner = { x: winWidth - LIAN_ZHAN_EDGE, y: winHeight - LIAN_ZHAN_EDGE, layer }
    this.slots.showAt(corner, 'LianZhanView')?.setData(count)
  }

  // ---- what hides the menu

  /** A second talk takes the place of the first. */
  showNpcTalkView(descriptionId: string | number) {
    this.whenFree(() => {
      this.slots.showAt(CORNER, 'NewlyCopyTalkView', this)?.setInfo(descriptionId)
      this.updateMenu()
    })
  }

  /**
   * To whom the player has come, perhaps with a window open: then the talk waits for its end. To who has left meanwhile
   * nobody speaks.
   */
  showNpcPanel(npcId: number) {
    const { layerManager } = facade
    const { scenePlayerList } = this.sceneInfo
    const mapId = gameData.currentMapId
    const { x, y } = scenePlayerList.selfPlayer!.getPos()
    const speak = () => {
      const self = scenePlayerList.selfPlayer
      if (!self || self.isWalking || gameData.currentMapId !== mapId) return
      // On another map he has a way to go, and waits for his flight.
      if (gameData.selfPlayerInfo!.scenePath?.length) return
      if (facade.stringUtils.pointsEqual(self.getPos(), { x, y })) layerManager.showNpcPanel(npcId)
    }
    this.whenFree(speak, { isBusy: () => layerManager.hasModalWindow })
  }

  showWelcomeAwardPanel() {
    this.slots.show('WelcomePanel')
    this.updateMenu()
  }

  /** Judged anew whenever a panel closes, however it does. */
  private updateMenu() {
    const isWelcome = this.slots.get('WelcomePanel') !== null
    const isTalk = this.slots.get('NewlyCopyTalkView') !== null
    if (isWelcome || isTalk) this.mainMenu?.hide()
    else this.mainMenu?.show()
    // The talk's upper band would leave its lower edge.
    if (this.headViewPanel) this.headViewPanel.selfHeadView.visible = !isTalk
    if (this.sceneTaskPanel) this.sceneTaskPanel.visible = !isWelcome
  }

  // ---- panels with a rule of their own

  showRelivePanel() {
    const { copyTemplateList } = gameData.allTemplates
    // Of the melee's lives this may have been the last.
    const { selfInfo } = gameData.warDatas.luanDou2Info
    if (selfInfo && selfInfo.sign <= 0) return
    if (copyTemplateList.isShowRelivePanel(gameData.copyInfo.currentId)) this.slots.show('RelivePanel', this)
  }

  showPayPanel() {
    if (gameData.accountInfo.getCurrent()?.isPay) this.slots.show('PayPanel')
    else facade.tipsManager.quickTip.show('充值未开放，敬请期待！')
  }

  showZhuanShuGiftBuyPanel(payId?: number) {
    const gift = payId === undefined ? undefined : gameData.allTemplates.payTemplateList.getInfoById(payId)
    this.slots.show('WelfareZhuanShuGiftBuyView', this, gift)
  }

  showXiLianPanel(item: ItemInfo) {
    this.slots.show('WeaponXiLianPanel', item)
  }

  /** The number counts tabs from 1; without one the panel chooses. */
  showDailyFirstRechargePanel(tab?: number) {
    if (this.slots.get('DailyFirstRechargePanel')) return
    const panel = this.slots.show('DailyFirstRechargePanel')
    if (tab) panel?.selectTabIndex(tab - 1)
  }

  showTeamPanel([kind, isLeader, boss]: DataOf<typeof EventNames.common_showTeamPanel>) {
    if (!this.slots.get('TeamPanel')) this.slots.show('TeamPanel', this, kind, isLeader, boss)?.updateInfo()
  }

  /** A result that comes while another one is shown is lost. */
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

  /** The battlefield has no module of its own: the large window asks for it here. */
  showWarPlacePanel(tabIndex = 0) {
    if (!this.warPlacePanel || this.warPlacePanel.isDisposed) {
      this.warPlacePanel = facade.panels.make('WarPlacePanel', this, tabIndex) ?? null
    }
    if (!this.warPlacePanel) return
    facade.layerManager.uiPanelContainer?.showPanel(this.warPlacePanel, PanelTabType.warPlace)
  }

  // ---- panels that several features fill

  showAwardPanel(award: ConstructorParameters<typeof AwardPanel>) {
    this.slots.show(AwardPanel, ...award)
  }

  hideAwardPanel() {
    this.slots.close(AwardPanel)
  }

  /** What the places of an event win. */
  showAwardZhanChangPanel(...awards: RankAwards) {
    this.slots.show(AwardZhanChangPanel, this, ...awards)
  }

  hideAwardZhanChangPanel() {
    this.slots.close(AwardZhanChangPanel)
  }

  showNumberPanel(question: ConstructorParameters<typeof NumberPanel>) {
    this.slots.show(NumberPanel, ...question)
  }

  // ---- what opens and closes panels from afar

  private addListeners() {
    const { copyInfo, warDatas } = gameData
    const listeners = new Belongings(this)
    listeners.follow(copyInfo, EventNames.copy_sweepComplate, this.showSweepPanel)
    listeners.follow(warDatas.douShenInfo, EventNames.war_doushen_result, this.showDoushenPanel)

    const on = <Code extends number>(event: Code, operation: (data: DataOf<Code>) => unknown) =>
      listeners.follow(facade.dispatcher, event, operation)
    on(EventNames.global_panelClose, this.updateMenu)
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
