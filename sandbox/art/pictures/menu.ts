import { drawInscribedMedal } from '../interface/icons'
import { star } from '../interface/shapes'
import {
  linearGradient,
  metalGradient,
  picture,
  radialGradient,
  roundRect,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { palette } from '../palette'

/** The icon of the gift for players who return to the game. */
export function comeBackIcon() {
  return picture(72, 72, pen =>
    drawInscribedMedal(pen, 72, { sign: 'return-arrow', ground: 'gold', word: '回归' }),
  )
}

/** The background of the preview of what the player unlocks next. */
export function previewBoard() {
  return picture(120, 116, pen => {
    const shape = roundRect(3, 3, 114, 110, 12)
    pen.fillStyle = radialGradient(pen, 60, 50, 80, [
      withOpacity('#3a7a70', 0.75),
      withOpacity('#12302f', 0.85),
      withOpacity('#0b1618', 0.9),
    ])
    pen.fill(shape)
    pen.fillStyle = withOpacity(palette.inkDeep, 0.55)
    pen.fill(roundRect(6, 61, 108, 34, 8))
    pen.strokeStyle = metalGradient(pen, 120, 116)
    pen.lineWidth = 2.5
    pen.stroke(shape)
  })
}

/** A banner in rays of light, for a promotion to a higher immortal rank. */
export function rankUpBanner() {
  return picture(640, 330, pen => {
    withPen(pen, () => {
      pen.translate(320, 150)
      for (let i = 0; i < 24; i++) {
        pen.rotate(Math.PI / 12)
        pen.fillStyle = linearGradient(pen, 0, 0, 0, -150, [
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
    pen.fillStyle = linearGradient(pen, 0, 66, 0, 302, ['#7c1c14', '#571410', '#2c0b09'])
    pen.fill(band)
    pen.strokeStyle = palette.inkDeep
    pen.lineWidth = 7
    pen.stroke(band)
    pen.strokeStyle = metalGradient(pen, 640, 330)
    pen.lineWidth = 3.5
    pen.stroke(band)
    for (const x of [70, 570]) {
      pen.fillStyle = palette.goldPale
      pen.fill(star(x, 66, 16, 7))
    }
    write(pen, '仙位提升', 320, 62, 64, { rim: 4 })
  })
}
