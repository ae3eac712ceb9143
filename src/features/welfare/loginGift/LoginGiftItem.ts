import { facade, gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { OpenActivityTemplateInfo } from '../../../data/templates/OpenActivityTemplateList'
import { pay } from '../../../ui/common/pay'
import { showFigure } from '../../../ui/common/showFigure'
import { showItem, showItems } from '../../../ui/common/showItem'
import { QVNode, type Text } from '../../../ui/widgets/QVNode'
import { LATE_GIFT_PRICE } from '../openMessages'
import { showDayButton } from '../showDayButton'

const MOUNT_FIGURE_ID = 3012

/** The login gift of one day. */
export class LoginGiftItem extends QVNode {
  private row?: OpenActivityTemplateInfo
  private day = 0

  constructor(layoutName: string) {
    super(layoutName)
    this.onPress({ OKBtn: this.claim })
    this.reveal(false, 'OKBtn', 'getImg')
  }

  /** `day` counts from 1. Without a table row the item stays as it is. */
  setData(day: number, row?: OpenActivityTemplateInfo) {
    if (!row) return
    this.row = row
    this.day = day
    this.setTexts({ daysLabel: getText('LoginGiftPanel.text1', day) })
    this.showAwards(row.awardList)
    this.showState()
  }

  protected showAwards([first]: readonly number[][]) {
    showItem(this, 'cell', first)
  }

  /** Whether the day has passed, so that its gift costs diamonds. This may change while the window is open. */
  private get isLate() {
    return this.day < gameData.serverTime.getOpenDayByCurrentTime()
  }

  private showState() {
    const { day } = this
    const isClaimed = gameData.openInfo.loginGiftAwardList.includes(day)
    const hasCome = day <= gameData.serverTime.getOpenDayByCurrentTime()
    this.reveal(isClaimed, 'getImg')
    showDayButton(this, 'OKBtn', { canClaim: hasCome && !isClaimed, isLate: this.isLate })
    const waitText: Text = [getText('WelfareSignView.tip3'), ColorType.getColorByQuality(0)]
    this.setTexts({ stateLabel: hasCome || isClaimed ? '' : waitText })
  }

  private claim() {
    const { row } = this
    if (!row) return
    pay(this, () => ({
      price: this.isLate ? LATE_GIFT_PRICE : 0,
      question: getText('LoginGiftPanel.text2'),
      requestId: `login gift ${row.id}`,
      send: () => facade.selfDataMessageSender.sendLoginGiftGetAward(row.id),
      button: 'OKBtn',
    }))
  }
}

/** The login gift of one of the first six days. */
export class LoginGiftItem1 extends LoginGiftItem {
  constructor() {
    super('loginGiftItem1.ExportJson')
  }
}

/** The login gift of the seventh day, shown beside a mount. */
export class LoginGiftItem2 extends LoginGiftItem {
  constructor() {
    super('loginGiftItem2.ExportJson')
    this.showPicture('riderBg', 'outPic/loginGiftCharacterBg.png')
    showFigure(this, 'riderLayer', MOUNT_FIGURE_ID, { anima: AnimaTypeTable.playerStand2, x: 56 })
  }

  protected override showAwards(awards: readonly number[][]) {
    showItems(this, 'cell', awards)
  }
}
