import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { TimedEvent } from '../../../data/TimedEvent'
import { lightButton } from '../../../ui/common/light'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showPodium } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankJiazuWarItemInfo } from '../../rank/rankRecords'
import { SIGNING_GRACE_SECONDS } from '../eventRules'
import { SignType, signTexts } from '../JiazuWarInfo'
import { FamilyFightRankItem } from './FamilyFightRankItem'

const WAR_AWARD_TYPE = 12
const LAST_SHOWN_PLACE = 100
const ROW_GAP = 3

/** What the main button does. It depends on the player's office, and on whether his club has signed up. */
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
    this.updateAtSigningHours()
    this.onPress({ OKBtn: this.pressHandler, boxIcon: this.showAwards })
    this.follow(this.war, EventNames.war_jiazu_signUpdate, this.signUpdateHandler)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.clubChangeHandler)
    this.follow(gameData.rankInfo, EventNames.common_rankJiazuWarUpdate, this.setRankInfo)
    // The model is cleared at each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.requestRanks)
    this.requestAll()
  }

  private requestAll() {
    this.requestRanks()
    this.controller.warMessageSender.sendJiazuSignNum()
  }

  private requestRanks() {
    facade.rankMessageSender.sendGetJiazuWarRank()
  }

  private setRankInfo() {
    const { jiazuWarRanks: clubs, jiazuWarSelfRank: place, jiazuWarSelfScore } = gameData.rankInfo
    this.rows.show(clubs)
    const leaders = clubs.slice(0, 3).map(({ clubName, playerInfo }) => ({
      name: clubName,
      value: `${getText('FamilyFightPanel.text9')}${playerInfo.nick}`,
      player: playerInfo,
    }))
    showPodium(this, leaders, { name: 'nameLabel#', value: 'leader#', figure: 'characterLayer#' })
    this.setTexts({
      familyLabel: place > LAST_SHOWN_PLACE || place <= 0 ? getText('FamilyFightPanel.text14') : place,
      jifenLabel: jiazuWarSelfScore,
    })
  }

  private showAwards() {
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(WAR_AWARD_TYPE) ?? []
    this.controller.showAwardZhanChangPanel(WAR_AWARD_TYPE, getText('AwardZhanChangPanel.text4'), rows)
  }

  // ---- signing up and entering

  /** Updates the button when the signing hours begin and when they end. */
  private updateAtSigningHours() {
    const hours = getSigningHours()
    if (!hours) return
    const now = gameData.serverTime.getZeroPassTime()
    const next = [hours.startTime, hours.endTime + SIGNING_GRACE_SECONDS + 1].find(time => time > now)
    if (next === undefined) return
    this.countDown(null, next - now, {
      onEnd: () => {
        this.signUpdateHandler()
        this.updateAtSigningHours()
      },
    })
  }

  /** The player has another office or another club, which may have signed up already. */
  private clubChangeHandler() {
    this.signUpdateHandler()
    this.requestAll()
  }

  private signUpdateHandler() {
    this.buttonState = this.findButtonState()
    const isOfficer = this.buttonState === 'sign' || this.buttonState === 'refused'
    this.setTexts({ btnLabel: getText(isOfficer ? 'FamilyFightPanel.text10' : 'FamilyFightPanel.text1') })
    lightButton(this, 'OKBtn', this.buttonState === 'sign')
  }

  private findButtonState(): ButtonState {
    const { clubId, clubJob } = gameData.selfPlayerInfo!
    const { signType } = this.war
    if (clubId <= 0 || signType === SignType.noClub) return 'noClub'
    if (signType === SignType.signed) return 'enter'
    if (clubJob === 0 || !isSigningOpen()) return 'notSigned'
    return signType === SignType.none ? 'sign' : 'refused'
  }

  private pressHandler() {
    const { quickTip } = facade.tipsManager
    const { JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    const actions: Record<ButtonState, () => unknown> = {
      noClub: () => quickTip.show(getText('FamilyFightPanel.text11')),
      enter: () => facade.copyTester.enterCopy(JIAZUWAR_COPYID, 0),
      sign: () =>
        sendOnce(this, {
          requestId: 'sign for the war',
          send: this.sendSigning,
          button: 'OKBtn',
        }),
      refused: () => quickTip.show(signTexts[this.war.signType]!),
      notSigned: () => quickTip.show(getText('FamilyFightPanel.text12')),
    }
    actions[this.buttonState]()
  }

  private readonly sendSigning = () => this.controller.warMessageSender.sendJiazuSign()
}

function getSigningHours() {
  return gameData.allTemplates.timingActivityTemplateList.getInfo(TimedEvent.clubWarSigning)
}

function isSigningOpen() {
  const { serverTime } = gameData
  const hours = getSigningHours()
  if (!hours) return true
  const now = serverTime.getZeroPassTime()
  const isToday = hours.day.includes(serverTime.getWeekDay())
  return isToday && now >= hours.startTime && now <= hours.endTime + SIGNING_GRACE_SECONDS
}
