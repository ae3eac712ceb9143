import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { openAdvance } from '../advanceRaces'
import { showAwardName } from '../showAwardName'

const CLAIMABLE = 0
const CLAIMED = 1

/** Caption and frame of the button, by the state of the rush. */
const BUTTON_BY_STATE: Readonly<Record<number, readonly [caption: string, frame: string]>> = {
  [CLAIMABLE]: ['领取奖励', 'btn/ui_btn1_3.png'],
  [CLAIMED]: ['已领取', 'btn/ui_btn1_4.png'],
}
/** The button while the goal is not reached. */
const UPGRADE_BUTTON = ['我要进阶', 'btn/ui_btn1_2.png'] as const

/** The appearance rush (外形冲阶): a player who upgrades a certain companion far enough in time gets equipment for it. */
export class WaiXingChongJiePanel extends QVPanel {
  // The rush that is shown, and its state when it was drawn
  private shownId = 0
  private shownState = -1

  constructor() {
    super('waiXingChongJiePanel.ExportJson', { closesWithMap: true })
    this.showPicture('titleImg', 'outPic/ui_waiguanchongjieTitle.png')
    this.showPicture('beautyImg', 'outPic/welcomeBeautyBg.png')
    this.onPress({ closeBtn: this.dispose, getBtn: this.claimOrGo })
    this.follow(gameData.openInfo, EventNames.playerInfo_waiXingChongJie, this.initView)
    this.initView()
  }

  initView() {
    const { serverTime, openInfo } = gameData
    const { tempId, state } = openInfo.waiXingChongJieInfo
    // The rush has ended while the page was asleep and its countdown stood still.
    if (tempId <= 0 && this.shownId > 0) {
      this.dispose()
      return
    }
    const left = serverTime.secondsOfDay - serverTime.getZeroPassTime()
    this.countDown('timeLabel', left, { onEnd: this.startNextDay })
    if (tempId <= 0) return
    if (tempId === this.shownId && this.shownState === CLAIMABLE && state === CLAIMED) {
      facade.tipsManager.quickTip.show('领取成功')
    }
    if (tempId !== this.shownId) this.showRush()
    this.shownId = tempId
    this.shownState = state
    const [caption, frame] = BUTTON_BY_STATE[state] ?? UPGRADE_BUTTON
    this.setTexts({ getBtn: caption })
    this.find('getBtn', QVImageView).setFrame(frame)
    lightButton(this, 'getBtn', state === CLAIMABLE)
  }

  private get row() {
    const { openInfo, allTemplates } = gameData
    return allTemplates.openActivityTemplateList.waiXingChongJieList.get(openInfo.waiXingChongJieInfo.tempId)
  }

  /** Shows the awards and the goal, which stay the same until the next rush. */
  private showRush() {
    const { row } = this
    if (!row) return
    showItems(this, 'cell', row.awardList)
    showAwardName(this, 'awardName', row.awardList[0])
    const [type = 0, stars = 0] = row.conditionList[0] ?? []
    if (type === 0 || stars === 0) return
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(stars))
    const star = advanceTemplateList.getCurrentStar(stars)
    this.setTexts({
      descLabel: getText('WaiXingChongJiePanel.text1', NameType.getAdvanceName(type), stage, star),
    })
  }

  /** At midnight the rush either goes on for another day or ends. */
  private startNextDay() {
    const { row } = this
    const { serverTime } = gameData
    const now = serverTime.getSystemTimeSec()
    const isRunning =
      row &&
      now >= serverTime.getTimesByDay(row.openServerBegin) &&
      now < serverTime.getTimesByDay(row.openServerEnd)
    if (isRunning) this.initView()
    else this.dispose()
  }

  private claimOrGo() {
    const { tempId, state } = gameData.openInfo.waiXingChongJieInfo
    console.log('##领奖按钮')
    if (tempId <= 0) return
    if (state === CLAIMED) facade.tipsManager.quickTip.show('奖励已经领取')
    else if (state === CLAIMABLE) {
      const send = () => facade.accountMessageSender.sendWaiXingChongJieAward(tempId)
      sendOnce(this, { requestId: 'rush award', send, button: 'getBtn' })
    } else if (openAdvance(this.row?.conditionList[0]?.[0] ?? 0)) this.dispose()
  }
}
