import { facade, gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showFigure } from '../../../ui/common/showFigure'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const DAYS = [1, 2, 3, 4, 5, 6, 7]
const LAST_DAY = 7
const CLAIMABLE = 1
const WINGS_FIGURE = 5012

/** The holiday's sign-in, with a gift for each day on which the player logs in. */
export class HolidaySignView extends QVPanel {
  private readonly rows = gameData.allTemplates.openActivityTemplateList.getHolidaySignList()

  constructor() {
    super('holidaySignView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('characterBg', 'outPic/loginGiftCharacterBg.png')
    for (const day of DAYS) {
      const numeral = NameType.getChineseNumber2(day)
      this.setTexts({ [`titleLabel${day}`]: getText('HolidaySignView.text1', numeral) })
      this.onPress({ [`getBtn${day}`]: () => this.signIn(day) })
      this.reveal(false, `getBtn${day}`, `hasGotFlag${day}`)
    }
    const [first] = this.rows
    if (!first) return
    const timeLeft = first.endDate - gameData.serverTime.getSystemTimeSec()
    this.countDown('timeLabel', Math.min(timeLeft, gameData.holidayInfo.getSignTimeLeft()))
    this.rows.slice(0, LAST_DAY).forEach(({ awardList }, i) => {
      if (i + 1 < LAST_DAY) showItem(this, `cell${i + 1}`, awardList[0])
      else for (let place = 0; place < 3; place++) showItem(this, `cell${LAST_DAY + place}`, awardList[place])
    })
    showFigure(this, 'characterView', WINGS_FIGURE, { anima: AnimaTypeTable.playerStand2, x: 112, y: 30 })
    this.follow(gameData.holidayInfo, EventNames.holiday_signInfoUpdate, this.updateBtnState)
    this.updateBtnState()
  }

  updateBtnState() {
    const { loginDays, holidaySignRecord } = gameData.holidayInfo
    for (const day of DAYS.slice(0, this.rows.length)) {
      const isReached = day <= loginDays
      const canClaim = isReached && holidaySignRecord.get(day) === CLAIMABLE
      this.reveal(isReached && !canClaim, `hasGotFlag${day}`)
      this.reveal(canClaim, `getBtn${day}`)
      lightButton(this, `getBtn${day}`, canClaim)
      this.setTexts({
        [`getBtn${day}`]: getText('welfareResGetBackView.btn2'),
        [`btnLabel${day}`]: isReached ? '' : getText('WelfareSignView.tip3'),
      })
    }
  }

  private signIn(day: number) {
    const row = this.rows[day - 1]
    if (!row || day > gameData.holidayInfo.loginDays) return
    const send = () => facade.welfareMessageSender.sendGetHolidaySignAward(row.id, day)
    sendOnce(this, { requestId: `holiday ${day}`, send, button: `getBtn${day}` })
  }
}
