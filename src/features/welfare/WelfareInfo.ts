import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'
import * as messages from './welfareMessages'

/** Gift packs are reset this many frames after the new day has begun. */
const GIFT_RESET_DELAY_FRAMES = 60
/** The keys of the texts that tell the player the result of his gift code, by `GiftCodeResult`. */
const GIFT_CODE_RESULT_TEXT_KEYS = [1, 2, 3, 4, 5].map(number => `ActiveCodeMessageHandler.text${number}`)

interface PaidProduct {
  id: number
  count: number
}

/** The state of the welfare window (sign-in, month card, missed rewards, gift packs) and of the lucky treasure. */
export class WelfareInfo extends EventDispatcher {
  /** The days of this week for which the player has signed in, from 1 (Monday) to 7 (Sunday). */
  weekSignHasGotList: readonly number[] = []
  /** The days left on the month card; 0 without one. */
  monthCardDays = 0
  /** 1 while today's reward of the month card can still be claimed. */
  monthCardIsHasGot = 0
  /** The player has paid for a month card, and the server has not activated it yet. */
  isMonthCardPaid = false
  /** The player's activity points of the day before, whose missed rewards he can recover. */
  activityValue = 0
  /** The money with which the player has recovered the missed rewards, one of `RecoveryMoney`; 0 if he has not. */
  resHasBuy = 0
  /** How often the player has bought each gift pack (专属礼包), by the product's id. */
  readonly zhuanShuGiftList = new Map<number, number>()
  /** How often the player has bought each pack of diamonds, by the product's id. */
  readonly firsRechargeList = new Map<number, number>()
  /** The number of draws in this round of the lucky treasure. */
  luckyTotalNum = 0
  /** The reward boxes of the lucky treasure that are claimed in this round. */
  getAwardList: readonly number[] = []
  /** The prizes of the last draw of the lucky treasure. */
  itemAwardList: readonly (readonly [templateId: number, count: number])[] = []
  /** Frames until the gift packs are reset. */
  private _tickCount = 0

  constructor() {
    super()
    facade.dispatcher.addEventListener(EventNames.global_dayUpdate, this.scheduleGiftReset, this)
  }

  /** Updates how often the player has bought some products. Products that are not listed keep their count. */
  zhuanShuGiftInfoUpdate(products: readonly PaidProduct[]) {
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

  /** Called after the payment. The server may have activated the card already. */
  markMonthCardPaid() {
    this.isMonthCardPaid = this.monthCardDays <= 0
    this.tell(EventNames.welfare_MonthCardUpdate)
  }

  weekSignInfoUpdate(bytes: ByteArray) {
    this.weekSignHasGotList = messages.signedDaysReply.read(bytes).days
    this.tell(EventNames.welfare_weekSignUpdate)
  }

  /** `result` is one of `GiftCodeResult`. */
  showActiveCodeTips(result: number) {
    const text = GIFT_CODE_RESULT_TEXT_KEYS[result]
    if (text) facade.tipsManager.quickTip.show(getText(text))
  }

  setLuckyTreasureInfo(bytes: ByteArray) {
    const { count, claimed } = messages.drawProgressReply.read(bytes)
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

  private scheduleGiftReset() {
    this._tickCount = GIFT_RESET_DELAY_FRAMES
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    if (--this._tickCount > 0) return
    facade.ticker.removeTick(this.tick, this)
    this.resetZhuanShuGiftInfo()
  }

  /** Forgets the purchases of gift packs that are no longer on sale, so their limit starts anew the next time. */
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
