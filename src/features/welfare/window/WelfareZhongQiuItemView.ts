import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ExchangeTemplateInfo } from '../../../data/templates/ExchangeTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'

/** Two kinds of things, of which the rows state the count in the third place. */
const SHOWN = 2

/** One exchange: what it asks for, what it gives, and whether the player has enough. */
export class WelfareZhongQiuItemView extends QVNode {
  constructor(private readonly row: ExchangeTemplateInfo) {
    super('welfareZhongQiuItemView.ExportJson')
    const [award] = row.productIds
    showItem(this, 'cell3', award?.[0], { count: award?.[2] })
    this.onPress({ getBtn: this.exchange }, true)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.updateCount)
    this.updateCount()
  }

  updateCount() {
    const { materialIds } = this.row
    for (let i = 0; i < SHOWN; i++) {
      const material = materialIds[i]
      showItem(this, `cell${i + 1}`, material?.[0], material && { need: material[2] })
    }
    const isReady = materialIds.length >= SHOWN && materialIds.slice(0, SHOWN).every(hasEnough)
    this.find('getBtn', QVImageView).setFrame(isReady ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_4.png')
    this.setTexts({ getBtn: isReady ? '领 奖' : '材料不足' })
    lightButton(this, 'getBtn', isReady)
  }

  private exchange() {
    const { id, materialIds } = this.row
    if (!materialIds.every(hasEnough)) return
    console.log('发送中秋活动兑换', id, 1)
    const send = () => facade.accountMessageSender.sendZhongQiuAward(id, 1)
    sendOnce(this, {
      what: `exchange ${id}`,
      send,
      button: 'getBtn',
    })
  }
}

function hasEnough([id = 0, , need = 0]: readonly number[]) {
  return gameData.itemInfoList.getCountByTempId(id) >= need
}
