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
import { getPageGains, getSetGains } from '../../../src/features/player/gains'
import { filled } from '../../../src/net/wire'
import { clientTables } from '../clientTables'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import { announce } from '../notices'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { shapesOf, starsOf } from '../stars'
import { updateStrength } from '../strength'
import type { World } from '../World'
import { findFashion, listFashions, starOf, WORN_FASHIONS, wardrobeOf } from '../wardrobe'

const { style_fashion_cloth: CLOTH, advanceTypeList, fashionTypeList } = CommonStaticType
const PUT_ON = 1

interface Named {
  templateId: number
  type: number
}

/** The fashions of all types: their stars, and which are worn. */
export default function addFashions(world: World) {
  world.strengths.push(role => {
    const rows = [...wardrobeOf(role)].map(([id, star]) =>
      clientTables.fashionTemplateList.getFashion(id)?.stars.get(star),
    )
    return [
      ...rows.flatMap(row => row?.attrStr ?? []),
      ...getPageGains(clientTables, starOf(role)),
      ...getSetGains(clientTables, role.self.career === 1, starOf(role)),
    ]
  })
  world.ownData.add('FASHION_INFO_LIST', sendFashions)
  world.answer(activateFashionRequest, (player, fashion) => {
    if (!wardrobeOf(player.role).has(fashion.templateId)) raise(player, fashion)
  })
  world.answer(raiseFashionRequest, (player, fashion) => {
    if (wardrobeOf(player.role).has(fashion.templateId)) raise(player, fashion)
  })
  world.answer(wearRequest, (player, { templateId, starCount, advanceType, fashionType, operator }) => {
    if (templateId > 0) wear(player, fashionType, templateId, operator === PUT_ON)
    else takeShape(player, advanceType, starCount)
  })
}

/** A skin ends the choice of a stage. */
function wear(player: Playing, type: number, templateId: number, isOn: boolean) {
  const { role } = player
  if (!WORN_FASHIONS.includes(type) || !findFashion(type, templateId)) return
  if (!wardrobeOf(role).has(templateId)) return player.tip('尚未拥有')
  const advanceType = advanceTypeList[fashionTypeList.indexOf(type)]
  if (advanceType) shapesOf(role).delete(advanceType)
  role.self.styles[type] = isOn ? templateId : 0
  tellLooks(player, type, isOn ? templateId : 0)
}

/** The shape of a stage that he has reached, by one of its stars. It ends the skin. */
function takeShape(player: Playing, type: number, star: number) {
  const { role } = player
  if (star < 1 || star > (starsOf(role).get(type) ?? 0)) return player.tip('尚未激活')
  shapesOf(role).set(type, star)
  const skin = pairedSkin(type)
  if (skin && role.self.styles[skin]) role.self.styles[skin] = 0
  tellLooks(player, type, star)
}

function tellLooks(player: Playing, type: number, id: number) {
  player.post(usedShapeReply, { type, id })
  updateStrength(player.role)
  player.hero.showLooks()
}

const pairedSkin = (advanceType: number) => fashionTypeList[advanceTypeList.indexOf(advanceType)]

/** One star more; the first is the activation. Only the first of the listed things is used up. */
function raise(player: Playing, { type, templateId }: Named) {
  const { role } = player
  const row = findFashion(type, templateId)
  const star = (wardrobeOf(role).get(templateId) ?? 0) + 1
  const next = row?.stars.get(star)
  // God weapons come by their own way.
  if (!row || type < CLOTH || (row.carrer !== 0 && row.carrer !== role.self.career)) return
  if (!next) return player.tip('已满星')
  if (!pay(player, { things: next.needItems.slice(0, 1) })) return
  wardrobeOf(role).set(templateId, star)
  const news = filled(FashionRecord, { type, fashion: filled(OwnedFashion, { templateId, star }) })
  player.send(ProtocolCodes.FASHION_INFO, out => news.writeTo(out))
  sendStrength(player)
  // The sentence has no word for cards.
  if (star === 1 && WORN_FASHIONS.includes(type)) {
    announce(role.world.playing(), 107, [role.self.nick, row.name, type])
  }
}

/** All types, those too of which he owns nothing. */
function sendFashions(player: Playing) {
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

/** The skin that is worn, or the stage that was chosen in its place. */
function listUsed(role: Role, type: number) {
  const skin = WORN_FASHIONS.includes(type) ? Number(role.self.styles[type] ?? 0) : 0
  if (skin > 0) return [{ type, id: skin }]
  const advanceType = advanceTypeList[fashionTypeList.indexOf(type)] ?? 0
  const star = shapesOf(role).get(advanceType)
  return star ? [{ type: advanceType, id: star }] : []
}
