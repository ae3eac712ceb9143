import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { equipId, items, titleId } from '../content/ids'
import { addMoney } from './money'
import type { Role } from './Role'

const STARTING_COPPER = 2000

const weaponByCareer: Readonly<Record<number, number>> = { 1: items.ironSword, 2: items.silkFan }

const FIRST_TITLE = titleId('newcomer')

/**
 * A new role holds its weapon. The shoes are in the bag, and are put on automatically when the role enters the game.
 */
export function equipNewcomer(role: Role) {
  const { inventory, self } = role
  inventory.add([[weaponByCareer[self.career]!, 1]])
  for (const weapon of inventory.listBag(CommonStaticType.bagType_bagEquip)) {
    inventory.move(weapon, CommonStaticType.bagType_equip)
  }
  inventory.add([
    [equipId(CategoryType.SHOES, 1), 1],
    [items.healingPotion, 10],
    [items.woodenBox, 1],
  ])
  addMoney(role, 'copper', STARTING_COPPER)
  role.titleId = FIRST_TITLE
  role.titles.set(FIRST_TITLE, 0)
}
