import { TimeForm } from '../../../core/CountDownUtils'
import { facade } from '../../../core/roots'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import { coverWindow } from './coverWindow'
import { NpcDialogItemView, type Offer } from './NpcDialogItemView'

const PATIENCE = 10
const LIST_ORDER = 11

/** What somebody says, and what he offers below. */
export class NpcDialogView extends QVNode {
  private readonly rows = new RowList(this, 'itemLayer', {
    make: (offer: Offer) => this.makeRow(offer),
    gap: 5,
  })
  private end: Disposable | null = null

  constructor(private readonly openTask: (taskId: number) => unknown) {
    super('npcDialogView.ExportJson')
    this.find('itemLayer').zOrder = LIST_ORDER
    coverWindow(this)
  }

  /** Who has nothing to offer is left with a touch anywhere, or after a while. */
  show(text: string, offers: readonly Offer[]) {
    this.setTexts({ dialogLabel: text, timeLabel: '' })
    this.rows.show([...offers], true)
    this.reveal(offers.length === 0, 'maskBtn')
    this.end = this.drop(this.end)
    if (offers.length > 0) return
    const onEnd = () => facade.layerManager.hideNpcPanel()
    const label = this.find('timeLabel', QVLabel)
    this.end = this.countDown(label, PATIENCE, { form: TimeForm.seconds, text: 'NpcPanel.text3', onEnd })
  }

  hide() {
    this.end = this.drop(this.end)
    this.removeFromParent(false)
  }

  private makeRow(offer: Offer) {
    const row = new NpcDialogItemView(offer)
    onClick(row, () => row.open(this.openTask), this, true)
    return row
  }
}
