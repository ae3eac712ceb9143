import {
  HomeRewardSource,
  homeRewardReply,
  REWARD_CELL_COUNT,
} from '../../../../src/features/home/homeMessages'
import { GemKind, gemId, items, pills } from '../../../content/ids'
import { trade } from '../../goods'
import type { Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'
import { limits } from './Garden'
import { makeReward } from './gardenActions'
import { sendOwnGarden } from './updates'

/** What a batch of each material can turn into. */
const resultsByMaterial: Readonly<Record<number, readonly Gift[]>> = {
  [items.pillEssence]: [pills.growth, pills.potential].flatMap(ids => Object.values(ids).map(id => [id, 1])),
  [items.stoneShards]: [
    [items.strengthStone, 3],
    [items.strengthStone, 8],
  ],
  [items.gemShards]: Object.values(GemKind).flatMap(kind => [1, 2].map(level => [gemId(kind, level), 1])),
}

/** Turns whole batches of a material into random results, or does nothing. */
export function runAlchemy(player: ActivePlayer, material: number, batches: number) {
  const { inventory, world } = player.role
  const choice = resultsByMaterial[material]
  const price = batches * limits.LIANDAN_MATERAL_COUNT
  if (!choice || batches < 1 || inventory.count(material) < price) return player.post(homeRewardReply, null)
  const gifts = drawResults(choice, batches, world.random)
  if (!trade(player, { things: [[material, price]] }, gifts)) return player.post(homeRewardReply, null)
  sendOwnGarden(player)
  player.post(homeRewardReply, makeReward(HomeRewardSource.alchemy, gifts))
}

/**
 * Draws a random result for each batch. The client can show only a few kinds of items: once that many have been drawn,
 * further batches add to them.
 */
function drawResults(choice: readonly Gift[], batches: number, random: () => number): Gift[] {
  const countById = new Map<number, number>()
  for (let i = 0; i < batches; i++) {
    const isFull = countById.size >= REWARD_CELL_COUNT
    const possible = isFull ? choice.filter(([id]) => countById.has(id)) : choice
    const [id, count] = possible[Math.floor(random() * possible.length)]
    countById.set(id, (countById.get(id) ?? 0) + count)
  }
  return [...countById]
}
