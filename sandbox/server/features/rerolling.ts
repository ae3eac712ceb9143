import { CommonStaticType } from '../../../src/data/CommonStaticType'
import type { RollPropertyInfo } from '../../../src/data/RollPropertyInfo'
import { RolledSlotRecord } from '../../../src/features/player/PlayerRecords'
import {
  RESTORE_PROPERTY_PRICE,
  RerollChoice,
  rerollChoiceRequest,
  rerollReply,
  rerollRequest,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { pay, sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import { type HeldItem, setRoll } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { MAX_PROPERTY_STARS } from '../rolls'
import { findItemRow } from '../rows'
import { updateStrength } from '../strength'
import type { ItemUse } from '../uses'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType
const PROPERTY_SLOT_COUNT = 5

/** A re-rolled property that the player has neither accepted nor refused. The worn piece does not have it yet. */
interface NewProperty {
  worn: HeldItem
  rolled: RolledSlotRecord
}

const undecidedRerollOf = perOwner((_role: Role) => ({ newProperty: null as NewProperty | null }))

/** Re-rolls equipment (洗炼): a piece from the bag gives one of its rolled properties to the worn one. */
export default function addRerolling(world: World) {
  world.answer(rerollRequest, reroll)
  world.answer(rerollChoiceRequest, chooseProperty)
  world.whenUsed(items.rerollStone, addStars)
  // Logging out accepts the new property.
  world.playerLeft.listen(({ role }) => {
    if (acceptNewProperty(role)) updateStrength(role)
  })
}

/**
 * Re-rolls a property of the worn piece. If the player has not decided about his previous re-roll yet, this accepts it.
 */
function reroll(player: ActivePlayer, { materialId, slot }: { materialId: number; slot: number }) {
  const { role } = player
  const { inventory, world } = role
  if (acceptNewProperty(role)) updateAndSendStrength(player)
  const material = inventory.find(materialId)
  const worn = material && findWornCounterpart(role, material)
  if (!worn || slot < 1 || slot > PROPERTY_SLOT_COUNT) return player.tip('无法洗炼')
  const { rollPropertys } = material
  const drawn = rollPropertys[Math.floor(world.random() * rollPropertys.length)]
  if (!drawn) return player.tip('无法洗炼')
  inventory.remove(material, 1)
  const rolled = filled(RolledSlotRecord, { slot, property: drawn.property })
  undecidedRerollOf(role).newProperty = { worn, rolled }
  sendItems(player)
  player.post(rerollReply, { slot: drawn.slot })
}

/**
 * The worn piece that the material can re-roll: one of the same kind. Undefined if the material has a better quality,
 * since such a piece is merged instead.
 */
function findWornCounterpart({ inventory }: Role, material: HeldItem) {
  const materialRow = findItemRow(material.templateId)!
  const worn = inventory.findWorn(materialRow.categoryId)
  if (!worn || material.bagType !== EQUIPMENT) return
  return findItemRow(worn.templateId)!.quality >= materialRow.quality ? worn : undefined
}

function chooseProperty(player: ActivePlayer, { choice }: { choice: number }) {
  if (choice === RerollChoice.restore) return restoreFormerProperty(player)
  if (!acceptNewProperty(player.role)) return
  sendItems(player)
  updateAndSendStrength(player)
}

function restoreFormerProperty(player: ActivePlayer) {
  const undecided = undecidedRerollOf(player.role)
  if (undecided.newProperty && pay(player, { anyDiamonds: RESTORE_PROPERTY_PRICE }))
    undecided.newProperty = null
}

/** Returns whether the worn piece has changed. The new property is lost if the piece has been taken off. */
function acceptNewProperty(role: Role) {
  const undecided = undecidedRerollOf(role)
  const { newProperty } = undecided
  undecided.newProperty = null
  if (newProperty?.worn.bagType !== WORN) return false
  setRoll(newProperty.worn, newProperty.rolled)
  role.inventory.markChanged(newProperty.worn)
  return true
}

/** Each stone adds a star to one rolled property of the worn equipment: the one with the fewest stars. */
function addStars({ player, count, spend }: ItemUse) {
  const { inventory } = player.role
  const candidates = inventory
    .listBag(WORN)
    .flatMap(item => item.rollPropertys.map(({ property }) => ({ item, property })))
  let usedCount = 0
  for (; usedCount < count; usedCount++) {
    const [weakest] = candidates.toSorted((one, other) => one.property.star - other.property.star)
    if (!weakest || weakest.property.star >= MAX_PROPERTY_STARS) break
    addStar(weakest.property)
    inventory.markChanged(weakest.item)
  }
  if (usedCount === 0) return player.tip('已穿戴的装备没有可升星的洗炼属性')
  spend(usedCount)
  updateAndSendStrength(player)
}

/** Each star adds the same amount to the value of the property. */
function addStar(property: RollPropertyInfo) {
  property.value += property.value / property.star
  property.star++
}
