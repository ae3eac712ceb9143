import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { DailyFirstRechargeTemplateInfo } from '../../../src/data/templates/DailyFirstRechargeTemplateList'
import { dailyRechargeReply, dailyRechargeRequest } from '../../../src/features/welfare/openMessages'
import { ReturnGiftInfo } from '../../../src/features/welfare/ReturnGiftInfo'
import { returnGiftRequest } from '../../../src/features/welfare/welfareMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { keep } from '../keep'
import { sendLetter } from '../letters'
import { countMoney } from '../money'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sendClaims } from './openDays'

const WEEK_DAYS = [1, 2, 3, 4, 5, 6, 7]
const RETURN_GIFT = 6
const DOUBLE_GIFT = 2
const LONG_ABSENCE = 48 * 3600
/** For each yuan of the first day. */
const DIAMONDS_BACK = 15

const conditions = [...new Set(rowsOf(DailyFirstRechargeTemplateInfo).map(({ condition }) => condition))]

const rechargesOf = keep((_role: Role) => ({
  /** How often each tier was taken, by week day. */
  taken: new Map(WEEK_DAYS.map(day => [day, conditions.map(() => 0)])),
  today: new Set<number>(),
}))
/** How he came back, and when he was last seen. */
const returnOf = keep((_role: Role) => ({ gift: new ReturnGiftInfo(), leftAt: 0 }))

/** Gifts for those who pay on this day, and for those who come back. */
export default function addRecharges(world: World) {
  world.ownData.addDaily('DAILY_FIRST_RECHARGE_INFO', sendTiers)
  world.ownData.addDaily('RETURNGIFT_INFO', sendReturn)
  world.entered.follow(({ role }) => noteReturn(role))
  world.left.follow(({ role }) => {
    returnOf(role).leftAt = world.clock.seconds
  })
  world.day.follow(() => {
    if (world.calendar.openDay === 2) for (const role of world.roles.values()) giveBack(role)
    for (const role of world.roles.values()) rechargesOf(role).today.clear()
    for (const { role } of world.playing()) startDay(role)
  })
  // The money was told before; open windows look at it now.
  world.paid.follow(({ id }) => {
    const player = world.findPlayer(id)
    if (player) for (const send of [sendReturn, sendTiers, sendClaims]) send(player)
  })
  world.answer(dailyRechargeRequest, takeTier)
  world.answer(returnGiftRequest, takeReturnGift)
}

function countToday(role: Role) {
  return countMoney(role, 'recharged') - (role.self.money.chongZhiScore[0]?.score ?? 0)
}

/** What was paid by the end of a server's first day comes back in diamonds. */
function giveBack(role: Role) {
  const diamonds = Math.floor(countMoney(role, 'recharged') / 10) * DIAMONDS_BACK
  if (diamonds === 0) return
  sendLetter(role, { title: '预充送钻', text: '首日充值返还，请查收。', gifts: [[items.diamond, diamonds]] })
}

// ---- the tiers of a day

function takeTier(player: Playing, { condition }: { condition: number }) {
  const { role } = player
  const { taken, today } = rechargesOf(role)
  const weekDay = role.world.calendar.weekDay()
  const counts = taken.get(weekDay)!
  const tier = conditions.indexOf(condition)
  const row = rowsOf(DailyFirstRechargeTemplateInfo).filter(
    row => row.condition === condition && row.weekDay === weekDay,
  )[counts[tier] ?? 0]
  claim(player, {
    refusal:
      ((!row || countToday(role) < condition) && '未达到领取条件') || (today.has(condition) && '已领取'),
    gifts: row?.awardList ?? [],
    take() {
      counts[tier]!++
      today.add(condition)
    },
    tell: sendTiers,
  })
}

function sendTiers(player: Playing) {
  const { taken, today } = rechargesOf(player.role)
  const weekDays = [...taken].map(([day, counts]) => ({ day, counts: counts.map(count => count + 1) }))
  player.post(dailyRechargeReply, { weekDays, claimed: [...today] })
}

// ---- those who come back

/** The same absence is told until its day ends. */
function noteReturn(role: Role) {
  const { clock, calendar } = role.world
  const { gift, leftAt } = returnOf(role)
  if (gift.backTime >= calendar.midnight()) return
  const isLong = leftAt > 0 && clock.seconds - leftAt >= LONG_ABSENCE
  startDay(role, isLong ? leftAt : clock.seconds)
}

function startDay(role: Role, lastTimeOnLine = role.world.clock.seconds) {
  const backTime = role.world.clock.seconds
  returnOf(role).gift = filled(ReturnGiftInfo, { lastTimeOnLine, backTime })
}

function takeReturnGift(player: Playing, { id }: { id: number }) {
  const { role } = player
  const { gift } = returnOf(role)
  const isDouble = id === DOUBLE_GIFT
  const factor = isDouble ? 2 : 1
  const row = rowsOf(AwardTemplateInfo).filter(({ type }) => type === RETURN_GIFT)[role.self.xianwei - 2]
  const isAway = gift.backTime - gift.lastTimeOnLine >= LONG_ABSENCE
  const things = [[items.experience, Number(row?.condition)], ...(row?.awardList ?? [])]
  claim(player, {
    refusal:
      ((!row || !isAway || (isDouble && countToday(role) <= 0)) && '未达到领取条件') ||
      ((isDouble ? gift.isRightGetAward : gift.isLeftGetAward) !== 0 && '已领取'),
    gifts: things.map(([thing = 0, count = 0]) => [thing, count * factor]),
    take: () => Object.assign(gift, isDouble ? { isRightGetAward: 1 } : { isLeftGetAward: 1 }),
    tell: sendReturn,
  })
}

function sendReturn(player: Playing) {
  player.send(ProtocolCodes.RETURNGIFT_INFO, out => returnOf(player.role).gift.writeTo(out))
}
