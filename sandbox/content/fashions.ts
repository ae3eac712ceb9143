import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { FashionStarTemplateInfo, FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { filled } from '../../src/net/wire'
import { items } from './ids'
import { fightOf, properties } from './properties'
import { openPanel } from './steps'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/** The window of clothes and skins has place for five. */
const WINDOW_STARS = 5
const MAX_STARS = 10

export interface Look {
  name: string
  icon: number | string
  figure?: number
  career?: number
  /** What its stars cost, and how many more pieces for each. */
  item?: number
  pieces?: number
  /** How much more it gives than the plainest. */
  worth?: number
  /** How far it can be raised. */
  maxStar?: number
  got?: TriggerInfo
}

/** The first star is the activation. */
function stars(item: number, pieces: number, worth: number, maxStar: number) {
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
  const { maxStar = CommonStaticType.isFashion(type) ? WINDOW_STARS : MAX_STARS } = look
  const { item = type === CLOTH ? items.fashionTrim : items.skinStone } = look
  return filled(FashionTemplateInfo, {
    templateId,
    type,
    name,
    iconPath: String(icon),
    figureId: figure,
    carrer: career,
    deploy: [look.got ?? openPanel('popupShopPanel', 0, '前往商城')],
    stars: stars(item, pieces, worth, maxStar),
  })
}
