import { Guest } from '../../sandbox/server/Guest'
import { countMoney, findMoneyOfItem } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import {
  activateOutfitRequest,
  upgradeOutfitRequest,
  upgradeSoulRequest,
} from '../../src/features/growth/FashionMessageSender'
import { upgradeGodWeaponRequest } from '../../src/features/player/weaponMessages'

/** How much a player has, gains or loses of each item, by the names that players read. */
export type Goods = Readonly<Record<string, number>>

/** A player without a client, who buys things and uses everything that he gets. */
export class Buyer extends Guest {
  /** Returns what the player has more or less of after an action. */
  gainBy(act: () => unknown): Goods {
    const before = listGoods(this.role)
    act()
    return subtract(listGoods(this.role), before)
  }

  /** Opens all boxes in the bag, and the boxes that were in them. */
  openBoxes() {
    const { inventory } = this.role
    let goodsBefore: string
    do {
      goodsBefore = describeGoods(listGoods(this.role))
      for (const { id, count } of inventory.listAll()) this.use(id, count)
    } while (describeGoods(listGoods(this.role)) !== goodsBefore)
  }

  use(id: number, count = 1) {
    this.sendItemRequest(ProtocolCodes.ITEM_USE, id, count)
  }

  sell(id: number, count: number) {
    this.sendItemRequest(ProtocolCodes.ITEM_SELL, id, count)
  }

  private sendItemRequest(code: number, id: number, count: number) {
    this.ask(code, out => {
      out.writeNumber(id)
      // The number of the bag is always 0: the server finds the right bag by the item.
      out.writeByte(0)
      out.writeInt(count)
    })
  }

  /** Activates and upgrades everything for which the player has the items. */
  upgradeEverything() {
    const { self } = this.role
    let combatBefore: number
    do {
      combatBefore = self.combat
      for (const { type, templateId } of rowsOf(FashionTemplateInfo)) {
        this.post(activateOutfitRequest, { type, templateId })
        this.post(upgradeOutfitRequest, { type, templateId })
        this.post(upgradeGodWeaponRequest, { type })
      }
      for (const type of CommonStaticType.advanceTypeList) this.post(upgradeSoulRequest, { type })
    } while (self.combat !== combatBefore)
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

/** A text such as "20 强化石 and 60 钻石". Equal goods give the same text. */
export const describeGoods = (goods: Goods) =>
  Object.entries(goods)
    .map(([name, count]) => `${count} ${name}`)
    .sort()
    .join(' and ') || 'nothing'

/** What is in the first goods and not in the second. Less of an item is a negative count. */
export function subtract(goods: Goods, others: Goods): Goods {
  const rest = Object.entries(goods).map(([name, count]) => [name, count - (others[name] ?? 0)])
  return Object.fromEntries(rest.filter(([, count]) => count !== 0))
}
