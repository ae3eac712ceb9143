import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { pay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showDayButton } from '../showDayButton'
import { showDayItems } from '../showDayItems'

const DAYS = [1, 2, 3, 4, 5, 6, 7]
const SUNDAY = 7

/** The weekly sign-in: a gift for each day, and a large one on Sunday if no other day is missing. */
export class WelfareSignView extends QVPanel {
  private readonly today = gameData.serverTime.getWeekDay()

  constructor() {
    super('welfareSignView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareSignTitleBg.png')
    for (const day of DAYS) {
      this.setTexts({ [`titleLabel${day}`]: NameType.getWeekName(day - 1) })
      this.onPress({ [`getBtn${day}`]: () => this.signIn(day) })
      this.reveal(false, `getBtn${day}`, `hasGotFlag${day}`)
    }
    this.follow(gameData.welfareInfo, EventNames.welfare_weekSignUpdate, this.updateBtnState)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showAwards)
    this.showAwards()
    this.updateBtnState()
  }

  /** The gifts of the seven days, which depend on the player's immortal rank. */
  private get rows() {
    const { allTemplates, selfPlayerInfo } = gameData
    return allTemplates.weekSignTemplateList.getTypeList(selfPlayerInfo!.xianwei) ?? []
  }

  private showAwards() {
    for (const { day, awardList } of this.rows) showDayItems(this, day, awardList)
  }

  updateBtnState() {
    for (const { day } of this.rows) this.showDayState(day)
  }

  private showDayState(day: number) {
    const isSigned = gameData.welfareInfo.weekSignHasGotList.includes(day)
    const canClaim = !isSigned && day <= this.today && !lacksOtherSignIns(day)
    this.reveal(isSigned, `hasGotFlag${day}`)
    showDayButton(this, `getBtn${day}`, { canClaim, isLate: day < this.today })
    const tip = getText(day === SUNDAY ? 'WelfareSignView.tip1' : 'WelfareSignView.tip3')
    this.setTexts({ [`tipsLabel${day}`]: isSigned || canClaim ? '' : tip })
  }

  /** Signing in for a missed day costs diamonds. */
  private signIn(day: number) {
    pay(this, () => {
      const price = day === this.today ? 0 : (this.rows[day - 1]?.fee ?? 0)
      return {
        price,
        question: getText('WelfareSignView.tip4', price),
        requestId: `sign ${day}`,
        send: () => facade.welfareMessageSender.sendGetSignAward(day),
        button: `getBtn${day}`,
      }
    })
  }
}

/** Sunday's gift requires that the player has signed in for the six other days. */
function lacksOtherSignIns(day: number) {
  return day === SUNDAY && gameData.welfareInfo.weekSignHasGotList.length < SUNDAY - 1
}
