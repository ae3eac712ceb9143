import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { pay } from '../../../ui/common/pay'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { OfferedBox } from '../FamilyTreasuresInfo'
import { getRefreshPrice } from '../treasureRules'
import { familyTreasuresItemOne } from './familyTreasuresItemOne'
import { DIG_REQUEST, getLimits, isMemberOrAsk } from './treasureRows'

/** The page with the boxes on offer. */
export class FamilyTreasuresOnePanel extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    id: ({ position, templateId }: OfferedBox) => `${position} ${templateId}`,
    make: () => new familyTreasuresItemOne(this),
    fill: (row, offer) => row.updateInfo(offer),
    gap: [0, 4],
  })

  constructor() {
    super('familyTreasuresOne.ExportJson')
    this.setTexts({ tips_1: getText('FamilyTreasuresOnePanel.text4') })
    this.onPress({ refreshBtn: this.refresh })
    this.follow(gameData.familyTreasuresInfo, EventNames.familyTreasuresListUpdate, this.initView)
    this.initView()
  }

  private initView() {
    const { wabaoTimes, wabaoNextTimes, boxFreshTimes, boxIdList } = gameData.familyTreasuresInfo
    const now = gameData.serverTime.getSystemTimeSec()
    const digsLeft = (getLimits()?.wabao_times ?? 0) - wabaoTimes
    this.setTexts({ Label_1184606: getText('FamilyTreasuresOnePanel.text1', digsLeft) })
    this.rows.show(boxIdList)
    this.countDown('timeLabel', boxFreshTimes - now)
    this.countDown('countLabel', wabaoNextTimes - now, {
      onSecond: this.showWait,
      onEnd: this.showFreeDig,
    })
    const price = getRefreshPrice(gameData.familyTreasuresInfo.freshTimes)
    this.reveal(price > 0, 'moneyIcon')
    this.setTexts({
      refreshLabel: getText(`FamilyTreasuresOnePanel.text${price > 0 ? 2 : 5}`, price),
    })
  }

  /** Shows the remaining wait for a free dig as a bar. */
  private showWait() {
    const { wabaoBeginTimes, wabaoNextTimes } = gameData.familyTreasuresInfo
    const left = wabaoNextTimes - gameData.serverTime.getSystemTimeSec()
    this.find('countBar', QVProgressBar).setPercent(
      (left * 100) / Math.max(1, wabaoNextTimes - wabaoBeginTimes),
    )
  }

  private showFreeDig() {
    this.find('countBar', QVProgressBar).setPercent(0)
    this.setTexts({ countLabel: getText('familyTreasuresItemOne.text4') })
    for (const row of this.rows.getRows()) row.showPrice()
  }

  private refresh() {
    if (!isMemberOrAsk(this)) return
    pay(this, () => {
      const price = getRefreshPrice(gameData.familyTreasuresInfo.freshTimes)
      return {
        price,
        question: getText('FamilyTreasuresOnePanel.text3', price),
        noAlertKey: 'FamilyTreasuresOnePanel',
        requestId: DIG_REQUEST,
        send: () => facade.familyTreasuresMessageSender.familyTreasuresFresh(),
        button: 'refreshBtn',
      }
    })
  }
}
