import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { lightBox } from '../../../ui/common/light'
import { quoteName } from '../../../ui/common/markup'
import { onClickInList } from '../../../ui/common/onClick'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { type PodiumNames, showPodium } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankDouShenItemInfo } from '../../rank/RankDouShenItemInfo'
import { duelRules } from '../eventRules'
import { listOwnAwards } from '../listOwnAwards'
import { DoushendianItem } from './DoushendianItem'

const TOP_PLACES = [1, 2, 3]
const PODIUM: PodiumNames = { name: 'nameLabel#', value: 'fight_num#', figure: 'characterLayer#' }
const TITLE_SCALE = 0.8
/** Lower places are shown as "1000+". */
const LAST_SHOWN_PLACE = 1000
/** Seconds until the player can ask for other opponents again. */
const REPLACE_OPPONENTS_COOLDOWN = 10
const FRAMES_PER_SECOND = 60
/** The `doushenAwardState` while the player can claim an award for his place. */
const CAN_CLAIM = 1

/** The page of the duels (斗神): the opponents whose places the player can win, and the award for his own place. */
export class DoushendianPanel extends QVNode {
  private readonly model = gameData.rankInfo
  private cards: readonly DoushendianItem[] = []
  // Copies of the last values from the server, because the client clears `model` at each full hour.
  private attemptsLeft = 0
  private ownPlace = 0

  constructor(private readonly controller: ScenePanelController) {
    super('doushendianPanel.ExportJson')
    this.showPicture('ImageView_953123', 'outPic/ui_fightPlaceBg1.png')
    this.setTexts({ btnLabel: getText('DoushendianPanel.text5') })
    this.setTitleImg()
    this.onPress({ boxIcon: this.showAwards, replaceBtn: this.replaceClickHandler })
    for (const place of TOP_PLACES) this.onPress({ [`detail_${place}`]: () => this.challengeTop(place) })
    this.follow(this.model, EventNames.common_rankDoushenRankUpdate, this.rankUpdateHandler)
    this.follow(this.model, EventNames.common_rankDoushenInfoUpdate, this.infoUpdateHandler)
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.requestRankings)
    this.infoUpdateHandler()
    this.requestRankings()
  }

  private requestRankings() {
    facade.rankMessageSender.sendGetDouShenWarRank()
    facade.rankMessageSender.sendGetDouShenWarInfo()
  }

  /** Shows the titles that the best three players win. */
  private setTitleImg() {
    const { rankAwardTemplateList, titleTemplateList } = gameData.allTemplates
    const awards = rankAwardTemplateList.getTypeList(RankAwardType.duel) ?? []
    for (const place of TOP_PLACES) {
      const title = titleTemplateList.getTitle(awards[place - 1]?.tittleId ?? 0)
      if (!title) continue
      this.showPicture(`titleImg${place}`, facade.resPath.getTilteImgPath(title.picPath))
      this.find(`titleImg${place}`).setScale(TITLE_SCALE)
    }
  }

  // ---- the best players, and the opponents

  private rankUpdateHandler() {
    const { doushenTopList, doushenRanks } = this.model
    const winners = TOP_PLACES.map(place => {
      const player = doushenTopList.get(place)?.playerInfo
      return player && { name: player.nick, value: player.combat, player }
    })
    showPodium(this, winners, PODIUM)
    for (const card of this.cards) this.drop(card)
    this.cards = doushenRanks.map((opponent, i) => this.addCard(opponent, i))
  }

  private addCard(opponent: RankDouShenItemInfo, index: number) {
    const card = this.own(new DoushendianItem(opponent))
    card.x = index * card.width
    onClickInList(card, () => this.challenge(opponent), this)
    this.find('scrollView', QVScrollView).addContent(card)
    return card
  }

  private replaceClickHandler() {
    facade.rankMessageSender.sendGetDouShenWarRank()
    this.enable(false, 'replaceBtn')
    this.showReplaceOpponentsCooldown(REPLACE_OPPONENTS_COOLDOWN)
  }

  private showReplaceOpponentsCooldown(seconds: number) {
    const caption = getText('DoushendianPanel.text5')
    if (seconds === 0) {
      this.setTexts({ btnLabel: caption })
      this.enable(true, 'replaceBtn')
      return
    }
    this.setTexts({ btnLabel: `${caption} ${seconds}` })
    this.afterFrames(FRAMES_PER_SECOND, () => this.showReplaceOpponentsCooldown(seconds - 1))
  }

  // ---- the player's place, and his attempts

  private infoUpdateHandler() {
    const { doushenCount, doushenSelfRank, doushenAwardState } = this.model
    this.attemptsLeft = doushenCount
    this.ownPlace = doushenSelfRank
    const isFarDown = doushenSelfRank > LAST_SHOWN_PLACE
    this.setTexts({ familyLabel: isFarDown ? `${LAST_SHOWN_PLACE}+` : doushenSelfRank })
    lightBox(this, 'boxIcon', doushenAwardState === CAN_CLAIM)
    this.showAttempts()
  }

  /** Shows an icon for each free duel that is left. If there is none, a countdown runs until the next one. */
  private showAttempts() {
    const { attemptsLeft } = this
    for (let i = 1; i <= duelRules.attempts; i++) this.reveal(i <= attemptsLeft, `time_${i}`)
    const wait = this.model.doushenCD - gameData.serverTime.getSystemTimeSec()
    const isWaiting = attemptsLeft <= 0 && wait > 0
    this.reveal(isWaiting, 'countDownLabel')
    if (isWaiting) this.countDown('countDownLabel', wait, { textKey: 'DoushenDianPanel.text1' })
  }

  private showAwards() {
    const title = getText('AwardZhanChangPanel.text2')
    const awards = listOwnAwards(RankAwardType.duel)
    this.controller.showAwardZhanChangPanel(RankAwardType.duel, title, awards, this.acceptHandler, this)
  }

  /** Claims the award for the player's place. */
  private acceptHandler() {
    sendOnce(this, {
      requestId: 'duel award',
      send: () => this.controller.warMessageSender.sendDoushenAward(),
    })
  }

  // ---- challenges

  private challengeTop(place: number) {
    if (this.ownPlace > duelRules.lastPlaceForTopDuels) {
      facade.tipsManager.quickTip.show(getText('DoushendianPanel.text4', duelRules.lastPlaceForTopDuels))
      return
    }
    const opponent = this.model.doushenTopList.get(place)
    if (opponent) this.challenge(opponent)
  }

  private challenge(opponent: RankDouShenItemInfo) {
    const isSelf = opponent.userId === gameData.selfPlayerInfo?.userId
    if (isSelf) facade.tipsManager.quickTip.show(getText('DoushendianPanel.text1'))
    else pay(this, () => this.describePurchase(opponent))
  }

  /** Called again when the player confirms: an earlier duel may have used up the last free attempt in the meantime. */
  private describePurchase(opponent: RankDouShenItemInfo): Purchase {
    const { nick, combat } = opponent.playerInfo
    const { DOUSHENADDTIME, DOUSHENFIGHT } = facade.noAlertUtils
    const send = () => this.requestDuel(opponent)
    if (this.attemptsLeft > 0) {
      const question = getText('DoushendianPanel.text3', quoteName(nick)) + combat
      return { price: 0, question, asksAlways: true, noAlertKey: DOUSHENFIGHT, send }
    }
    const { price } = duelRules
    const question = getText('DoushendianPanel.text2', price)
    return { price, question, noAlertKey: DOUSHENADDTIME, notEnoughText: '钻石不足', send }
  }

  /** Closes the window, since the duel is shown on the whole screen. */
  private requestDuel(opponent: RankDouShenItemInfo) {
    const send = () => {
      gameData.warDatas.douShenInfo.challenge(opponent)
      this.controller.warMessageSender.sendDoushenFight(opponent.userId, opponent.rank)
    }
    const isSent = sendOnce(this, { requestId: 'duel', send })
    if (isSent) facade.layerManager.uiPanelContainer?.close()
  }
}
