import { Path2D } from '@napi-rs/canvas'
import { type Random, seededRandom } from '../../seededRandom'
import {
  fillShape,
  type GradientStops,
  horizontalGradient,
  mixColors,
  type Pen,
  paintBlurred,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { circle, ellipse, line, type Point, polygon } from '../shapes'

/** The colours of a landscape at a time of day. */
export interface Mood {
  sky: GradientStops
  far: string
  near: string
  mist: string
  /** The colour of the light that falls on everything from the left. */
  light: string
  moon: { x: number; y: number; radius: number; color: string }
}

export const moods = {
  dusk: {
    sky: [
      [0, '#0c2c3a'],
      [0.32, '#1f5d66'],
      [0.58, '#6fa694'],
      [0.76, '#f0cf92'],
      [1, '#f7e6bd'],
    ],
    far: '#6fa39b',
    near: '#0d2b2e',
    mist: '#f3e3bd',
    light: '#ffe9b0',
    moon: { x: 0.72, y: 0.25, radius: 74, color: '#fff6d8' },
  },
  night: {
    sky: [
      [0, '#071522'],
      [0.4, '#123a4a'],
      [0.75, '#2f6f72'],
      [1, '#8fbfa9'],
    ],
    far: '#3d7a7c',
    near: '#071a1f',
    mist: '#a9d6c4',
    light: '#d8fff0',
    moon: { x: 0.3, y: 0.24, radius: 88, color: '#f4fff6' },
  },
  dawn: {
    sky: [
      [0, '#2d3a5c'],
      [0.35, '#9a6a78'],
      [0.65, '#f0a878'],
      [1, '#fde6b8'],
    ],
    far: '#b98a86',
    near: '#2a2334',
    mist: '#fbdcb4',
    light: '#fff0c8',
    moon: { x: 0.55, y: 0.42, radius: 60, color: '#fff3d0' },
  },
  jade: {
    sky: [
      [0, '#14463f'],
      [0.45, '#3f8f7c'],
      [0.8, '#b9ddb8'],
      [1, '#f0efce'],
    ],
    far: '#7db39c',
    near: '#0e332e',
    mist: '#eef3d2',
    light: '#fdffe0',
    moon: { x: 0.22, y: 0.2, radius: 56, color: '#fffbe0' },
  },
} satisfies Record<string, Mood>

/** The canvas of a landscape, the part of it that is painted, and the time of day. */
export interface View {
  pen: Pen
  width: number
  height: number
  mood: Mood
}

export function drawSky(view: View, seed: number) {
  const { pen, width, height, mood } = view
  const random = seededRandom(seed)
  pen.fillStyle = verticalGradient(pen, 0, height, mood.sky)
  pen.fillRect(0, 0, width, height)
  drawStars(view, random)
  drawMoon(view, random)
  drawThinClouds(view, random)
}

function drawStars({ pen, width, height }: View, random: Random) {
  for (let i = 0; i < 90; i++) {
    const color = withOpacity('#ffffff', random() * 0.7)
    const x = random() * width
    // The product of two random numbers is small, so most stars stand high.
    const y = random() * random() * height * 0.5
    fillShape(pen, circle(x, y, random() * 1.2 + 0.2), color)
  }
}

function drawMoon({ pen, width, height, mood }: View, random: Random) {
  const { radius, color } = mood.moon
  const x = mood.moon.x * width
  const y = mood.moon.y * height
  const haloColors = withOpacities(color, 0.55, 0.3, 0.16, 0.08, 0.035, 0.01, 0)
  pen.fillStyle = radialGradient(pen, x, y, radius * 4.5, haloColors, radius * 0.8)
  pen.fillRect(0, 0, width, height)
  const disc = circle(x, y, radius)
  const discColors = [color, color, mixColors(color, mood.far, 0.45)]
  fillShape(pen, disc, radialGradient(pen, x - radius * 0.3, y - radius * 0.3, radius * 1.35, discColors))
  withSavedState(pen, () => {
    pen.clip(disc)
    pen.filter = `blur(${radius / 9}px)`
    for (let i = 0; i < 9; i++) fillShape(pen, moonSpot(x, y, radius, random), withOpacity(mood.far, 0.22))
  })
}

/** A dark spot on the moon, whose middle is at (x, y). */
function moonSpot(x: number, y: number, radius: number, random: Random) {
  const spotX = x + (random() - 0.3) * radius * 1.3
  const spotY = y + (random() - 0.4) * radius * 1.3
  const radiusX = radius * (0.1 + random() * 0.28)
  const radiusY = radius * (0.08 + random() * 0.16)
  return ellipse(spotX, spotY, radiusX, radiusY, random() * 3)
}

function drawThinClouds({ pen, width, height, mood }: View, random: Random) {
  paintBlurred(pen, width, height, 7, blurredPen => {
    for (let i = 0; i < 16; i++) {
      const x = random() * width
      const y = height * (0.08 + random() * 0.42)
      const color = withOpacity(mood.mist, 0.05 + random() * 0.13)
      fillShape(blurredPen, ellipse(x, y, 120 + random() * 240, 4 + random() * 9), color)
    }
  })
}

interface Peak {
  x: number
  top: number
  bottom: number
  /** Half the width of the foot. */
  halfWidth: number
  /** Half the width of the top. A broad one can carry a house. */
  summit?: number
  /** How near the peak is: from 0, pale in the distance, to 1, dark in the foreground. */
  depth: number
}

/** The points on the left and on the right side of a peak, from the top down. */
interface PeakSides {
  left: readonly Point[]
  right: readonly Point[]
}

/** The outline of a peak. The rock has ledges: each side goes straight down for a while and then steps out. */
function peakSides(
  { x, top, bottom, halfWidth, summit = halfWidth * 0.06 }: Peak,
  random: Random,
): PeakSides {
  const steps = 26
  const left: Point[] = []
  const right: Point[] = []
  let leftReach = summit
  let rightReach = summit
  for (let i = 0; i <= steps; i++) {
    const fraction = i / steps
    const y = top + (bottom - top) * fraction
    const fullReach = summit * (1 + fraction * 0.5) + halfWidth * 0.9 * fraction ** 1.35
    if (random() < 0.5) leftReach += (fullReach - leftReach) * (0.3 + random() * 0.6)
    if (random() < 0.5) rightReach += (fullReach - rightReach) * (0.3 + random() * 0.6)
    left.push([x - leftReach, y])
    right.push([x + rightReach, y + random() * 3])
  }
  return { left, right }
}

/** A steep peak with strokes of an ink brush on its sides. Its foot disappears in mist. */
export function drawPeak(view: View, peak: Peak, random: Random) {
  const { pen, mood } = view
  const { top, bottom, depth } = peak
  const rock = mixColors(mood.far, mood.near, depth)
  const sides = peakSides(peak, random)
  const outline = polygon([...[...sides.left].reverse(), ...sides.right])
  const inMist = (mist: number, opacity: number) => withOpacity(mixColors(rock, mood.mist, mist), opacity)
  const rockInMist = verticalGradient(pen, top, bottom, [
    [0, inMist(0.02, 1)],
    [0.45, inMist(0.16, 1)],
    [0.8, inMist(0.6, 0.9)],
    [1, inMist(0.95, 0)],
  ])
  fillShape(pen, outline, rockInMist)
  withSavedState(pen, () => {
    pen.clip(outline)
    drawLightOnPeak(view, peak)
    pen.lineCap = 'round'
    const strokeCount = Math.round(60 + peak.halfWidth * 0.9)
    for (let i = 0; i < strokeCount; i++) drawBrushStroke(view, peak, random)
  })
  drawTreesOnLedges(view, peak, sides, random)
}

/** Light from the left and shade on the right, which fade out towards the mist. */
function drawLightOnPeak({ pen, mood }: View, { x, top, bottom, halfWidth, depth }: Peak) {
  pen.fillStyle = horizontalGradient(pen, x - halfWidth * 0.9, x + halfWidth * 0.8, [
    withOpacity(mood.light, 0.4 * (0.4 + depth)),
    withOpacity(mood.light, 0.05),
    withOpacity(mood.near, 0.3),
  ])
  const height = (bottom - top) * 0.8
  const bandHeight = 4
  for (let y = 0; y < height; y += bandHeight) {
    pen.globalAlpha = Math.min(1, 2 * (1 - y / height))
    pen.fillRect(x - halfWidth * 1.5, Math.round(top) + y, halfWidth * 3, bandHeight)
  }
  pen.globalAlpha = 1
}

/** A stroke of an ink brush that runs down the rock, away from the middle of the peak. */
function drawBrushStroke({ pen, mood }: View, { x, top, bottom, halfWidth, depth }: Peak, random: Random) {
  const down = random() ** 1.3
  const across = (random() * 2 - 1) * (0.2 + down * 0.8)
  const isLit = across < -0.05 && random() < 0.6
  const opacity = (0.1 + random() * 0.22) * (1 - down * 0.9)
  pen.strokeStyle = withOpacity(isLit ? mood.light : mood.near, opacity)
  pen.lineWidth = 0.7 + random() * 2.4 * (0.5 + depth)
  let strokeX = x + across * halfWidth
  let strokeY = top + (bottom - top) * down * 0.75
  pen.beginPath()
  pen.moveTo(strokeX, strokeY)
  for (let step = 0; step < 3; step++) {
    strokeX += (random() - 0.5) * 7 + across * 4
    strokeY += 6 + random() * 16
    pen.lineTo(strokeX, strokeY)
  }
  pen.stroke()
}

/** Trees stand on the upper part of a peak. They fade towards the mist, and are larger on a near peak. */
function drawTreesOnLedges({ pen, mood }: View, peak: Peak, { left, right }: PeakSides, random: Random) {
  const { depth } = peak
  const rock = mixColors(mood.far, mood.near, depth)
  const treeCount = 20 + depth * 40
  for (let i = 0; i < treeCount; i++) {
    const side = random() < 0.5 ? left : right
    const ledge = Math.floor(random() ** 1.6 * side.length * 0.62)
    const [x, y] = side[ledge]!
    const size = (1.2 + random() * 2.6) * (0.5 + depth)
    const green = mixColors(rock, mood.near, 0.3 + random() * 0.4)
    const color = withOpacity(green, 0.75 * (1 - ledge / side.length))
    const inwards = (peak.x - x) * random() * 0.3
    fillShape(pen, ellipse(x + inwards, y - size * 0.4, size * 1.6, size), color)
  }
}

interface MountainRange {
  /** The height in the picture at which the mountains disappear in mist. */
  bottom: number
  /** How near the mountains are, from 0 to 1. */
  depth: number
  maxHeight: number
  count: number
  seed: number
  /** No peak stands between these two positions. */
  gap?: readonly [from: number, to: number]
}

export function drawMountains(view: View, { bottom, depth, maxHeight, count, seed, gap }: MountainRange) {
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    const x = ((i + 0.2 + random() * 0.6) / count) * (view.width + 160) - 80
    const height = maxHeight * (0.45 + random() * 0.55)
    const halfWidth = height * (0.2 + random() * 0.22) + 26
    const isInGap = gap && x > gap[0] && x < gap[1]
    if (!isInGap) drawPeak(view, { x, top: bottom - height, bottom, halfWidth, depth }, random)
  }
}

interface MistBank {
  y: number
  thickness: number
  seed: number
  /** The opacity of the mist, from 0 to 1. */
  strength: number
}

/** A bank of mist, for instance between two mountain ranges. */
export function drawMist({ pen, width, mood }: View, { y, thickness, seed, strength }: MistBank) {
  const random = seededRandom(seed)
  paintBlurred(pen, width, y + thickness * 2, thickness / 4, blurredPen => {
    for (let i = 0; i < 26; i++) {
      const color = withOpacity(mood.mist, strength * (0.25 + random() * 0.5))
      const radiusX = 90 + random() * 230
      const cloudX = random() * width
      const cloudY = y + (random() - 0.5) * thickness
      fillShape(blurredPen, ellipse(cloudX, cloudY, radiusX, thickness * (0.14 + random() * 0.2)), color)
    }
  })
}

interface Pine {
  /** The place of the pine's foot. */
  x: number
  y: number
  size: number
  /** How far the trunk leans: to the right, or to the left if negative. */
  lean: number
  seed: number
}

/** A pine with flat clouds of needles on a crooked trunk. */
export function drawPine(view: View, pine: Pine) {
  const { pen, mood } = view
  const { x, y, size } = pine
  const random = seededRandom(pine.seed)
  const bark = mixColors('#3a2418', mood.near, 0.35)
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  const knots = trunkKnots(pine, random)
  drawTrunk(view, knots, size, bark)
  const cushions = drawBranches(view, knots.slice(3), size, bark, random)
  const [topX, topY] = knots.at(-1)!
  for (const cushion of [...cushions, { x: topX, y: topY, reach: size * 0.15 }]) {
    drawNeedles(view, cushion, random)
  }
  for (let i = -3; i <= 3; i++)
    drawGrass(view, { x: x + i * size * 0.016, y: y + size * 0.035, reach: size * 0.075 }, random)
}

/** The places at which the trunk bends, from its foot to its top. */
function trunkKnots({ x, y, size, lean }: Pine, random: Random) {
  const knots: Point[] = [[x, y]]
  for (let i = 0; i < 7; i++) {
    const [lowerX, lowerY] = knots[i]!
    knots.push([lowerX + lean * size * (0.07 + random() * 0.13), lowerY - size * (0.11 + random() * 0.04)])
  }
  return knots
}

/** The trunk becomes thinner from knot to knot, and has a thin line of light on its left side. */
function drawTrunk({ pen, mood }: View, knots: readonly Point[], size: number, bark: string) {
  const light = withOpacity(mood.light, 0.28)
  const lightShift = -0.014 * size
  knots.slice(1).forEach(([x, y], i) => {
    const [lowerX, lowerY] = knots[i]!
    const thickness = size * (1 - i / 9)
    strokeShape(pen, line([lowerX, lowerY], [x, y]), bark, thickness * 0.062)
    strokeShape(pen, line([lowerX + lightShift, lowerY], [x + lightShift, y]), light, thickness * 0.014)
  })
}

/** A cloud of needles on a branch, or some grass. */
interface Tuft {
  x: number
  y: number
  reach: number
}

/** Draws a branch on each side of every knot, and returns where needles grow on them. */
function drawBranches(
  { pen }: View,
  knots: readonly Point[],
  size: number,
  bark: string,
  random: Random,
): Tuft[] {
  pen.strokeStyle = bark
  pen.lineWidth = size * 0.02
  return knots.flatMap(([x, y], i) =>
    [-1, 1].flatMap(side => {
      const reach = side * size * (0.15 + random() * 0.2) * (1 - i * 0.12)
      const tipX = x + reach
      const tipY = y - size * (0.01 + random() * 0.05)
      pen.beginPath()
      pen.moveTo(x, y)
      pen.quadraticCurveTo(x + reach * 0.5, y + size * 0.035, tipX, tipY)
      pen.stroke()
      return [
        { x: tipX, y: tipY, reach: size * (0.13 + random() * 0.06) },
        { x: x + reach * 0.45, y: y - size * 0.03, reach: size * 0.1 },
      ]
    }),
  )
}

/** A flat cushion of needles, dark below and lit at the upper left. */
function drawNeedles({ pen, mood }: View, { x, y, reach }: Tuft, random: Random) {
  const deep = mixColors('#12382c', mood.near, 0.35)
  const lit = mixColors('#74b98a', mood.light, 0.3)
  const lineWidth = Math.max(0.8, reach * 0.028)
  const count = 190
  for (let i = 0; i < count; i++) {
    const height = i / count
    const across = random() * 2 - 1
    const arch = Math.sqrt(Math.max(0, 1 - across * across))
    const needleX = x + across * reach
    const needleY = y - height * reach * 0.55 * arch + reach * 0.06
    const light = height * (0.75 - across * 0.3) + (random() - 0.5) * 0.25
    const tipX = needleX + across * reach * 0.1 + (random() - 0.5) * reach * 0.12
    const tipY = needleY - reach * (0.08 + random() * 0.08)
    const color = mixColors(deep, lit, Math.min(1, Math.max(0, light)))
    strokeShape(pen, line([needleX, needleY], [tipX, tipY]), color, lineWidth)
  }
}

/** A tuft of grass. */
export function drawGrass({ pen, mood }: View, { x, y, reach }: Tuft, random: Random) {
  const deep = mixColors('#1d4a38', mood.near, 0.4)
  const lit = mixColors('#8fc79a', mood.light, 0.3)
  for (let i = 0; i < 9; i++) {
    const lean = (random() - 0.5) * reach
    pen.strokeStyle = mixColors(deep, lit, random() * 0.7)
    pen.lineWidth = 0.8 + random() * 1.4
    pen.beginPath()
    pen.moveTo(x + lean * 0.3, y + 4)
    pen.quadraticCurveTo(x + lean * 0.5, y - reach * 0.4, x + lean, y - reach * (0.4 + random() * 0.6))
    pen.stroke()
  }
}

/** The parts of a crane that is 40 pixels large and flies to the right. */
const crane = {
  bodyAndWings: 'M-9 1 Q-14 -15 -30 -21 Q-9 -19 3 -3 Q14 -20 34 -17 Q16 -10 10 2 Q0 6 -9 1',
  wingTips: 'M-30 -21 L-21 -17 M34 -17 L25 -14',
  neck: 'M8 1 Q17 4 24 -2',
  beakAndLegs: 'M24 -2 L31 -3 M-9 1 L-24 6',
}

/** A flying crane. `tilt` turns it, in radians: a negative one raises its head. */
export function drawCrane(pen: Pen, x: number, y: number, size: number, tilt: number) {
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.rotate(tilt)
    pen.scale(size / 40, size / 40)
    pen.lineCap = 'round'
    fillShape(pen, new Path2D(crane.bodyAndWings), '#fdfcf2')
    strokeShape(pen, new Path2D(crane.wingTips), '#1b2a2c', 2)
    strokeShape(pen, new Path2D(crane.neck), '#fdfcf2', 2.2)
    strokeShape(pen, new Path2D(crane.beakAndLegs), '#2a2f30', 1.3)
    const redCrown = circle(24, -3, 1.5)
    fillShape(pen, redCrown, '#c8402c')
  })
}

/** Petals in the wind, all over the picture. */
export function drawPetals({ pen, width, height }: View, count: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    withSavedState(pen, () => {
      pen.translate(random() * width, random() * height)
      pen.rotate(random() * 6)
      const size = 2 + random() * 5
      const color = withOpacity(random() < 0.5 ? '#ffd3cf' : '#ff9f98', 0.5 + random() * 0.5)
      fillShape(pen, ellipse(0, 0, size, size * 0.5), color)
    })
  }
}
