import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { Box, familyTreasuresItemTwo } from './familyTreasuresItemTwo'

/** Base of the pages that list boxes. An empty page has a button that opens the boxes on offer. */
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
    this.onPress({ jumpbtn: () => facade.dispatcher.tell(EventNames.common_changeTabIndex, 0) })
  }

  protected abstract getId(box: Kind): string | number
  protected abstract makeRow(): familyTreasuresItemTwo<Kind>

  protected show(boxes: readonly Kind[], caption: string) {
    this.setTexts({ Label_1184606: caption })
    this.rows.show(boxes)
    this.reveal(boxes.length === 0, 'jumpbtn')
  }
}
