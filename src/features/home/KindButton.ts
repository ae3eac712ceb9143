import { onClickInList } from '../../ui/common/onClick'
import { RowList } from '../../ui/common/RowList'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVNode } from '../../ui/widgets/QVNode'

/** A button in a column. Exactly one button of the column is selected. */
export class KindButton extends QVNode {
  setSelect(isSelected: boolean) {
    this.find('btnImg', QVImageView).setFrame(`btn/ui_btn1_${isSelected ? 2 : 1}.png`)
  }
}

interface KindButtonOptions<Kind, Button extends KindButton> {
  make: (kind: Kind, index: number) => Button
  /** Called with each newly selected button, at first with the top one. */
  onSelect: (button: Button) => unknown
}

/** The column of buttons in the list "btnListView" of a panel: one for each kind of seed or of material. */
export class KindButtons<Kind, Button extends KindButton> {
  readonly buttons: readonly Button[]
  private selected: Button | null = null

  constructor(
    panel: QVNode,
    kinds: readonly Kind[],
    private readonly options: KindButtonOptions<Kind, Button>,
  ) {
    const column = new RowList(panel, 'btnListView', {
      make: (kind: Kind, index) => this.makeButton(kind, index),
      gap: 10,
    })
    column.show(kinds)
    this.buttons = [...column.getRows()]
    const [first] = this.buttons
    if (first) this.select(first)
  }

  private makeButton(kind: Kind, index: number) {
    const button = this.options.make(kind, index)
    onClickInList(button, this.select, this)
    return button
  }

  private select(button: Button) {
    if (button === this.selected) return
    this.selected?.setSelect(false)
    this.selected = button
    button.setSelect(true)
    this.options.onSelect(button)
  }
}
