import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { StyleList } from '../../src/render/CharacterInfo'

/** Lists show characters without their mounts. */
export function withoutMount(styles: StyleList): StyleList {
  return { ...styles, [CommonStaticType.style_isHorse]: false }
}
