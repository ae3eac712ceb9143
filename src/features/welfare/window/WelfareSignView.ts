import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const DAYS = [1, 2, 3, 4, 5, 6, 7]
const SUNDAY = 7
const TODAY_FRAME = 'btn/ui_btn1_2.png'
const LATE_FRAME = 'btn/ui_btn1_1.png'

/** A gift for each day of the week, and a large one on Sunday for those who have all others. */
export class WelfareSignView extends QVPanel {
  private readonly rows =
    gameData.allTemplates.weekSignTemplateList.getTypeList(gameData.selfPlayerInfo!.xianwei) ?? []
  private readonly today = gameData.serverTime.getWeekDay()

  constructor() {
    super('welfareSignView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareSignTitleBg.png')
    for (const day of DAYS) {
      this.setTexts({ [`titleLabel${day}`]: NameType.getWeekName(day - 1) })
      this.onPress({ [`getBtn${day}`]: () => this.sign(day) })
      this.reveal(false, `getBtn${day}`, `hasGotFlag${day}`)
    }
    for (const { day, awardList } of this.rows) {
      if (day === SUNDAY) for (let i = 0; i < 3; i++) showItem(this, `cell${SUNDAY + i}`, awardList[i])
      else showItem(this, `cell${day}`, awardList[0])
    }
    this.follow(gameData.welfareInfo, EventNames.welfare_weekSignUpdate, this.updateBtnState)
    this.updateBtnState()
  }

  updateBtnState() {
    const signed = gameData.welfareInfo.weekSignHasGotList
    for (const { day } of this.rows) {
      const isSigned = signed.includes(day)
      const isMissing = day === SUNDAY && signed.length < SUNDAY - 1
      const isOpen = !isSigned && day <= this.today && !isMissing
      const isToday = day === this.today
      const button = `getBtn${day}`
      this.reveal(isSigned, `hasGotFlag${day}`)
      this.reveal(isOpen, button)
      this.find(button, QVImageView).setFrame(isToday ? TODAY_FRAME : LATE_FRAME)
      lightButton(this, button, isOpen && isToday)
      this.setTexts({
        [button]: getText(isToday ? 'welfareResGetBackView.btn2' : 'WelfareSignView.tip2'),
        [`tipsLabel${day}`]:
          isSigned || isOpen ? '' : getText(day === SUNDAY ? 'WelfareSignView.tip1' : 'WelfareSignView.tip3'),
      })
    }
  }

  /** A day that has passed is paid for. */
  private sign(day: number) {
    const price = day === this.today ? 0 : (this.rows[day - 1]?.fee ?? 0)
    pay(this, {
      price,
      question: getText('WelfareSignView.tip4', price),
      send: () => facade.welfareMessageSender.sendGetSignAward(day),
      answer: ProtocolCodes.WEEK_SIGN_GET_AWARD,
      button: `getBtn${day}`,
    })
  }
}
