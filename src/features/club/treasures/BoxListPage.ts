import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { Box, familyTreasuresItemTwo } from './familyTreasuresItemTwo'

/** Index of the page with the boxes on offer. */
const OFFERS_PAGE = 0

/** Base of the pages with boxes that members dig out. If there are none, a button opens the page with the offers. */
export abstract class BoxListPage<Kind extends Box> extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    id: (box: Kind) => this.getId(box),
    make: () => this.makeRow(),
    fill: (row, box) => row.initView(box),
    gap: [0, 4],
    empty: 'tipsLabel',
  })

  constructor(emptyText: string) {
    super('familyTreasuresTwo.ExportJson')
    this.setTexts({ jumpbtn: '获得宝藏', tipsLabel: getText(emptyText) })
    this.onPress({ jumpbtn: () => facade.dispatcher.tell(EventNames.common_changeTabIndex, OFFERS_PAGE) })
  }

  protected abstract getId(box: Kind): string | number
  protected abstract makeRow(): familyTreasuresItemTwo<Kind>

  protected show(boxes: readonly Kind[], caption: string) {
    this.setTexts({ Label_1184606: caption })
    this.rows.show(boxes)
    this.reveal(boxes.length === 0, 'jumpbtn')
  }
}
