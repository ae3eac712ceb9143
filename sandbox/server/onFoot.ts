import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { StyleList } from '../../src/render/CharacterInfo'

/** How somebody looks in a list: nobody rides there. */
export function onFoot(styles: StyleList): StyleList {
  return { ...styles, [CommonStaticType.style_isHorse]: false }
}
