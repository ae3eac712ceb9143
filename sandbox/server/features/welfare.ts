import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { ExchangeTemplateTypeInfo } from '../../../src/data/templates/ExchangeTemplateList'
import type { PayTemplateInfo } from '../../../src/data/templates/PayTemplateList'
import { ResRecoverTemplateInfo } from '../../../src/data/templates/ResRecoverTemplateList'
import { getRecovery, RecoveryMoney } from '../../../src/features/welfare/recovery'
import * as messages from '../../../src/features/welfare/welfareMessages'
import { blessings } from '../../content/blessings'
import { GIFT_CODE } from '../../content/giftCode'
import { items } from '../../content/ids'
import { activityOf } from '../activity'
import { claim } from '../claims'
import { give, hasRoomFor, trade } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const DAY = 86400

const MONTH_CARD = 2
const CARD_DAYS = 30
const CARD_AWARD = 5

const { success, unknownCode, alreadyClaimed } = messages.GiftCodeResult
const giftCodes: Readonly<Record<string, readonly Gift[]>> = {
  [GIFT_CODE]: [
    [items.goldenBox, 2],
    [items.boundDiamond, 188],
  ],
}

/**
 * `cardEnd` is when the month card ends, in seconds. `recoveredWith` is the money that has paid for yesterday's awards,
 * or 0.
 */
const stateOf = perOwner((_role: Role) => ({
  cardEnd: 0,
  isCardTaken: false,
  recoveredWith: 0,
  codes: new Set<string>(),
}))

/** The month card, awards of a missed day, gift codes, and the holiday's exchange. */
export default function addWelfare(world: World) {
  world.loginData.addDaily('MONTH_CARD_INFO', sendCard)
  world.loginData.addDaily('RES_RECOVER_INFO', sendRecovery)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      Object.assign(stateOf(role), { isCardTaken: false, recoveredWith: 0 })
    }
  })
  world.paid.listen(extendCard)
  world.answer(messages.monthCardRequest, takeCardAward)
  world.answer(messages.recoverRequest, recoverMissedDay)
  world.answer(messages.giftCodeRequest, redeemCode)
  world.answer(messages.exchangeRequest, exchange)
  world.veteransCreated.listen(crane => crane.inventory.add(Object.values(blessings).map(id => [id, 2])))
}

// ---- the month card

function extendCard(role: Role, { payType }: PayTemplateInfo) {
  if (payType !== MONTH_CARD) return
  const { world } = role
  const state = stateOf(role)
  state.cardEnd = Math.max(state.cardEnd, world.calendar.midnight()) + CARD_DAYS * DAY
  const player = world.findPlayer(role.id)
  if (player) sendCard(player)
}

function countCardDays(role: Role) {
  return Math.max(0, Math.ceil((stateOf(role).cardEnd - role.world.clock.seconds) / DAY))
}

function takeCardAward(player: ActivePlayer) {
  const { role } = player
  const state = stateOf(role)
  const row = rowsOf(AwardTemplateInfo).find(
    ({ type, condition }) => type === CARD_AWARD && Number(condition) === role.self.xianwei,
  )
  claim(player, {
    refusal: ((!row || countCardDays(role) === 0) && '不可领取') || (state.isCardTaken && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => (state.isCardTaken = true),
    sendState: sendCard,
  })
}

function sendCard(player: ActivePlayer) {
  const days = countCardDays(player.role)
  const isWaiting = days > 0 && !stateOf(player.role).isCardTaken
  player.post(messages.monthCardReply, { days, state: Number(isWaiting) })
}

// ---- a missed day

function recoverMissedDay(player: ActivePlayer, { money }: { money: number }) {
  const { role } = player
  const state = stateOf(role)
  const row = rowsOf(ResRecoverTemplateInfo).find(({ id }) => id === role.self.xianwei)
  if (!row || !Object.values<number>(RecoveryMoney).includes(money)) return
  const { price, experience, rewards } = getRecovery(row, activityOf(role).yesterday, money)
  claim(player, {
    refusal:
      (role.self.xianwei < 2 && '仙位不足') ||
      (state.recoveredWith !== 0 && '已领取') ||
      // The client still shows the price of the day before.
      (role.world.calendar.hasDayJustBegun && '昨日资源结算中，请稍后再试'),
    price: money === RecoveryMoney.diamonds ? { anyDiamonds: price } : { copper: price },
    gifts: [[items.experience, experience], ...rewards],
    markClaimed: () => (state.recoveredWith = money),
    sendState: sendRecovery,
  })
}

function sendRecovery(player: ActivePlayer) {
  const { role } = player
  const { recoveredWith: money } = stateOf(role)
  player.post(messages.recoverReply, { activity: activityOf(role).yesterday, money })
}

// ---- codes and exchanges

function redeemCode(player: ActivePlayer, { code }: { code: string }) {
  const state = stateOf(player.role)
  const gifts = giftCodes[code.toUpperCase()]
  const tell = (result: number) => player.post(messages.giftCodeReply, { result })
  if (!gifts) return tell(unknownCode)
  if (state.codes.has(code.toUpperCase())) return tell(alreadyClaimed)
  // Without room for the gifts, the code stays valid.
  if (!hasRoomFor(player.role.inventory, gifts)) return player.tip('背包已满')
  state.codes.add(code.toUpperCase())
  // The result comes first: each gift has a message of its own, and nobody reads more than three at a time.
  tell(success)
  give(player, gifts)
}

function exchange(player: ActivePlayer, { id, count }: { id: number; count: number }) {
  const now = player.role.world.clock.seconds
  const page = rowsOf(ExchangeTemplateTypeInfo).find(page => page.exchangeInfoList.some(row => row.id === id))
  const row = page?.exchangeInfoList.find(row => row.id === id)
  if (!page || !row || count < 1 || now < page.startTime || now >= page.endTime) return
  const counted = (list: readonly number[][]) => list.map(([thing = 0, , each = 0]) => [thing, each * count])
  trade(player, { things: counted(row.materialIds) }, counted(row.productIds))
}
