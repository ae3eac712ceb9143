import { CommonStaticType } from '../../../src/data/CommonStaticType'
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
import { sendStrength } from '../growth'
import { type HeldItem, setRoll } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { MAX_STARS } from '../rolls'
import { findItemRow } from '../rows'
import { updateStrength } from '../strength'
import type { ItemUse } from '../uses'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType
const SLOT_COUNT = 5

/** A new property about which the player has not decided. Until then the worn piece must not show it. */
interface NewProperty {
  worn: HeldItem
  rolled: RolledSlotRecord
}

const newPropertyOf = perOwner((_role: Role) => ({ last: null as NewProperty | null }))

/** Re-rolls equipment (洗炼): a piece from the bag gives one of its rolled properties to the worn one. */
export default function addWashing(world: World) {
  world.answer(rerollRequest, reroll)
  world.answer(rerollChoiceRequest, chooseProperty)
  world.whenUsed(items.washStone, addStars)
  // Logging out accepts the new property.
  world.left.listen(({ role }) => {
    if (acceptNewProperty(role)) updateStrength(role)
  })
}

function reroll(player: ActivePlayer, { materialId, slot }: { materialId: number; slot: number }) {
  const { role } = player
  const { inventory, world } = role
  if (acceptNewProperty(role)) sendStrength(player)
  const material = inventory.find(materialId)
  const row = material && findItemRow(material.templateId)
  const worn = row && inventory.findWorn(row.categoryId)
  const isFit = worn && findItemRow(worn.templateId)!.quality >= row.quality
  if (!isFit || material.bagType !== EQUIPMENT || slot < 1 || slot > SLOT_COUNT) return player.tip('无法洗炼')
  const { rollPropertys } = material
  const drawn = rollPropertys[Math.floor(world.random() * rollPropertys.length)]
  if (!drawn) return player.tip('无法洗炼')
  inventory.take(material, 1)
  newPropertyOf(role).last = { worn, rolled: filled(RolledSlotRecord, { slot, property: drawn.property }) }
  sendItems(player)
  player.post(rerollReply, { slot: drawn.slot })
}

function chooseProperty(player: ActivePlayer, { choice }: { choice: number }) {
  const { role } = player
  if (choice === RerollChoice.restore) {
    if (newPropertyOf(role).last && pay(player, { anyDiamonds: RESTORE_PROPERTY_PRICE }))
      newPropertyOf(role).last = null
    return
  }
  if (!acceptNewProperty(role)) return
  sendItems(player)
  sendStrength(player)
}

/** Each stone adds a star to the property that has the fewest, of all worn pieces. */
function addStars({ player, count, spend }: ItemUse) {
  const { inventory } = player.role
  const lines = inventory
    .listBag(WORN)
    .flatMap(item => item.rollPropertys.map(({ property }) => ({ item, property })))
  let used = 0
  for (; used < count; used++) {
    const stars = Math.min(...lines.map(({ property }) => property.star))
    const line = lines.find(({ property }) => property.star === stars)
    if (!line || stars >= MAX_STARS) break
    line.property.value += line.property.value / stars
    line.property.star++
    inventory.markChanged(line.item)
  }
  if (used === 0) return player.tip('已穿戴的装备没有可升星的洗炼属性')
  spend(used)
  sendStrength(player)
}

/** The new property is lost if the piece has been taken off. */
function acceptNewProperty(role: Role) {
  const { last } = newPropertyOf(role)
  newPropertyOf(role).last = null
  if (last?.worn.bagType !== WORN) return false
  setRoll(last.worn, last.rolled)
  role.inventory.markChanged(last.worn)
  return true
}
