import type { Color } from '../../engine/geometry'
import { QVNode, type Text } from '../widgets/QVNode'

/** A row of ranks at the left edge: the texts of its columns, by the names of the layout. */
export class RankRow extends QVNode {
  constructor(
    layoutName: string,
    private readonly columns: readonly string[],
  ) {
    super(layoutName)
  }

  /** From left to right; without a text the column is empty. */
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
