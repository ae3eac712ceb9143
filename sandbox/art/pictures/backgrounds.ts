import { type Random, seededRandom } from '../../seededRandom'
import {
  fillPicture,
  fillShape,
  mixColors,
  type Pen,
  paintPicture,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette } from '../palette'
import { circle, ellipse, line, type Point, pointOnCircle, polygon, roundRect, yinYangHalf } from '../shapes'
import {
  drawCrane,
  drawGrass,
  drawMist,
  drawMountains,
  drawPeak,
  drawPetals,
  drawPine,
  drawSky,
  moods,
  type View,
} from './landscape'
import { drawPavilion, type Pavilion } from './pavilion'

/** Wide enough for the longest phones. */
const WIDTH = 1400
const HEIGHT = 640

export type Weather = keyof typeof moods

/** Paints a landscape in the size of the window. */
const landscape = (weather: Weather, paint: (view: View) => void) =>
  paintPicture(WIDTH, HEIGHT, pen => paint(viewOf(pen, weather)))

export const viewOf = (pen: Pen, weather: Weather): View => ({
  pen,
  width: WIDTH,
  height: HEIGHT,
  mood: moods[weather],
})

/** A ledge of rock in the foreground, which rises from the picture's lower edge. */
interface Ledge {
  left: number
  right: number
  top: number
  seed: number
}

function drawLedge(view: View, ledge: Ledge) {
  const { pen, mood } = view
  const random = seededRandom(ledge.seed)
  const { left, right, top } = ledge
  const bottom = HEIGHT + 12
  const steps = 26
  const edge = Array.from({ length: steps + 1 }, (_, i): Point => {
    const fraction = i / steps
    const rise = (bottom - top) * Math.sin(fraction * Math.PI) ** 0.45
    return [left + (right - left) * fraction, bottom - rise + (random() - 0.5) * 16]
  })
  const rock = polygon(edge)
  const rockColors = [mixColors(mood.near, mood.far, 0.55), mixColors(mood.near, mood.far, 0.16), mood.near]
  fillShape(pen, rock, verticalGradient(pen, top, HEIGHT, rockColors))
  withSavedState(pen, () => {
    pen.clip(rock)
    drawRockCracks(view, ledge, random)
  })
  for (const [x, y] of edge) {
    for (let i = 0; i < 5; i++) {
      const tuftX = x + (random() - 0.5) * 26
      drawGrass(view, { x: tuftX, y: y + 3, reach: 9 + random() * 15 }, random)
    }
  }
}

/** Light and dark strokes, most of them near the top of the ledge. */
function drawRockCracks({ pen, mood }: View, { left, right, top }: Ledge, random: Random) {
  for (let i = 0; i < 260; i++) {
    const x = left + random() * (right - left)
    const y = top - 10 + random() ** 1.6 * (HEIGHT - top)
    const color = withOpacity(random() < 0.4 ? mood.light : '#02080a', 0.08 + random() * 0.18)
    const lineWidth = 1 + random() * 4
    const crack = line([x, y], [x + (random() - 0.6) * 22, y + 10 + random() * 34])
    strokeShape(pen, crack, color, lineWidth)
  }
}

type HighPavilion = Omit<Pavilion, 'haze'> & { depth: number }

/** A pavilion on the top of a peak. `depth` says how near the peak is, from 0 to 1. */
export function drawPavilionPeak(view: View, { x, floor, halfWidth, tiers, depth }: HighPavilion) {
  const peak = {
    x,
    top: floor - 2,
    bottom: floor + halfWidth * 6,
    halfWidth: halfWidth * 2.6,
    summit: halfWidth * 1.15,
    depth,
  }
  drawPeak(view, peak, seededRandom(x))
  drawPavilion(view, { x, floor, halfWidth, tiers, haze: 0.42 - depth * 0.5 })
}

/** The sky and two mountain ranges. The nearer one stays open between the two positions of `gap`. */
export function drawFarView(view: View, seed: number, gap: readonly [from: number, to: number]) {
  drawSky(view, seed)
  drawMountains(view, { bottom: 470, depth: 0.05, maxHeight: 250, count: 13, seed: seed + 1 })
  drawMist(view, { y: 440, thickness: 90, seed: seed + 2, strength: 0.6 })
  drawMountains(view, { bottom: 530, depth: 0.32, maxHeight: 380, count: 9, seed: seed + 3, gap })
  drawMist(view, { y: 500, thickness: 80, seed: seed + 4, strength: 0.65 })
}

/** Figures and texts stand between these two x positions, so no near mountains are drawn there. */
const MIDDLE_GAP = [300, 1100] as const

/** The background of the login: a pagoda above a sea of clouds. */
export function loginBackground() {
  return landscape('dusk', view => {
    drawFarView(view, 11, [430, 980])
    drawPavilionPeak(view, { x: 352, floor: 330, halfWidth: 30, tiers: 2, depth: 0.2 })
    drawPavilionPeak(view, { x: 1010, floor: 322, halfWidth: 44, tiers: 3, depth: 0.34 })
    drawMist(view, { y: 560, thickness: 60, seed: 8, strength: 0.5 })
    drawMountains(view, { bottom: 680, depth: 0.68, maxHeight: 300, count: 11, seed: 29, gap: [420, 960] })
    drawMist(view, { y: 610, thickness: 90, seed: 9, strength: 0.8 })
    drawLedge(view, { left: -160, right: 350, top: 520, seed: 3 })
    drawLedge(view, { left: 1040, right: 1560, top: 500, seed: 4 })
    drawPavilion(view, { x: 1215, floor: 515, halfWidth: 84, tiers: 2, haze: 0 })
    drawPine(view, { x: 130, y: 530, size: 330, lean: 0.9, seed: 5 })
    drawPine(view, { x: 1392, y: 545, size: 300, lean: -0.25, seed: 6 })
    drawPine(view, { x: 40, y: 540, size: 220, lean: -0.2, seed: 7 })
    drawCrane(view.pen, 665, 292, 44, -0.1)
    drawCrane(view.pen, 752, 318, 32, -0.14)
    drawCrane(view.pen, 598, 322, 26, -0.05)
    drawPetals(view, 46, 4)
  })
}

/** The background of the loading screen. Its lower part is dark, so that the tips on it can be read. */
export function loadingBackground() {
  return landscape('night', view => {
    const { pen } = view
    drawFarView(view, 31, MIDDLE_GAP)
    drawPavilionPeak(view, { x: 190, floor: 380, halfWidth: 50, tiers: 3, depth: 0.3 })
    drawLedge(view, { left: 1190, right: 1600, top: 530, seed: 31 })
    drawPine(view, { x: 1340, y: 560, size: 330, lean: -0.8, seed: 31 })
    drawPetals(view, 40, 31)
    const darkTop = 420
    pen.fillStyle = verticalGradient(pen, darkTop, HEIGHT, withOpacities(palette.ink, 0, 0.85, 1))
    pen.fillRect(0, darkTop, WIDTH, HEIGHT - darkTop)
  })
}

/** The background of the role selection and the role creation: a terrace on which the heroes stand. */
export function roleBackground(weather: Weather, seed: number) {
  return landscape(weather, view => {
    drawFarView(view, seed, MIDDLE_GAP)
    drawPavilionPeak(view, { x: 240, floor: 360, halfWidth: 50, tiers: 3, depth: 0.35 })
    drawMist(view, { y: 560, thickness: 110, seed: seed + 7, strength: 0.8 })
    drawTerrace(view, 590)
    drawLedge(view, { left: 1190, right: 1600, top: 530, seed })
    drawPine(view, { x: 1330, y: 560, size: 330, lean: -0.8, seed })
    drawCrane(view.pen, 850, 95, 32, -0.1)
    drawPetals(view, 40, seed)
  })
}

/** The background of a duel. Its terrace rises to the middle of the window, where the fighters stand. */
export function duelBackground() {
  return landscape('dusk', view => {
    drawFarView(view, 2040, MIDDLE_GAP)
    drawTerrace(view, 400)
    drawMist(view, { y: 620, thickness: 70, seed: 7, strength: 0.8 })
    drawPetals(view, 30, 2040)
  })
}

/** A round terrace of stone in the middle of the picture, on which heroes stand. */
function drawTerrace({ pen, mood }: View, y: number) {
  withSavedState(pen, () => {
    pen.translate(WIDTH / 2, y)
    // Drawn from above and flattened.
    pen.scale(1, 0.24)
    fillShape(pen, circle(0, 70, 560), mixColors('#3d5a55', mood.near, 0.5))
    fillShape(pen, circle(0, 0, 540), mixColors('#c9c2a4', mood.far, 0.35))
    fillShape(pen, circle(0, -4, 420), mixColors('#a9a68c', mood.far, 0.4))
    fillShape(pen, circle(0, -4, 400), mixColors('#d8d0b0', mood.far, 0.3))
    const jointColor = withOpacity(mood.near, 0.35)
    for (let i = 0; i < 16; i++) {
      const angle = (i / 16) * Math.PI * 2
      const joint = line(pointOnCircle(angle, 200), pointOnCircle(angle, 400))
      strokeShape(pen, joint, jointColor, 3)
    }
    for (const radius of [200, 190, 300]) strokeShape(pen, circle(0, 0, radius), jointColor, 3)
    fillShape(pen, yinYangHalf(180), withOpacity(mood.near, 0.5))
  })
}

/** The background of a panel: a landscape of any size. The darker it is, the better text on it can be read. */
export function backdrop(width: number, height: number, weather: Weather, darkness = 0.4) {
  const seed = width + height
  return paintPicture(width, height, pen => {
    withSavedState(pen, () => {
      // The landscape covers the picture, and is cut off at the top or at both sides.
      const scale = Math.max(width / WIDTH, height / HEIGHT)
      pen.scale(scale, scale)
      pen.translate((width / scale - WIDTH) / 2, height / scale - HEIGHT)
      const view = viewOf(pen, weather)
      drawFarView(view, seed, MIDDLE_GAP)
      drawPavilionPeak(view, { x: 330, floor: 380, halfWidth: 50, tiers: 2, depth: 0.35 })
      drawMist(view, { y: 560, thickness: 110, seed: seed + 7, strength: 0.8 })
      drawPetals(view, 30, seed)
    })
    fillPicture(pen, verticalGradient(pen, 0, height, withOpacities(palette.ink, darkness, darkness + 0.2)))
  })
}

/** Words in the brush font, as carved gold or in another colour. */
export function title(text: string, size: number, hue: Hue = 'gold') {
  const margin = Math.ceil(size / 5)
  return paintPicture(text.length * size + 2 * margin, size + 2 * margin, pen =>
    writeText(pen, text, size, { hue, rim: size / 16 + 1 }),
  )
}

/** The name of the game in gold, with a red seal. */
export function logo() {
  return paintPicture(520, 220, pen => {
    withSavedState(pen, () => {
      pen.filter = 'blur(10px)'
      fillShape(pen, ellipse(260, 118, 225, 62, -0.06), withOpacity(palette.ink, 0.55))
    })
    // The characters differ in size and height, as in handwriting.
    const letter = { rim: 5, shadow: 12 }
    writeText(pen, '青', 142, { x: 80, y: 114, ...letter })
    writeText(pen, '冥', 118, { x: 199, y: 96, ...letter })
    writeText(pen, '仙', 132, { x: 318, y: 112, ...letter })
    writeText(pen, '途', 126, { x: 437, y: 102, ...letter })
    drawRedSeal(pen, 462, 182)
  })
}

function drawRedSeal(pen: Pen, x: number, y: number) {
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.rotate(-0.05)
    const seal = roundRect(-22, -22, 44, 44, 5)
    fillShape(pen, seal, palette.cinnabar)
    strokeShape(pen, seal, palette.goldLight, 1.5)
    writeText(pen, '印', 32, { x: 0, y: 0, hue: 'parchment', rim: 0, shadow: 0 })
  })
}
