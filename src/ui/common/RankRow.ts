import type { Color } from '../../engine/geometry'
import { QVNode, type Text } from '../widgets/QVNode'

/** A row of a ranking in a follow panel. `columns` are the layout names of its labels, from left to right. */
export class RankRow extends QVNode {
  constructor(
    layoutName: string,
    private readonly columns: readonly string[],
  ) {
    super(layoutName)
  }

  /** Sets the texts of the columns from left to right. Columns without a text become empty. */
  show(...texts: readonly Text[]) {
    this.columns.forEach((name, i) => {
      this.setTexts({ [name]: texts[i] })
    })
  }

  clear() {
    this.show()
  }

  setTextColor(color: Readonly<Color>) {
    for (const name of this.columns) this.findLabel(name).color = color
  }
}
