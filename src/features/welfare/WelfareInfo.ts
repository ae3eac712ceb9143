import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'
import * as messages from './welfareMessages'

/** In frames. */
const RESET_DELAY = 60
/** What the server says of a gift code, by its results. */
const CODE_TEXTS = [1, 2, 3, 4, 5].map(number => `ActiveCodeMessageHandler.text${number}`)

interface Paid {
  id: number
  count: number
}

/** What the player is given, day by day. */
export class WelfareInfo extends EventDispatcher {
  /** The days of this week that are signed, 1 Monday to 7 Sunday. */
  weekSignHasGotList: readonly number[] = []
  /** 0 without a card. */
  monthCardDays = 0
  /** 1 while today's award can still be claimed. */
  monthCardIsHasGot = 0
  /** Until the server tells of it. */
  isMonthCardPaid = false
  /** How active the player was on the day that he can get back. */
  activityValue = 0
  /** The money with which he did, 0 before. */
  resHasBuy = 0
  /** How many were paid, by the pay row: of gift packs, and of diamonds. */
  readonly zhuanShuGiftList = new Map<number, number>()
  readonly firsRechargeList = new Map<number, number>()
  /** Of this round of the lucky treasure. */
  luckyTotalNum = 0
  getAwardList: readonly number[] = []
  /** What the last draw brought. */
  itemAwardList: readonly (readonly [templateId: number, count: number])[] = []
  private _tickCount = 0

  constructor() {
    super()
    facade.dispatcher.addEventListener(EventNames.global_dayUpdate, this.awaitReset, this)
  }

  /** Products that are not named keep their count. */
  zhuanShuGiftInfoUpdate(products: readonly Paid[]) {
    const { payTemplateList } = gameData.allTemplates
    for (const { id, count } of products) {
      const isDiamonds = payTemplateList.getInfoById(id)?.isDiamonds
      const list = isDiamonds ? this.firsRechargeList : this.zhuanShuGiftList
      list.set(id, count)
    }
    this.tell(EventNames.welfare_ZhuanShuUpdate)
  }

  resRecoverInfoUpdate(activityValue: number, resHasBuy: number) {
    this.activityValue = activityValue
    this.resHasBuy = resHasBuy
    this.tell(EventNames.welfare_ResRecoverUpdate)
  }

  monthCardInfoUpdate(bytes: ByteArray) {
    const { days, state } = messages.monthCardReply.read(bytes)
    this.monthCardDays = days
    this.monthCardIsHasGot = state
    this.isMonthCardPaid = false
    this.tell(EventNames.welfare_MonthCardUpdate)
  }

  /** The card comes with the server's next word of it, which may have been faster. */
  monthCardPaid() {
    this.isMonthCardPaid = this.monthCardDays <= 0
    this.tell(EventNames.welfare_MonthCardUpdate)
  }

  weekSignInfoUpdate(bytes: ByteArray) {
    this.weekSignHasGotList = messages.signReply.read(bytes).days
    this.tell(EventNames.welfare_weekSignUpdate)
  }

  showActiveCodeTips(result: number) {
    const text = CODE_TEXTS[result]
    if (text) facade.tipsManager.quickTip.show(getText(text))
  }

  setLuckyTreasureInfo(bytes: ByteArray) {
    const { count, claimed } = messages.drawsReply.read(bytes)
    this.luckyTotalNum = count
    this.getAwardList = claimed
    this.tell(EventNames.luckyTreasure_infoUpdate)
  }

  setLuckyTreasurePickInfo(bytes: ByteArray) {
    const { cell, itemType, items } = messages.drawReply.read(bytes)
    this.itemAwardList = items
    this.tell(EventNames.luckyTreasure_pickUpdate, [cell, itemType])
  }

  // ---- the new day

  private awaitReset() {
    this._tickCount = RESET_DELAY
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    if (--this._tickCount > 0) return
    facade.ticker.removeTick(this.tick, this)
    this.resetZhuanShuGiftInfo()
  }

  /** A limit holds for as long as its gift is on sale. */
  private resetZhuanShuGiftInfo() {
    const { payTemplateList } = gameData.allTemplates
    for (const id of [...this.zhuanShuGiftList.keys()]) {
      if (!payTemplateList.getInfoById(id)?.isOnSale) this.zhuanShuGiftList.delete(id)
    }
    this.tell(EventNames.welfare_ZhuanShuUpdate)
  }

  clearData() {
    this.weekSignHasGotList = []
    this.monthCardDays = 0
    this.monthCardIsHasGot = 0
    this.isMonthCardPaid = false
    this.activityValue = 0
    this.resHasBuy = 0
    this.zhuanShuGiftList.clear()
    this.firsRechargeList.clear()
    this.luckyTotalNum = 0
    this.getAwardList = []
    this.itemAwardList = []
    this._tickCount = 0
    facade.ticker.removeTick(this.tick, this)
  }
}
