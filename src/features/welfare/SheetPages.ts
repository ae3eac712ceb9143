import { onClickInList } from '../../ui/common/onClick'
import { TabSheetButton, TabSheetStyle } from '../../ui/common/TabSheetButton'
import { LiveViews } from '../../ui/layers/LiveViews'
import { QVListView } from '../../ui/widgets/QVListView'
import type { QVNode } from '../../ui/widgets/QVNode'

const BUTTON_MARGIN = 5

export interface Sheet {
  title: string
  make: () => QVNode | null
  /** If the page cannot be opened yet, tells the player why and returns true. */
  refuseToOpen?: () => boolean
  /** Puts a flag on the button. */
  mark?: (button: TabSheetButton) => unknown
}

/**
 * Pages with a list of wide tab buttons. The layout has a node "tabLayer" for the buttons and "panelLayer" for the
 * page. A page is created when it is first opened.
 */
export class SheetPages {
  private readonly buttons: readonly TabSheetButton[]
  private readonly views = new LiveViews<number>()
  private selected = -1

  constructor(
    private readonly owner: QVNode,
    private readonly sheets: readonly Sheet[],
  ) {
    const list = owner.find('tabLayer', QVListView)
    list.setItemsMargin(BUTTON_MARGIN)
    this.buttons = sheets.map(({ title, mark }, i) => {
      const button = owner.own(new TabSheetButton(TabSheetStyle.wide))
      button.setLabel(title)
      mark?.(button)
      onClickInList(button, () => this.open(i), owner)
      list.pushBackCustomItem(button)
      return button
    })
    this.open(0)
  }

  showRedDot(index: number, isWaiting: boolean) {
    this.buttons[index]?.setShowPop(isWaiting)
  }

  private open(index: number) {
    const sheet = this.sheets[index]
    if (!sheet || index === this.selected || sheet.refuseToOpen?.()) return
    this.buttons[this.selected]?.setSelected(false)
    this.views.get(this.selected)?.removeFromParent(false)
    this.selected = index
    this.buttons[index]!.setSelected(true)
    const made = this.views.get(index) ? null : sheet.make()
    const view = this.views.get(index) ?? this.views.add(index, made && this.owner.own(made))
    if (view) this.owner.find('panelLayer').addChild(view)
  }
}
