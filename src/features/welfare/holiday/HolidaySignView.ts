import { facade, gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showFigure } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showDayItems } from '../showDayItems'

const DAYS = [1, 2, 3, 4, 5, 6, 7]
/** The state of a day whose gift can be claimed. */
const CLAIMABLE = 1
const WINGS_FIGURE_ID = 5012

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
    if (this.rows.length > 0) this.showGifts()
  }

  private showGifts() {
    // The sign-in ends with the date in the table or with the holiday, whichever comes first.
    const secondsUntilEndDate = this.rows[0]!.endDate - gameData.serverTime.getSystemTimeSec()
    this.countDown('timeLabel', Math.min(secondsUntilEndDate, gameData.holidayInfo.getSignTimeLeft()))
    for (const day of this.days) showDayItems(this, day, this.rows[day - 1]!.awardList)
    showFigure(this, 'characterView', WINGS_FIGURE_ID, { anima: AnimaTypeTable.playerStand2, x: 112, y: 30 })
    this.follow(gameData.holidayInfo, EventNames.holiday_signInfoUpdate, this.updateBtnState)
    this.updateBtnState()
  }

  updateBtnState() {
    for (const day of this.days) this.showDayState(day)
  }

  /** The days that have a gift in the table. */
  private get days() {
    return DAYS.slice(0, this.rows.length)
  }

  private showDayState(day: number) {
    const { loginDays, holidaySignRecord } = gameData.holidayInfo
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

  private signIn(day: number) {
    const row = this.rows[day - 1]
    if (!row || day > gameData.holidayInfo.loginDays) return
    const send = () => facade.welfareMessageSender.sendGetHolidaySignAward(row.id, day)
    sendOnce(this, { requestId: `holiday ${day}`, send, button: `getBtn${day}` })
  }
}
