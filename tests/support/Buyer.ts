import { Guest } from '../../sandbox/server/Guest'
import { countMoney, findMoneyThing } from '../../sandbox/server/money'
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
import { raiseGodWeaponRequest } from '../../src/features/player/weaponMessages'

/** How much of what, by the names that players read. */
export type Goods = Readonly<Record<string, number>>

/** A guest who knows what he has got, and makes the most of it. */
export class Buyer extends Guest {
  /** What he has more of than before. */
  gainBy(act: () => unknown): Goods {
    const before = listGoods(this.role)
    act()
    return subtract(listGoods(this.role), before)
  }

  /** Opens all boxes, and those that were in them. */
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

  /** Whatever his things can raise is raised, and he is as strong as they make him. */
  growStrong() {
    const { self } = this.role
    for (let before = -1; before !== self.combat; ) {
      before = self.combat
      for (const { type, templateId } of rowsOf(FashionTemplateInfo)) {
        this.post(activateFashionRequest, { type, templateId })
        this.post(raiseFashionRequest, { type, templateId })
        this.post(raiseGodWeaponRequest, { type })
      }
      for (const type of CommonStaticType.advanceTypeList) this.post(refineSoulRequest, { type })
    }
  }
}

/** All that somebody has, money among it. */
export function listGoods(role: Role): Goods {
  const goods: Record<string, number> = {}
  for (const { templateId, name } of rowsOf(ItemTemplateInfo)) {
    const money = findMoneyThing(templateId)
    const count = money ? countMoney(role, money) : role.inventory.count(templateId)
    goods[name] = (goods[name] ?? 0) + count
  }
  return goods
}

export function subtract(goods: Goods, others: Goods): Goods {
  const rest = Object.entries(goods).map(([name, count]) => [name, count - (others[name] ?? 0)])
  return Object.fromEntries(rest.filter(([, count]) => count !== 0))
}
