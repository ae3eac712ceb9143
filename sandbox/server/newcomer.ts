import { CommonStaticType } from '../../src/data/CommonStaticType'
import { equipId, items, titlePictures } from '../content/ids'
import type { Role } from './Role'

const COPPER = 2
const PURSE = 2000

const SHOES = 8
const WEAPONS: Readonly<Record<number, number>> = { 1: items.ironSword, 2: items.silkFan }

/** A title's id is the number of its picture. */
const FIRST_TITLE = Number(titlePictures.newcomer.picture.slice(1))

/** The weapon is in the hand. The shoes are still in the bag, and put themselves on when he enters. */
export function equipNewcomer(role: Role) {
  const { inventory, self } = role
  inventory.add([[WEAPONS[self.career]!, 1]])
  for (const weapon of inventory.listBag(CommonStaticType.bagType_bagEquip)) {
    inventory.move(weapon, CommonStaticType.bagType_equip)
  }
  inventory.add([
    [equipId(SHOES, 1), 1],
    [items.healingPotion, 10],
    [items.woodenBox, 1],
  ])
  self.money.amounts[COPPER] = PURSE
  role.titleId = FIRST_TITLE
  role.titles.set(FIRST_TITLE, 0)
}
