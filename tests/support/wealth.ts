import { items } from '../../sandbox/content/ids'
import { sendItems } from '../../sandbox/server/goods'
import { changeMoney, countMoney, findMoneyThing, type Money } from '../../sandbox/server/money'
import type { Playing } from '../../sandbox/server/Player'
import { rowsOf } from '../../sandbox/server/rows'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'

const PURSES: readonly Money[] = ['diamonds', 'boundDiamonds', 'copper', 'honour', 'contribution']
const LARGEST_STACK = 999

const isThing = (id: number) => id !== items.experience && !findMoneyThing(id)

/** So much of every money, whatever he had. */
export function setMoney(player: Playing, amount: number) {
  for (const purse of PURSES) changeMoney(player, purse, amount - countMoney(player.role, purse))
}

/** He keeps what he wears. */
export function emptyBags(player: Playing) {
  const { inventory } = player.role
  const carried = inventory.listAll().filter(({ bagType }) => bagType !== CommonStaticType.bagType_equip)
  for (const item of carried) inventory.take(item, item.count)
  sendItems(player)
}

/** A lot of everything that there is; of what fills a place each, one. */
export function fillBags(player: Playing) {
  const { inventory } = player.role
  for (const { templateId } of rowsOf(ItemTemplateInfo)) {
    const many = [[templateId, LARGEST_STACK]]
    if (isThing(templateId)) inventory.add(inventory.hasRoomFor(many) ? many : [[templateId, 1]])
  }
  sendItems(player)
}
