import { TimeFormat } from '../../../core/CountDownUtils'
import { facade } from '../../../core/roots'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { coverWindow } from './coverWindow'
import { NpcDialogItemView, type NpcOffer } from './NpcDialogItemView'

/** The time after which a dialog without offers closes by itself. */
const CLOSE_AFTER_SECONDS = 10
const LIST_Z_ORDER = 11

/** An NPC's text, with a list of his offers. */
export class NpcDialogView extends QVNode {
  private readonly rows = new RowList(this, 'itemLayer', {
    make: (offer: NpcOffer) => this.makeRow(offer),
    gap: 5,
  })
  private timer: Disposable | null = null

  constructor(private readonly openOffer: (offer: NpcOffer) => unknown) {
    super('npcDialogView.ExportJson')
    this.find('itemLayer').zOrder = LIST_Z_ORDER
    coverWindow(this)
  }

  /** If the NPC has no offers, the panel closes after a touch anywhere, or by itself after some seconds. */
  show(text: string, offers: readonly NpcOffer[]) {
    this.setTexts({ dialogLabel: text, timeLabel: '' })
    this.rows.show([...offers], { fromStart: true })
    this.timer = this.drop(this.timer)
    const hasOffers = offers.length > 0
    this.reveal(!hasOffers, 'maskBtn')
    if (!hasOffers) this.closeAfterCountdown()
  }

  private closeAfterCountdown() {
    this.timer = this.countDown('timeLabel', CLOSE_AFTER_SECONDS, {
      format: TimeFormat.seconds,
      textKey: 'NpcPanel.text3',
      onEnd: () => facade.layerManager.hideNpcPanel(),
    })
  }

  hide() {
    this.timer = this.drop(this.timer)
    this.removeFromParent(false)
  }

  private makeRow(offer: NpcOffer) {
    const row = new NpcDialogItemView(offer)
    onClickInList(row, () => this.openOffer(offer), this)
    return row
  }
}
