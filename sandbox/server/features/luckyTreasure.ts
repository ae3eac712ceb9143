import { LuckyTreasureTemplateInfo } from '../../../src/data/templates/LuckyTreasureTemplateList'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import {
  claimBoxRequest,
  DrawKind,
  drawProgressReply,
  drawReply,
  drawRequest,
} from '../../../src/features/welfare/welfareMessages'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { sumUp, trade } from '../goods'
import { Gain, type Gift } from '../Inventory'
import { sendMail } from '../mails'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findItemRow, rowsOf } from '../rows'
import type { World } from '../World'

const MONDAY = 1
const THURSDAY = 4
/** Prizes of this quality or better are announced to everybody, when the client's animation is over. */
const MIN_ANNOUNCED_QUALITY = 4
const DRAW_ANIMATION_MS = 5000

/** The draws in the present round, and the boxes that were claimed for them, counted from 1. */
const drawsOf = perOwner((_role: Role) => ({ count: 0, claimedBoxes: new Set<number>() }))

/** Players draw prizes with tokens. There are two rounds a week, and boxes for many draws in a round. */
export default function addLuckyTreasure(world: World) {
  world.loginData.addDaily('LUKCY_TREASURE_INFO', sendDraws)
  world.answer(drawRequest, draw)
  world.answer(claimBoxRequest, claimBox)
  world.dayBegan.listen(() => {
    const { calendar } = world
    const today = calendar.weekDay()
    if (today !== MONDAY && today !== THURSDAY) return
    const yesterday = calendar.weekDay(calendar.midnight() - 1)
    for (const role of world.roles.values()) endRound(role, findRound(yesterday))
  })
  world.veteransCreated.listen(veteran => veteran.inventory.add([[items.luckyToken, 30]]))
}

function findRound(weekDay: number) {
  const round = weekDay < THURSDAY ? 1 : 2
  return rowsOf(LuckyTreasureTemplateInfo).find(({ id }) => id === round)!
}

function findPresentRound({ calendar }: World) {
  return findRound(calendar.weekDay())
}

/** A reward for a certain number of draws in one round. */
interface Box {
  /** The position in the round's list, from 1. */
  index: number
  gift: Gift
  neededDraws: number
}

function listBoxes({ itemList }: LuckyTreasureTemplateInfo): Box[] {
  return itemList.map(([itemId, count, neededDraws], i) => ({
    index: i + 1,
    gift: [itemId, count],
    neededDraws,
  }))
}

/** Resets the role's draws, and mails the boxes that it has reached and not claimed. */
function endRound(role: Role, round: LuckyTreasureTemplateInfo) {
  const draws = drawsOf(role)
  const unclaimed = listBoxes(round).filter(
    ({ index, neededDraws }) => draws.count >= neededDraws && !draws.claimedBoxes.has(index),
  )
  draws.count = 0
  draws.claimedBoxes.clear()
  if (unclaimed.length === 0) return
  sendMail(role, {
    title: '幸运寻宝',
    text: '本轮寻宝已结束，尚未领取的宝箱随信附上。',
    gifts: sumUp(unclaimed.map(({ gift }) => gift)),
  })
}

/** Ten draws bring ten prizes. The client's animation stops on the last one. */
function draw(player: ActivePlayer, { kind }: { kind: number }) {
  const { role } = player
  const { random } = role.world
  const { showItemList, needItemId, oneFee, tenFee } = findPresentRound(role.world)
  const isTenfold = kind === DrawKind.tenTimes
  const count = isTenfold ? 10 : 1
  const fee = isTenfold ? tenFee : oneFee
  const cells = Array.from({ length: count }, () => Math.floor(random() * showItemList.length))
  const prizes = cells.map(cell => showItemList[cell])
  if (!trade(player, { things: [[needItemId, fee]] }, prizes, Gain.shownLater)) return
  drawsOf(role).count += count
  player.post(drawReply, {
    cell: cells.at(-1)! + 1,
    itemType: 0,
    items: prizes.map(([id, amount]) => [id, amount]),
  })
  sendDraws(player)
  announceBestPrize(role, prizes)
}

function announceBestPrize({ world, self }: Role, prizes: readonly Gift[]) {
  const qualityOf = ([itemId]: Gift) => findItemRow(itemId)?.quality ?? 0
  const [best] = prizes.toSorted((one, other) => qualityOf(other) - qualityOf(one))
  if (qualityOf(best) < MIN_ANNOUNCED_QUALITY) return
  const [id, amount] = best
  world.clock.after(DRAW_ANIMATION_MS, () =>
    announce(world.activePlayers(), NoticeType.luckyDraw, [self.nick, [[id, amount]]]),
  )
}

function claimBox(player: ActivePlayer, { index }: { index: number }) {
  const { role } = player
  const { count, claimedBoxes } = drawsOf(role)
  const box = listBoxes(findPresentRound(role.world)).find(each => each.index === index)
  const isReached = box !== undefined && count >= box.neededDraws
  claim(player, {
    refusal: (!isReached && '未达到领取条件') || (claimedBoxes.has(index) && '已领取'),
    gifts: box ? [box.gift] : [],
    markClaimed: () => {
      claimedBoxes.add(index)
      if (box) announceClaimedBox(role, box)
    },
    sendState: sendDraws,
  })
}

function announceClaimedBox({ world, self }: Role, { gift: [id, amount], neededDraws }: Box) {
  announce(world.activePlayers(), NoticeType.luckyDrawReward, [self.nick, [[id, amount]], neededDraws])
}

function sendDraws(player: ActivePlayer) {
  const { count, claimedBoxes } = drawsOf(player.role)
  player.post(drawProgressReply, { count, claimed: [...claimedBoxes] })
}
