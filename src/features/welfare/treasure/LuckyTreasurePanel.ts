import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PanelTabType } from '../../../data/PanelTabType'
import { ask } from '../../../ui/common/ask'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { DrawKind } from '../welfareMessages'
import { LuckyTreasureLight } from './LuckyTreasureLight'
import { TreasureBoxes } from './TreasureBoxes'

/** The lucky treasure has two rounds a week. Each one ends at the end of its `lastWeekDay`, where 7 is Sunday. */
const FIRST_ROUND = {
  lastWeekDay: 3,
  titleKey: 'LuckyTreasurePanel.text4',
  drawsKey: 'LuckyTreasurePanel.text7',
}
const SECOND_ROUND = {
  lastWeekDay: 7,
  titleKey: 'LuckyTreasurePanel.text5',
  drawsKey: 'LuckyTreasurePanel.text8',
}
const NOT_ENOUGH_TOKENS_ID = 10101
/** The page of the welfare window that sells tokens. */
const DISCOUNT_PAGE = 2
/** Where the price stands on the button for one draw, beside the token's icon. */
const PRICE_X = 118

/** The lucky treasure (幸运寻宝): a board of prizes, drawn for tokens. Reward boxes wait for players who draw often. */
export class LuckyTreasurePanel extends QVPanel {
  private readonly round
  /** The table row of this round, with its prizes and prices. */
  private readonly row
  private readonly boxes: TreasureBoxes
  private readonly light = new LuckyTreasureLight(this, hasResult => this.finishDraw(hasResult))
  private isRoundOver = false

  /** `round` is the round of the week, 1 or 2. */
  constructor(
    private readonly controller: ScenePanelController,
    round: number,
  ) {
    super('luckyTreasurePanel.ExportJson', { mask: 180, closesWithMap: true, hidesWorld: true })
    this.round = round === 1 ? FIRST_ROUND : SECOND_ROUND
    this.row = gameData.allTemplates.luckyTreasureTemplateList.getInfoById(round)
    this.hideItemNotices()
    this.showPicture('backGround', 'outPic/luckyTreasureBg.png')
    this.showTexts()
    showItems(this, 'cell', this.row?.showItemList)
    this.boxes = new TreasureBoxes(this, this.row?.itemList ?? [])
    this.onPress({
      closeBtn: this.closeUnlessDrawing,
      okBtn1: () => this.draw(DrawKind.once, this.row?.oneFee),
      okBtn10: () => this.draw(DrawKind.tenTimes, this.row?.tenFee),
    })
    this.addListeners()
    this.showTokens()
    this.showProgress()
    this.countDown('TimesLabel', this.getTimeLeft(), { onEnd: this.endRound })
  }

  /** The panel shows the prizes itself, so the usual notice about new items is off while it is open. */
  private hideItemNotices() {
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
  }

  private addListeners() {
    const { itemInfoList, welfareInfo } = gameData
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showTokens)
    this.follow(welfareInfo, EventNames.luckyTreasure_infoUpdate, this.showProgress)
    this.follow(welfareInfo, EventNames.luckyTreasure_pickUpdate, this.handleDrawResult)
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
  }

  // ---- what is shown

  private showTexts() {
    this.reveal(false, 'selectIcon1', 'selectIcon2')
    this.setTexts({
      titleLabel: getText('LuckyTreasurePanel.text3'),
      remainLabel: getText('OpenPanel.text1'),
      roundLabel: getText(this.round.titleKey),
      'okBtn10/nums2': ' x9',
      'okBtn1/desLabel1': getText('LuckyTreasurePanel.text2'),
      'okBtn10/desLabel2': getText('LuckyTreasurePanel.text1'),
    })
  }

  /** Seconds until this round of the lucky treasure ends. */
  private getTimeLeft() {
    const { serverTime } = gameData
    const daysAfterToday = this.round.lastWeekDay - serverTime.getWeekDay()
    return serverTime.getSecondsLeftToday() + daysAfterToday * serverTime.secondsOfDay
  }

  private countTokens() {
    return gameData.itemInfoList.getCountByTempId(this.row?.needItemId ?? 0)
  }

  private showTokens() {
    const count = this.countTokens()
    const hasTokens = count > 0
    this.reveal(hasTokens, 'okBtn1/moneyIcon1', 'okBtn1/desLabel1')
    this.setTexts({
      hasLabel: getText('LuckyTreasurePanel.text6', count),
      'okBtn1/nums1': hasTokens ? ' x1' : getText('LuckyTreasurePanel.text10'),
    })
    // Without tokens the button only has a text, in its middle.
    this.find('okBtn1/nums1').x = hasTokens ? PRICE_X : this.find('okBtn1').width / 2
  }

  private showProgress() {
    this.setTexts({ numsLabel: getText(this.round.drawsKey, gameData.welfareInfo.luckyTotalNum) })
    this.boxes.update()
  }

  // ---- drawing

  private draw(kind: number, price = Number.POSITIVE_INFINITY) {
    if (this.light.isRunning) return
    if (this.countTokens() < price) {
      this.offerTokens()
      return
    }
    const send = () => {
      this.light.start()
      facade.luckyTreasureMessageSender.sendPickAward(kind)
    }
    sendOnce(this, { requestId: 'lucky draw', send, onEnd: () => this.light.stopWithoutResult() })
  }

  private handleDrawResult([cell]: readonly [cell: number, itemType: number]) {
    if (this.light.isRunning) this.light.setResult(cell)
    // The light has already stopped because the answer was late, so the prizes are shown at once.
    else this.showPrizes()
  }

  private finishDraw(hasResult: boolean) {
    if (hasResult) this.showPrizes()
    if (this.isRoundOver) this.dispose()
  }

  private showPrizes() {
    const { itemAwardList } = gameData.welfareInfo
    if (itemAwardList.length > 0) this.controller.showLuckyTreasureAwardPanel(itemAwardList)
  }

  // ---- closing

  private closeUnlessDrawing() {
    if (!this.light.isRunning) this.dispose()
  }

  /** Closes the panel, since the next round has other prizes. If a draw is running, the panel waits for its end. */
  private endRound() {
    this.isRoundOver = true
    this.closeUnlessDrawing()
  }

  /** Asks the player whether he wants to buy tokens or to win them. */
  private offerTokens() {
    const { welfareTab, welfare, llTab, ll } = PanelTabType
    ask(this, {
      text: facade.descriptTable.getDescript(NOT_ENOUGH_TOKENS_ID),
      kind: AlertKind.shopOrTraining,
      yes: () => this.closeAndOpenTab(welfareTab, welfare, DISCOUNT_PAGE),
      no: () => this.closeAndOpenTab(llTab, ll),
    })
  }

  private closeAndOpenTab(tabGroup: readonly number[], tab: number, page?: number) {
    this.dispose()
    facade.layerManager.uiPanelContainer?.initTabs(tabGroup, tab, page)
  }
}
