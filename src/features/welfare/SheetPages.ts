import { onClick } from '../../ui/common/onClick'
import { TabSheetButton } from '../../ui/common/TabSheetButton'
import { LiveViews } from '../../ui/layers/LiveViews'
import { QVListView } from '../../ui/widgets/QVListView'
import type { QVNode } from '../../ui/widgets/QVNode'

const WIDE_BUTTONS = 5
const MARGIN = 5

export interface Sheet {
  title: string
  make: () => QVNode | null
  /** Says why the page cannot be opened yet, if it cannot. */
  refuse?: () => boolean
  /** Hangs a flag on the button. */
  mark?: (button: TabSheetButton) => unknown
}

/** Pages beside a list of wide buttons ("tabLayer"), in "panelLayer". Each is made when it is first chosen. */
export class SheetPages {
  private readonly buttons: readonly TabSheetButton[]
  private readonly views = new LiveViews<number>()
  private selected = -1

  constructor(
    private readonly owner: QVNode,
    private readonly sheets: readonly Sheet[],
  ) {
    const list = owner.find('tabLayer', QVListView)
    list.setItemsMargin(MARGIN)
    this.buttons = sheets.map(({ title, mark }, i) => {
      const button = owner.own(new TabSheetButton(WIDE_BUTTONS))
      button.setLabel(title)
      mark?.(button)
      onClick(button, () => this.choose(i), owner, true)
      list.pushBackCustomItem(button)
      return button
    })
    this.choose(0)
  }

  showDot(index: number, isWaiting: boolean) {
    this.buttons[index]?.setShowPop(isWaiting)
  }

  private choose(index: number) {
    const sheet = this.sheets[index]
    if (!sheet || index === this.selected || sheet.refuse?.()) return
    this.buttons[this.selected]?.setSelected(false)
    this.views.get(this.selected)?.removeFromParent(false)
    this.selected = index
    this.buttons[index]!.setSelected(true)
    const made = this.views.get(index) ? null : sheet.make()
    const view = this.views.get(index) ?? this.views.add(index, made && this.owner.own(made))
    if (view) this.owner.find('panelLayer').addChild(view)
  }
}
