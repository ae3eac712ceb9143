import { HOME_SERVER } from './gameServers'
import { addMoney } from './money'
import { updateStrength } from './strength'
import type { World } from './World'

const ACCOUNT = '老友'

const RICHES = {
  diamonds: 50_000,
  boundDiamonds: 20_000,
  copper: 20_000_000,
  honour: 50_000,
  contribution: 10_000,
} as const

/**
 * Two who have played before, for whoever wants full panels: 云中鹤 has a good deal of everything, 听雪楼主 is behind
 * him. Each feature gives them what is its own, by `world.spoilt`.
 */
export function addVeterans(world: World) {
  const crane = world.addRole(ACCOUNT, HOME_SERVER, '云中鹤', 1, 65)
  const listener = world.addRole(ACCOUNT, HOME_SERVER, '听雪楼主', 2, 60)
  crane.self.vipLevel = 3
  for (const [money, amount] of Object.entries(RICHES)) addMoney(crane, money as keyof typeof RICHES, amount)
  world.spoilt.tell(crane, listener)
  for (const role of [crane, listener]) updateStrength(role)
  return { crane, listener }
}
