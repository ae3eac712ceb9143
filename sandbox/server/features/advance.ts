import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import { ShopTemplateInfo, ShopTemplateList } from '../../../src/data/templates/ShopTemplateList'
import * as replies from '../../../src/features/growth/advanceMessages'
import * as requests from '../../../src/features/growth/FashionMessageSender'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import {
  advanceProgressOf,
  advancePropertiesOf,
  describeAdvance,
  findStage,
  findStarInfo,
  listAdvanceTypes,
  listPieces,
  listSoulLevels,
  skillPropertiesOf,
  soulPropertiesOf,
} from '../advance'
import { clientTables } from '../clientTables'
import { type Price, pay, sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { Gift } from '../Inventory'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import type { ItemUse } from '../uses'
import type { World } from '../World'

const { style_Pet: PET } = CommonStaticType
const { shopType_1: DIAMOND_SHOP } = new ShopTemplateList()

/** Companions: their stars, pills, equipment and souls. */
export default function addAdvance(world: World) {
  world.strengthSources.push(role =>
    listAdvanceTypes(role).flatMap(type => [
      ...advancePropertiesOf(role, type),
      ...soulPropertiesOf(role, type),
      ...skillPropertiesOf(role, type),
    ]),
  )

  world.loginData.add('ADVANCE_UPDATE', player => {
    const types = listAdvanceTypes(player.role).filter(type => type !== PET)
    const items = types.map(type => ({ type, item: describeAdvance(player.role, type) }))
    player.post(replies.companionsReply, { items })
  })
  world.loginData.add('PET_INFO_UPDATE', player => {
    if (starsOf(player.role).has(PET)) sendAdvance(player, PET)
  })
  world.loginData.add('ADVANCE_EQUIP_UPDATE', player => {
    player.post(replies.companionEquipmentReply, { equips: listPieces(player.role) })
  })
  world.loginData.add('ADVANCE_SOUL_UPDATE', player => {
    player.post(replies.soulLevelReply, { souls: listSoulLevels(player.role) })
  })

  world.answer(requests.activateCompanionRequest, (player, { type }) => sendUnlocked(player, type))
  world.answerCode(ProtocolCodes.PET_INFO_UPDATE, player => sendUnlocked(player, PET))
  world.answer(requests.upgradeCompanionRequest, (player, { type, isBuy }) =>
    addStar(player, type, { buysMissing: isBuy }),
  )
  world.answer(requests.upgradePetRequest, (player, { isBuy }) =>
    addStar(player, PET, { buysMissing: isBuy }),
  )
  world.answer(requests.eatPillsRequest, (player, { type, kind, count }) =>
    eatPills(player, type, kind, count),
  )
  world.answer(requests.eatPetPillsRequest, (player, { kind, count }) => eatPills(player, PET, kind, count))
  world.answer(requests.upgradeSoulRequest, (player, { type }) => upgradeSoul(player, type))
  for (const { templateId, categoryId } of rowsOf(ItemTemplateInfo)) {
    const [type = 0, slot = 0] = CategoryType.getAdvanceEquipPlace(categoryId) ?? []
    if (type > 0) world.whenUsed(templateId, use => putOn(use, type, slot))
  }
}

function sendAdvance(player: ActivePlayer, type: number) {
  const item = describeAdvance(player.role, type)
  if (type === PET) player.post(replies.petReply, { item })
  else player.post(replies.companionsReply, { items: [{ type, item }] })
}

/**
 * At the end of a trial the client asks whether it has unlocked a companion. After a victory, the server has already
 * unlocked it.
 */
function sendUnlocked(player: ActivePlayer, type: number) {
  if (starsOf(player.role).has(type)) sendAdvance(player, type)
}

/** With `buysMissing`, diamonds pay for missing materials. */
function addStar(player: ActivePlayer, type: number, { buysMissing }: { buysMissing: boolean }) {
  const { role } = player
  const star = starsOf(role).get(type) ?? 0
  const row = findStarInfo(type, star)
  if (!row) return
  if (!findStarInfo(type, star + 1)) return player.tip('已达最高阶')
  const price = buysMissing ? priceWithPurchases(role, row.needItems) : { things: row.needItems }
  if (!price) return player.tip('进阶材料不能购买')
  if (!pay(player, price)) return
  starsOf(role).set(type, star + 1)
  sendAdvance(player, type)
  updateAndSendStrength(player)
  if (findStage(type, star) !== findStage(type, star + 1)) {
    announce(role.world.activePlayers(), NoticeType.companionUpgraded, [type, star + 1, role.self.nick])
  }
  role.world.actionDone.emit(player, 'star', type, 1)
}

/** The materials that the bag has, and the diamond shop's price for the rest. Null if the shop does not sell them. */
function priceWithPurchases({ inventory }: Role, needed: readonly Gift[]): Price | null {
  const things: Gift[] = []
  let anyDiamonds = 0
  for (const [templateId = 0, count = 0] of needed) {
    const owned = Math.min(count, inventory.count(templateId))
    things.push([templateId, owned])
    if (owned === count) continue
    const goods = rowsOf(ShopTemplateInfo).find(
      row => row.shopType === DIAMOND_SHOP && row.templateId === templateId,
    )
    if (!goods) return null
    anyDiamonds += goods.price * (count - owned)
  }
  return { things, anyDiamonds }
}

/** Feeds as many pills as the bag has and the stage allows. */
function eatPills(player: ActivePlayer, type: number, kind: number, count: number) {
  const { role } = player
  const stage = findStage(type, starsOf(role).get(type) ?? 0)
  if (!stage) return
  const progress = advanceProgressOf(role, type)
  const isGrowthPill = kind === requests.PillKind.growth
  const pillId = isGrowthPill ? stage.wuxingId : stage.qianNengId
  const allowed = isGrowthPill ? stage.wuxingMax - progress.wuxing : stage.qianNengMax - progress.qiangNeng
  if (allowed < 1) return player.tip('已达使用上限')
  const eaten = Math.min(count, allowed, role.inventory.count(pillId))
  if (eaten < 1) return player.tip('丹药不足')
  pay(player, { things: [[pillId, eaten]] })
  if (isGrowthPill) progress.wuxing += eaten
  else progress.qiangNeng += eaten
  sendAdvance(player, type)
  updateAndSendStrength(player)
}

function upgradeSoul(player: ActivePlayer, type: number) {
  const { role } = player
  if (!starsOf(role).has(type)) return player.tip('尚未激活')
  const progress = advanceProgressOf(role, type)
  const level = progress.soulLevel + 1
  const row = clientTables.hunPoTemplateList.getInfoByLevel(type, level)
  if (!row) return player.tip('魂魄已满级')
  if (!pay(player, { things: [row.needItem] })) return
  progress.soulLevel = level
  player.post(replies.soulLevelReply, { souls: [{ type, level }] })
  updateAndSendStrength(player)
}

/** Puts appearance equipment on a companion. The former piece goes back into the bag. */
function putOn({ player, item }: ItemUse, type: number, slot: number) {
  const { role } = player
  const { inventory } = role
  // In the bag, the stars of such a piece are stored as its quality, and its grade as its level.
  const piece = { templateId: item.templateId, star: item.quality, quality: item.qhLevel }
  if ((starsOf(role).get(type) ?? 0) < piece.star) return player.tip('星级不足')
  const { pieces } = advanceProgressOf(role, type)
  const former = pieces.get(slot)
  inventory.remove(item, 1)
  if (former) inventory.add([[former.templateId, 1, former.quality, former.star]])
  pieces.set(slot, piece)
  sendItems(player)
  player.post(replies.companionEquipmentReply, { equips: [piece] })
  sendAdvance(player, type)
  updateAndSendStrength(player)
}
