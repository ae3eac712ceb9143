import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { equipId, items } from '../../content/ids'
import { give } from '../goods'
import { gainExperience } from '../growth'
import type { Gift } from '../Inventory'
import { withPrivilege } from '../privileges'
import type { World } from '../World'
import { Drop } from './Drop'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { isInSight } from './space'
import type { Zone } from './Zone'

/** For so long only the slayer may pick it up, and so long it lies there, in milliseconds. */
const OWNED_TIME = 20000
const LYING_TIME = 60000
/** How far things fly from who lost them. */
const SPREAD = 90

const BOSS_EXPERIENCE = 20

type Chance = readonly [share: number, giftOf: (monster: Monster) => Gift]

/** What monsters lose: each line as often as its share says. */
const loot: readonly Chance[] = [
  [0.7, ({ level }) => [items.copper, 15 + 10 * level]],
  [0.2, () => [items.healingPotion, 1]],
  [0.15, () => [items.strengthStone, 1]],
  [0.05, () => [items.woodenBox, 1]],
  [0.08, findArmour],
]
const bossLoot: readonly Chance[] = [
  ...loot.map(([, giftOf]): Chance => [1, giftOf]),
  [1, ({ level }) => [items.copper, 200 + 80 * level]],
  [0.5, findArmour],
  [0.4, () => [items.silverBox, 1]],
]

/** Picking up. */
export function addDrops(world: World) {
  world.zones.register(ProtocolCodes.PLAYER_GET_DROP, (hero, zone, input, player) => {
    const drop = zone.drops.get(input.readInt())
    if (!drop) return
    const isFree = drop.ownerId === 0 || drop.ownerId === hero.id
    const isInReach = !hero.isDead && isInSight(hero.pos, drop.pos)
    removeDrop(zone, drop)
    if (isFree && isInReach && give(player, [drop.gift])) return
    // The client asks once for each thing, so what stays on the ground must look like another one.
    lay(zone, drop.gift, drop.pos, drop.ownerId)
  })
}

/** What is left of a monster goes to who took most of its life. */
export function leaveLoot(zone: Zone, monster: Monster) {
  const { slayer, row } = monster
  if (!(slayer instanceof Hero) || !slayer.player) return
  const { chance } = zone.world
  for (const [share, giftOf] of row.isBoss ? bossLoot : loot) {
    if (chance() > share) continue
    const aside = () => Math.round((chance() * 2 - 1) * SPREAD)
    const { x, y } = monster.pos
    const place = zone.ground.nearestOpen({ x: Math.round(x) + aside(), y: Math.round(y) + aside() })
    const [templateId, count] = giftOf(monster)
    const isCopper = templateId === items.copper
    lay(zone, [templateId, isCopper ? withPrivilege(slayer.role, 'copper', count) : count], place, slayer.id)
  }
  // Where they are as strong as befits him, they would teach a strong player all levels in a few evenings.
  const worth = Math.min(monster.level, row.level)
  const experience = 10 + 5 * worth + worth ** 1.8
  const gained = experience * (row.isBoss ? BOSS_EXPERIENCE : 1)
  gainExperience(slayer.player, slayer.learnFrom(gained))
}

/** Something on the ground, at first for its owner alone. */
export function lay(zone: Zone, gift: Gift, pos: Drop['pos'], ownerId: number) {
  const { clock, zones } = zone.world
  const drop = new Drop(zones.nextId(), gift, pos, ownerId)
  zone.addDrop(drop)
  clock.after(OWNED_TIME, () => free(zone, drop))
  clock.after(LYING_TIME, () => removeDrop(zone, drop))
}

function free(zone: Zone, drop: Drop) {
  if (!zone.drops.has(drop.id)) return
  drop.ownerId = 0
  zone.tell([drop], ProtocolCodes.DROPITEM_UPDATE, out => {
    out.writeInt(drop.id)
    out.writeNumber(0)
  })
}

function removeDrop(zone: Zone, drop: Drop) {
  if (!zone.drops.delete(drop.id)) return
  zone.tell([drop], ProtocolCodes.DROPITEM_REMOVE, out => {
    out.writeInt(1)
    out.writeInt(drop.id)
  })
}

/** For any place but the hand, and better with every twenty levels. */
function findArmour({ level, zone }: Monster): Gift {
  const place = 2 + Math.floor(zone.world.chance() * 7)
  return [equipId(place, Math.min(3, 1 + Math.floor(level / 20))), 1]
}
