import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ExchangeTemplateInfo } from '../../../data/templates/ExchangeTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'

/** The layout has cells for two kinds of materials. */
const SHOWN_MATERIALS = 2

/** An exchange of two materials for an award. In the table, the third number of an item is its count. */
export class WelfareZhongQiuItemView extends QVNode {
  constructor(private readonly row: ExchangeTemplateInfo) {
    super('welfareZhongQiuItemView.ExportJson')
    const [award] = row.productIds
    showItem(this, 'cell3', award?.[0], { count: award?.[2] })
    this.onPressInList({ getBtn: this.exchange })
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.updateCount)
    this.updateCount()
  }

  updateCount() {
    const { materialIds } = this.row
    for (let i = 0; i < SHOWN_MATERIALS; i++) {
      const material = materialIds[i]
      showItem(this, `cell${i + 1}`, material?.[0], material && { need: material[2] })
    }
    const isReady =
      materialIds.length >= SHOWN_MATERIALS && materialIds.slice(0, SHOWN_MATERIALS).every(hasEnough)
    this.find('getBtn', QVImageView).setFrame(isReady ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_4.png')
    this.setTexts({ getBtn: isReady ? '领 奖' : '材料不足' })
    lightButton(this, 'getBtn', isReady)
  }

  private exchange() {
    const { id, materialIds } = this.row
    if (!materialIds.every(hasEnough)) return
    console.log('发送中秋活动兑换', id, 1)
    const send = () => facade.accountMessageSender.sendZhongQiuAward(id, 1)
    sendOnce(this, { requestId: `exchange ${id}`, send, button: 'getBtn' })
  }
}

function hasEnough([id = 0, , need = 0]: readonly number[]) {
  return gameData.itemInfoList.getCountByTempId(id) >= need
}
