import {
  ShopEquipTemplateInfo,
  ShopLimitTemplateInfo,
  ShopTemplateInfo,
} from '../../../src/data/templates/ShopTemplateList'
import { boughtReply, buyReply, buyRequest } from '../../../src/features/shop/StatMessageSender'
import { trade } from '../goods'
import { keep } from '../keep'
import { moneyOfType } from '../money'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const MOST = 999

/** How many of each limited row somebody has bought today. */
const boughtOf = keep((_role: Role) => new Map<number, number>())

/** What all shops sell. */
export default function addPurchases(world: World) {
  world.ownData.addDaily('SHOP_INFOS', player => sendBought(player, rowsOf(ShopLimitTemplateInfo)))
  world.day.follow(() => {
    for (const role of world.roles.values()) boughtOf(role).clear()
  })
  world.answer(buyRequest, (player, { shopItemId, count }) => {
    const row = rowsOf(ShopTemplateInfo).find(({ id }) => id === shopItemId)
    if (!row || !buy(player, row, count)) return player.post(buyReply, { isDone: 0 })
    if (row instanceof ShopLimitTemplateInfo) sendBought(player, [row])
    player.send(buyReply.code, out => {
      buyReply.write(out, { isDone: 1 })
      buyRequest.write(out, { shopItemId, count })
    })
    world.done.tell(player, 'purchase', shopItemId, 1)
  })
}

function buy(player: Playing, row: ShopTemplateInfo, count: number) {
  const refusal = count < 1 || count > MOST ? '购买数量不正确' : findRefusal(player.role, row, count)
  if (refusal) {
    player.tip(refusal)
    return false
  }
  const price = { [moneyOfType(row.payType)]: row.price * count }
  const gift =
    row instanceof ShopEquipTemplateInfo
      ? [row.equip[0][0], row.count * count, row.strength]
      : [row.templateId, row.amount * count]
  if (!trade(player, price, [gift])) return false
  const bought = boughtOf(player.role)
  bought.set(row.id, (bought.get(row.id) ?? 0) + count)
  return true
}

function findRefusal(role: Role, row: ShopTemplateInfo, count: number) {
  if (!(row instanceof ShopLimitTemplateInfo)) return
  const { self, world } = role
  if (!isOffered(row, world)) return '该商品已下架'
  if (self.level < row.needLevel) return `达到${row.needLevel}级可购买`
  if (self.clubLevel < row.needClubLevel) return `家族达到${row.needClubLevel}级可购买`
  if ((boughtOf(role).get(row.id) ?? 0) + count > row.limitBuyCount) return '超过限购数量'
}

/** The same days as the client counts. */
function isOffered(row: ShopLimitTemplateInfo, { clock, calendar }: World) {
  const isInTime = clock.seconds >= row.beginDate && clock.seconds <= row.endDate
  const isOnDay = row.beginDay === 0 || (calendar.openDay >= row.beginDay && calendar.openDay < row.endDay)
  return isInTime && isOnDay && (row.weekDay === 0 || row.weekDay === calendar.weekDay())
}

function sendBought(player: Playing, rows: readonly ShopLimitTemplateInfo[]) {
  const bought = boughtOf(player.role)
  const goods = rows.map(({ id }) => ({ shopItemId: id, count: bought.get(id) ?? 0 }))
  player.post(boughtReply, { goods })
}
