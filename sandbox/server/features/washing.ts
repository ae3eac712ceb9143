import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { RolledSlotRecord } from '../../../src/features/player/PlayerRecords'
import {
  RESTORE_PRICE,
  WashChoice,
  washChoice,
  washReply,
  washRequest,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { pay, sendItems } from '../goods'
import { sendStrength } from '../growth'
import { type HeldItem, setRoll } from '../Inventory'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { MOST_STARS } from '../rolls'
import { findItemRow } from '../rows'
import { updateStrength } from '../strength'
import type { Use } from '../uses'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType
const SLOTS = 5

/** A new property that its owner has not judged yet: the worn piece must not give it away before. */
interface Drawn {
  worn: HeldItem
  rolled: RolledSlotRecord
}

const drawnOf = keep((_role: Role) => ({ last: null as Drawn | null }))

/** A piece of the bag gives one of its rolled properties to the worn one. */
export default function addWashing(world: World) {
  world.answer(washRequest, wash)
  world.answer(washChoice, choose)
  world.whenUsed(items.washStone, polish)
  // Who leaves has accepted.
  world.left.follow(({ role }) => {
    if (accept(role)) updateStrength(role)
  })
}

function wash(player: Playing, { materialId, slot }: { materialId: number; slot: number }) {
  const { role } = player
  const { inventory, world } = role
  if (accept(role)) sendStrength(player)
  const material = inventory.find(materialId)
  const row = material && findItemRow(material.templateId)
  const worn = row && inventory.findWorn(row.categoryId)
  const isFit = worn && findItemRow(worn.templateId)!.quality >= row.quality
  if (!isFit || material.bagType !== EQUIPMENT || slot < 1 || slot > SLOTS) return player.tip('无法洗炼')
  const { rollPropertys } = material
  const drawn = rollPropertys[Math.floor(world.chance() * rollPropertys.length)]
  if (!drawn) return player.tip('无法洗炼')
  inventory.take(material, 1)
  drawnOf(role).last = { worn, rolled: filled(RolledSlotRecord, { slot, property: drawn.property }) }
  sendItems(player)
  player.post(washReply, { slot: drawn.slot })
}

function choose(player: Playing, { choice }: { choice: number }) {
  const { role } = player
  if (choice === WashChoice.restore) {
    if (drawnOf(role).last && pay(player, { anyDiamonds: RESTORE_PRICE })) drawnOf(role).last = null
    return
  }
  if (!accept(role)) return
  sendItems(player)
  sendStrength(player)
}

/** Each stone gives a star to the line that has fewest of them on all that he wears. */
function polish({ player, count, spend }: Use) {
  const { inventory } = player.role
  const lines = inventory
    .listBag(WORN)
    .flatMap(item => item.rollPropertys.map(({ property }) => ({ item, property })))
  let used = 0
  for (; used < count; used++) {
    const stars = Math.min(...lines.map(({ property }) => property.star))
    const line = lines.find(({ property }) => property.star === stars)
    if (!line || stars >= MOST_STARS) break
    line.property.value += line.property.value / stars
    line.property.star++
    inventory.note(line.item)
  }
  if (used === 0) return player.tip('身上没有还能升星的洗炼属性')
  spend(used)
  sendStrength(player)
}

/** Unless the piece was taken off meanwhile. */
function accept(role: Role) {
  const { last } = drawnOf(role)
  drawnOf(role).last = null
  if (last?.worn.bagType !== WORN) return false
  setRoll(last.worn, last.rolled)
  role.inventory.note(last.worn)
  return true
}
