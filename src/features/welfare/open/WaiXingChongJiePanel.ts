import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { OpenActivityTemplateInfo } from '../../../data/templates/OpenActivityTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { openCompanionUpgrade } from '../advanceRaces'
import { RushState } from '../openMessages'
import { showAwardName } from '../showAwardName'

/** What the button looks like, by `RushState`. */
const BUTTON_LOOKS: Readonly<Record<number, { caption: string; frame: string }>> = {
  [RushState.claimable]: { caption: '领取奖励', frame: 'btn/ui_btn1_3.png' },
  [RushState.claimed]: { caption: '已领取', frame: 'btn/ui_btn1_4.png' },
}
/** Before the reward is earned, the button leads to the upgrade window. */
const UPGRADE_BUTTON_LOOK = { caption: '我要进阶', frame: 'btn/ui_btn1_2.png' }

/** The appearance rush (外形冲阶): a player who upgrades a certain companion far enough in time gets equipment for it. */
export class WaiXingChongJiePanel extends QVPanel {
  // The id of the appearance rush that is shown, and the state that its button shows
  private shownRushId = 0
  private shownRushState = -1

  constructor() {
    super('waiXingChongJiePanel.ExportJson', { closesWithMap: true })
    this.showPicture('titleImg', 'outPic/ui_waiguanchongjieTitle.png')
    this.showPicture('beautyImg', 'outPic/welcomeBeautyBg.png')
    this.onPress({ closeBtn: this.dispose, getBtn: this.claimOrGo })
    this.follow(gameData.openInfo, EventNames.playerInfo_waiXingChongJie, this.initView)
    this.initView()
  }

  initView() {
    const { tempId, state } = gameData.openInfo.waiXingChongJieInfo
    const hasRush = tempId > 0
    const hadRush = this.shownRushId > 0
    // The appearance rush is over. The countdown did not close the panel, because it stands still while the page is
    // hidden.
    if (hadRush && !hasRush) {
      this.dispose()
      return
    }
    this.countDown('timeLabel', gameData.serverTime.getSecondsLeftToday(), { onEnd: this.startNextDay })
    if (hasRush) this.showRush(tempId, state)
  }

  private showRush(id: number, state: number) {
    const isNew = id !== this.shownRushId
    const isJustClaimed = this.shownRushState === RushState.claimable && state === RushState.claimed
    if (isNew) this.showGoal()
    else if (isJustClaimed) facade.tipsManager.quickTip.show('领取成功')
    this.shownRushId = id
    this.shownRushState = state
    this.showButton(state)
  }

  private showButton(state: number) {
    const { caption, frame } = BUTTON_LOOKS[state] ?? UPGRADE_BUTTON_LOOK
    this.setTexts({ getBtn: caption })
    this.find('getBtn', QVImageView).setFrame(frame)
    lightButton(this, 'getBtn', state === RushState.claimable)
  }

  private get row() {
    const { openInfo, allTemplates } = gameData
    return allTemplates.openActivityTemplateList.waiXingChongJieList.get(openInfo.waiXingChongJieInfo.tempId)
  }

  /** Shows the goal of the appearance rush and its rewards. */
  private showGoal() {
    const { row } = this
    if (!row) return
    showItems(this, 'cell', row.awardList)
    showAwardName(this, 'awardName', row.awardList[0])
    const [companionType = 0, stars = 0] = row.conditionList[0] ?? []
    if (companionType === 0 || stars === 0) return
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(stars))
    const star = advanceTemplateList.getCurrentStar(stars)
    this.setTexts({
      descLabel: getText('WaiXingChongJiePanel.text1', NameType.getAdvanceName(companionType), stage, star),
    })
  }

  /** At midnight the appearance rush either goes on for another day or ends. */
  private startNextDay() {
    if (this.row && isRunning(this.row)) this.initView()
    else this.dispose()
  }

  private claimOrGo() {
    const { tempId, state } = gameData.openInfo.waiXingChongJieInfo
    console.log('##领奖按钮')
    if (tempId <= 0) return
    if (state === RushState.claimed) facade.tipsManager.quickTip.show('奖励已经领取')
    else if (state === RushState.claimable) this.claim(tempId)
    else this.goToUpgrade()
  }

  private claim(rushId: number) {
    const send = () => facade.accountMessageSender.sendWaiXingChongJieAward(rushId)
    sendOnce(this, { requestId: 'rush award', send, button: 'getBtn' })
  }

  private goToUpgrade() {
    const companionType = this.row?.conditionList[0]?.[0] ?? 0
    const isOpened = openCompanionUpgrade(companionType)
    if (isOpened) this.dispose()
  }
}

function isRunning({ openServerBegin, openServerEnd }: OpenActivityTemplateInfo) {
  const { serverTime } = gameData
  const now = serverTime.getSystemTimeSec()
  return now >= serverTime.getTimesByDay(openServerBegin) && now < serverTime.getTimesByDay(openServerEnd)
}
