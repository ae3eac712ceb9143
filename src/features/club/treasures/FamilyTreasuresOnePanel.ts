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
import { OFFERS_REQUEST_ID, requireClub } from './treasureRows'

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
    const { digsLeft, offers, nextOffersTime, digCooldownEnd } = gameData.familyTreasuresInfo
    const now = gameData.serverTime.getSystemTimeSec()
    this.setTexts({ Label_1184606: getText('FamilyTreasuresOnePanel.text1', digsLeft) })
    this.rows.show(offers)
    this.countDown('timeLabel', nextOffersTime - now)
    this.countDown('countLabel', digCooldownEnd - now, {
      onSecond: this.updateCooldownBar,
      onEnd: this.showFreeDig,
    })
    this.showRefreshPrice()
  }

  private showRefreshPrice() {
    const price = getRefreshPrice(gameData.familyTreasuresInfo.offerRefreshCount)
    const isFree = price === 0
    const text = isFree
      ? getText('FamilyTreasuresOnePanel.text5')
      : getText('FamilyTreasuresOnePanel.text2', price)
    this.reveal(!isFree, 'moneyIcon')
    this.setTexts({ refreshLabel: text })
  }

  /** Shows in a bar how much is left of the wait for the next free dig. */
  private updateCooldownBar() {
    const { digCooldownStart, digCooldownEnd } = gameData.familyTreasuresInfo
    const secondsLeft = digCooldownEnd - gameData.serverTime.getSystemTimeSec()
    const totalSeconds = Math.max(1, digCooldownEnd - digCooldownStart)
    this.find('countBar', QVProgressBar).setPercent((secondsLeft / totalSeconds) * 100)
  }

  private showFreeDig() {
    this.find('countBar', QVProgressBar).setPercent(0)
    this.setTexts({ countLabel: getText('familyTreasuresItemOne.text4') })
    for (const row of this.rows.getRows()) row.showPrice()
  }

  /** Replaces the boxes on offer. */
  private refresh() {
    if (!requireClub(this)) return
    pay(this, () => {
      const price = getRefreshPrice(gameData.familyTreasuresInfo.offerRefreshCount)
      return {
        price,
        question: getText('FamilyTreasuresOnePanel.text3', price),
        noAlertKey: 'FamilyTreasuresOnePanel',
        requestId: OFFERS_REQUEST_ID,
        send: () => facade.familyTreasuresMessageSender.familyTreasuresFresh(),
        button: 'refreshBtn',
        ignoresDoubleTap: true,
      }
    })
  }
}
