import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { PayTemplateInfo, SCORE_PER_YUAN } from '../../src/data/templates/PayTemplateList'
import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { purchaseCountsReply } from '../../src/features/welfare/welfareMessages'
import { items } from '../content/ids'
import { deliver } from './goods'
import { updateAndSendStrength } from './growth'
import type { Gift } from './Inventory'
import { addMoney, countMoney, sendMoney } from './money'
import type { ActivePlayer } from './Player'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { rowsOf } from './rows'
import { updateStrength } from './strength'

/** The value of `PayTemplateInfo.weekDay` for gifts without a certain weekday. */
const EVERY_DAY = 0

const DELIVERY_MAIL = { title: '充值到账', text: '您购买的商品已送达，请查收。' }

/** The client reads the count as a signed byte. */
const MAX_SENT_COUNT = 127

/** How often a role has bought each product, by its id. For gifts only the purchases of today are counted. */
const purchaseCountsOf = perOwner((_role: Role) => new Map<number, number>())

/** Finds the product of a bill, which contains only its kind and price. */
export function findProduct(payType: number, price: number) {
  return rowsOf(PayTemplateInfo).find(row => row.payType === payType && row.price === price)
}

/** The reason why a role cannot buy the product. Checked before any money is taken. */
export function findProductRefusal(role: Role, row: PayTemplateInfo) {
  if (!row.isGift) return
  const { calendar } = role.world
  const isInTime = calendar.serverDay >= row.beginDay && calendar.serverDay < row.endDay
  const isOnWeekDay = row.weekDay === EVERY_DAY || row.weekDay === calendar.weekDay()
  if (!isInTime || !isOnWeekDay) return '该礼包已下架'
  if ((purchaseCountsOf(role).get(row.id) ?? 0) >= row.limitCount) return '该礼包已售罄'
}

/** Delivers a product that was paid for, also to a role that is offline. */
export function deliverProduct(role: Role, row: PayTemplateInfo) {
  const { world } = role
  const player = world.findPlayer(role.id)
  const isFirstPurchase = countPurchase(role, row) === 1
  addMoney(role, 'recharged', row.price * SCORE_PER_YUAN)
  if (row.isDiamonds) {
    const bonus = isFirstPurchase ? row.first_yuanbao : row.gift_yuanbao
    addMoney(role, 'diamonds', row.count + bonus)
  }
  if (player) sendMoney(player)
  if (row.isGift) deliver(role, listContents(row), DELIVERY_MAIL)
  updateVipLevel(role, player)
  if (player) sendPurchaseCounts(player)
  world.paid.emit(role, row)
}

/** Returns how often the role has bought the product now. */
function countPurchase(role: Role, { id }: PayTemplateInfo) {
  const counts = purchaseCountsOf(role)
  const count = (counts.get(id) ?? 0) + 1
  counts.set(id, count)
  return count
}

/** The description begins with the number of diamonds that the gift contains. */
function listContents({ descript, showAwardList }: PayTemplateInfo): readonly Gift[] {
  const diamonds = Number.parseInt(descript, 10) || 0
  return [[items.diamond, diamonds], ...showAwardList.map(([id = 0, count = 0]): Gift => [id, count])]
}

/** The VIP level rises with the total of all payments. */
function updateVipLevel(role: Role, player?: ActivePlayer) {
  const total = countMoney(role, 'recharged')
  const reachedRows = rowsOf(VipTemplateInfo).filter(({ maxExp }) => maxExp <= total)
  const level = Math.max(role.self.vipLevel, ...reachedRows.map(row => row.level))
  if (level === role.self.vipLevel) return
  role.self.vipLevel = level
  if (player) {
    player.send(ProtocolCodes.VIP_LEVEL, out => out.writeShort(level))
    updateAndSendStrength(player)
  } else updateStrength(role)
  role.world.nameOrLevelChanged.emit(role)
}

/** The limits of gifts are daily. */
export function resetGiftLimits(role: Role) {
  const counts = purchaseCountsOf(role)
  for (const { id, isGift } of rowsOf(PayTemplateInfo)) if (isGift && counts.has(id)) counts.set(id, 0)
}

export function sendPurchaseCounts(player: ActivePlayer) {
  const products = [...purchaseCountsOf(player.role)].map(([id, count]) => ({
    id,
    count: Math.min(count, MAX_SENT_COUNT),
  }))
  player.post(purchaseCountsReply, { products })
}
