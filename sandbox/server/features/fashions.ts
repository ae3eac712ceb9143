import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../../src/data/templates/FashionTemplateList'
import { FashionListRecord, FashionRecord, FashionTypeRecord } from '../../../src/features/growth/FashionInfo'
import { OwnedFashion } from '../../../src/features/growth/FashionItemInfo'
import {
  activateFashionRequest,
  raiseFashionRequest,
  usedShapeReply,
  wearRequest,
} from '../../../src/features/growth/FashionMessageSender'
import { getAtlasPageBonuses, getOutfitSetBonuses } from '../../../src/features/player/bonuses'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { clientTables } from '../clientTables'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { chosenLooksOf, starsOf } from '../stars'
import { updateStrength } from '../strength'
import type { World } from '../World'
import { findFashion, listFashions, starLookupOf, WORN_FASHIONS, wardrobeOf } from '../wardrobe'

const { style_fashion_cloth: CLOTH, advanceTypeList, fashionTypeList } = CommonStaticType
const PUT_ON = 1

interface Named {
  templateId: number
  type: number
}

/** Fashions of all types: their stars, and which of them are worn. */
export default function addFashions(world: World) {
  world.strengthSources.push(role => {
    const rows = [...wardrobeOf(role)].map(([id, star]) =>
      clientTables.fashionTemplateList.getFashion(id)?.stars.get(star),
    )
    return [
      ...rows.flatMap(row => row?.attrStr ?? []),
      ...getAtlasPageBonuses(clientTables, starLookupOf(role)),
      ...getOutfitSetBonuses(clientTables, role.self.career === 1, starLookupOf(role)),
    ]
  })
  world.loginData.add('FASHION_INFO_LIST', sendFashions)
  world.answer(activateFashionRequest, (player, fashion) => {
    if (!wardrobeOf(player.role).has(fashion.templateId)) addStar(player, fashion)
  })
  world.answer(raiseFashionRequest, (player, fashion) => {
    if (wardrobeOf(player.role).has(fashion.templateId)) addStar(player, fashion)
  })
  world.answer(wearRequest, (player, { templateId, starCount, advanceType, fashionType, operator }) => {
    if (templateId > 0) wear(player, fashionType, templateId, operator === PUT_ON)
    else chooseShape(player, advanceType, starCount)
  })
}

/** A skin replaces the shape that the player has chosen for his companion. */
function wear(player: ActivePlayer, type: number, templateId: number, isOn: boolean) {
  const { role } = player
  if (!WORN_FASHIONS.includes(type) || !findFashion(type, templateId)) return
  if (!wardrobeOf(role).has(templateId)) return player.tip('尚未拥有')
  const advanceType = advanceTypeList[fashionTypeList.indexOf(type)]
  if (advanceType) chosenLooksOf(role).delete(advanceType)
  role.self.styles[type] = isOn ? templateId : 0
  tellLooks(player, type, isOn ? templateId : 0)
}

/** Gives the companion the shape of a stage that it has reached, by one of its stars. This takes off its skin. */
function chooseShape(player: ActivePlayer, type: number, star: number) {
  const { role } = player
  if (star < 1 || star > (starsOf(role).get(type) ?? 0)) return player.tip('尚未激活')
  chosenLooksOf(role).set(type, star)
  const skin = skinTypeOf(type)
  if (skin && role.self.styles[skin]) role.self.styles[skin] = 0
  tellLooks(player, type, star)
}

function tellLooks(player: ActivePlayer, type: number, id: number) {
  player.post(usedShapeReply, { type, id })
  updateStrength(player.role)
  player.hero.broadcastLooks()
}

const skinTypeOf = (advanceType: number) => fashionTypeList[advanceTypeList.indexOf(advanceType)]

/** Adds a star; the first one activates the fashion. Only the first of the listed materials is used up. */
function addStar(player: ActivePlayer, { type, templateId }: Named) {
  const { role } = player
  const row = findFashion(type, templateId)
  const star = (wardrobeOf(role).get(templateId) ?? 0) + 1
  const next = row?.stars.get(star)
  // God weapons are upgraded in `godWeapons.ts`.
  if (!row || type < CLOTH || (row.carrer !== 0 && row.carrer !== role.self.career)) return
  if (!next) return player.tip('已满星')
  if (!pay(player, { things: next.needItems.slice(0, 1) })) return
  wardrobeOf(role).set(templateId, star)
  const news = filled(FashionRecord, { type, fashion: filled(OwnedFashion, { templateId, star }) })
  player.send(ProtocolCodes.FASHION_INFO, out => news.writeTo(out))
  sendStrength(player)
  // The announcement has no word for cards of the atlas.
  if (star === 1 && WORN_FASHIONS.includes(type)) {
    announce(role.world.activePlayers(), NoticeType.fashionActivated, [role.self.nick, row.name, type])
  }
}

/** Lists all types, also those of which the role owns nothing. */
function sendFashions(player: ActivePlayer) {
  const { role } = player
  const owned = new Map(listFashions(role).map(({ type, fashions }) => [type, fashions]))
  const types = [...new Set(rowsOf(FashionTemplateInfo).map(({ type }) => type))]
  const list = filled(FashionListRecord, {
    types: types
      .filter(type => type >= CLOTH)
      .map(type =>
        filled(FashionTypeRecord, {
          type,
          fashions: owned.get(type) ?? [],
          usedShapes: listUsed(role, type),
        }),
      ),
  })
  player.send(ProtocolCodes.FASHION_INFO_LIST, out => list.writeTo(out))
}

/** The skin that is worn, or else the chosen shape. */
function listUsed(role: Role, type: number) {
  const skin = WORN_FASHIONS.includes(type) ? Number(role.self.styles[type] ?? 0) : 0
  if (skin > 0) return [{ type, id: skin }]
  const advanceType = advanceTypeList[fashionTypeList.indexOf(type)] ?? 0
  const star = chosenLooksOf(role).get(advanceType)
  return star ? [{ type: advanceType, id: star }] : []
}
