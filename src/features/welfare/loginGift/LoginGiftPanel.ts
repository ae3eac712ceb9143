import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { LoginGiftItem1, LoginGiftItem2 } from './LoginGiftItem'

const DAY_COUNT = 7
const COLUMNS = 3
const CELL_SIZE = { width: 212, height: 228 }
const FIRST_DAY_POSITION = { x: 4, y: 233 }
const LAST_DAY_POSITION = { x: 644, y: 5 }

/** A gift for each of a server's first seven days. */
export class LoginGiftPanel extends QVPanel {
  private readonly items = Array.from({ length: DAY_COUNT }, (_, i) => this.addItem(i + 1))

  constructor() {
    super('loginGiftPanel.ExportJson')
    this.showPicture('barBg', 'outPic/commonBarBg.png')
    this.put('moneyLayer', new MoneyView())
    const { openServerTime, serverTime } = gameData
    const end = openServerTime + DAY_COUNT * serverTime.secondsOfDay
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
    const item = this.put('itemLayer', day < DAY_COUNT ? new LoginGiftItem1() : new LoginGiftItem2())
    const { x, y } = getItemPosition(day)
    item.setPosition(x, y)
    return item
  }
}

/** The first six days stand in two rows. The last day has a larger item beside them. */
function getItemPosition(day: number) {
  if (day === DAY_COUNT) return LAST_DAY_POSITION
  const column = (day - 1) % COLUMNS
  const row = Math.floor((day - 1) / COLUMNS)
  return {
    x: FIRST_DAY_POSITION.x + column * CELL_SIZE.width,
    y: FIRST_DAY_POSITION.y - row * CELL_SIZE.height,
  }
}
