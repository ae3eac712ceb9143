import { HomeReward, homeRewardReply, REWARD_CELLS } from '../../../../src/features/home/homeMessages'
import { GemKind, gemId, items, pills } from '../../../content/ids'
import { trade } from '../../goods'
import type { Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'
import { limits } from './Garden'
import { makeReward } from './gardenActions'
import { sendHome } from './updates'

/** What a batch of each material can turn into. */
const results: Readonly<Record<number, readonly Gift[]>> = {
  [items.pillEssence]: [pills.growth, pills.potential].flatMap(ids => Object.values(ids).map(id => [id, 1])),
  [items.stoneShards]: [
    [items.strengthStone, 3],
    [items.strengthStone, 8],
  ],
  [items.gemShards]: Object.values(GemKind).flatMap(kind => [1, 2].map(level => [gemId(kind, level), 1])),
}

/** Uses up whole batches, or nothing. The results have no more kinds than the client can show. */
export function runAlchemy(player: ActivePlayer, material: number, batches: number) {
  const { inventory, world } = player.role
  const choice = results[material]
  const price = batches * limits.LIANDAN_MATERAL_COUNT
  if (!choice || batches < 1 || inventory.count(material) < price) return player.post(homeRewardReply, null)
  const sums = new Map<number, number>()
  for (let i = 0; i < batches; i++) {
    const open = sums.size < REWARD_CELLS ? choice : choice.filter(([id]) => sums.has(id))
    const [id = 0, count = 0] = open[Math.floor(world.random() * open.length)]
    sums.set(id, (sums.get(id) ?? 0) + count)
  }
  const gifts = [...sums]
  if (!trade(player, { things: [[material, price]] }, gifts)) return player.post(homeRewardReply, null)
  sendHome(player)
  player.post(homeRewardReply, makeReward(HomeReward.alchemy, gifts))
}
