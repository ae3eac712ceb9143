import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { LoginGiftItem1, LoginGiftItem2 } from './LoginGiftItem'

const DAYS = 7
const COLUMNS = 3
const CELL = { width: 212, height: 228 }
const FIRST_DAY_POSITION = { x: 4, y: 233 }
const LAST_DAY_POSITION = { x: 644, y: 5 }

/** A gift for each of a server's first seven days. */
export class LoginGiftPanel extends QVPanel {
  private readonly items = Array.from({ length: DAYS }, (_, i) => this.addItem(i + 1))

  constructor() {
    super('loginGiftPanel.ExportJson')
    this.showPicture('barBg', 'outPic/commonBarBg.png')
    this.put('moneyLayer', new MoneyView())
    const { openServerTime, serverTime } = gameData
    const end = openServerTime + DAYS * serverTime.secondsOfDay
    this.setTexts({ content1: getText('OpenPanel.text1') })
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.follow(gameData.openInfo, EventNames.playerInfo_loginGiftInfo_Update, this.updateView)
    this.updateView()
  }

  updateView() {
    const { loginGiftList } = gameData.allTemplates.openActivityTemplateList
    this.items.forEach((item, i) => {
      item.setData(i + 1, loginGiftList[i])
    })
  }

  private addItem(day: number) {
    const item = this.put('itemLayer', day < DAYS ? new LoginGiftItem1() : new LoginGiftItem2())
    if (day === DAYS) {
      item.setPosition(LAST_DAY_POSITION.x, LAST_DAY_POSITION.y)
      return item
    }
    const column = (day - 1) % COLUMNS
    const row = Math.floor((day - 1) / COLUMNS)
    item.setPosition(FIRST_DAY_POSITION.x + column * CELL.width, FIRST_DAY_POSITION.y - row * CELL.height)
    return item
  }
}
