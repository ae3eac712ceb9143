import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { TimedEvent } from '../../../data/TimedEvent'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { lightButton } from '../../../ui/common/light'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { type PodiumNames, showPodium } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ClubJob } from '../../club/clubRecords'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankJiazuWarItemInfo } from '../../rank/rankRecords'
import { SIGN_UP_GRACE_SECONDS } from '../eventRules'
import { SignType, signUpTips } from '../JiazuWarInfo'
import { FamilyFightRankItem } from './FamilyFightRankItem'

const PODIUM: PodiumNames = { name: 'nameLabel#', value: 'leader#', figure: 'characterLayer#' }
const PODIUM_PLACES = 3
const LAST_SHOWN_PLACE = 100
const ROW_GAP = 3
// The captions of the main button
const ENTER_CAPTION = 'FamilyFightPanel.text1'
const SIGN_UP_CAPTION = 'FamilyFightPanel.text10'

/**
 * What the main button does, or why it does nothing:
 * - `sign`: an officer can sign the club up.
 * - `refused`: the server has refused to sign the club up.
 * - `notSigned`: the club has not signed up, and the player cannot change that now.
 */
type ButtonState = 'noClub' | 'enter' | 'sign' | 'refused' | 'notSigned'

/** The page of the club war: the ranking of the clubs, signing up, and entering. */
export class FamilyFightPanel extends QVNode {
  private readonly war = gameData.warDatas.jiazuWarInfo
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (club: RankJiazuWarItemInfo) => new FamilyFightRankItem(club),
    id: ({ rank }) => rank,
    gap: ROW_GAP,
    empty: 'desLabel',
  })
  private buttonState: ButtonState = 'noClub'

  constructor(private readonly controller: ScenePanelController) {
    super('familyFightPanel.ExportJson')
    this.showPicture('ImageView_953123', 'outPic/ui_fightPlaceBg1.png')
    this.setTexts({
      tips_label: getText('FamilyFightPanel.text3'),
      Name: getText('FamilyFightPanel.text5'),
      num: getText('FamilyFightPanel.text6'),
      shili: getText('FamilyFightPanel.text7'),
      totalScore: getText('FamilyFightPanel.text8'),
      desLabel: getText('FamilyFightPanel.text13'),
    })
    this.signUpdateHandler()
    this.updateAtSignUpHours()
    this.onPress({ OKBtn: this.runButtonAction, boxIcon: this.showAwards })
    this.follow(this.war, EventNames.war_jiazu_signUpdate, this.signUpdateHandler)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.clubChangeHandler)
    this.follow(gameData.rankInfo, EventNames.common_rankJiazuWarUpdate, this.setRankInfo)
    // The client clears all rankings at each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.requestRanks)
    this.requestRanksAndSignUp()
  }

  private requestRanksAndSignUp() {
    this.requestRanks()
    this.controller.warMessageSender.sendJiazuSignNum()
  }

  private requestRanks() {
    facade.rankMessageSender.sendGetJiazuWarRank()
  }

  private setRankInfo() {
    const { jiazuWarRanks: clubs, jiazuWarSelfRank: place, jiazuWarSelfScore } = gameData.rankInfo
    this.rows.show(clubs)
    const leaders = clubs.slice(0, PODIUM_PLACES).map(({ clubName, playerInfo }) => ({
      name: clubName,
      value: `${getText('FamilyFightPanel.text9')}${playerInfo.nick}`,
      player: playerInfo,
    }))
    showPodium(this, leaders, PODIUM)
    const isListed = place > 0 && place <= LAST_SHOWN_PLACE
    this.setTexts({
      familyLabel: isListed ? place : getText('FamilyFightPanel.text14'),
      jifenLabel: jiazuWarSelfScore,
    })
  }

  private showAwards() {
    const { clubWar } = RankAwardType
    const awards = gameData.allTemplates.rankAwardTemplateList.getTypeList(clubWar) ?? []
    this.controller.showAwardZhanChangPanel(clubWar, getText('AwardZhanChangPanel.text4'), awards)
  }

  // ---- signing up and entering

  /** Updates the button when the sign-up hours begin and when they end. */
  private updateAtSignUpHours() {
    const hours = getSignUpHours()
    if (!hours) return
    const now = gameData.serverTime.getZeroPassTime()
    const firstClosedSecond = hours.endTime + 1
    const nextChange = [hours.startTime, firstClosedSecond].find(time => time > now)
    if (nextChange === undefined) return
    this.countDown(null, nextChange - now, {
      onEnd: () => {
        this.signUpdateHandler()
        this.updateAtSignUpHours()
      },
    })
  }

  /** Called when the player has another job or another club. The new club may have signed up already. */
  private clubChangeHandler() {
    this.signUpdateHandler()
    this.requestRanksAndSignUp()
  }

  private signUpdateHandler() {
    this.buttonState = this.findButtonState()
    const isForSignUp = this.buttonState === 'sign' || this.buttonState === 'refused'
    this.setTexts({ btnLabel: getText(isForSignUp ? SIGN_UP_CAPTION : ENTER_CAPTION) })
    lightButton(this, 'OKBtn', this.buttonState === 'sign')
  }

  private findButtonState(): ButtonState {
    const { clubId, clubJob } = gameData.selfPlayerInfo!
    const { signType } = this.war
    if (clubId <= 0 || signType === SignType.noClub) return 'noClub'
    if (signType === SignType.signed) return 'enter'
    const isOfficer = clubJob !== ClubJob.member
    if (!isOfficer || !isSignUpOpen()) return 'notSigned'
    return signType === SignType.none ? 'sign' : 'refused'
  }

  private runButtonAction() {
    const { quickTip } = facade.tipsManager
    const { JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    const actions: Record<ButtonState, () => unknown> = {
      noClub: () => quickTip.show(getText('FamilyFightPanel.text11')),
      enter: () => facade.copyTester.enterCopy(JIAZUWAR_COPYID, 0),
      sign: () => this.signUp(),
      refused: () => quickTip.show(signUpTips[this.war.signType]!),
      notSigned: () => quickTip.show(getText('FamilyFightPanel.text12')),
    }
    actions[this.buttonState]()
  }

  private signUp() {
    sendOnce(this, {
      requestId: 'sign for the war',
      send: () => this.controller.warMessageSender.sendJiazuSign(),
      button: 'OKBtn',
    })
  }
}

/** The hours in which clubs can sign up, in seconds after midnight. Both ends are included. */
function getSignUpHours() {
  const event = gameData.allTemplates.timingActivityTemplateList.getInfo(TimedEvent.clubWarSigning)
  if (!event) return null
  const { day, startTime, endTime } = event
  return { day, startTime, endTime: endTime + SIGN_UP_GRACE_SECONDS }
}

function isSignUpOpen() {
  const { serverTime } = gameData
  const hours = getSignUpHours()
  if (!hours) return true
  const now = serverTime.getZeroPassTime()
  const isToday = hours.day.includes(serverTime.getWeekDay())
  return isToday && now >= hours.startTime && now <= hours.endTime
}
