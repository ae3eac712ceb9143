import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { PayTemplateInfo, SCORE_PER_YUAN } from '../../src/data/templates/PayTemplateList'
import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { paidReply } from '../../src/features/welfare/welfareMessages'
import { items } from '../content/ids'
import { deliver } from './goods'
import { sendStrength } from './growth'
import type { Gift } from './Inventory'
import { keep } from './keep'
import { addMoney, countMoney, sendMoney } from './money'
import type { Playing } from './Player'
import type { Role } from './Role'
import { rowsOf } from './rows'
import { updateStrength } from './strength'

const THANKS = { title: '充值到账', text: '您购买的商品已送达，请查收。' }

/** The count travels as a signed byte. */
const MOST_TOLD = 127

/** How often somebody bought each product: diamonds ever, gifts today. */
const boughtOf = keep((_role: Role) => new Map<number, number>())

/** The product of a bill, which names its kind and price alone. */
export function findProduct(payType: number, price: number) {
  return rowsOf(PayTemplateInfo).find(row => row.payType === payType && row.price === price)
}

/** Why somebody cannot have it, before any money is taken. */
export function refuseProduct(role: Role, row: PayTemplateInfo) {
  if (!row.isGift) return
  const { calendar } = role.world
  const isInTime = calendar.openDay >= row.beginDay && calendar.openDay < row.endDay
  if (!isInTime || (row.weekDay !== 0 && row.weekDay !== calendar.weekDay())) return '该礼包已下架'
  if ((boughtOf(role).get(row.id) ?? 0) >= row.limitCount) return '该礼包已售罄'
}

/** It is paid for: he gets it, in the game or not. */
export function handOver(role: Role, row: PayTemplateInfo) {
  const { world } = role
  const player = world.findPlayer(role.id)
  const bought = boughtOf(role)
  const count = bought.get(row.id) ?? 0
  bought.set(row.id, count + 1)
  addMoney(role, 'recharged', row.price * SCORE_PER_YUAN)
  if (row.isDiamonds)
    addMoney(role, 'diamonds', row.count + (count > 0 ? row.gift_yuanbao : row.first_yuanbao))
  if (player) sendMoney(player)
  const gifts = row.isGift ? listContents(row) : []
  if (gifts.length > 0) deliver(role, gifts, THANKS)
  raiseVip(role, player)
  if (player) sendPaid(player)
  world.paid.tell(role, row)
}

/** Its words begin with the diamonds that go with it. */
function listContents({ descript, showAwardList }: PayTemplateInfo): readonly Gift[] {
  const diamonds = Number.parseInt(descript, 10) || 0
  return [[items.diamond, diamonds], ...showAwardList.map(([id = 0, count = 0]): Gift => [id, count])]
}

function raiseVip(role: Role, player?: Playing) {
  const total = countMoney(role, 'recharged')
  const reached = rowsOf(VipTemplateInfo).filter(({ maxExp }) => maxExp <= total)
  const level = Math.max(role.self.vipLevel, ...reached.map(row => row.level))
  if (level === role.self.vipLevel) return
  role.self.vipLevel = level
  if (player) {
    player.send(ProtocolCodes.VIP_LEVEL, out => out.writeShort(level))
    sendStrength(player)
  } else updateStrength(role)
  role.world.nameOrLevelChanged.tell(role)
}

/** With a new day each gift can be bought anew. */
export function renewGifts(role: Role) {
  const bought = boughtOf(role)
  for (const { id, isGift } of rowsOf(PayTemplateInfo)) if (isGift && bought.has(id)) bought.set(id, 0)
}

export function sendPaid(player: Playing) {
  const products = [...boughtOf(player.role)].map(([id, count]) => ({
    id,
    count: Math.min(count, MOST_TOLD),
  }))
  player.post(paidReply, { products })
}
