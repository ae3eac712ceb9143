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

/** The button, by the state of the rush; any other is still open. */
const looks: Readonly<Record<number, readonly [caption: string, frame: string]>> = {
  [CLAIMABLE]: ['领取奖励', 'btn/ui_btn1_3.png'],
  [CLAIMED]: ['已领取', 'btn/ui_btn1_4.png'],
}
const OPEN = ['我要进阶', 'btn/ui_btn1_2.png'] as const

/** Who brings one advance type so far within these days gets its equipment. */
export class WaiXingChongJiePanel extends QVPanel {
  /** The rush that is shown, and how it stood. */
  private shownId = 0
  private shownState = -1

  constructor() {
    super('waiXingChongJiePanel.ExportJson', { closesWithMap: true })
    this.showPicture('titleImg', 'outPic/ui_waiguanchongjieTitle.png')
    this.showPicture('beautyImg', 'outPic/welcomeBeautyBg.png')
    this.onPress({ closeBtn: this.dispose, getBtn: this.act })
    this.follow(gameData.openInfo, EventNames.playerInfo_waiXingChongJie, this.initView)
    this.initView()
  }

  initView() {
    const { serverTime, openInfo } = gameData
    const { tempId, state } = openInfo.waiXingChongJieInfo
    // It ended while nobody counted its seconds.
    if (tempId <= 0 && this.shownId > 0) {
      this.dispose()
      return
    }
    const left = serverTime.secondsOfDay - serverTime.getZeroPassTime()
    this.countDown('timeLabel', left, { onEnd: this.goOn })
    if (tempId <= 0) return
    if (tempId === this.shownId && this.shownState === CLAIMABLE && state === CLAIMED) {
      facade.tipsManager.quickTip.show('领取成功')
    }
    if (tempId !== this.shownId) this.showRush()
    this.shownId = tempId
    this.shownState = state
    const [caption, frame] = looks[state] ?? OPEN
    this.setTexts({ getBtn: caption })
    this.find('getBtn', QVImageView).setFrame(frame)
    lightButton(this, 'getBtn', state === CLAIMABLE)
  }

  private get row() {
    const { openInfo, allTemplates } = gameData
    return allTemplates.openActivityTemplateList.waiXingChongJieList.get(openInfo.waiXingChongJieInfo.tempId)
  }

  /** Awards and goal are others only with another rush. */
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

  /** A new day of the same rush, or its end. */
  private goOn() {
    const { row } = this
    const { serverTime } = gameData
    const now = serverTime.getSystemTimeSec()
    const isOn =
      row &&
      now >= serverTime.getTimesByDay(row.openServerBegin) &&
      now < serverTime.getTimesByDay(row.openServerEnd)
    if (isOn) this.initView()
    else this.dispose()
  }

  private act() {
    const { tempId, state } = gameData.openInfo.waiXingChongJieInfo
    console.log('##领奖按钮')
    if (tempId <= 0) return
    if (state === CLAIMED) facade.tipsManager.quickTip.show('奖励已经领取')
    else if (state === CLAIMABLE) {
      const send = () => facade.accountMessageSender.sendWaiXingChongJieAward(tempId)
      sendOnce(this, { what: 'rush award', send, button: 'getBtn' })
    } else if (openAdvance(this.row?.conditionList[0]?.[0] ?? 0)) this.dispose()
  }
}
