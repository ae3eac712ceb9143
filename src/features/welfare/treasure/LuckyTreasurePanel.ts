import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PanelTabType } from '../../../data/PanelTabType'
import { ask } from '../../../ui/common/ask'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { LuckyTreasureLight } from './LuckyTreasureLight'

const FIRST_ROUND = 1
/** The last weekday of each round. */
const ROUND_ENDS = [3, 7]
const DRAW_ONCE = 1
const DRAW_TEN_TIMES = 2
const BOXES = [1, 2, 3, 4]
/** The bar's percentage, by the number of reached boxes. */
const PERCENTS = [0, 17, 41, 66, 100]
const NOT_ENOUGH_TOKENS_ID = 10101
/** The page of the welfare window that sells tokens. */
const DISCOUNT_PAGE = 2
/** Where the price stands on the button for one draw, beside the token's icon. */
const PRICE_X = 118

/** The lucky treasure (幸运寻宝): a board of prizes, drawn for tokens. Award boxes wait for players who draw often. */
export class LuckyTreasurePanel extends QVPanel {
  private readonly row
  private readonly light = new LuckyTreasureLight(this, isDrawn => this.endDraw(isDrawn))
  private readonly glows = new Map<number, Disposable>()
  private isRoundOver = false

  constructor(
    private readonly controller: ScenePanelController,
    private readonly round: number,
  ) {
    super('luckyTreasurePanel.ExportJson', { mask: 180, closesWithMap: true, hidesWorld: true })
    this.row = gameData.allTemplates.luckyTreasureTemplateList.getInfoById(round)
    // The panel shows the prizes itself, so the usual notice about new items is off while it is open.
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
    this.showPicture('backGround', 'outPic/luckyTreasureBg.png')
    this.showTexts()
    showItems(this, 'cell', this.row?.showItemList)
    showItems(
      this,
      'awardCell',
      this.row?.itemList.map(([id = 0, count = 0]) => [id, count]),
    )
    this.onPress({
      closeBtn: () => this.light.isRunning || this.dispose(),
      okBtn1: () => this.draw(DRAW_ONCE, this.row?.oneFee),
      okBtn10: () => this.draw(DRAW_TEN_TIMES, this.row?.tenFee),
      ...Object.fromEntries(BOXES.map(box => [`awardBtn${box}`, () => this.claim(box)])),
    })
    const { itemInfoList, welfareInfo } = gameData
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showTokens)
    this.follow(welfareInfo, EventNames.luckyTreasure_infoUpdate, this.showProgress)
    this.follow(welfareInfo, EventNames.luckyTreasure_pickUpdate, this.handleResult)
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
    this.showTokens()
    this.showProgress()
    this.countDown('TimesLabel', this.getTimeLeft(), { onEnd: this.endRound })
  }

  // ---- what is shown

  private showTexts() {
    const isFirst = this.round === FIRST_ROUND
    this.reveal(false, 'selectIcon1', 'selectIcon2')
    this.setTexts({
      titleLabel: getText('LuckyTreasurePanel.text3'),
      remainLabel: getText('OpenPanel.text1'),
      roundLabel: getText(isFirst ? 'LuckyTreasurePanel.text4' : 'LuckyTreasurePanel.text5'),
      'okBtn10/nums2': ' x9',
      'okBtn1/desLabel1': getText('LuckyTreasurePanel.text2'),
      'okBtn10/desLabel2': getText('LuckyTreasurePanel.text1'),
    })
    for (const box of BOXES) {
      const need = this.row?.itemList[box - 1]?.[2] ?? 0
      this.setTexts({ [`comNumsLabel${box}`]: getText('ClubInfoView.text20', need) })
    }
  }

  private getTimeLeft() {
    const { serverTime } = gameData
    const lastWeekDay = ROUND_ENDS[this.round === FIRST_ROUND ? 0 : 1]!
    const days = lastWeekDay - serverTime.getWeekDay() + 1
    return days * serverTime.secondsOfDay - serverTime.getZeroPassTime()
  }

  private countTokens() {
    return gameData.itemInfoList.getCountByTempId(this.row?.needItemId ?? 0)
  }

  private showTokens() {
    const count = this.countTokens()
    this.reveal(count > 0, 'okBtn1/moneyIcon1', 'okBtn1/desLabel1')
    this.setTexts({
      hasLabel: getText('LuckyTreasurePanel.text6', count),
      'okBtn1/nums1': count > 0 ? ' x1' : getText('LuckyTreasurePanel.text10'),
    })
    // Without tokens the button only has a text, in its middle.
    this.find('okBtn1/nums1').x = count > 0 ? PRICE_X : this.find('okBtn1').width / 2
  }

  private showProgress() {
    const { luckyTotalNum } = gameData.welfareInfo
    const text = this.round === FIRST_ROUND ? 'LuckyTreasurePanel.text7' : 'LuckyTreasurePanel.text8'
    this.setTexts({ numsLabel: getText(text, luckyTotalNum) })
    for (const box of BOXES) {
      this.reveal(gameData.welfareInfo.getAwardList.includes(box), `hasGetFlag${box}`)
      this.lightBox(box, this.canClaim(box))
    }
    const reached = BOXES.filter(box => this.isReached(box)).length
    this.find('countBar', QVProgressBar).setPercent(PERCENTS[reached]!)
  }

  private isReached(box: number) {
    const need = this.row?.itemList[box - 1]?.[2] ?? Number.POSITIVE_INFINITY
    return gameData.welfareInfo.luckyTotalNum >= need
  }

  private canClaim(box: number) {
    return this.isReached(box) && !gameData.welfareInfo.getAwardList.includes(box)
  }

  /**
   * The claim button covers the box's item cell, so it is only there while the box can be claimed. At other times a
   * touch shows the item's tip.
   */
  private lightBox(box: number, isLit: boolean) {
    this.reveal(isLit, `awardBtn${box}`)
    const oldGlow = this.glows.get(box)
    if (isLit === (oldGlow !== undefined)) return
    this.drop(oldGlow)
    this.glows.delete(box)
    if (!isLit) return
    const glow = this.put(`awardCell${box}`, new OpacityEffect('effect/effect_12.png', -5))
    glow.move(41, 41)
    this.glows.set(box, glow)
  }

  private claim(box: number) {
    const send = () => facade.luckyTreasureMessageSender.sendGetLuckyAward(box)
    sendOnce(this, { requestId: 'lucky award', send })
  }

  // ---- drawing

  private draw(kind: number, fee = Number.POSITIVE_INFINITY) {
    if (this.light.isRunning) return
    if (this.countTokens() < fee) {
      this.offerTokens()
      return
    }
    const send = () => {
      this.light.start()
      facade.luckyTreasureMessageSender.sendPickAward(kind)
    }
    sendOnce(this, { requestId: 'lucky draw', send, onEnd: () => this.light.stopWithoutResult() })
  }

  private handleResult([cell]: readonly [cell: number, itemType: number]) {
    if (this.light.isRunning) this.light.setResult(cell)
    // The answer is so late that the light has stopped without it.
    else this.showPrizes()
  }

  private endDraw(isDrawn: boolean) {
    if (isDrawn) this.showPrizes()
    if (this.isRoundOver) this.dispose()
  }

  private showPrizes() {
    const { itemAwardList } = gameData.welfareInfo
    if (itemAwardList.length > 0) this.controller.showLuckyTreasureAwardPanel(itemAwardList)
  }

  /** The panel closes, since the next round has other prizes. A running draw is finished before. */
  private endRound() {
    this.isRoundOver = true
    if (!this.light.isRunning) this.dispose()
  }

  /** Asks the player whether he wants to buy tokens or to win them. */
  private offerTokens() {
    const { welfareTab, welfare, llTab, ll } = PanelTabType
    ask(this, {
      text: facade.descriptTable.getDescript(NOT_ENOUGH_TOKENS_ID),
      kind: AlertKind.shopOrTraining,
      yes: () => this.leaveFor(welfareTab, welfare, DISCOUNT_PAGE),
      no: () => this.leaveFor(llTab, ll),
    })
  }

  private leaveFor(group: readonly number[], tab: number, page?: number) {
    this.dispose()
    facade.layerManager.uiPanelContainer?.initTabs(group, tab, page)
  }
}
