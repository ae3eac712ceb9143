import { gameData } from '../../../core/roots'
import { addToList } from '../../../data/addToList'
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
    const seriesBySort = groupGiftsBySort()
    const tiles = new RowList(this, 'scrollView__1', {
      make(sort: number) {
        const series = seriesBySort.get(sort)
        return series ? new WelfareZhuanShuGiftItemView(series) : new QVNode()
      },
      size: [275, 401],
      gap: [2, 0],
    })
    // The tiles are numbered by `sort`, from 1 on. A number without a gift pack leaves its place empty.
    tiles.show(Array.from({ length: seriesBySort.size }, (_, i) => i + 1))
  }
}

/** Today's gift packs by `sort`. */
function groupGiftsBySort() {
  const seriesBySort = new Map<number, PayTemplateInfo[]>()
  for (const gift of gameData.allTemplates.payTemplateList.getTemplateInfoList()) {
    if (gift.isGift && gift.sort > 0 && gift.isOnSale) addToList(seriesBySort, gift.sort, gift)
  }
  return seriesBySort
}
