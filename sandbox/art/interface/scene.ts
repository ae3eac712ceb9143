import { Path2D } from '@napi-rs/canvas'
import {
  fillPicture,
  fillShape,
  horizontalGradient,
  metalGradient,
  type Pen,
  paintAround,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { palette } from '../palette'
import { circle, ellipse, insetCircle, insetRect, polygon, roundRect, star } from '../shapes'
import type { FrameBook } from './FrameBook'

/** Rays of light around the middle of a square picture, long and short ones in turn. */
function drawRays(pen: Pen, count: number, color: string) {
  const center = pen.canvas.width / 2
  withSavedState(pen, () => {
    pen.translate(center, center)
    pen.globalCompositeOperation = 'lighter'
    paintAround(pen, count, index => {
      const isLong = index % 2 === 0
      const length = center * (isLong ? 0.98 : 0.78)
      const halfAngle = isLong ? 0.16 : 0.08
      const ray = polygon([
        [0, 0],
        [Math.cos(-halfAngle) * length, Math.sin(-halfAngle) * length],
        [Math.cos(halfAngle) * length, Math.sin(halfAngle) * length],
      ])
      fillShape(pen, ray, radialGradient(pen, 0, 0, length, withOpacities(color, 0.85, 0.35, 0)))
    })
  })
}

/** Glows that panels rotate or let pulse. */
export function drawGlows(book: FrameBook) {
  // Rays behind a reward.
  book.draw('effect/effect_10.png', 150, 150, pen => {
    drawRays(pen, 16, '#ffd76a')
    const light = [withOpacity('#fff3c0', 0.75), withOpacity('#ffc84a', 0.3), withOpacity('#ffb020', 0)]
    fillPicture(pen, radialGradient(pen, 75, 75, 52, light))
  })
  // A square frame of light, and a round one.
  book.draw('effect/effect_12.png', 96, 96, pen => {
    pen.shadowColor = '#ffd24a'
    pen.shadowBlur = 10
    // Drawn twice, so that the glow is strong enough.
    for (let i = 0; i < 2; i++) strokeShape(pen, insetRect(pen, 11, 9), '#fff0b0', 3.5)
  })
  book.draw('effect/effect_13.png', 96, 96, pen => {
    const ring = radialGradient(pen, 48, 48, 47, [
      [0, withOpacity('#ffe27a', 0.1)],
      [0.72, withOpacity('#ffe27a', 0.35)],
      [0.84, withOpacity('#fff6cf', 0.95)],
      [1, withOpacity('#ffc030', 0)],
    ])
    fillPicture(pen, ring)
  })
  // The sign that something loads: drops in a circle, each brighter than the one before.
  book.draw('effect/effect_loading.png', 96, 96, pen => {
    pen.translate(48, 48)
    pen.rotate(Math.PI / 6)
    paintAround(pen, 12, index => {
      const color = index % 3 === 0 ? palette.goldLight : palette.jadeLight
      fillShape(pen, ellipse(0, -33, 4.2, 9), withOpacity(color, 0.15 + (index / 12) * 0.85))
    })
  })
}

/** Shadows and rings on the ground, and the virtual joystick. */
export function drawScenePieces(book: FrameBook) {
  book.draw('sceneShadow.png', 84, 42, pen => {
    pen.scale(1, 0.5)
    pen.fillStyle = radialGradient(pen, 42, 42, 40, withOpacities('#000000', 0.62, 0.4, 0))
    pen.fillRect(0, 0, 84, 84)
  })
  book.draw('sceneShape.png', 84, 110, drawSilhouette)
  book.draw('ui_redBottom.png', 132, 68, pen => drawGroundRing(pen, '#ff5a3c'))
  book.draw('ui_greenBottom.png', 132, 68, pen => drawGroundRing(pen, '#6cf08a'))
  drawJoystick(book)
  book.draw('countBg.png', 74, 22, pen => {
    const shade = horizontalGradient(pen, 0, 74, withOpacities('#000000', 0, 0.75, 0.75))
    fillShape(pen, roundRect(0, 0, 74, 22, 4), shade)
  })
  book.draw('ui_levelBg.png', 78, 26, pen => {
    const shade = [withOpacity('#000000', 0), withOpacity('#050b0d', 0.85), withOpacity('#000000', 0)]
    fillPicture(pen, horizontalGradient(pen, 0, 78, shade))
  })
}

/** A silhouette in mist, shown until a character's pictures are loaded. */
function drawSilhouette(pen: Pen) {
  const body = 'M42 33 C54 35 58 42 60 56 C60 74 61 90 63 106 L21 106 C23 90 24 74 24 56 C26 42 30 35 42 33 Z'
  const shape = circle(42, 24, 13)
  shape.addPath(new Path2D(body))
  pen.filter = 'blur(3px)'
  strokeShape(pen, shape, verticalGradient(pen, 50, 100, withOpacities('#eafaf4', 0.5, 0)), 5)
  pen.filter = 'blur(1.5px)'
  fillShape(pen, shape, verticalGradient(pen, 10, 106, withOpacities('#1f5450', 0.75, 0.6, 0.12)))
}

/** The ring of light around the feet of the selected character. */
function drawGroundRing(pen: Pen, color: string) {
  const { width, height } = pen.canvas
  const center = width / 2
  // Drawn as a circle and flattened, since it lies on the ground.
  pen.scale(1, height / width)
  pen.fillStyle = radialGradient(pen, center, center, 64, [
    [0, withOpacity(color, 0.28)],
    [0.7, withOpacity(color, 0.12)],
    [0.8, withOpacity(color, 0.75)],
    [0.88, withOpacity('#ffffff', 0.8)],
    [1, withOpacity(color, 0)],
  ])
  pen.fillRect(0, 0, width, width)
  pen.translate(center, center)
  paintAround(pen, 4, () => fillShape(pen, star(0, -56, 7, 2.4, 4), '#fff2c0'))
}

function drawJoystick(book: FrameBook) {
  // The frame is larger than the ring and takes touches: players look at the scene, so their thumb often comes down
  // beside it.
  book.draw('ui_controllPadSmall.png', 220, 220, pen => {
    pen.translate(35, 35)
    drawPad(pen, 150, 0.6)
  })
  book.draw('ui_controllPad.png', 190, 190, pen => drawPad(pen, 190, 0.95))
  book.draw('ui_padBtn.png', 74, 74, pen => {
    const jade = [palette.jadePale, palette.jade, palette.jadeDark]
    fillShape(pen, insetCircle(pen, 6), radialGradient(pen, 30, 26, 40, jade))
    strokeShape(pen, insetCircle(pen, 5), metalGradient(pen), 3.5)
  })
}

/** The ring in which the thumb moves, with an arrow on each side. */
function drawPad(pen: Pen, size: number, opacity: number) {
  const center = size / 2
  pen.globalAlpha = opacity
  const glass = [withOpacity('#163433', 0.25), withOpacity('#0b1618', 0.75)]
  fillShape(pen, circle(center, center, center - 3), radialGradient(pen, center, center, center, glass))
  const gold = metalGradient(pen, 'gold', { width: size, height: size })
  strokeShape(pen, circle(center, center, center - 4), gold, 2.5)
  strokeShape(pen, circle(center, center, center * 0.62), withOpacity(palette.goldLight, 0.4), 1)
  const arrow = polygon([
    [0, -center * 0.84],
    [center * 0.09, -center * 0.71],
    [-center * 0.09, -center * 0.71],
  ])
  pen.translate(center, center)
  paintAround(pen, 4, () => fillShape(pen, arrow, palette.goldLight))
}
