import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import type { ByteArray } from '../../../src/net/ByteArray'
import { boxes } from '../../content/boxes'
import { items } from '../../content/ids'
import { give, sendItems } from '../goods'
import { sendStrength } from '../growth'
import type { HeldItem } from '../Inventory'
import { changeMoney, moneyOfType } from '../money'
import type { ActivePlayer, Player } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType

/** A request that is about an item which the player really has. */
interface Request {
  player: ActivePlayer
  role: Role
  item: HeldItem
  row: ItemTemplateInfo
  count: number
}

/** Bags, and what is worn. */
export default function addItems(world: World) {
  world.loginData.add('ITEM_PLACE_UPDATE', player => {
    player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => player.role.inventory.writeAll(out))
  })
  world.register(ProtocolCodes.ITEM_MOVEEQUIP, (player, input) => {
    const bagType = input.readByte()
    handleRequest(player, input.readNumber(), 1, request => {
      // A repeated request must not take the piece off again.
      if (request.item.bagType === bagType) moveEquip(request)
    })
  })
  world.register(ProtocolCodes.ITEM_EQUIP_FUSION, (player, input) => {
    handleRequest(player, input.readNumber(), 1, fuse)
  })
  world.register(ProtocolCodes.ITEM_USE, (player, input) => handleCountedRequest(player, input, use))
  world.register(ProtocolCodes.ITEM_SELL, (player, input) => handleCountedRequest(player, input, sell))
  for (const [box, content] of Object.entries(boxes)) {
    world.whenUsed(Number(box), ({ player, count, spend }) => {
      const fitting = content.filter(([id]) => fitsCareer(player.role, findItemRow(id)!))
      const gifts = fitting.map(([id, amount]) => [id, amount * count])
      if (give(player, gifts)) spend()
    })
  }
  world.whenUsed(items.healingPotion, ({ player, spend }) => {
    const { hero } = player
    if (hero.isDead) return player.tip('死亡状态无法使用')
    if (hero.hp >= hero.maxHp) return player.tip('生命已满')
    spend(1)
    hero.heal(hero.maxHp, { showsNumber: true })
  })
}

function handleCountedRequest(player: Player, input: ByteArray, handle: (request: Request) => void) {
  const id = input.readNumber()
  input.readByte()
  handleRequest(player, id, input.readInt(), handle)
}

/** Ignores a request if the player does not have the item, or not as many. */
function handleRequest(player: Player, id: number, count: number, handle: (request: Request) => void) {
  if (!player.isPlaying()) return
  const { role } = player
  const item = role.inventory.find(id)
  const row = item && findItemRow(item.templateId)
  if (!row || count < 1 || count > item.count) return
  handle({ player, role, item, row, count })
  sendItems(player)
}

/** Puts the piece on if its place on the body is free, or takes it off into the bag. */
function moveEquip({ player, role, item, row }: Request) {
  const { inventory } = role
  if (item.bagType === WORN) {
    if (!inventory.hasRoom(EQUIPMENT)) return player.tip('背包已满')
    inventory.move(item, EQUIPMENT)
  } else {
    // The client tries this by itself, again and again, so there is no message.
    if (findHindrance(player, row) !== null || inventory.findWorn(row.categoryId)) return
    inventory.move(item, WORN)
  }
  sendStrength(player)
}

/** A piece that is better than the worn one replaces it, and takes over its upgrades. */
function fuse({ player, role, item, row }: Request) {
  const worn = role.inventory.findWorn(row.categoryId)
  const wornRow = worn && findItemRow(worn.templateId)
  if (!wornRow || wornRow.quality >= row.quality || !checkWearable(player, row)) return
  role.inventory.mergeBetterPiece(worn, item)
  sendStrength(player)
}

/** Tells the player why he cannot wear the piece. */
function checkWearable(player: ActivePlayer, row: ItemTemplateInfo) {
  const hindrance = findHindrance(player, row)
  if (hindrance) player.tip(hindrance)
  return hindrance === null
}

/** The reason why the player may not wear it, or null if he may. It is empty if there is nothing to say. */
function findHindrance({ role }: ActivePlayer, row: ItemTemplateInfo) {
  if (!CategoryType.isEquip(row.categoryId)) return ''
  if (!fitsCareer(role, row)) return '性别不符'
  return row.needLevel > role.self.level ? `${row.needLevel}级才能使用` : null
}

function fitsCareer({ self }: Role, { needCareer }: ItemTemplateInfo) {
  return needCareer === 0 || needCareer === self.career
}

function use({ player, role, item, row, count }: Request) {
  const apply = role.world.itemUses.get(row.templateId)
  if (!apply) return player.tip('该物品不能直接使用')
  apply({
    player,
    item,
    row,
    count,
    spend(used = count) {
      role.inventory.take(item, used)
      sendItems(player)
    },
  })
}

/** Pays the item's price, in the kind of money that its row names. */
function sell({ player, role, item, row, count }: Request) {
  if (row.sellType === 0 || item.bagType === WORN) return
  role.inventory.take(item, count)
  changeMoney(player, moneyOfType(row.sellType), row.sellPrice * count)
}
