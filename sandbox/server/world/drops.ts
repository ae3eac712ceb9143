import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { equipId, items } from '../../content/ids'
import { ARMOUR_CATEGORIES, equipmentTierAt } from '../equipment'
import { give } from '../goods'
import { gainExperience } from '../growth'
import type { Gift } from '../Inventory'
import { sendMail } from '../mails'
import type { ActivePlayer } from '../Player'
import { withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'
import { Drop } from './Drop'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { isInSight } from './space'
import type { Zone } from './Zone'

/** How long a drop belongs to its owner alone, and how long it lies on the ground, in milliseconds. */
const DROP_OWNED_MS = 20_000
const DROP_LIFETIME_MS = 60_000
/** How far loot scatters around the monster, in pixels. */
const SCATTER_DISTANCE = 90

const BOSS_EXPERIENCE_FACTOR = 20

/**
 * Players below the level of the furnace cannot get rid of equipment. With so many pieces they only find better ones
 * than they wear, so that their bag keeps room for the rewards of tasks.
 */
const MAX_PIECES_WITHOUT_FURNACE = 60

/** The `ownerId` of a drop that every player may pick up. */
const NO_OWNER = 0

type LootEntry = readonly [chance: number, giftOf: (monster: Monster) => Gift]

/** The loot of ordinary monsters, each entry with its chance. */
const loot: readonly LootEntry[] = [
  [0.7, ({ level }) => [items.copper, 15 + 10 * level]],
  [0.2, () => [items.healingPotion, 1]],
  [0.15, () => [items.strengthStone, 1]],
  [0.05, () => [items.woodenBox, 1]],
  [0.08, rollArmour],
]
const bossLoot: readonly LootEntry[] = [
  ...loot.map(([, giftOf]): LootEntry => [1, giftOf]),
  [1, ({ level }) => [items.copper, 200 + 80 * level]],
  [0.5, rollArmour],
  [0.4, () => [items.silverBox, 1]],
]

/** Lets players pick up drops. */
export function addDrops(world: World) {
  world.zones.register(ProtocolCodes.PLAYER_GET_DROP, (_hero, zone, input, player) => {
    const drop = zone.drops.get(input.readInt())
    if (drop) pickUp(player, zone, drop)
  })
}

function pickUp(player: ActivePlayer, zone: Zone, drop: Drop) {
  const { hero } = player
  const mayTake = drop.ownerId === NO_OWNER || drop.ownerId === hero.id
  const isInReach = !hero.isDead && isInSight(hero.pos, drop.pos)
  removeDrop(zone, drop)
  const isTaken = mayTake && isInReach && give(player, [drop.gift])
  if (isTaken) zone.looted.emit(hero, drop.gift)
  // The client asks only once for each drop, so one that stays on the ground needs a new id.
  else dropItem(zone, drop.gift, drop.pos, drop.ownerId)
}

/** Loot and experience go to whoever dealt the most damage. */
export function dropLoot(zone: Zone, monster: Monster) {
  const { topAttacker } = monster
  if (!(topAttacker instanceof Hero) || !topAttacker.player) return
  const { id, player, role } = topAttacker
  const gifts = rollLoot(monster)
    .filter(gift => !isSurplusEquipment(role, gift))
    .map(gift => withCopperBonus(role, gift))
  if (topAttacker.zone !== zone) handOver(player, gifts)
  else for (const gift of gifts) dropItem(zone, gift, rollDropPosition(zone, monster.pos), id)
  gainExperience(player, topAttacker.withExperienceBonus(experienceFor(monster)))
}

function rollLoot(monster: Monster) {
  const { random } = monster.zone.world
  const entries = monster.row.isBoss ? bossLoot : loot
  return entries.flatMap(([chance, giftOf]) => (random() <= chance ? [giftOf(monster)] : []))
}

function isSurplusEquipment({ self, inventory }: Role, [templateId]: Gift) {
  const { categoryId = 0, quality = 0 } = findItemRow(templateId) ?? {}
  if (!CategoryType.isEquip(categoryId) || self.level >= LevelType.ronglianLevel) return false
  const isBetter = quality > (inventory.findWorn(categoryId)?.quality ?? 0)
  return (
    !isBetter && inventory.listBag(CommonStaticType.bagType_bagEquip).length >= MAX_PIECES_WITHOUT_FURNACE
  )
}

/**
 * Gives a player who leaves the map the drops that still belong to him. After the last kill of a task he leaves for an
 * NPC at once, and has no time to pick them up. The last player who leaves a copy also takes what belongs to nobody.
 */
export function handOverDrops(zone: Zone, hero: Hero) {
  const { id, player } = hero
  if (!player) return
  const isLastPlayer = ![...zone.heroes].some(other => other.player)
  const owners = zone.copyId > 0 && isLastPlayer ? [id, NO_OWNER] : [id]
  const taken = [...zone.drops.values()].filter(({ ownerId }) => owners.includes(ownerId))
  for (const drop of taken) removeDrop(zone, drop)
  const gifts = taken.map(({ gift }) => gift)
  handOver(player, gifts)
  for (const gift of gifts) zone.looted.emit(hero, gift)
}

/** Gives loot to a player who has left the map on which it lies. */
function handOver(player: ActivePlayer, gifts: readonly Gift[]) {
  if (gifts.length === 0 || give(player, gifts)) return
  sendMail(player.role, { title: '战利品', text: '背包已满，战利品随信附上。', gifts })
}

/** A walkable point close to the monster. */
function rollDropPosition({ ground, world }: Zone, { x, y }: Readonly<Point>) {
  const scatter = () => Math.round((world.random() * 2 - 1) * SCATTER_DISTANCE)
  return ground.nearestOpen({ x: Math.round(x) + scatter(), y: Math.round(y) + scatter() })
}

function withCopperBonus(role: Role, [templateId, count]: Gift): Gift {
  return [templateId, templateId === items.copper ? withPrivilege(role, 'copper', count) : count]
}

/**
 * A monster scaled to a strong player gives the experience of its original level, or he would reach the highest level
 * in a few evenings.
 */
function experienceFor({ level: scaledLevel, row }: Monster) {
  const level = Math.min(scaledLevel, row.level)
  const experience = 10 + 5 * level + level ** 1.8
  return experience * (row.isBoss ? BOSS_EXPERIENCE_FACTOR : 1)
}

/** Puts an item on the ground. At first only its owner may pick it up. */
export function dropItem(zone: Zone, gift: Gift, pos: Drop['pos'], ownerId: number) {
  const { clock, zones } = zone.world
  const drop = new Drop(zones.nextId(), gift, pos, ownerId)
  zone.addDrop(drop)
  clock.after(DROP_OWNED_MS, () => endOwnership(zone, drop))
  clock.after(DROP_LIFETIME_MS, () => removeDrop(zone, drop))
}

/** From now on every player may pick up the drop. */
function endOwnership(zone: Zone, drop: Drop) {
  if (!zone.drops.has(drop.id)) return
  drop.ownerId = NO_OWNER
  zone.broadcast([drop], ProtocolCodes.DROPITEM_UPDATE, out => {
    out.writeInt(drop.id)
    out.writeNumber(NO_OWNER)
  })
}

function removeDrop(zone: Zone, drop: Drop) {
  if (!zone.drops.delete(drop.id)) return
  zone.broadcast([drop], ProtocolCodes.DROPITEM_REMOVE, writeDropId(drop.id))
}

/** Writes a list of removed drops that contains only this one. */
export function writeDropId(id: number) {
  return (out: ByteArray) => {
    out.writeInt(1)
    out.writeInt(id)
  }
}

/** A random piece of armour for the monster's level. */
function rollArmour({ level, zone }: Monster): Gift {
  const category = ARMOUR_CATEGORIES[Math.floor(zone.world.random() * ARMOUR_CATEGORIES.length)]!
  return [equipId(category, equipmentTierAt(level)), 1]
}
