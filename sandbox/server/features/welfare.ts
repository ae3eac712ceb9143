import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { ExchangeTemplateTypeInfo } from '../../../src/data/templates/ExchangeTemplateList'
import { PayType } from '../../../src/data/templates/PayTemplateList'
import { ResRecoverTemplateInfo } from '../../../src/data/templates/ResRecoverTemplateList'
import { getRecovery, RecoveryMoney } from '../../../src/features/welfare/recovery'
import * as messages from '../../../src/features/welfare/welfareMessages'
import { blessings } from '../../content/blessings'
import { GIFT_CODE } from '../../content/giftCode'
import { items } from '../../content/ids'
import { activityOf } from '../activity'
import { DAY } from '../Clock'
import { claim, mailUnclaimed } from '../claims'
import { findRoomRefusal, give, trade } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const welfareOf = perOwner((_role: Role) => ({
  /** When the month card ends, in seconds. */
  cardEnd: 0,
  isCardGiftClaimed: false,
  /** One of `RecoveryMoney`: what the player has paid for the missed awards of yesterday. 0 if he has not. */
  recoveredWith: 0,
  usedCodes: new Set<string>(),
}))

/** The month card, awards of a missed day, gift codes, and the holiday's exchange. */
export default function addWelfare(world: World) {
  world.loginData.addDaily('MONTH_CARD_INFO', sendMonthCard)
  world.loginData.addDaily('RES_RECOVER_INFO', sendMissedDayState)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      mailUnclaimedCardGift(role)
      Object.assign(welfareOf(role), { isCardGiftClaimed: false, recoveredWith: 0 })
    }
  })
  world.paid.listen((role, { payType }) => {
    if (payType === PayType.monthCard) extendMonthCard(role)
  })
  world.answer(messages.monthCardRequest, claimMonthCardGift)
  world.answer(messages.recoverRequest, recoverMissedDay)
  world.answer(messages.giftCodeRequest, redeemCode)
  world.answer(messages.exchangeRequest, exchangeItems)
  world.veteransCreated.listen(veteran => veteran.inventory.add(Object.values(blessings).map(id => [id, 2])))
}

// ---- the month card

const MONTH_CARD_DAYS = 30

function extendMonthCard(role: Role) {
  const { world } = role
  const state = welfareOf(role)
  state.cardEnd = Math.max(state.cardEnd, world.calendar.midnight()) + MONTH_CARD_DAYS * DAY
  const player = world.findPlayer(role.id)
  if (player) sendMonthCard(player)
}

/** The days that are left on the month card, including today. */
function countCardDays(role: Role) {
  return Math.max(0, Math.ceil((welfareOf(role).cardEnd - role.world.clock.seconds) / DAY))
}

/** The gift of each day. The condition of these awards is the immortal rank. */
function findCardGift({ self }: Role) {
  return rowsOf(AwardTemplateInfo).find(
    ({ type, condition }) => type === AwardType.monthCard && Number(condition) === self.xianwei,
  )
}

function claimMonthCardGift(player: ActivePlayer) {
  const { role } = player
  const state = welfareOf(role)
  const row = findCardGift(role)
  const hasGift = row !== undefined && countCardDays(role) > 0
  claim(player, {
    refusal: (!hasGift && '不可领取') || (state.isCardGiftClaimed && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => (state.isCardGiftClaimed = true),
    sendState: sendMonthCard,
  })
}

/** Mails yesterday's gift if it was not claimed. */
function mailUnclaimedCardGift(role: Role) {
  const { cardEnd, isCardGiftClaimed } = welfareOf(role)
  const hadCard = cardEnd >= role.world.calendar.midnight()
  const gifts = findCardGift(role)?.awardList
  if (gifts && hadCard && !isCardGiftClaimed)
    mailUnclaimed(role, { title: '月卡', rewards: '月卡礼包', gifts })
}

function sendMonthCard(player: ActivePlayer) {
  const days = countCardDays(player.role)
  const canClaim = days > 0 && !welfareOf(player.role).isCardGiftClaimed
  player.post(messages.monthCardReply, { days, state: Number(canClaim) })
}

// ---- a missed day

/** Below this immortal rank, players cannot buy the awards of a missed day. */
const MIN_RECOVERY_IMMORTAL_RANK = 2

/** The player pays for yesterday's missed awards. The fewer activity points he earned then, the more he gets. */
function recoverMissedDay(player: ActivePlayer, { money }: { money: number }) {
  const { role } = player
  const state = welfareOf(role)
  const row = rowsOf(ResRecoverTemplateInfo).find(({ id }) => id === role.self.xianwei)
  if (!row || !Object.values<number>(RecoveryMoney).includes(money)) return
  const { price, experience, rewards } = getRecovery(row, activityOf(role).yesterday, money)
  claim(player, {
    refusal:
      (role.self.xianwei < MIN_RECOVERY_IMMORTAL_RANK && '仙位不足') ||
      (state.recoveredWith !== 0 && '已领取') ||
      // The client still shows the price of the day before.
      (role.world.calendar.hasDayJustBegun && '昨日资源结算中，请稍后再试'),
    price: money === RecoveryMoney.diamonds ? { anyDiamonds: price } : { copper: price },
    gifts: [[items.experience, experience], ...rewards],
    markClaimed: () => (state.recoveredWith = money),
    sendState: sendMissedDayState,
  })
}

function sendMissedDayState(player: ActivePlayer) {
  const { role } = player
  const { recoveredWith: money } = welfareOf(role)
  player.post(messages.recoverReply, { activity: activityOf(role).yesterday, money })
}

// ---- gift codes

const { success, unknownCode, alreadyClaimed } = messages.GiftCodeResult
const giftsByCode: Readonly<Record<string, readonly Gift[]>> = {
  [GIFT_CODE]: [
    [items.goldenBox, 2],
    [items.boundDiamond, 188],
  ],
}

function redeemCode(player: ActivePlayer, { code: typedCode }: { code: string }) {
  const code = typedCode.toUpperCase()
  const gifts = giftsByCode[code]
  const { usedCodes } = welfareOf(player.role)
  const sendResult = (result: number) => player.post(messages.giftCodeReply, { result })
  if (!gifts) return sendResult(unknownCode)
  if (usedCodes.has(code)) return sendResult(alreadyClaimed)
  // Without room for the gifts, the code stays valid.
  const roomRefusal = findRoomRefusal(player.role.inventory, gifts)
  if (roomRefusal) return player.tip(roomRefusal)
  usedCodes.add(code)
  // The result is sent first: each gift has a tip of its own, and the client shows only three tips at a time.
  sendResult(success)
  give(player, gifts)
}

// ---- the holiday's exchange

function exchangeItems(player: ActivePlayer, { id, count }: { id: number; count: number }) {
  const now = player.role.world.clock.seconds
  const openPages = rowsOf(ExchangeTemplateTypeInfo).filter(
    ({ startTime, endTime }) => now >= startTime && now < endTime,
  )
  const row = openPages.flatMap(page => page.exchangeInfoList).find(each => each.id === id)
  if (!row || count < 1) return
  trade(player, { things: multiply(row.materialIds, count) }, multiply(row.productIds, count))
}

/** Items with their counts multiplied. The second number of each table entry is not used. */
function multiply(items: readonly (readonly number[])[], times: number) {
  return items.map(([id, _unused, count]): Gift => [id, count * times])
}
