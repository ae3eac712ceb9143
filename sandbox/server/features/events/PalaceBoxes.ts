import { RewardState, TGHJItemInfo } from '../../../../src/features/events/eventMessages'
import { getKeysForDraw, MIN_DRAWS_BEFORE_REFILL } from '../../../../src/features/events/eventRules'
import { filled } from '../../../../src/net/wire'
import { items } from '../../../content/ids'
import { pay, trade } from '../../goods'
import { Gain, type Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'
import type { RunRecord } from '../../RunRecord'

interface Box {
  key: number
  /** Price of a missing key, in diamonds. */
  keyPrice: number
  /** The lowest floor on which the box can be opened. */
  floor: number
  rewards: readonly Gift[]
}

/** The bronze and the golden box, by the client's numbers for them. */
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
      [items.rerollStone, 1],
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
      [items.rerollStone, 3],
      [items.godIron, 3],
      [items.soulPill, 2],
      [items.goldenBox, 1],
      [items.boundDiamond, 100],
    ],
  },
}

/** A player's two boxes in the palace of illusions. They last as long as the event. */
export class PalaceBoxes {
  private readonly rewardsByType = new Map<number, TGHJItemInfo[]>()

  constructor(private readonly record: RunRecord) {}

  listRewards(type: number): TGHJItemInfo[] {
    return this.rewardsByType.get(type) ?? this.fillBox(type)
  }

  /** Whether a box of this type can be opened on this floor. */
  canOpen(type: number, floor: number) {
    return floor >= (boxes[type]?.floor ?? Number.POSITIVE_INFINITY)
  }

  /**
   * Gives a random reward that was not drawn yet. Returns its position in the box, or 0 if the player gets none. Each
   * draw needs more keys than the one before.
   */
  draw(player: ActivePlayer, type: number) {
    const { inventory, world } = player.role
    const rewards = this.listRewards(type)
    const left = rewards.filter(({ state }) => state !== RewardState.drawn)
    const reward = left[Math.floor(world.random() * left.length)]
    if (!reward) return 0
    const { key, keyPrice } = boxes[type]
    const neededKeys = getKeysForDraw(rewards.length - left.length)
    const ownKeys = Math.min(neededKeys, inventory.count(key))
    const price = { anyDiamonds: (neededKeys - ownKeys) * keyPrice, things: [[key, ownKeys]] }
    if (!trade(player, price, [[reward.id, reward.count]], Gain.shownLater)) return 0
    reward.state = RewardState.drawn
    // The result at the end lists it again.
    this.record.unreadGains.push([reward.id, reward.count])
    return reward.place
  }

  /** Puts all rewards back into the box, for a single key. The player must have drawn a few of them. */
  refill(player: ActivePlayer, type: number) {
    const drawn = this.listRewards(type).filter(({ state }) => state === RewardState.drawn)
    if (drawn.length < MIN_DRAWS_BEFORE_REFILL) player.tip('必须抽取至少5次才能刷新')
    else if (pay(player, { things: [[boxes[type].key, 1]] })) this.fillBox(type)
  }

  private fillBox(type: number) {
    const rewards = boxes[type].rewards.map(([id, count], i) =>
      filled(TGHJItemInfo, { place: i + 1, id, count, state: RewardState.inBox }),
    )
    this.rewardsByType.set(type, rewards)
    return rewards
  }
}
