import { onClickInList } from '../../ui/common/onClick'
import { RowList } from '../../ui/common/RowList'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVNode } from '../../ui/widgets/QVNode'

/** A button in a column of which one is selected. */
export class KindButton extends QVNode {
  setSelect(isSelected: boolean) {
    this.find('btnImg', QVImageView).setFrame(`btn/ui_btn1_${isSelected ? 2 : 1}.png`)
  }
}

/**
 * Fills the list "btnListView" of a panel with one button for each kind, and selects the first. `show` is called
 * with each newly selected button.
 */
export function makeKindButtons<Kind, Button extends KindButton>(
  owner: QVNode,
  kinds: readonly Kind[],
  make: (kind: Kind, index: number) => Button,
  show: (button: Button) => unknown,
) {
  let selected: Button | undefined
  const select = (button: Button) => {
    if (button === selected) return
    selected?.setSelect(false)
    selected = button
    button.setSelect(true)
    show(button)
  }
  const makeButton = (kind: Kind, index: number) => {
    const button = make(kind, index)
    onClickInList(button, () => select(button), owner)
    return button
  }
  const column = new RowList(owner, 'btnListView', { make: makeButton, gap: 10 })
  column.show(kinds)
  const buttons = [...column.getRows()]
  if (buttons[0]) select(buttons[0])
  return buttons
}
