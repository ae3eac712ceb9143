import { Guest } from '../../sandbox/server/Guest'
import { countMoney, findMoneyOfItem } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import {
  activateFashionRequest,
  raiseFashionRequest,
  refineSoulRequest,
} from '../../src/features/growth/FashionMessageSender'
import { upgradeGodWeaponRequest } from '../../src/features/player/weaponMessages'

/** How much somebody has of each item, by the names that players read. */
export type Goods = Readonly<Record<string, number>>

/** A guest that knows what it gained, and makes the most of it. */
export class Buyer extends Guest {
  /** What the guest has more or less of after an action. */
  gainBy(act: () => unknown): Goods {
    const before = listGoods(this.role)
    act()
    return subtract(listGoods(this.role), before)
  }

  /** Opens all boxes in the bag, and the boxes that were in them. */
  openBoxes() {
    const { inventory } = this.role
    for (let before = ''; before !== JSON.stringify(listGoods(this.role)); ) {
      before = JSON.stringify(listGoods(this.role))
      for (const { id, count } of inventory.listAll()) this.use(id, count)
    }
  }

  use(id: number, count = 1) {
    this.ask(ProtocolCodes.ITEM_USE, out => {
      out.writeNumber(id)
      out.writeByte(0)
      out.writeInt(count)
    })
  }

  /** Activates and upgrades everything for which the guest has the items. */
  growStrong() {
    const { self } = this.role
    for (let before = -1; before !== self.combat; ) {
      before = self.combat
      for (const { type, templateId } of rowsOf(FashionTemplateInfo)) {
        this.post(activateFashionRequest, { type, templateId })
        this.post(raiseFashionRequest, { type, templateId })
        this.post(upgradeGodWeaponRequest, { type })
      }
      for (const type of CommonStaticType.advanceTypeList) this.post(refineSoulRequest, { type })
    }
  }
}

/** Everything that a role owns, including money. */
export function listGoods(role: Role): Goods {
  const goods: Record<string, number> = {}
  for (const { templateId, name } of rowsOf(ItemTemplateInfo)) {
    const money = findMoneyOfItem(templateId)
    const count = money ? countMoney(role, money) : role.inventory.count(templateId)
    goods[name] = (goods[name] ?? 0) + count
  }
  return goods
}

export function subtract(goods: Goods, others: Goods): Goods {
  const rest = Object.entries(goods).map(([name, count]) => [name, count - (others[name] ?? 0)])
  return Object.fromEntries(rest.filter(([, count]) => count !== 0))
}
