import { gameData } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { QVListView } from '../widgets/QVListView'
import { QVNode } from '../widgets/QVNode'
import { onClick } from './onClick'
import { TabButton } from './TabButton'

/** The settings of one tab. */
export type TabRow = readonly [
  tab: number,
  title: string,
  icon: string,
  isShown?: boolean,
  needLevel?: number,
  /** The icon is a picture file, not a frame of the interface atlas. */
  isPicture?: boolean,
]

/** The type of a column with tall buttons. There is no other type. */
export const TALL_BUTTONS = 1
const BUTTON_DISTANCE = 75

/** The column of tabs at the side of a panel. The callback receives the number of the selected tab. */
export class TabGroup extends QVNode {
  protected buttons: TabButton[] = []
  /** The position of the selected tab in the column. */
  private currentIndex = -1

  constructor(
    private readonly type: number,
    private readonly infoList: readonly TabRow[] | null,
    private readonly callBack: ((tab: number) => unknown) | null,
    private readonly executor: unknown,
    protected readonly container: QVListView | null = null,
  ) {
    super()
    this.refreshView()
  }

  /** Creates the buttons again. Afterwards the panel must select a tab. */
  refreshView() {
    this.clearBtns()
    if (this.type !== TALL_BUTTONS) return
    for (const row of this.infoList ?? []) this.addButton(row)
  }

  clearBtns() {
    for (const button of this.buttons) button.dispose()
    this.buttons = []
  }

  /** Selects a tab by its position. The callback also runs if the tab is already selected. */
  setTabIndex(position: number) {
    const button = this.buttons[position]
    if (!button) return
    this.buttons[this.currentIndex]?.setSelected(false)
    this.currentIndex = position
    button.setSelected(true)
    this.callBack?.call(this.executor, button.getIndex())
  }

  /** Selects a tab by its number. Returns false if it has no button. */
  selectTab(tab: number) {
    const position = this.buttons.findIndex(button => button.getIndex() === tab)
    if (position >= 0) this.setTabIndex(position)
    return position >= 0
  }

  getCurrentIndex() {
    return this.currentIndex
  }

  getCurrentTab() {
    return this.buttons[this.currentIndex]?.getIndex()
  }

  /** Shows or hides the red dot of a tab. */
  setShowPop(tab: number, value: boolean) {
    this.getTabButton(tab)?.setShowPop(value)
  }

  setBtnFlagImg(tab: number, path?: string | null, kind?: number) {
    this.getTabButton(tab)?.setFlagImg(path, kind)
  }

  private getTabButton(tab: number) {
    return this.buttons.find(button => button.getIndex() === tab)
  }

  override dispose() {
    this.clearBtns()
    super.dispose()
  }

  /**
   * Hidden tabs also have a button, which is not added to the column. So each tab has the same index in `buttons` as in
   * the panel's list of tabs.
   */
  protected addButton(row: TabRow) {
    const [tab, _title, _icon, isShown] = row
    const button = new TabButton(tab)
    this.buttons.push(button)
    if (!isShown) return
    this.setUpButton(button, row)
    this.addChild(button)
    button.y = -BUTTON_DISTANCE * this.children.length
  }

  /** A locked tab can be pressed as soon as the player reaches its level. */
  protected setUpButton(button: TabButton, row: TabRow) {
    const [_tab, title, icon, _isShown, needLevel = 0, isPicture] = row
    button.setTitle(title)
    button.setIconPath(icon, isPicture)
    const isLocked = needLevel > (gameData.selfPlayerInfo?.level ?? 0)
    if (isLocked) button.setLevel(needLevel, () => this.listenToButton(button))
    else this.listenToButton(button)
  }

  protected listenToButton(button: TabButton) {
    onClick(button, this.tabClickHandler, this)
  }

  protected tabClickHandler(button: Node) {
    this.setTabIndex(this.buttons.indexOf(button as TabButton))
  }
}
