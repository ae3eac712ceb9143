import type { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

const STARS = [1, 2, 3, 4, 5]

/** Lights the first of the layout's five stars, "starIcon1" to "starIcon5". */
export function lightStars(owner: QVNode, name: string, count: number) {
  for (const star of STARS) {
    owner.find(`${name}${star}`, QVSprite).setFrame(`icon/ui_startIcon${star <= count ? 1 : 0}.png`)
  }
}
