import { drawInscribedMedal } from '../interface/icons'
import { star } from '../interface/shapes'
import {
  fillShape,
  insetRect,
  metalGradient,
  picture,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { palette } from '../palette'

/** The icon of the gift for players who return to the game. */
export function comeBackIcon() {
  return picture(72, 72, pen =>
    drawInscribedMedal(pen, { sign: 'return-arrow', ground: 'gold', word: '回归' }),
  )
}

/** The background of the preview of what the player unlocks next. */
export function previewBoard() {
  return picture(120, 116, pen => {
    const shape = insetRect(pen, 3, 12)
    fillShape(
      pen,
      shape,
      radialGradient(pen, 60, 50, 80, [
        withOpacity('#3a7a70', 0.75),
        withOpacity('#12302f', 0.85),
        withOpacity('#0b1618', 0.9),
      ]),
    )
    fillShape(pen, roundRect(6, 61, 108, 34, 8), withOpacity(palette.inkDeep, 0.55))
    strokeShape(pen, shape, metalGradient(pen), 2.5)
  })
}

/** A banner in rays of light, for a promotion to a higher immortal rank. */
export function rankUpBanner() {
  return picture(640, 330, pen => {
    withPen(pen, () => {
      pen.translate(320, 150)
      for (let i = 0; i < 24; i++) {
        pen.rotate(Math.PI / 12)
        pen.fillStyle = verticalGradient(pen, 0, -150, [
          withOpacity('#ffe9a0', 0.55),
          withOpacity('#ffcf50', 0),
        ])
        pen.beginPath()
        pen.moveTo(0, 0)
        pen.lineTo(-14, -150)
        pen.lineTo(14, -150)
        pen.fill()
      }
    })
    const band = roundRect(20, 66, 600, 236, 22)
    fillShape(pen, band, verticalGradient(pen, 66, 302, ['#7c1c14', '#571410', '#2c0b09']))
    strokeShape(pen, band, palette.inkDeep, 7)
    strokeShape(pen, band, metalGradient(pen), 3.5)
    for (const x of [70, 570]) {
      fillShape(pen, star(x, 66, 16, 7), palette.goldPale)
    }
    write(pen, '仙位提升', 64, { y: 62, rim: 4 })
  })
}
