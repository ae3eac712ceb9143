import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'
import type { Reminder } from '../../data/ReminderType'
import { Node } from '../../engine/Node'
import { dependsOnReminder, isAnyReminderOn } from '../common/followReminders'
import { onClick } from '../common/onClick'
import { TabSheetButton } from '../common/TabSheetButton'
import { LookType } from '../tips/playerActions'
import { QVNode } from '../widgets/QVNode'
import type { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { makeMask } from './mask'

interface TabInfo {
  tab: number
  /** The tab's button; null if the group has only one tab. */
  btn: TabSheetButton | null
  /** The tab's panel. Its feature creates it when the tab is first opened. */
  panel: QVNode | null
}

const WIDTH = 960
const HEIGHT = 640
const WINDOW_Z_ORDER = 99

const BACKDROP_OPACITY = 200
const TITLE_SIZE = 30
const TITLE_PLACE = { x: 40, y: 600 }

const BUTTON_PLACE = { x: 939, y: 496 }
const BUTTON_DISTANCE = 102
const BUTTON_Z_ORDER = 90

/** The reminders behind the red dot of each tab. */
const REMINDERS: ReadonlyMap<number, readonly Reminder[]> = new Map<number, Reminder[]>([
  [PanelTabType.fashion, ['fasionNum']],
  [PanelTabType.weaponGod, ['weaponGodNum']],
  [PanelTabType.weaponStrength, ['weaponStrengthNum']],
  [PanelTabType.weaponStone, ['weaponBaoshiNum']],
  [PanelTabType.weaponSoul, ['wuhunNum']],
  [PanelTabType.weaponPot, ['rongluNum']],
  [
    PanelTabType.tuJian,
    ['tujianSJNum', 'tujianMWNum', 'tujianSXNum', 'tujianSBNum', 'tujianBWNum', 'tujianAwardNum'],
  ],
  [PanelTabType.huanZhuang, ['huanZhuangAwardNum']],
  [PanelTabType.bag, ['bagItemNum', 'bagEquipNum']],
  [
    PanelTabType.advance,
    ['riderNum', 'petNum', 'wingNum', 'footNum', 'fabaoNum', 'zhenlingNum', 'shenjianNum'],
  ],
  [PanelTabType.huaXing_rider, ['fashionRiderNum']],
  [PanelTabType.huaXing_pet, ['fashingPetNum']],
  [PanelTabType.huaXing_wing, ['fashingWingNum']],
  [PanelTabType.boss_person, ['personBossNum']],
  [PanelTabType.boss_shenJiang, ['shenjiangNum']],
  [PanelTabType.ll, ['lilianNum']],
  [
    PanelTabType.waiGuan_soul,
    [
      'hunpoRiderNum',
      'hunpoWindNum',
      'hunpoFaBaoNum',
      'hunpoZhenLingNum',
      'hunpoShenJianNum',
      'hunpoFootNum',
      'hunpoPetNum',
    ],
  ],
  [PanelTabType.sheJiao_xianYuan, ['marryNum']],
  [PanelTabType.sheJiao_jieYi, ['oathNum']],
  [PanelTabType.tuJianYaoJing, ['tujianYaoJingNum']],
])

/**
 * The full-screen window with tabs. It shows one group of tabs at a time, with a button for each of them. Panels are
 * created by their features when the tab is first selected. They stay until another group opens or the window closes.
 */
export class UIPanelContainer extends Node {
  private readonly frame = new QVNode('uiPanelContainer.ExportJson')
  private readonly titleLabel = facade.displayFactory.newQVLabel(TITLE_SIZE, true)
  private tabInfos: TabInfo[] = []
  private currentTabInfo: TabInfo | null = null
  private currentTabGroup: readonly number[] | null = null
  /** The group that was open when the player last asked to inspect another player. */
  private groupBeforeInspection: readonly number[] | null = null
  /** The panels that were open when the player last asked to inspect another player. */
  private panelsBeforeInspection: readonly QVPanel[] = []
  /** The tab whose panel has disposed itself in this frame. */
  private emptiedTab: TabInfo | null = null

  constructor() {
    super()
    const { winWidth, winHeight } = gameData
    this.setPosition(winWidth / 2 - WIDTH / 2, winHeight / 2 - HEIGHT / 2)
    const backdrop = makeMask(BACKDROP_OPACITY)
    backdrop.setPosition(-this.x, -this.y)
    backdrop.blockTouches()
    this.addChild(backdrop)
    this.addChild(this.frame)
    this.titleLabel.setAnchorPoint(0, 0.5)
    this.titleLabel.setPosition(TITLE_PLACE.x, TITLE_PLACE.y)
    this.frame.addChild(this.titleLabel)
    this.addListeners()
  }

  /**
   * Opens a group of tabs and selects one of them, by default the first. The data is passed on to the tab's feature.
   * Nothing opens if no feature provides the tab.
   */
  initTabs(tabGroup: readonly number[], tab?: number, data?: unknown) {
    if (tabGroup === this.currentTabGroup) {
      const info = this.findTab(tab)
      if (info) this.setSelect(info, data)
      return
    }
    const availableTabs = tabGroup.filter(each => PanelTabType.hasPanel(each))
    const isTabRequested = tab !== undefined && tabGroup.includes(tab)
    const canOpen = isTabRequested ? availableTabs.includes(tab) : availableTabs.length > 0
    if (!canOpen) return
    this.closeOtherPanels()
    this.currentTabGroup = tabGroup
    this.createTabs(availableTabs, tabGroup.length > 1)
    this.showWindow()
    this.setSelect(this.findTab(tab) ?? this.tabInfos[0]!, data)
    this.popUpdate()
  }

  /** Closes the chat, the NPC dialogue and the group that was open before. */
  private closeOtherPanels() {
    facade.dispatcher.tell(EventNames.common_hideChatPanel)
    facade.layerManager.hideNpcPanel()
    this.clear()
    const hasClosingPanelOpenedGroup = this.currentTabGroup !== null
    if (hasClosingPanelOpenedGroup) this.clear()
  }

  private createTabs(tabs: readonly number[], hasButtons: boolean) {
    this.tabInfos = tabs.map(tab => ({ tab, btn: hasButtons ? this.createButton(tab) : null, panel: null }))
    this.placeButtons()
    // Some tabs appear when the player reaches a certain level.
    this.frame.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.placeButtons)
  }

  private showWindow() {
    if (this.parent) return
    this.hideBack()
    facade.layerManager.fixPanelContainer.addChild(this, WINDOW_Z_ORDER)
  }

  selectTabIndex(index: number) {
    const info = this.tabInfos[index]
    if (info) this.setSelect(info)
  }

  /**
   * Called by the features: shows the panel of a tab. If that tab is not selected, its group opens first, which makes
   * the feature call this method again.
   */
  showPanel(panel: QVNode, tabType: number) {
    if (this.currentTabInfo?.tab !== tabType) {
      const group = PanelTabType.allTabs.find(tabs => tabs.includes(tabType))
      console.log('+++++检测到非常规打开，开始自动创建新切卡+++++')
      if (group) {
        this.initTabs(group, tabType)
        return
      }
    }
    if (!this.currentTabInfo || panel.isDisposed) return
    if (panel !== this.currentTabInfo.panel) this.replacePanel(this.currentTabInfo, panel)
    if (!panel.parent) this.addChild(panel)
  }

  private replacePanel(info: TabInfo, panel: QVNode) {
    const previousPanel = info.panel
    info.panel = panel
    panel.own({ dispose: () => this.removePanel(panel) })
    previousPanel?.dispose()
  }

  getCurrentPanel() {
    return this.currentTabInfo?.panel ?? null
  }

  /** Updates the red dots that depend on one reminder; without an event, or with 0, all of them. */
  popUpdate(event?: GameEvent<number>) {
    const changedReminder = event?.data ?? 0
    for (const { tab, btn } of this.tabInfos) {
      const reminders = REMINDERS.get(tab) ?? []
      if (dependsOnReminder(reminders, changedReminder)) btn?.setShowPop(isAnyReminderOn(reminders))
    }
  }

  /**
   * Called when the player asks to inspect another player. `showLookPanel` can then see whether he has opened something
   * else since.
   */
  rememberOpenPanels() {
    this.groupBeforeInspection = this.currentTabGroup
    this.panelsBeforeInspection = facade.layerManager.windows
  }

  /**
   * Opens the inspected player as soon as all three parts of the server's answer have arrived, unless the player has
   * opened something else in the meantime.
   */
  showLookPanel() {
    const { lookInfo } = gameData
    const { initDataFinish1, initDataFinish2, initDataFinish3, lookType } = lookInfo
    const isComplete = initDataFinish1 && initDataFinish2 && initDataFinish3
    if (!isComplete || this.hasOpenedOtherMeanwhile()) return
    const { lookCompare, lookRole, lookTab } = PanelTabType
    // The previously inspected player is closed first, because `initTabs` would keep the panels of an open group.
    if (this.currentTabGroup === lookTab) this.clear()
    this.initTabs(lookTab, lookType === LookType.compare ? lookCompare : lookRole)
    lookInfo.lookType = LookType.inspect
  }

  /** Whether the player has opened something else since he asked to inspect another player. */
  private hasOpenedOtherMeanwhile() {
    const { currentTabGroup, groupBeforeInspection, panelsBeforeInspection } = this
    const isOtherGroup = currentTabGroup !== PanelTabType.lookTab && currentTabGroup !== groupBeforeInspection
    if (currentTabGroup && isOtherGroup) return true
    return facade.layerManager.windows.some(panel => !panelsBeforeInspection.includes(panel))
  }

  clear() {
    const infos = this.tabInfos
    this.tabInfos = []
    this.currentTabInfo = null
    this.currentTabGroup = null
    for (const { btn, panel } of infos) {
      btn?.dispose()
      panel?.dispose()
    }
  }

  /** If a closing panel opens another group, the window stays open. */
  close() {
    this.clear()
    if (this.currentTabGroup) return
    this.removeFromParent(false)
    this.showBack()
  }

  /** Shows the world behind the window again. */
  showBack() {
    facade.layerManager.showBack(this)
  }

  hideBack() {
    facade.layerManager.hideBack(this)
  }

  private addListeners() {
    onClick(this.frame.find('closeBtn', QVSprite), this.clickHandler, this)
    facade.dispatcher.addEventListener(EventNames.common_popData, this.popUpdate, this)
    facade.dispatcher.addEventListener(EventNames.look_InfoReturn, this.showLookPanel, this)
    facade.dispatcher.addEventListener(EventNames.global_hourUpdate, this.placeButtons, this)
  }

  /** The close button. After inspecting a player it leads back to the list in which he was selected. */
  private clickHandler() {
    const isLook = this.currentTabGroup === PanelTabType.lookTab
    if (isLook && gameData.lookInfo.panelType > 0) gameData.lookInfo.openLastPanel()
    else this.close()
  }

  private tabClickHandler(sender: Node) {
    const info = this.tabInfos.find(({ btn }) => btn === sender)
    if (info) this.setSelect(info)
  }

  /** A panel has disposed itself. It is created again when its tab is selected the next time. */
  private removePanel(panel: QVNode) {
    const info = this.tabInfos.find(each => each.panel === panel)
    if (!info) return
    info.panel = null
    // The feature may still show another panel for the tab in this frame.
    this.emptiedTab = info
    facade.ticker.callAfterTicks(this.closeIfStillEmpty, this)
  }

  private closeIfStillEmpty() {
    const { emptiedTab, currentTabInfo } = this
    this.emptiedTab = null
    if (emptiedTab && emptiedTab === currentTabInfo && !emptiedTab.panel) this.close()
  }

  private findTab(tab: number | undefined) {
    return this.tabInfos.find(info => info.tab === tab)
  }

  private createButton(tab: number) {
    const button = new TabSheetButton()
    button.setLabel(PanelTabType.getTabTitle(tab))
    onClick(button, this.tabClickHandler, this)
    return button
  }

  /** Places the buttons of all unlocked tabs without gaps. A tab without a button can still be opened by `initTabs`. */
  private readonly placeButtons = () => {
    let shownCount = 0
    for (const { tab, btn } of this.tabInfos) {
      btn?.removeFromParent(false)
      if (!btn || !PanelTabType.isCanShow(tab)) continue
      btn.setPosition(BUTTON_PLACE.x, BUTTON_PLACE.y - BUTTON_DISTANCE * shownCount)
      this.frame.addChild(btn, BUTTON_Z_ORDER + shownCount)
      shownCount++
    }
  }

  private setSelect(info: TabInfo, data?: unknown) {
    if (info === this.currentTabInfo) return
    this.currentTabInfo?.btn?.setSelected(false)
    this.currentTabInfo?.panel?.removeFromParent(false)
    this.currentTabInfo = info
    this.titleLabel.text = PanelTabType.getTabTitle(info.tab)
    info.btn?.setSelected(true)
    if (!info.panel) PanelTabType.handleByTab(info.tab, data)
    else if (!info.panel.parent) this.addChild(info.panel)
  }
}
