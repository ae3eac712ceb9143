import { drawInscribedMedal } from '../interface/icons'
import {
  drawMetalEdge,
  fillShape,
  metalGradient,
  paintAround,
  paintPicture,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { palette } from '../palette'
import { insetRect, polygon, roundRect, star } from '../shapes'

/** The icon of the gift for players who return to the game. */
export function comeBackIcon() {
  return paintPicture(72, 72, pen =>
    drawInscribedMedal(pen, { glyph: 'return-arrow', background: 'gold', word: '回归' }),
  )
}

/** The background of the preview of what the player unlocks next. */
export function previewBoard() {
  return paintPicture(120, 116, pen => {
    const board = insetRect(pen, 3, 12)
    const glass = [withOpacity('#3a7a70', 0.75), withOpacity('#12302f', 0.85), withOpacity('#0b1618', 0.9)]
    fillShape(pen, board, radialGradient(pen, 60, 50, 80, glass))
    const stripBehindText = roundRect(6, 61, 108, 34, 8)
    fillShape(pen, stripBehindText, withOpacity(palette.inkDeep, 0.55))
    strokeShape(pen, board, metalGradient(pen), 2.5)
  })
}

/** A banner in rays of light, for a promotion to a higher immortal rank. */
export function rankUpBanner() {
  return paintPicture(640, 330, pen => {
    withSavedState(pen, () => {
      pen.translate(320, 150)
      const light = [withOpacity('#ffe9a0', 0.55), withOpacity('#ffcf50', 0)]
      const ray = polygon([
        [0, 0],
        [-14, -150],
        [14, -150],
      ])
      paintAround(pen, 24, () => fillShape(pen, ray, verticalGradient(pen, 0, -150, light)))
    })
    const band = roundRect(20, 66, 600, 236, 22)
    fillShape(pen, band, verticalGradient(pen, 66, 302, ['#7c1c14', '#571410', '#2c0b09']))
    drawMetalEdge(pen, band, { rimWidth: 7, metalWidth: 3.5 })
    for (const x of [70, 570]) fillShape(pen, star(x, 66, 16, 7), palette.goldPale)
    writeText(pen, '仙位提升', 64, { y: 62, rim: 4 })
  })
}
