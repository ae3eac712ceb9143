import { HOME_SERVER } from './gameServers'
import { addMoney } from './money'
import { updateStrength } from './strength'
import { giveBelongings } from './veteranBelongings'
import type { World } from './World'

const VETERAN_ACCOUNT = '老友'

const VETERAN_MONEY = {
  diamonds: 50_000,
  boundDiamonds: 20_000,
  copper: 20_000_000,
  honour: 50_000,
  contribution: 10_000,
} as const

/**
 * Creates two roles that show full panels: 云中鹤 owns a lot, 听雪楼主 less. Each feature adds its part through
 * `world.veteransCreated`.
 */
export function addVeterans(world: World) {
  const veteran = world.addRole(VETERAN_ACCOUNT, HOME_SERVER, '云中鹤', 1, 65)
  const youngerVeteran = world.addRole(VETERAN_ACCOUNT, HOME_SERVER, '听雪楼主', 2, 60)
  veteran.self.vipLevel = 3
  for (const [money, amount] of Object.entries(VETERAN_MONEY))
    addMoney(veteran, money as keyof typeof VETERAN_MONEY, amount)
  // Before the features add their items: the random properties of equipment depend on how many items the role has had.
  giveBelongings(veteran, youngerVeteran)
  world.veteransCreated.emit(veteran, youngerVeteran)
  for (const role of [veteran, youngerVeteran]) updateStrength(role)
  return { veteran, youngerVeteran }
}
