import { TGHJItemInfo } from '../../../../src/features/events/eventMessages'
import { DRAWS_TO_REFILL, getKeysForDraw } from '../../../../src/features/events/eventRules'
import { filled } from '../../../../src/net/wire'
import { items } from '../../../content/ids'
import { trade } from '../../goods'
import { Gain, type Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'

interface Box {
  key: number
  /** Price of a missing key, in diamonds. */
  keyPrice: number
  /** The lowest floor on which the box can be opened. */
  floor: number
  rewards: readonly Gift[]
}

/** By the client's numbers for them. */
const boxes: Readonly<Record<number, Box>> = {
  1: {
    key: items.palaceKey,
    keyPrice: 10,
    floor: 2,
    rewards: [
      [items.copper, 20000],
      [items.strengthStone, 3],
      [items.healingPotion, 5],
      [items.skinStone, 2],
      [items.copper, 60000],
      [items.washStone, 1],
      [items.boundDiamond, 10],
      [items.silverBox, 1],
      [items.soulPill, 1],
      [items.godIron, 1],
    ],
  },
  2: {
    key: items.palaceGoldKey,
    keyPrice: 20,
    floor: 5,
    rewards: [
      [items.copper, 80000],
      [items.strengthStone, 10],
      [items.boundDiamond, 30],
      [items.skinStone, 8],
      [items.silverBox, 2],
      [items.washStone, 3],
      [items.godIron, 3],
      [items.soulPill, 2],
      [items.goldenBox, 1],
      [items.boundDiamond, 100],
    ],
  },
}

/** A player's two boxes in the illusion palace. They last as long as the event. */
export class PalaceBoxes {
  private readonly lists = new Map<number, TGHJItemInfo[]>()

  list(type: number): TGHJItemInfo[] {
    return this.lists.get(type) ?? this.fill(type)
  }

  isOpen(type: number, floor: number) {
    return floor >= (boxes[type]?.floor ?? Number.POSITIVE_INFINITY)
  }

  /** The position of the drawn reward, or 0 if the player gets none. Each draw needs more keys than the one before. */
  draw(player: ActivePlayer, type: number) {
    const rewards = this.list(type)
    const closed = rewards.filter(({ state }) => state === 0)
    const reward = closed[Math.floor(player.role.world.random() * closed.length)]
    if (!reward) return 0
    const { key, keyPrice } = boxes[type]
    const need = getKeysForDraw(rewards.length - closed.length)
    const keys = Math.min(need, player.role.inventory.count(key))
    const price = { anyDiamonds: (need - keys) * keyPrice, things: [[key, keys]] as Gift[] }
    if (!trade(player, price, [[reward.id, reward.count]], Gain.shownLater)) return 0
    reward.state = 1
    return reward.place
  }

  /** Costs a single key, and is possible after a few draws. */
  refill(player: ActivePlayer, type: number) {
    const drawn = this.list(type).filter(({ state }) => state > 0).length
    if (drawn < DRAWS_TO_REFILL) player.tip('必须抽取至少5次才能刷新')
    else if (trade(player, { things: [[boxes[type].key, 1]] }, [])) this.fill(type)
  }

  private fill(type: number) {
    const list = boxes[type].rewards.map(([id, count], i) =>
      filled(TGHJItemInfo, { place: i + 1, id, count, state: 0 }),
    )
    this.lists.set(type, list)
    return list
  }
}
