import { LuckyTreasureTemplateInfo } from '../../../src/data/templates/LuckyTreasureTemplateList'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import {
  drawAwardRequest,
  drawReply,
  drawRequest,
  drawsReply,
} from '../../../src/features/welfare/welfareMessages'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { trade } from '../goods'
import { Gain, type Gift } from '../Inventory'
import { sendLetter } from '../letters'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findItemRow, rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'

/** The week days on which a round begins. */
const ROUND_STARTS = [1, 4]
const TEN_DRAWS = 2
/** Prizes of this quality or better are announced to everybody, as soon as the client's light has stopped on them. */
const ANNOUNCED_QUALITY = 4
const LIGHT_TIME = 5000

const drawsOf = perOwner((_role: Role) => ({ count: 0, claimed: new Set<number>() }))

/** Players draw prizes with tokens, in two rounds a week. */
export default function addLuckyTreasure(world: World) {
  world.loginData.addDaily('LUKCY_TREASURE_INFO', sendDraws)
  world.answer(drawRequest, draw)
  world.answer(drawAwardRequest, takeAward)
  world.dayBegan.listen(() => {
    const { calendar } = world
    if (!ROUND_STARTS.includes(calendar.weekDay())) return
    const round = findRound(world, calendar.weekDay(calendar.midnight() - 1))
    for (const role of world.roles.values()) endRound(role, round)
  })
  world.veteransCreated.listen(crane => crane.inventory.add([[items.luckyToken, 30]]))
}

function findRound({ calendar }: World, weekDay = calendar.weekDay()) {
  const round = weekDay < ROUND_STARTS[1] ? 1 : 2
  return rowsOf(LuckyTreasureTemplateInfo).find(({ id }) => id === round)!
}

/** Mails the boxes that the role has reached and not claimed. */
function endRound(role: Role, { itemList }: LuckyTreasureTemplateInfo) {
  const draws = drawsOf(role)
  const gifts = itemList
    .filter(([, , need = 0], i) => draws.count >= need && !draws.claimed.has(i + 1))
    .map(([thing = 0, amount = 0]): Gift => [thing, amount])
  draws.count = 0
  draws.claimed.clear()
  if (gifts.length === 0) return
  sendLetter(role, {
    title: '幸运寻宝',
    text: '本轮寻宝已结束，尚未领取的宝箱随信附上。',
    gifts: sumUp(gifts),
  })
}

/** Ten draws bring ten prizes. The client's light stops on the last one. */
function draw(player: ActivePlayer, { kind }: { kind: number }) {
  const { world } = player.role
  const { showItemList, needItemId, oneFee, tenFee } = findRound(world)
  const count = kind === TEN_DRAWS ? 10 : 1
  const cells = Array.from({ length: count }, () => Math.floor(world.random() * showItemList.length))
  const prizes = cells.map(cell => showItemList[cell] as Gift)
  const fee = kind === TEN_DRAWS ? tenFee : oneFee
  if (!trade(player, { things: [[needItemId, fee]] }, prizes, Gain.shownLater)) return
  drawsOf(player.role).count += count
  player.post(drawReply, {
    cell: cells.at(-1)! + 1,
    itemType: 0,
    items: prizes.map(([id = 0, amount = 0]) => [id, amount]),
  })
  sendDraws(player)
  announceBest(player.role, prizes)
}

function announceBest({ world, self }: Role, prizes: readonly Gift[]) {
  const qualityOf = ([id]: Gift) => findItemRow(id)?.quality ?? 0
  const [best] = prizes.toSorted((one, other) => qualityOf(other) - qualityOf(one))
  if (!best || qualityOf(best) < ANNOUNCED_QUALITY) return
  const [id, amount] = best
  world.clock.after(LIGHT_TIME, () =>
    announce(world.activePlayers(), NoticeType.luckyDraw, [self.nick, [[id, amount]]]),
  )
}

function takeAward(player: ActivePlayer, { index }: { index: number }) {
  const { role } = player
  const { count, claimed } = drawsOf(role)
  const [thing = 0, amount = 0, need = Number.POSITIVE_INFINITY] =
    findRound(role.world).itemList[index - 1] ?? []
  claim(player, {
    refusal: (count < need && '未达到领取条件') || (claimed.has(index) && '已领取'),
    gifts: [[thing, amount]],
    markClaimed: () => {
      claimed.add(index)
      announce(role.world.activePlayers(), NoticeType.luckyDrawReward, [
        role.self.nick,
        [[thing, amount]],
        need,
      ])
    },
    sendState: sendDraws,
  })
}

function sendDraws(player: ActivePlayer) {
  const { count, claimed } = drawsOf(player.role)
  player.post(drawsReply, { count, claimed: [...claimed] })
}
