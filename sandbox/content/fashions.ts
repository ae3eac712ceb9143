import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { FashionStarTemplateInfo, FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { filled } from '../../src/net/wire'
import { items } from './ids'
import { fightOf, properties } from './properties'
import { openPanel } from './triggers'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/** The outfit window has room for five stars. */
const MAX_OUTFIT_STARS = 5
const MAX_STARS = 10

/** An outfit or a card of the atlas: what it looks like, costs and gives. */
export interface Look {
  name: string
  icon: number | string
  figure?: number
  career?: number
  /** The item that its stars cost. */
  item?: number
  /** The first star costs this many pieces, the second one twice as many, and so on. */
  pieces?: number
  /** Multiplies its properties. */
  worth?: number
  maxStar?: number
  whereToGet?: TriggerInfo
}

type StarOptions = Required<Pick<Look, 'item' | 'pieces' | 'worth' | 'maxStar'>>

/** Makes the stars with which an outfit is activated and upgraded: their price and what they give. */
function makeStars({ item, pieces, worth, maxStar }: StarOptions) {
  return new Map(
    Array.from({ length: maxStar }, (_, i) => {
      const level = i + 1
      const attrStr = properties({
        attack: 40 * worth * level,
        defence: 30 * worth * level,
        life: 400 * worth * level,
      })
      const needItems = [[item, level * pieces]]
      return [
        level,
        filled(FashionStarTemplateInfo, { level, attrStr, needItems, fightValue: fightOf(attrStr) }),
      ]
    }),
  )
}

export function fashion(templateId: number, type: number, look: Look) {
  const { name, icon, figure = 0, career = 0, worth = 1, pieces = 5 } = look
  const { maxStar = CommonStaticType.isFashion(type) ? MAX_OUTFIT_STARS : MAX_STARS } = look
  const { item = type === CLOTH ? items.fashionTrim : items.skinStone } = look
  return filled(FashionTemplateInfo, {
    templateId,
    type,
    name,
    iconPath: String(icon),
    figureId: figure,
    carrer: career,
    deploy: [look.whereToGet ?? openPanel('popupShopPanel', { caption: '前往商城' })],
    stars: makeStars({ item, pieces, worth, maxStar }),
  })
}
