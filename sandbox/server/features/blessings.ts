import { cifuReply, cifuRequest, cifuStateReply } from '../../../src/features/events/eventMessages'
import { items, titleId } from '../../content/ids'
import { deliver, give } from '../goods'
import type { Gift } from '../Inventory'
import type { Role } from '../Role'
import { grantTitle } from '../titles'
import type { World } from '../World'

/** What each lucky bag holds. */
const BAG: readonly Gift[] = [
  [items.diamond, 8],
  [items.soulPill, 2],
]
/** Each blessing is of another kind, and has something else in its envelopes. */
const KINDS: readonly (readonly [kind: number, gift: Gift])[] = [
  [6, [items.boundDiamond, 5]],
  [3, [items.copper, 20_000]],
  [1, [items.strengthStone, 2]],
]
const ENVELOPES = 3
const DURATION = 60_000

/** Who opens a lucky bag blesses everybody who is in the game. */
export default function addBlessings(world: World) {
  let count = 0
  let blessing: { kind: number; gift: Gift; left: Map<Role, number> } | null = null
  let cancelEnd = () => {}

  const tell = () => {
    for (const player of world.playing()) player.post(cifuStateReply, { kind: blessing?.kind ?? 0 })
  }
  const end = () => {
    blessing = null
    tell()
  }
  const bless = () => {
    const [kind, gift] = KINDS[count++ % KINDS.length]!
    blessing = { kind, gift, left: new Map(world.playing().map(({ role }) => [role, ENVELOPES])) }
    tell()
    cancelEnd()
    cancelEnd = world.clock.after(DURATION, end)
  }

  world.spoilt.follow(({ inventory }) => inventory.add([[items.luckyBag, 5]]))
  world.whenUsed(items.luckyBag, ({ player, count: bags, spend }) => {
    if (
      !give(
        player,
        BAG.map(([id, amount]) => [id, amount * bags]),
      )
    )
      return
    spend()
    grantTitle(player.role, titleId('darling'))
    bless()
  })
  world.answer(cifuRequest, (player, { kind }) => {
    const { role } = player
    const left = blessing?.kind === kind ? (blessing.left.get(role) ?? 0) : 0
    if (blessing && left > 0) {
      blessing.left.set(role, left - 1)
      // The client has thrown the envelope away.
      deliver(role, [blessing.gift], { title: '红包', text: '背包已满，红包中的礼物随信附上。' })
    }
    player.post(cifuReply, { result: left > 0 ? 1 : 0 })
  })
}
