import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../../src/data/templates/FashionTemplateList'
import { FashionListRecord, FashionRecord, FashionTypeRecord } from '../../../src/features/growth/FashionInfo'
import { OwnedFashion } from '../../../src/features/growth/FashionItemInfo'
import {
  activateOutfitRequest,
  upgradeOutfitRequest,
  usedShapeReply,
  wearRequest,
} from '../../../src/features/growth/FashionMessageSender'
import { findCompanionType, findSkinType } from '../../../src/features/growth/skinTypes'
import { getAtlasPageBonuses, getOutfitSetBonuses } from '../../../src/features/player/bonuses'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { clientTables } from '../clientTables'
import { pay } from '../goods'
import { updateAndSendStrength } from '../growth'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { chosenLooksOf, starsOf } from '../stars'
import { updateStrength } from '../strength'
import type { World } from '../World'
import { findFashion, listFashions, starLookupOf, WORN_FASHIONS, wardrobeOf } from '../wardrobe'

const { style_fashion_cloth: CLOTHES } = CommonStaticType
/** The `operator` of a request that puts an outfit on. Any other one takes it off. */
const PUT_ON = 1

/** Clothes, skins of companions and cards of the atlas: their stars, and which of them are worn. */
export default function addFashions(world: World) {
  world.strengthSources.push(listBonuses)
  world.loginData.add('FASHION_INFO_LIST', sendFashions)
  world.answer(activateOutfitRequest, (player, fashion) => {
    if (!wardrobeOf(player.role).has(fashion.templateId)) addStar(player, fashion)
  })
  world.answer(upgradeOutfitRequest, (player, fashion) => {
    if (wardrobeOf(player.role).has(fashion.templateId)) addStar(player, fashion)
  })
  world.answer(wearRequest, (player, { templateId, starCount, advanceType, fashionType, operator }) => {
    if (templateId <= 0) return chooseStageLook(player, advanceType, starCount)
    if (!checkOwner(player, fashionType, templateId)) return
    setOutfit(player, fashionType, operator === PUT_ON ? templateId : 0)
  })
}

function listBonuses(role: Role) {
  const starRows = [...wardrobeOf(role)].map(([id, star]) =>
    clientTables.fashionTemplateList.getFashion(id)?.stars.get(star),
  )
  return [
    ...starRows.flatMap(row => row?.attrStr ?? []),
    ...getAtlasPageBonuses(clientTables, starLookupOf(role)),
    ...getOutfitSetBonuses(clientTables, role.self.career === 1, starLookupOf(role)),
  ]
}

// ---- what is worn

/** Whether the player has this outfit. If not, it tells him. */
function checkOwner(player: ActivePlayer, type: number, templateId: number) {
  if (!WORN_FASHIONS.includes(type) || !findFashion(type, templateId)) return false
  const isOwner = wardrobeOf(player.role).has(templateId)
  if (!isOwner) player.tip('尚未拥有')
  return isOwner
}

/** Puts on an outfit, or takes it off with the id 0. A skin replaces the look that was chosen for the companion. */
function setOutfit(player: ActivePlayer, type: number, templateId: number) {
  const { role } = player
  const companionType = findCompanionType(type)
  if (companionType) chosenLooksOf(role).delete(companionType)
  role.self.styles[type] = templateId
  sendLook(player, type, templateId)
}

/** The companion takes off its skin, and looks as it did with this number of stars. */
function chooseStageLook(player: ActivePlayer, companionType: number, star: number) {
  const { role } = player
  const reachedStars = starsOf(role).get(companionType) ?? 0
  if (star < 1 || star > reachedStars) return player.tip('尚未激活')
  chosenLooksOf(role).set(companionType, star)
  const skinType = findSkinType(companionType)
  if (skinType && role.self.styles[skinType]) role.self.styles[skinType] = 0
  sendLook(player, companionType, star)
}

/** Shows the new look to everybody. `id` is an outfit, or the number of stars at which a companion had this look. */
function sendLook(player: ActivePlayer, type: number, id: number) {
  player.post(usedShapeReply, { type, id })
  updateStrength(player.role)
  player.hero.broadcastLooks()
}

// ---- stars

interface Fashion {
  type: number
  templateId: number
}

/** Adds a star; the first one activates the fashion. Only the first of the listed materials is used up. */
function addStar(player: ActivePlayer, { type, templateId }: Fashion) {
  const { role } = player
  const row = findFashion(type, templateId)
  // Types with a smaller number than that of clothes are god weapons, which are upgraded in `godWeapons.ts`.
  if (!row || type < CLOTHES) return
  if (row.carrer !== 0 && row.carrer !== role.self.career) return
  const star = (wardrobeOf(role).get(templateId) ?? 0) + 1
  const starRow = row.stars.get(star)
  if (!starRow) return player.tip('已满星')
  if (!pay(player, { things: starRow.needItems.slice(0, 1) })) return
  wardrobeOf(role).set(templateId, star)
  const record = filled(FashionRecord, { type, fashion: filled(OwnedFashion, { templateId, star }) })
  player.send(ProtocolCodes.FASHION_INFO, out => record.writeTo(out))
  updateAndSendStrength(player)
  // The announcement has no word for cards of the atlas.
  if (star === 1 && WORN_FASHIONS.includes(type)) {
    announce(role.world.activePlayers(), NoticeType.fashionActivated, [role.self.nick, row.name, type])
  }
}

// ---- the whole list

/** Lists all types, also those of which the role owns nothing. */
function sendFashions(player: ActivePlayer) {
  const { role } = player
  const fashionsByType = new Map(listFashions(role).map(({ type, fashions }) => [type, fashions]))
  const types = new Set(rowsOf(FashionTemplateInfo).map(({ type }) => type))
  const records = [...types]
    .filter(type => type >= CLOTHES)
    .map(type =>
      filled(FashionTypeRecord, {
        type,
        fashions: fashionsByType.get(type) ?? [],
        usedShapes: listUsedShapes(role, type),
      }),
    )
  const list = filled(FashionListRecord, { types: records })
  player.send(ProtocolCodes.FASHION_INFO_LIST, out => list.writeTo(out))
}

/** The outfit that is worn, or else the look that was chosen for the companion. */
function listUsedShapes(role: Role, type: number) {
  const outfitId = WORN_FASHIONS.includes(type) ? Number(role.self.styles[type] ?? 0) : 0
  if (outfitId > 0) return [{ type, id: outfitId }]
  const companionType = findCompanionType(type)
  const star = companionType && chosenLooksOf(role).get(companionType)
  return star ? [{ type: companionType, id: star }] : []
}
