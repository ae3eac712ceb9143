import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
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
import type { Playing } from '../Player'
import type { World } from '../World'
import { findFashion, listFashions, starOf, WORN_FASHIONS, wardrobeOf } from '../wardrobe'

const { style_fashion_cloth: CLOTH } = CommonStaticType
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
  world.answer(wearRequest, (player, { templateId, fashionType: type, operator }) => {
    const { role } = player
    if (!WORN_FASHIONS.includes(type) || !findFashion(type, templateId)) return
    if (!wardrobeOf(role).has(templateId)) return player.tip('尚未拥有')
    const id = operator === PUT_ON ? templateId : 0
    role.self.styles[type] = id
    player.post(usedShapeReply, { type, id })
    player.hero.showLooks()
  })
}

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
}

function sendFashions(player: Playing) {
  const { role } = player
  const types = listFashions(role).map(({ type, fashions }) => {
    const used = Number(WORN_FASHIONS.includes(type) ? (role.self.styles[type] ?? 0) : 0)
    return filled(FashionTypeRecord, { type, fashions, usedShapes: used ? [{ type, id: used }] : [] })
  })
  const list = filled(FashionListRecord, { types })
  player.send(ProtocolCodes.FASHION_INFO_LIST, out => list.writeTo(out))
}
