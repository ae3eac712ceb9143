import type { QVNode } from '../../ui/widgets/QVNode'
import { QVSprite } from '../../ui/widgets/QVSprite'

const LIT_STAR = 'icon/ui_startIcon5.png'
const DARK_STAR = 'icon/ui_startIcon0.png'

/** Lights the first `count` stars, and darkens the others. The stars are given by their layout names. */
export function showRatingStars(view: QVNode, stars: readonly string[], count: number) {
  stars.forEach((name, i) => {
    view.find(name, QVSprite).setFrame(i < count ? LIT_STAR : DARK_STAR)
  })
}
