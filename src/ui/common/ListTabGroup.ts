import type { QVListView } from '../widgets/QVListView'
import { onClickInList } from './onClick'
import { TabButton } from './TabButton'
import { TabGroup, type TabRow } from './TabGroup'

/** A column of tabs inside a scrolling list, for panels with many tabs. */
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

  /** Unlike in a `TabGroup`, hidden tabs have no button at all. */
  protected override addButton(row: TabRow) {
    const [tab, _title, _icon, isShown = true] = row
    if (!isShown) return
    const button = new TabButton(tab)
    this.buttons.push(button)
    this.setUpButton(button, row)
    this.container!.pushBackCustomItem(button)
  }

  protected override listenToButton(button: TabButton) {
    onClickInList(button, this.tabClickHandler, this)
  }
}
