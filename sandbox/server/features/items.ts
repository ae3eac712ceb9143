import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import type { ByteArray } from '../../../src/net/ByteArray'
import { boxes } from '../../content/boxes'
import { items } from '../../content/ids'
import type { Gift, HeldItem } from '../Inventory'
import type { Player } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'
import { gainExperience, sendStrength } from './growth'
import { changeMoney, moneyTypeOf } from './money'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN } = CommonStaticType

/** The icon flies to the bag at once. */
const ORDINARY_GAIN = 1

/** What a player asks to do with an item that he really has. */
interface Request {
  world: World
  player: Player
  role: Role
  item: HeldItem
  row: ItemTemplateInfo
  count: number
}

/** Bags and what is worn. */
export function addItems(world: World) {
  world.register(ProtocolCodes.ITEM_MOVEEQUIP, (player, input) => {
    input.readByte()
    answer(world, player, input.readNumber(), 1, moveEquip)
  })
  world.register(ProtocolCodes.ITEM_EQUIP_FUSION, (player, input) => {
    answer(world, player, input.readNumber(), 1, fuse)
  })
  world.register(ProtocolCodes.ITEM_USE, (player, input) => answerCounted(world, player, input, use))
  world.register(ProtocolCodes.ITEM_SELL, (player, input) => answerCounted(world, player, input, sell))
}

/** Everything or nothing; what is money or experience needs no room. */
export function giveItems(world: World, player: Player, gifts: readonly Gift[]) {
  const { role } = player
  if (!role) return false
  const things = gifts.filter(([id]) => id !== items.experience && moneyTypeOf(id) === undefined)
  if (!role.inventory.add(things, ORDINARY_GAIN)) {
    player.tip('背包已满')
    return false
  }
  sendItems(player)
  for (const [templateId, count] of gifts) {
    const moneyType = moneyTypeOf(templateId)
    if (moneyType !== undefined) changeMoney(player, moneyType, count)
    else if (templateId === items.experience) gainExperience(world, player, count)
    else tellGain(player, templateId, count)
  }
  return true
}

/** Tells what changed in the bags since the last time. */
export function sendItems(player: Player) {
  const { role } = player
  if (role?.inventory.hasChanges) {
    player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => role.inventory.writeChanges(out))
  }
}

function tellGain(player: Player, templateId: number, count: number) {
  player.send(ProtocolCodes.ITEM_GET_MSG, out => {
    out.writeInt(templateId)
    out.writeInt(count)
    out.writeByte(findItemRow(templateId)!.quality)
    out.writeByte(0)
  })
}

function answerCounted(world: World, player: Player, input: ByteArray, handle: (request: Request) => void) {
  const id = input.readNumber()
  input.readByte()
  answer(world, player, id, input.readInt(), handle)
}

/** What the player has not, or not so many of, he cannot use up. */
function answer(world: World, player: Player, id: number, count: number, handle: (request: Request) => void) {
  const { role } = player
  const item = role?.inventory.find(id)
  const row = item && findItemRow(item.templateId)
  if (!role || !row || count < 1 || count > item.count) return
  handle({ world, player, role, item, row, count })
  sendItems(player)
}

/** Into its free place on the body, or off it into the bag. */
function moveEquip({ player, role, item, row }: Request) {
  const { inventory } = role
  if (item.bagType === WORN) {
    if (!inventory.hasRoom(EQUIPMENT)) return player.tip('背包已满')
    inventory.move(item, EQUIPMENT)
  } else {
    if (!canWear(role, row) || inventory.findWorn(row.categoryId)) return
    inventory.move(item, WORN)
  }
  sendStrength(player)
}

/** A better piece than the worn one takes its place, with all that was done to that. */
function fuse({ player, role, item, row }: Request) {
  const worn = role.inventory.findWorn(row.categoryId)
  const wornRow = worn && findItemRow(worn.templateId)
  if (!wornRow || wornRow.quality >= row.quality || !canWear(role, row)) return
  role.inventory.fuse(worn, item)
  sendStrength(player)
}

function canWear({ self }: Role, row: ItemTemplateInfo) {
  if (!CategoryType.isEquip(row.categoryId) || row.needLevel > self.level) return false
  return row.needCareer === 0 || row.needCareer === self.career
}

function use({ world, player, role, item, row, count }: Request) {
  const content = boxes[row.templateId]
  if (content) {
    const isGiven = giveItems(
      world,
      player,
      content.map(([id, amount]) => [id, amount * count]),
    )
    if (isGiven) role.inventory.take(item, count)
  } else if (row.templateId === items.healingPotion) {
    role.inventory.take(item, count)
    role.self.properties.currentHp = role.self.properties.maxHP
    sendStrength(player)
  }
}

/** For its price in the money that its row names. */
function sell({ player, role, item, row, count }: Request) {
  if (row.sellType === 0 || item.bagType === WORN) return
  role.inventory.take(item, count)
  if (row.sellPrice > 0) changeMoney(player, row.sellType, row.sellPrice * count)
}
