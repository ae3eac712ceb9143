import { gameData } from '../../../core/roots'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { WelfareZhuanShuGiftItemView } from './WelfareZhuanShuGiftItemView'

/** Today's gift packs. Packs with the same `sort` are a series and share a tile. */
export class WelfareZhuanShuGiftView extends QVPanel {
  constructor() {
    super('welfareZhuanShuGiftView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareZhuanShuTitleBg.png')
    const groups = new Map<number, PayTemplateInfo[]>()
    for (const gift of gameData.allTemplates.payTemplateList.getTemplateInfoList()) {
      if (!gift.isGift || gift.sort <= 0 || !gift.isOnSale) continue
      const group = groups.get(gift.sort) ?? []
      groups.set(gift.sort, [...group, gift])
    }
    const tiles = new RowList(this, 'scrollView__1', {
      // The tiles are numbered by `sort`. A number without a gift pack leaves its place empty.
      make: (sort: number) => {
        const group = groups.get(sort)
        return group ? new WelfareZhuanShuGiftItemView(group) : new QVNode()
      },
      size: [275, 401],
      gap: [2, 0],
    })
    tiles.show([...groups.keys()].map((_, i) => i + 1))
  }
}
