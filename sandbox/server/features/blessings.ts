import {
  blessingReply,
  openEnvelopeReply,
  openEnvelopeRequest,
} from '../../../src/features/events/eventMessages'
import { items, titleId } from '../../content/ids'
import { deliver, give } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { grantTitle } from '../titles'
import type { ItemUse } from '../uses'
import type { World } from '../World'

/** What a lucky bag contains. */
const LUCKY_BAG_CONTENT: readonly Gift[] = [
  [items.diamond, 8],
  [items.soulPill, 2],
]

interface BlessingKind {
  /** The client's number for the picture and text of the blessing. */
  kind: number
  /** The gift in each envelope of this blessing. */
  gift: Gift
}

/** The blessings follow each other in this order. */
const BLESSING_KINDS: readonly BlessingKind[] = [
  { kind: 6, gift: [items.boundDiamond, 5] },
  { kind: 3, gift: [items.copper, 20_000] },
  { kind: 1, gift: [items.strengthStone, 2] },
]
/** The `kind` that the client reads when no blessing is active. */
const NO_BLESSING = 0
const ENVELOPES_PER_PLAYER = 3
/** The envelopes can be opened for this long. */
const BLESSING_DURATION_MS = 60_000

/** A player who opens a lucky bag blesses everybody online: each of them gets some envelopes. */
export default function addBlessings(world: World) {
  const blessings = new Blessings(world)
  world.veteransCreated.listen(({ inventory }) => inventory.add([[items.luckyBag, 5]]))
  world.whenUsed(items.luckyBag, use => openBag(use, blessings))
  world.answer(openEnvelopeRequest, (player, { kind }) => {
    const hasOpened = blessings.openEnvelope(player, kind)
    player.post(openEnvelopeReply, { result: hasOpened ? 1 : 0 })
  })
}

function openBag({ player, count: bags, spend }: ItemUse, blessings: Blessings) {
  const gifts = LUCKY_BAG_CONTENT.map(([id, amount]): Gift => [id, amount * bags])
  if (!give(player, gifts)) return
  spend()
  grantTitle(player.role, titleId('darling'))
  blessings.startNext()
}

/** The active blessing of a world. A new one replaces it. */
class Blessings {
  private active: (BlessingKind & { envelopesByRole: Map<Role, number> }) | null = null
  private startedCount = 0
  private cancelEnd = () => {}

  constructor(private readonly world: World) {}

  startNext() {
    const { clock } = this.world
    const roles = this.world.activePlayers().map(({ role }) => role)
    this.active = {
      ...BLESSING_KINDS[this.startedCount % BLESSING_KINDS.length],
      envelopesByRole: new Map(roles.map(role => [role, ENVELOPES_PER_PLAYER])),
    }
    this.startedCount++
    this.sendActiveKind()
    this.cancelEnd()
    this.cancelEnd = clock.after(BLESSING_DURATION_MS, () => {
      this.active = null
      this.sendActiveKind()
    })
  }

  /** Returns whether the player had an envelope of this kind left. */
  openEnvelope({ role }: ActivePlayer, kind: number) {
    if (this.active?.kind !== kind) return false
    const { gift, envelopesByRole } = this.active
    const envelopes = envelopesByRole.get(role) ?? 0
    if (envelopes === 0) return false
    envelopesByRole.set(role, envelopes - 1)
    // The client has already removed the envelope, so the gift must reach the player, by mail if the bag is full.
    deliver(role, [gift], { title: '红包', text: '背包已满，红包中的礼物随信附上。' })
    return true
  }

  private sendActiveKind() {
    const kind = this.active?.kind ?? NO_BLESSING
    for (const player of this.world.activePlayers()) player.post(blessingReply, { kind })
  }
}
