import type { QVListView } from '../widgets/QVListView'
import { TabButton } from './TabButton'
import { TabGroup, type TabRow } from './TabGroup'

/** Tabs that scroll, where they are too many for a column. */
export class ListTabGroup extends TabGroup {
  constructor(
    type: number,
    infoList: readonly TabRow[] | null,
    callBack: ((tab: number) => unknown) | null,
    container: QVListView,
    executor: unknown,
  ) {
    super(type, infoList, callBack, executor, container)
  }

  override clearBtns() {
    this.container?.removeAllItems()
    super.clearBtns()
  }

  /** Only what is shown counts; a finger that slides over the buttons scrolls them. */
  protected override addRow(row: TabRow) {
    if (row[3] === false) return
    const button = new TabButton(row[0])
    this.btnList.push(button)
    this.fill(button, row, true)
    this.container!.pushBackCustomItem(button)
  }
}
