import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import { DIAMONDS_BACK_PER_YUAN, SCORE_PER_YUAN } from '../../../data/templates/PayTemplateList'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const DESCRIPTION_ID = 10074
const TITLE_LOOK = { fontSize: 30, x: 29, y: 604 }

/** An offer on a server's first day: players get extra diamonds back for what they pay. */
export class PrePayPanel extends QVPanel {
  constructor() {
    super('prePayPanel.ExportJson', { mask: 200, closesWithMap: true, hidesWorld: true })
    const { selfPlayerInfo, activityIconList, serverTime } = gameData
    this.showPicture('bgPic', 'outPic/ui_prePay.png')
    this.put('moneyLayer', new MoneyView())
    this.addTitle()
    this.setTexts({ describeLabel: facade.descriptTable.getDescript(DESCRIPTION_ID) })
    this.follow(selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.showAmountPaid)
    this.showAmountPaid()
    const offer = activityIconList.activityIcons.get(TimedEvent.prePay)
    if (offer) this.countDown('time', offer.endTime - serverTime.getSystemTimeSec())
    this.onPress({ closeBtn: this.dispose, btnPay: this.goToPay })
  }

  private showAmountPaid() {
    const paidYuan = Math.floor(gameData.selfPlayerInfo!.moneyInfo.getScore() / SCORE_PER_YUAN)
    const returnedDiamonds = paidYuan * DIAMONDS_BACK_PER_YUAN
    this.setTexts({ payNum: `${paidYuan}元`, getJewelNum: `${returnedDiamonds}钻石` })
  }

  private addTitle() {
    const title = this.addOwn(facade.displayFactory.newQVLabel(TITLE_LOOK.fontSize, true), 1)
    title.text = '预充送钻'
    title.setAnchorPoint(0, 0.5)
    title.setPosition(TITLE_LOOK.x, TITLE_LOOK.y)
  }

  private goToPay() {
    this.dispose()
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }
}
