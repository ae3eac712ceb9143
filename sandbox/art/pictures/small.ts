import { packAtlas } from '../atlas'
import { drawGlyph } from '../glyphs'
import { drawBoard } from '../interface/boards'
import {
  clearShadow,
  drawMetalEdge,
  fillPicture,
  fillShape,
  metalGradient,
  paintPicture,
  radialGradient,
  setShadow,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette } from '../palette'
import { insetCircle, insetRect, roundRect, star } from '../shapes'

/** The large button that leads into the game. */
export function enterButton() {
  return paintPicture(270, 100, pen => {
    const plate = roundRect(10, 12, 250, 74, 37)
    setShadow(pen, withOpacity('#ffcf60', 0.8), 10)
    fillShape(pen, plate, verticalGradient(pen, 12, 86, ['#f08a4a', '#c23f2a', '#7c1c14']))
    clearShadow(pen)
    withSavedState(pen, () => {
      pen.clip(plate)
      const reflection = roundRect(20, 15, 230, 32, 16)
      fillShape(pen, reflection, verticalGradient(pen, 12, 46, withOpacities('#ffffff', 0.45, 0.05)))
    })
    drawMetalEdge(pen, plate, { rimWidth: 7, metalWidth: 4 })
    for (const x of [12, 258]) fillShape(pen, star(x, 49, 9, 4, 4), palette.goldPale)
    writeText(pen, '进入游戏', 44, { y: 49, rim: 3 })
  })
}

/** The light around the selected role. */
export function selectionMark() {
  return paintPicture(300, 122, pen => {
    setShadow(pen, '#ffcf50', 12)
    // Drawn twice, so that the glow is strong enough.
    for (let i = 0; i < 2; i++) strokeShape(pen, insetRect(pen, 13, 10), '#ffe9a0', 3.5)
  })
}

/** The dark disc over a skill on cooldown. */
export function cooldownMask() {
  return paintPicture(70, 70, pen => fillShape(pen, insetCircle(pen, 0), withOpacity('#000000', 0.68)))
}

/** A god weapon in its light. */
export function godWeapon(glyph: string, hue: Hue, light: string) {
  return paintPicture(130, 130, pen => {
    const glow = radialGradient(pen, 65, 65, 64, [
      [0, withOpacity(light, 0.55)],
      [0.6, withOpacity(light, 0.18)],
      [1, withOpacity(light, 0)],
    ])
    fillPicture(pen, glow)
    drawGlyph(pen, glyph, 104, { hue })
  })
}

/** The atlas of the skill buttons: a ring, a light and a lock. */
export function skillPack() {
  const ring = paintPicture(118, 118, pen => strokeShape(pen, insetCircle(pen, 5), metalGradient(pen), 5))
  const light = paintPicture(118, 118, pen => {
    const ringOfLight = radialGradient(pen, 59, 59, 58, [
      [0.7, withOpacity('#ffe27a', 0)],
      [0.9, withOpacity('#fff6cf', 0.9)],
      [1, withOpacity('#ffc030', 0)],
    ])
    fillPicture(pen, ringOfLight)
  })
  const lock = paintPicture(60, 60, pen => drawGlyph(pen, 'padlock', 44))
  const frames = new Map([
    ['skillPack/ring.png', ring],
    ['skillPack/light.png', light],
    ['skillPack/lock.png', lock],
  ])
  return packAtlas('GameUI/outPic/skillPack.png', frames)
}

/** The tube of the loading screen's bar. */
export function loadingBarTube() {
  return paintPicture(211, 31, pen => {
    const tube = insetRect(pen, 2, 13.5)
    fillShape(pen, tube, verticalGradient(pen, 0, 31, ['#020607', '#132a2a']))
    strokeShape(pen, tube, metalGradient(pen), 2.5)
  })
}

/** The filling of the loading screen's bar. */
export function loadingBarFilling() {
  return paintPicture(179, 19, pen => {
    const { jade, jadeDark, jadePale } = palette
    const liquid = verticalGradient(pen, 0, 19, [jadeDark, jadePale, jade, jadeDark])
    fillShape(pen, insetRect(pen, 2, 7.5), liquid)
  })
}

/** The board behind the words of an NPC. */
export function talkBoard() {
  return paintPicture(540, 480, pen => drawBoard(pen, { fill: '#10262a', radius: 12, line: 3, inner: true }))
}
