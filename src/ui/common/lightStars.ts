import type { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

const STAR_NUMBERS = [1, 2, 3, 4, 5]

/** Lights the first `count` of five stars. With the name "starIcon", they are "starIcon1" to "starIcon5". */
export function lightStars(owner: QVNode, name: string, count: number) {
  for (const star of STAR_NUMBERS) {
    owner.find(`${name}${star}`, QVSprite).setFrame(`icon/ui_startIcon${star <= count ? 1 : 0}.png`)
  }
}
