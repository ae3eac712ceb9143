import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import { message } from '../../../src/net/message'
import { i8, i32, num64 } from '../../../src/net/wire'
import { boxes } from '../../content/boxes'
import { items } from '../../content/ids'
import { give, sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { Gift, HeldItem } from '../Inventory'
import { changeMoney, moneyOfType } from '../money'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { ItemUse } from '../uses'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType

/** Puts a piece on, or takes it off. `bagType` is where the piece is now. */
const moveRequest = message(ProtocolCodes.ITEM_MOVEEQUIP, { bagType: i8, itemId: num64 })
/** Replaces the worn piece by a better one from the bag. */
const mergeRequest = message(ProtocolCodes.ITEM_EQUIP_FUSION, { itemId: num64 })
const countedItem = { itemId: num64, bagType: i8, count: i32 }
const useRequest = message(ProtocolCodes.ITEM_USE, countedItem)
const sellRequest = message(ProtocolCodes.ITEM_SELL, countedItem)

/** The items in a player's bags, and the equipment that he wears. */
export default function addItems(world: World) {
  world.loginData.add('ITEM_PLACE_UPDATE', player => {
    player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => player.role.inventory.writeAll(out))
  })
  world.answer(moveRequest, (player, { itemId, bagType }) => {
    handleItem(player, itemId, 1, request => {
      // A repeated request must not take the piece off again.
      if (request.item.bagType !== bagType) return
      if (bagType === WORN) takeOff(request)
      else putOn(request)
    })
  })
  world.answer(mergeRequest, (player, { itemId }) => handleItem(player, itemId, 1, mergeWithWorn))
  world.answer(useRequest, (player, { itemId, count }) => handleItem(player, itemId, count, use))
  world.answer(sellRequest, (player, { itemId, count }) => handleItem(player, itemId, count, sell))
  for (const [boxId, content] of Object.entries(boxes)) {
    world.whenUsed(Number(boxId), boxUse => openBoxes(boxUse, content))
  }
  world.whenUsed(items.healingPotion, drinkPotion)
}

/** A request about an item that the player has. */
interface ItemRequest {
  player: ActivePlayer
  role: Role
  item: HeldItem
  row: ItemTemplateInfo
  count: number
}

/** Ignores a request if the player does not have the item, or not as many. */
function handleItem(
  player: ActivePlayer,
  itemId: number,
  count: number,
  handle: (request: ItemRequest) => void,
) {
  const { role } = player
  const item = role.inventory.find(itemId)
  const row = item && findItemRow(item.templateId)
  if (!row || count < 1 || count > item.count) return
  handle({ player, role, item, row, count })
  sendItems(player)
}

// ---- equipment

function takeOff({ player, role, item }: ItemRequest) {
  if (!role.inventory.hasRoom(EQUIPMENT)) return player.tip('背包已满，请先清理装备')
  role.inventory.move(item, EQUIPMENT)
  updateAndSendStrength(player)
}

/** The client tries this by itself, again and again, so the player is not told why it fails. */
function putOn({ player, role, item, row }: ItemRequest) {
  const isFree = CategoryType.isEquip(row.categoryId) && !role.inventory.findWorn(row.categoryId)
  if (!isFree || findWearRefusal(role, row)) return
  role.inventory.move(item, WORN)
  updateAndSendStrength(player)
}

/** The worn piece turns into the better one, and keeps its upgrades. */
function mergeWithWorn({ player, role, item, row }: ItemRequest) {
  const worn = role.inventory.findWorn(row.categoryId)
  const wornRow = worn && findItemRow(worn.templateId)
  if (!wornRow || wornRow.quality >= row.quality) return
  const refusal = findWearRefusal(role, row)
  if (refusal) return player.tip(refusal)
  role.inventory.mergeBetterPiece(worn, item)
  updateAndSendStrength(player)
}

/** Why the role may not wear the piece, or undefined if it may. */
function findWearRefusal(role: Role, row: ItemTemplateInfo) {
  if (!fitsCareer(role, row)) return '性别不符'
  return row.needLevel > role.self.level ? `${row.needLevel}级才能使用` : undefined
}

function fitsCareer({ self }: Role, { needCareer }: ItemTemplateInfo) {
  return needCareer === 0 || needCareer === self.career
}

// ---- using and selling

function use({ player, role, item, row, count }: ItemRequest) {
  const apply = role.world.useHandlerByItem.get(row.templateId)
  if (!apply) return player.tip('该物品不能直接使用')
  const spend = (usedCount = count) => {
    role.inventory.remove(item, usedCount)
    sendItems(player)
  }
  apply({ player, item, row, count, spend })
}

function openBoxes({ player, count, spend }: ItemUse, content: readonly Gift[]) {
  const fitting = content.filter(([id]) => fitsCareer(player.role, findItemRow(id)!))
  const gifts = fitting.map(([id, countPerBox]) => [id, countPerBox * count])
  if (give(player, gifts)) spend()
}

function drinkPotion({ player, spend }: ItemUse) {
  const { hero } = player
  if (hero.isDead) return player.tip('死亡状态无法使用')
  if (hero.hp >= hero.maxHp) return player.tip('生命已满')
  spend(1)
  hero.heal(hero.maxHp, { showsNumber: true })
}

/** Gives the player the item's price, in the kind of money that its row names. */
function sell({ player, role, item, row, count }: ItemRequest) {
  if (row.sellType === 0 || item.bagType === WORN) return
  role.inventory.remove(item, count)
  changeMoney(player, moneyOfType(row.sellType), row.sellPrice * count)
}
