import {
  ShopEquipTemplateInfo,
  ShopLimitTemplateInfo,
  ShopTemplateInfo,
} from '../../../src/data/templates/ShopTemplateList'
import { buyReply, buyRequest, purchasesReply } from '../../../src/features/shop/StatMessageSender'
import { trade } from '../goods'
import type { Gift } from '../Inventory'
import { moneyOfType } from '../money'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const MAX_PURCHASE_COUNT = 999

/** How many pieces of goods with a daily limit the role has bought today, by the id of their table row. */
const boughtOf = perOwner((_role: Role) => new Map<number, number>())

/** Purchases in all shops. */
export default function addPurchases(world: World) {
  world.loginData.addDaily('SHOP_INFOS', player => sendBoughtCounts(player, rowsOf(ShopLimitTemplateInfo)))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) boughtOf(role).clear()
  })
  world.answer(buyRequest, (player, { shopItemId, count }) => {
    const row = rowsOf(ShopTemplateInfo).find(({ id }) => id === shopItemId)
    if (!row || !buy(player, row, count)) return player.post(buyReply, { isDone: 0 })
    if (row instanceof ShopLimitTemplateInfo) sendBoughtCounts(player, [row])
    // The reply to a successful purchase repeats the request.
    player.send(buyReply.code, out => {
      buyReply.write(out, { isDone: 1 })
      buyRequest.write(out, { shopItemId, count })
    })
    world.actionDone.emit(player, 'purchase', shopItemId, 1)
  })
}

/** Returns whether the player has bought the goods. If not, he has been told why. */
function buy(player: ActivePlayer, row: ShopTemplateInfo, count: number) {
  const refusal = findPurchaseRefusal(player.role, row, count)
  if (refusal) {
    player.tip(refusal)
    return false
  }
  const price = { [moneyOfType(row.payType)]: row.price * count }
  if (!trade(player, price, [makeGift(row, count)])) return false
  const bought = boughtOf(player.role)
  bought.set(row.id, (bought.get(row.id) ?? 0) + count)
  return true
}

function makeGift(row: ShopTemplateInfo, count: number): Gift {
  if (!(row instanceof ShopEquipTemplateInfo)) return [row.templateId, row.amount * count]
  const [[equipmentId]] = row.equip
  return [equipmentId, row.count * count, row.strength]
}

function findPurchaseRefusal(role: Role, row: ShopTemplateInfo, count: number) {
  if (count < 1 || count > MAX_PURCHASE_COUNT) return '购买数量不正确'
  return row instanceof ShopLimitTemplateInfo ? findLimitedOfferRefusal(role, row, count) : undefined
}

function findLimitedOfferRefusal(role: Role, row: ShopLimitTemplateInfo, count: number) {
  const { self, world } = role
  if (!isOffered(row, world)) return '该商品已下架'
  if (self.level < row.needLevel) return `达到${row.needLevel}级可购买`
  if (self.clubLevel < row.needClubLevel) return `家族达到${row.needClubLevel}级可购买`
  const alreadyBought = boughtOf(role).get(row.id) ?? 0
  if (alreadyBought + count > row.limitBuyCount) return '超过限购数量'
}

/** Whether the goods are on sale now. The client has the same rule. */
function isOffered(row: ShopLimitTemplateInfo, { clock, calendar }: World) {
  const { serverDay } = calendar
  const isInTime = clock.seconds >= row.beginDate && clock.seconds <= row.endDate
  const isOnServerDay = row.beginDay === 0 || (serverDay >= row.beginDay && serverDay < row.endDay)
  const isOnWeekDay = row.weekDay === 0 || row.weekDay === calendar.weekDay()
  return isInTime && isOnServerDay && isOnWeekDay
}

function sendBoughtCounts(player: ActivePlayer, rows: readonly ShopLimitTemplateInfo[]) {
  const bought = boughtOf(player.role)
  const goods = rows.map(({ id }) => ({ shopItemId: id, count: bought.get(id) ?? 0 }))
  player.post(purchasesReply, { goods })
}
