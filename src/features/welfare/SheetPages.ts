import { facade } from '../../core/roots'
import { onClickInList } from '../../ui/common/onClick'
import { TabSheetButton, TabSheetStyle } from '../../ui/common/TabSheetButton'
import { LiveViews } from '../../ui/layers/LiveViews'
import { QVListView } from '../../ui/widgets/QVListView'
import type { QVNode } from '../../ui/widgets/QVNode'

const BUTTON_MARGIN = 5

export interface TabSheet {
  title: string
  make: () => QVNode
  /** The tip for a player who presses the button of a page that is still closed; null when the page is open. */
  getClosedTip?: () => string | null
  /** Puts a flag on the button. */
  addFlag?: (button: TabSheetButton) => unknown
}

/**
 * Pages with a list of wide tab buttons. The layout has a node "tabLayer" for the buttons and "panelLayer" for the
 * page. A page is created when it is first opened.
 */
export class SheetPages {
  private readonly buttons: readonly TabSheetButton[]
  private readonly views = new LiveViews<number>()
  private openIndex = -1

  constructor(
    private readonly owner: QVNode,
    private readonly sheets: readonly TabSheet[],
  ) {
    const list = owner.find('tabLayer', QVListView)
    list.setItemsMargin(BUTTON_MARGIN)
    this.buttons = sheets.map((sheet, i) => this.makeButton(sheet, i))
    for (const button of this.buttons) list.pushBackCustomItem(button)
    this.openPage(0)
  }

  showRedDot(index: number, isShown: boolean) {
    this.buttons[index]?.setShowPop(isShown)
  }

  private makeButton({ title, addFlag }: TabSheet, index: number) {
    const button = this.owner.own(new TabSheetButton(TabSheetStyle.wide))
    button.setLabel(title)
    addFlag?.(button)
    onClickInList(button, () => this.pressButton(index), this.owner)
    return button
  }

  private pressButton(index: number) {
    const closedTip = this.sheets[index]?.getClosedTip?.()
    if (closedTip) facade.tipsManager.quickTip.show(closedTip)
    else this.openPage(index)
  }

  private openPage(index: number) {
    const sheet = this.sheets[index]
    if (!sheet || index === this.openIndex) return
    this.buttons[this.openIndex]?.setSelected(false)
    this.views.get(this.openIndex)?.removeFromParent(false)
    this.openIndex = index
    this.buttons[index]!.setSelected(true)
    const view = this.views.get(index) ?? this.views.add(index, this.owner.own(sheet.make()))
    if (view) this.owner.find('panelLayer').addChild(view)
  }
}
