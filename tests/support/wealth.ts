import { items } from '../../sandbox/content/ids'
import { sendItems } from '../../sandbox/server/goods'
import { changeMoney, countMoney, findMoneyOfItem, type Money } from '../../sandbox/server/money'
import type { ActivePlayer } from '../../sandbox/server/Player'
import { rowsOf } from '../../sandbox/server/rows'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'

const MONEY_KINDS: readonly Money[] = ['diamonds', 'boundDiamonds', 'copper', 'honour', 'contribution']
const LARGEST_STACK = 999

/** Money and experience have item rows, too, but cannot lie in a bag. */
const canLieInBag = (id: number) => id !== items.experience && !findMoneyOfItem(id)

/** Sets all kinds of money to this amount. */
export function setMoney(player: ActivePlayer, amount: number) {
  for (const kind of MONEY_KINDS) changeMoney(player, kind, amount - countMoney(player.role, kind))
}

/** Takes away all items of a player, but not the equipment that he wears. */
export function emptyBags(player: ActivePlayer) {
  const { inventory } = player.role
  const carried = inventory.listAll().filter(({ bagType }) => bagType !== CommonStaticType.bagType_equip)
  for (const item of carried) inventory.remove(item, item.count)
  sendItems(player)
}

/** Gives the player a large stack of every item, or a single one of those that do not stack. */
export function fillBags(player: ActivePlayer) {
  const { inventory } = player.role
  for (const { templateId } of rowsOf(ItemTemplateInfo)) {
    if (!canLieInBag(templateId)) continue
    const stack = [[templateId, LARGEST_STACK]]
    inventory.add(inventory.hasRoomFor(stack) ? stack : [[templateId, 1]])
  }
  sendItems(player)
}
