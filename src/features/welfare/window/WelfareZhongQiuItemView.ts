import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ExchangeTemplateInfo } from '../../../data/templates/ExchangeTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'

/** The layout has cells for two kinds of materials. */
const MATERIAL_CELL_COUNT = 2
const ONE_EXCHANGE = 1

interface CountedItem {
  itemId: number
  count: number
}

/** An exchange of two kinds of materials for a reward. */
export class WelfareZhongQiuItemView extends QVNode {
  private readonly materials: readonly CountedItem[]

  constructor(private readonly row: ExchangeTemplateInfo) {
    super('welfareZhongQiuItemView.ExportJson')
    this.materials = row.materialIds.map(readEntry)
    const [reward] = row.productIds.map(readEntry)
    showItem(this, 'cell3', reward?.itemId, { count: reward?.count })
    this.onPressInList({ getBtn: this.exchange })
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.updateCount)
    this.updateCount()
  }

  updateCount() {
    const { materials } = this
    for (let i = 0; i < MATERIAL_CELL_COUNT; i++) {
      showItem(this, `cell${i + 1}`, materials[i]?.itemId, { need: materials[i]?.count })
    }
    const isReady =
      materials.length >= MATERIAL_CELL_COUNT && materials.slice(0, MATERIAL_CELL_COUNT).every(hasEnough)
    this.find('getBtn', QVImageView).setFrame(isReady ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_4.png')
    this.setTexts({ getBtn: isReady ? '领 奖' : '材料不足' })
    lightButton(this, 'getBtn', isReady)
  }

  private exchange() {
    const { id } = this.row
    if (!this.materials.every(hasEnough)) return
    console.log('发送中秋活动兑换', id, ONE_EXCHANGE)
    const send = () => facade.accountMessageSender.sendZhongQiuAward(id, ONE_EXCHANGE)
    sendOnce(this, { requestId: `exchange ${id}`, send, button: 'getBtn', ignoresDoubleTap: true })
  }
}

/** Reads an entry of the exchange table: an item id, an unused number and a count. */
function readEntry(entry: readonly number[]): CountedItem {
  return { itemId: entry[0] ?? 0, count: entry[2] ?? 0 }
}

function hasEnough({ itemId, count }: CountedItem) {
  return gameData.itemInfoList.getCountByTempId(itemId) >= count
}
