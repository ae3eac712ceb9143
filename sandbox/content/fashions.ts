import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { FashionStarTemplateInfo, FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { filled } from '../../src/net/wire'
import { items } from './ids'
import { fightOf, properties } from './properties'
import { numbersUpTo } from './rows'
import { openPanel } from './triggers'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/** The outfit window has room for five stars. */
const MAX_OUTFIT_STARS = 5
/** The stars of god weapons and of cards. */
const MAX_STARS = 10

/** An outfit or a card of the atlas: what it looks like, costs and gives. */
export interface Look {
  name: string
  icon: number | string
  figure?: number
  career?: number
  /** The item with which players pay for the stars. */
  item?: number
  /** The first star costs this many pieces, the second one twice as many, and so on. */
  pieces?: number
  propertyFactor?: number
  maxStar?: number
  whereToGet?: TriggerInfo
}

type StarOptions = Required<Pick<Look, 'item' | 'pieces' | 'propertyFactor' | 'maxStar'>>

/** The stars of an outfit, each with its price and its properties. The first star activates the outfit. */
function makeStars({ item, pieces, propertyFactor, maxStar }: StarOptions) {
  return new Map(
    numbersUpTo(maxStar).map(level => {
      const attrStr = properties({
        attack: 40 * propertyFactor * level,
        defence: 30 * propertyFactor * level,
        life: 400 * propertyFactor * level,
      })
      const needItems = [[item, level * pieces]]
      return [
        level,
        filled(FashionStarTemplateInfo, { level, attrStr, needItems, fightValue: fightOf(attrStr) }),
      ]
    }),
  )
}

export function fashionRow(templateId: number, type: number, look: Look) {
  const defaultItem = type === CLOTH ? items.fashionTrim : items.skinStone
  const defaultMaxStar = CommonStaticType.isFashion(type) ? MAX_OUTFIT_STARS : MAX_STARS
  return filled(FashionTemplateInfo, {
    templateId,
    type,
    name: look.name,
    iconPath: String(look.icon),
    figureId: look.figure ?? 0,
    carrer: look.career ?? 0,
    deploy: [look.whereToGet ?? openPanel('popupShopPanel', { caption: '前往商城' })],
    stars: makeStars({
      item: look.item ?? defaultItem,
      pieces: look.pieces ?? 5,
      propertyFactor: look.propertyFactor ?? 1,
      maxStar: look.maxStar ?? defaultMaxStar,
    }),
  })
}
