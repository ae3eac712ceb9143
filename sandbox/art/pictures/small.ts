import type { Canvas } from '@napi-rs/canvas'
import { packAtlas } from '../atlas'
import { drawGlyph } from '../glyphs'
import { drawBoard } from '../interface/boards'
import { star } from '../interface/shapes'
import {
  fillShape,
  insetCircle,
  insetRect,
  metalGradient,
  picture,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette } from '../palette'

/** The large button that leads into the game. */
export function enterButton() {
  return picture(270, 100, pen => {
    const plate = roundRect(10, 12, 250, 74, 37)
    pen.shadowColor = withOpacity('#ffcf60', 0.8)
    pen.shadowBlur = 10
    fillShape(pen, plate, verticalGradient(pen, 12, 86, ['#f08a4a', '#c23f2a', '#7c1c14']))
    pen.shadowColor = '#00000000'
    withPen(pen, () => {
      pen.clip(plate)
      fillShape(
        pen,
        roundRect(20, 15, 230, 32, 16),
        verticalGradient(pen, 12, 46, withOpacities('#ffffff', 0.45, 0.05)),
      )
    })
    strokeShape(pen, plate, palette.inkDeep, 7)
    strokeShape(pen, plate, metalGradient(pen), 4)
    for (const x of [12, 258]) {
      fillShape(pen, star(x, 49, 9, 4, 4), palette.goldPale)
    }
    write(pen, '进入游戏', 44, { y: 49, rim: 3 })
  })
}

/** The light around the selected role. */
export function selectionMark() {
  return picture(300, 122, pen => {
    pen.shadowColor = '#ffcf50'
    pen.shadowBlur = 12
    pen.strokeStyle = '#ffe9a0'
    pen.lineWidth = 3.5
    for (let i = 0; i < 2; i++) pen.stroke(insetRect(pen, 13, 10))
  })
}

export function coolDownMask() {
  return picture(70, 70, pen => {
    fillShape(pen, insetCircle(pen, 0), withOpacity('#000000', 0.68))
  })
}

/** A god weapon in its light. */
export function godWeapon(sign: string, hue: Hue, light: string) {
  return picture(130, 130, pen => {
    pen.fillStyle = radialGradient(pen, 65, 65, 64, [
      [0, withOpacity(light, 0.55)],
      [0.6, withOpacity(light, 0.18)],
      [1, withOpacity(light, 0)],
    ])
    pen.fillRect(0, 0, 130, 130)
    drawGlyph(pen, sign, 104, { hue })
  })
}

/** The atlas of the skill buttons: a ring, a light and a lock. */
export function skillPack() {
  const frames = new Map<string, Canvas>()
  frames.set(
    'skillPack/ring.png',
    picture(118, 118, pen => {
      strokeShape(pen, insetCircle(pen, 5), metalGradient(pen), 5)
    }),
  )
  frames.set(
    'skillPack/light.png',
    picture(118, 118, pen => {
      pen.fillStyle = radialGradient(pen, 59, 59, 58, [
        [0.7, withOpacity('#ffe27a', 0)],
        [0.9, withOpacity('#fff6cf', 0.9)],
        [1, withOpacity('#ffc030', 0)],
      ])
      pen.fillRect(0, 0, 118, 118)
    }),
  )
  frames.set(
    'skillPack/lock.png',
    picture(60, 60, pen => drawGlyph(pen, 'padlock', 44)),
  )
  return packAtlas('GameUI/outPic/skillPack.png', frames)
}

/** The bar of the loading screen consists of a tube and its filling. */
export function loadingBar(piece: 'tube' | 'filling') {
  const isFilling = piece === 'filling'
  const [width, height] = isFilling ? [179, 19] : [211, 31]
  return picture(width, height, pen => {
    const shape = insetRect(pen, 2, height / 2 - 2)
    fillShape(
      pen,
      shape,
      isFilling
        ? verticalGradient(pen, 0, height, [
            palette.jadeDark,
            palette.jadePale,
            palette.jade,
            palette.jadeDark,
          ])
        : verticalGradient(pen, 0, height, ['#020607', '#132a2a']),
    )
    if (isFilling) return
    strokeShape(pen, shape, metalGradient(pen), 2.5)
  })
}

/** The board behind the words of an NPC. */
export function talkBoard() {
  return picture(540, 480, pen => drawBoard(pen, { fill: '#10262a', radius: 12, line: 3, inner: true }))
}
