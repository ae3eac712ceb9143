import {
  blessingReply,
  openEnvelopeReply,
  openEnvelopeRequest,
} from '../../../src/features/events/eventMessages'
import { items, titleId } from '../../content/ids'
import { deliver, give } from '../goods'
import type { Gift } from '../Inventory'
import type { Role } from '../Role'
import { grantTitle } from '../titles'
import type { World } from '../World'

/** What a lucky bag contains. */
const BAG: readonly Gift[] = [
  [items.diamond, 8],
  [items.soulPill, 2],
]
/** The blessings follow each other in this order. Each has another gift in its envelopes. */
const BLESSINGS: readonly (readonly [kind: number, gift: Gift])[] = [
  [6, [items.boundDiamond, 5]],
  [3, [items.copper, 20_000]],
  [1, [items.strengthStone, 2]],
]
const ENVELOPES = 3
const DURATION = 60_000

/** A player who opens a lucky bag blesses everybody online: each of them gets some envelopes. */
export default function addBlessings(world: World) {
  let count = 0
  let blessing: { kind: number; gift: Gift; left: Map<Role, number> } | null = null
  let cancelEnd = () => {}

  const tell = () => {
    for (const player of world.activePlayers()) player.post(blessingReply, { kind: blessing?.kind ?? 0 })
  }
  const end = () => {
    blessing = null
    tell()
  }
  const bless = () => {
    const [kind, gift] = BLESSINGS[count++ % BLESSINGS.length]!
    blessing = { kind, gift, left: new Map(world.activePlayers().map(({ role }) => [role, ENVELOPES])) }
    tell()
    cancelEnd()
    cancelEnd = world.clock.after(DURATION, end)
  }

  world.veteransCreated.listen(({ inventory }) => inventory.add([[items.luckyBag, 5]]))
  world.whenUsed(items.luckyBag, ({ player, count: bags, spend }) => {
    const gifts = BAG.map(([id, amount]): Gift => [id, amount * bags])
    if (!give(player, gifts)) return
    spend()
    grantTitle(player.role, titleId('darling'))
    bless()
  })
  world.answer(openEnvelopeRequest, (player, { kind }) => {
    const { role } = player
    const left = blessing?.kind === kind ? (blessing.left.get(role) ?? 0) : 0
    if (blessing && left > 0) {
      blessing.left.set(role, left - 1)
      // The client has already removed the envelope, so the gift must reach the player, by mail if the bag is full.
      deliver(role, [blessing.gift], { title: '红包', text: '背包已满，红包中的礼物随信附上。' })
    }
    player.post(openEnvelopeReply, { result: left > 0 ? 1 : 0 })
  })
}
