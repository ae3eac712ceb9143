import { gameData } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { QVListView } from '../widgets/QVListView'
import { QVNode } from '../widgets/QVNode'
import { TabButton } from './TabButton'

/** What a panel says about one of its tabs. */
export type TabRow = readonly [
  tab: number,
  title: string,
  icon: string,
  isShown?: boolean,
  needLevel?: number,
  /** The icon is the path of a picture instead of a frame's name. */
  isPicture?: boolean,
]

/** There are no other kinds. */
const TALL_BUTTONS = 1
const PITCH = 75

/** The column of tabs at the side of a panel. It tells the panel which tab is chosen. */
export class TabGroup extends QVNode {
  protected btnList: TabButton[] = []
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

  /** Makes the buttons anew; the panel chooses one again. */
  refreshView() {
    this.clearBtns()
    if (this.type !== TALL_BUTTONS) return
    for (const row of this.infoList ?? []) this.addRow(row)
  }

  clearBtns() {
    for (const button of this.btnList) button.dispose()
    this.btnList = []
  }

  /** By the place of the row; the panel is told again even when the tab is chosen already. */
  setTabIndex(position: number) {
    const button = this.btnList[position]
    if (!button) return
    this.btnList[this.currentIndex]?.setSelected(false)
    this.currentIndex = position
    button.setSelected(true)
    this.callBack?.call(this.executor, button.getIndex())
  }

  /** False when it has no button. */
  selectTab(tab: number) {
    const position = this.btnList.findIndex(button => button.getIndex() === tab)
    if (position >= 0) this.setTabIndex(position)
    return position >= 0
  }

  getCurrentIndex() {
    return this.currentIndex
  }

  getCurrentTab() {
    return this.btnList[this.currentIndex]?.getIndex()
  }

  setShowPop(tab: number, value: boolean) {
    this.btnList.find(button => button.getIndex() === tab)?.setShowPop(value)
  }

  setBtnFlagImg(tab: number, path?: string | null, kind?: number) {
    for (const button of this.btnList) if (button.getIndex() === tab) button.setFlagImg(path, kind)
  }

  override dispose() {
    this.clearBtns()
    super.dispose()
  }

  /** A row that is not shown keeps its place among the buttons, so that a panel can count its rows. */
  protected addRow(row: TabRow) {
    const button = new TabButton(row[0])
    this.btnList.push(button)
    if (!row[3]) return
    this.fill(button, row)
    this.addChild(button)
    button.y = -PITCH * this.children.length
  }

  protected fill(button: TabButton, [, title, icon, , needLevel = 0, isPicture]: TabRow, isInList = false) {
    button.setTitle(title)
    button.setIconPath(icon, isPicture)
    const open = () => button.addListener(this, this.tabClickHandler, null, null, null, !isInList, isInList)
    if (needLevel > (gameData.selfPlayerInfo?.level ?? 0)) button.setLevel(needLevel, open)
    else open()
  }

  private tabClickHandler(button: Node) {
    this.setTabIndex(this.btnList.indexOf(button as TabButton))
  }
}
