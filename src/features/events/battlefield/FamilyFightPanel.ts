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
import { SIGNING_GRACE } from '../eventRules'
import { SignType, signTips } from '../JiazuWarInfo'
import { FamilyFightRankItem } from './FamilyFightRankItem'

const WAR_AWARDS = 12
const LAST_PLACE = 100
const ROW_GAP = 3

/** What the button is there for, by how the player's club stands with tonight's war. */
type Way = 'stranger' | 'enter' | 'sign' | 'refused' | 'unsigned'

/** The war of clubs: who leads it, and the way into it for a club that has signed up. */
export class FamilyFightPanel extends QVNode {
  private readonly war = gameData.warDatas.jiazuWarInfo
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (club: RankJiazuWarItemInfo) => new FamilyFightRankItem(club),
    id: ({ rank }) => rank,
    gap: ROW_GAP,
    empty: 'desLabel',
  })
  private way: Way = 'stranger'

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
    this.awaitSigning()
    this.onPress({ OKBtn: this.go, boxIcon: this.showAwards })
    this.follow(this.war, EventNames.war_jiazu_signUpdate, this.signUpdateHandler)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.changeClub)
    this.follow(gameData.rankInfo, EventNames.common_rankJiazuWarUpdate, this.setRankInfo)
    // The model forgets it with each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.askRanks)
    this.ask()
  }

  private ask() {
    this.askRanks()
    this.controller.warMessageSender.sendJiazuSignNum()
  }

  private askRanks() {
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
      familyLabel: place > LAST_PLACE || place <= 0 ? getText('FamilyFightPanel.text14') : place,
      jifenLabel: jiazuWarSelfScore,
    })
  }

  private showAwards() {
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(WAR_AWARDS) ?? []
    this.controller.showAwardZhanChangPanel(WAR_AWARDS, getText('AwardZhanChangPanel.text4'), rows)
  }

  // ---- signing up, and going there

  /** Officers who wait for the hour need not open the page again, nor do those who have missed it. */
  private awaitSigning() {
    const hours = getSigningHours()
    if (!hours) return
    const now = gameData.serverTime.getZeroPassTime()
    const next = [hours.startTime, hours.endTime + SIGNING_GRACE + 1].find(time => time > now)
    if (next === undefined) return
    this.countDown(null, next - now, {
      onEnd: () => {
        this.signUpdateHandler()
        this.awaitSigning()
      },
    })
  }

  /** Another office, another club or none: that one may have signed up already. */
  private changeClub() {
    this.signUpdateHandler()
    this.ask()
  }

  private signUpdateHandler() {
    this.way = this.findWay()
    const isOfficer = this.way === 'sign' || this.way === 'refused'
    this.setTexts({ btnLabel: getText(isOfficer ? 'FamilyFightPanel.text10' : 'FamilyFightPanel.text1') })
    lightButton(this, 'OKBtn', this.way === 'sign')
  }

  private findWay(): Way {
    const { clubId, clubJob } = gameData.selfPlayerInfo!
    const { signType } = this.war
    if (clubId <= 0 || signType === SignType.noClub) return 'stranger'
    if (signType === SignType.signed) return 'enter'
    if (clubJob === 0 || !isSigningOpen()) return 'unsigned'
    return signType === SignType.none ? 'sign' : 'refused'
  }

  private go() {
    const { quickTip } = facade.tipsManager
    const { JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    const ways: Record<Way, () => unknown> = {
      stranger: () => quickTip.show(getText('FamilyFightPanel.text11')),
      enter: () => facade.copyTester.enterCopy(JIAZUWAR_COPYID, 0),
      sign: () =>
        sendOnce(this, {
          what: 'sign for the war',
          send: this.sign,
          button: 'OKBtn',
        }),
      refused: () => quickTip.show(signTips[this.war.signType]!),
      unsigned: () => quickTip.show(getText('FamilyFightPanel.text12')),
    }
    ways[this.way]()
  }

  private readonly sign = () => this.controller.warMessageSender.sendJiazuSign()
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
  return isToday && now >= hours.startTime && now <= hours.endTime + SIGNING_GRACE
}
