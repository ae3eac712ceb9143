import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import { Node } from '../../engine/Node'
import { TabSheetButton } from '../common/TabSheetButton'
import { QVNode } from '../widgets/QVNode'
import type { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { makeMask } from './mask'

interface TabInfo {
  tab: number
  /** A single tab needs none. */
  btn: TabSheetButton | null
  /** What fills the tab; its feature makes it when the tab is first opened. */
  panel: QVNode | null
}

const WIDTH = 960
const HEIGHT = 640
const ORDER = 99

const BACKDROP_OPACITY = 200
const TITLE_SIZE = 30
const TITLE_PLACE = { x: 40, y: 600 }

const BUTTON_PLACE = { x: 939, y: 496 }
const BUTTON_DISTANCE = 102
const BUTTON_ORDER = 90

/** What lights the red dot of each tab. */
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
 * The full-screen window in which the large features open, with a button for each tab of a group. A tab's feature
 * makes its panel when the tab is first chosen; the panel stays until another group opens or the window closes. The
 * window never stands empty.
 */
export class UIPanelContainer extends Node {
  private readonly frame = new QVNode('uiPanelContainer.ExportJson')
  private readonly titleLabel = facade.displayFactory.newQVLabel(TITLE_SIZE, true)
  private tabInfos: TabInfo[] = []
  private currentTabInfo: TabInfo | null = null
  private currentGroup: readonly number[] | null = null
  /** The group that was open when the player asked for his last look at somebody, and the panels over it. */
  private lookedFrom: readonly number[] | null = null
  private lookedOver: readonly QVPanel[] = []
  /** The tab whose panel ended by itself. */
  private emptied: TabInfo | null = null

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
   * Opens a group of tabs, at one of them where that is asked for; the data is for the tab's feature. Where no feature
   * fills the tab, nothing opens.
   */
  initTabs(tabGroup: readonly number[], tab?: number, data?: unknown) {
    if (tabGroup === this.currentGroup) {
      const info = this.findTab(tab)
      if (info) this.setSelect(info, data)
      return
    }
    const tabs = tabGroup.filter(each => PanelTabType.isThere(each))
    if (tab !== undefined && tabGroup.includes(tab) ? !tabs.includes(tab) : tabs.length === 0) return
    facade.dispatcher.tell(EventNames.common_hideChatPanel)
    facade.layerManager.hideNpcPanel()
    this.clear()
    // What a closing panel has opened meanwhile gives way, too.
    if (this.currentGroup) this.clear()
    this.currentGroup = tabGroup
    this.tabInfos = tabs.map(tab => ({
      tab,
      btn: tabGroup.length > 1 ? this.makeButton(tab) : null,
      panel: null,
    }))
    this.placeButtons()
    // A new level opens some.
    this.frame.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.placeButtons)
    if (!this.parent) {
      this.hideBack()
      facade.layerManager.fixPanelContainer.addChild(this, ORDER)
    }
    this.setSelect(this.findTab(tab) ?? this.tabInfos[0]!, data)
    this.popUpdate()
  }

  selectTabIndex(index: number) {
    const info = this.tabInfos[index]
    if (info) this.setSelect(info)
  }

  /** The tab's feature answers a request for its panel. A panel that nobody asked for opens its group. */
  showPanel(panel: QVNode, tabType: number) {
    if (this.currentTabInfo?.tab !== tabType) {
      const group = PanelTabType.allTabs.find(tabs => tabs.includes(tabType))
      console.log('+++++检测到非常规打开，开始自动创建新切卡+++++')
      if (group) {
        this.initTabs(group, tabType)
        return
      }
    }
    const info = this.currentTabInfo
    if (!info || panel.isDisposed) return
    const former = info.panel
    if (panel !== former) {
      info.panel = panel
      panel.own({ dispose: () => this.forget(panel) })
      former?.dispose()
    }
    if (!panel.parent) this.addChild(panel)
  }

  getCurrentPanel() {
    return this.currentTabInfo?.panel ?? null
  }

  /** Without an event, or with 0, all red dots. */
  popUpdate(event?: GameEvent<number>) {
    const kind = event?.data ?? 0
    for (const { tab, btn } of this.tabInfos) {
      const reminders = REMINDERS.get(tab) ?? []
      if (kind > 0 && !reminders.some(reminder => ReminderType[reminder] === kind)) continue
      btn?.setShowPop(reminders.some(reminder => (facade.playerInfoTester?.[reminder] ?? 0) > 0))
    }
  }

  awaitLook() {
    this.lookedFrom = this.currentGroup
    this.lookedOver = facade.layerManager.windows
  }

  /** The answer to a look at another player comes in three parts, and too late for who has opened something else. */
  showLookPanel() {
    const { lookInfo } = gameData
    if (!lookInfo.initDataFinish1 || !lookInfo.initDataFinish2 || !lookInfo.initDataFinish3) return
    const { lookCompare, lookRole, lookTab } = PanelTabType
    if (this.currentGroup && this.currentGroup !== lookTab && this.currentGroup !== this.lookedFrom) return
    if (facade.layerManager.windows.some(panel => !this.lookedOver.includes(panel))) return
    // Who was looked at before gives way, with all that was drawn of him.
    if (this.currentGroup === lookTab) this.clear()
    this.initTabs(lookTab, lookInfo.lookType === 1 ? lookCompare : lookRole)
    lookInfo.lookType = 0
  }

  clear() {
    const infos = this.tabInfos
    this.tabInfos = []
    this.currentTabInfo = null
    this.currentGroup = null
    for (const { btn, panel } of infos) {
      btn?.dispose()
      panel?.dispose()
    }
  }

  /** Should a closing panel open another group, the window stays for it. */
  close() {
    this.clear()
    if (this.currentGroup) return
    this.removeFromParent(false)
    this.showBack()
  }

  showBack() {
    facade.layerManager.showBack(this)
  }

  hideBack() {
    facade.layerManager.hideBack(this)
  }

  private addListeners() {
    this.frame.find('closeBtn', QVSprite).addListener(this, this.clickHandler)
    facade.dispatcher.addEventListener(EventNames.common_popData, this.popUpdate, this)
    facade.dispatcher.addEventListener(EventNames.look_InfoReturn, this.showLookPanel, this)
    facade.dispatcher.addEventListener(EventNames.global_hourUpdate, this.placeButtons, this)
  }

  /** Who came from a list of players returns to it. */
  private clickHandler() {
    const isLook = this.currentGroup === PanelTabType.lookTab
    if (isLook && gameData.lookInfo.panelType > 0) gameData.lookInfo.openLastPanel()
    else this.close()
  }

  private tabClickHandler(sender: Node) {
    const info = this.tabInfos.find(({ btn }) => btn === sender)
    if (info) this.setSelect(info)
  }

  /** A panel that ended by itself is made anew with the next choice of its tab. */
  private forget(panel: QVNode) {
    const info = this.tabInfos.find(each => each.panel === panel)
    if (!info) return
    info.panel = null
    // Its feature may have another one for the tab at hand.
    this.emptied = info
    facade.ticker.callLast(this.closeIfEmpty, this)
  }

  private closeIfEmpty() {
    const { emptied, currentTabInfo } = this
    this.emptied = null
    if (emptied && emptied === currentTabInfo && !emptied.panel) this.close()
  }

  private findTab(tab: number | undefined) {
    return this.tabInfos.find(info => info.tab === tab)
  }

  private makeButton(tab: number) {
    const button = new TabSheetButton()
    button.setLabel(PanelTabType.getTabTitle(tab))
    button.addListener(this, this.tabClickHandler)
    return button
  }

  /** A column without gaps; a tab whose button does not show can still be opened by name. */
  private readonly placeButtons = () => {
    let shown = 0
    for (const { tab, btn } of this.tabInfos) {
      btn?.removeFromParent(false)
      if (!btn || !PanelTabType.isCanShow(tab)) continue
      btn.setPosition(BUTTON_PLACE.x, BUTTON_PLACE.y - BUTTON_DISTANCE * shown)
      this.frame.addChild(btn, BUTTON_ORDER + shown)
      shown++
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
