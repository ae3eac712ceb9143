import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { QVNode } from '../../../ui/widgets/QVNode'

/** The last day of the server on which payments bring extra diamonds. */
const LAST_OFFER_DAY = 7

/** Advertises the extra diamonds for payments in a server's first week. */
export class OpenFreeGoldView extends QVNode {
  constructor() {
    super('openFreeGoldView.ExportJson')
    this.showPicture('tittleBg', 'outPic/openFreeGoldTabImg.png')
    this.showPicture('bg', 'outPic/openFreeGoldView.png')
    const { serverTime, openServerTime } = gameData
    const end = openServerTime + LAST_OFFER_DAY * serverTime.secondsOfDay
    this.setTexts({ content: getText('OpenPanel.text1') })
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.onPress({ buyBtn: () => facade.dispatcher.tell(EventNames.panel_open_payPanel) })
  }
}
