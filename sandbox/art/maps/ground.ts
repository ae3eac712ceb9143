import { type Canvas, createCanvas, Path2D } from '@napi-rs/canvas'
import { distanceFromPaths, isInside } from '../../content/maps/grid'
import type { MapPlan, Path, Point } from '../../content/maps/MapPlan'
import { type Random, seededRandom } from '../../seededRandom'
import {
  fillPicture,
  fillShape,
  mixColors,
  type Pen,
  paintBlurred,
  paintPicture,
  radialGradient,
  strokeShape,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { circle, ellipse, line, pointOnCircle, yinYangHalf } from '../shapes'
import { paintWater } from './water'

/** The colours of the ground, by the kind of map. */
const groundColors = {
  town: {
    base: '#8aa55e',
    dark: '#6a8a4c',
    light: '#b2c67a',
    path: '#cdbb8c',
    pathDark: '#a8946a',
    flowers: ['#ffd0d8', '#fff4c0', '#d8c6ff'],
  },
  valley: {
    base: '#7d9f55',
    dark: '#557d42',
    light: '#aac66c',
    path: '#b9c07a',
    pathDark: '#8ca05c',
    flowers: ['#fff4c0', '#ffd0d8', '#ffffff'],
  },
  cave: {
    base: '#10161f',
    dark: '#05080d',
    light: '#1d2a3a',
    path: '#5a6a7c',
    pathDark: '#3d4a5c',
    flowers: ['#7dffc8', '#6fe8ff', '#b78cff'],
  },
} as const

/**
 * A map while its ground is painted. The pen works in map pixels, each of which is `scale` pixels wide in the picture.
 */
interface Ground {
  pen: Pen
  plan: MapPlan
  scale: number
}

/** Which of the paths and clearings a layer of the ground covers. */
type Paving = 'paved' | 'unpaved' | 'all'

interface Mask {
  paving?: Paving
  /** By how much each side is moved outwards. */
  grow?: number
  blur?: number
}

/** A picture in which only the paths and clearings are filled. Other layers are cut to shape with it. */
function pathMask({ plan, scale }: Ground, { paving = 'all', grow = 0, blur = 0 }: Mask = {}) {
  const isWanted = ({ paved = false }: { paved?: boolean }) =>
    paving === 'all' || (paving === 'paved') === paved
  const paint = (pen: Pen) => {
    for (const { x, y, halfWidth, halfHeight } of plan.clearings.filter(isWanted)) {
      const radiusX = Math.max(1, halfWidth + grow)
      const radiusY = Math.max(1, halfHeight + grow * 0.6)
      pen.fill(ellipse(x, y, radiusX, radiusY))
    }
    for (const path of plan.paths.filter(isWanted)) fillPath(pen, path, grow)
  }
  return paintPicture(Math.round(plan.width * scale), Math.round(plan.height * scale), pen => {
    pen.scale(scale, scale)
    if (blur > 0) paintBlurred(pen, plan.width, plan.height, blur, paint)
    else paint(pen)
  })
}

/** The camera looks down at a slant, so a path is narrower where it runs from left to right. */
const PATH_FLATNESS = 0.67

/** Fills a path with ellipses that overlap. */
function fillPath(pen: Pen, { points, width }: Path, grow: number) {
  const half = Math.max(1, width / 2 + grow)
  points.slice(1).forEach((to, index) => {
    const from = points[index]!
    const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 14)
    for (let step = 0; step <= steps; step++) {
      const fraction = step / steps
      const x = from.x + (to.x - from.x) * fraction
      const y = from.y + (to.y - from.y) * fraction
      pen.fill(ellipse(x, y, half, half * PATH_FLATNESS))
    }
  })
}

/** Paints a layer that shows only where the mask is filled. */
function paintMasked(
  { pen, plan, scale }: Ground,
  mask: Canvas,
  seed: number,
  paintLayer: (layer: Ground, random: Random) => void,
) {
  const canvas = createCanvas(mask.width, mask.height)
  const layerPen = canvas.getContext('2d')
  layerPen.scale(scale, scale)
  paintLayer({ pen: layerPen, plan, scale }, seededRandom(seed))
  layerPen.resetTransform()
  layerPen.globalCompositeOperation = 'destination-in'
  layerPen.drawImage(mask, 0, 0)
  pen.drawImage(canvas, 0, 0, plan.width, plan.height)
}

function fillGround({ pen, plan }: Ground, color: string) {
  pen.fillStyle = color
  pen.fillRect(0, 0, plan.width, plan.height)
}

interface Blotches {
  colors: readonly string[]
  count: number
  size: number
  strength: number
}

/** Soft patches of colour, flattened like everything on the ground. */
function paintBlotches({ pen, plan }: Ground, random: Random, { colors, count, size, strength }: Blotches) {
  paintBlurred(pen, plan.width, plan.height, size / 5, blurredPen => {
    for (let i = 0; i < count; i++) {
      const x = random() * plan.width
      const y = random() * plan.height
      const radius = size * (0.5 + random())
      const opacity = strength * (0.4 + random() * 0.6)
      withSavedState(blurredPen, () => {
        blurredPen.translate(x, y)
        blurredPen.scale(1, 0.6)
        const fading = withOpacities(colors[i % colors.length]!, opacity, opacity * 0.7, 0)
        fillShape(blurredPen, circle(0, 0, radius), radialGradient(blurredPen, 0, 0, radius, fading))
      })
    }
  })
}

/** Short strokes that lean in the wind. `density` is their number per pixel. */
function paintGrass({ pen, plan }: Ground, random: Random, colors: readonly string[], density: number) {
  const count = plan.width * plan.height * density
  for (let i = 0; i < count; i++) {
    const x = random() * plan.width
    const y = random() * plan.height
    const color = withOpacity(colors[i % colors.length]!, 0.35 + random() * 0.4)
    const lineWidth = 1.2 + random() * 1.4
    const blade = line([x, y], [x + (random() - 0.4) * 5, y - 3 - random() * 7])
    strokeShape(pen, blade, color, lineWidth)
  }
}

const SLAB = { width: 52, height: 31 }

/** Paving slabs in rows, each in a slightly different colour. Some are cracked. */
function paintSlabs({ pen, plan }: Ground, random: Random) {
  for (let row = 0; row * SLAB.height < plan.height; row++) {
    // Every other row is shifted by half a slab.
    const shift = (row % 2) * SLAB.width * 0.5
    for (let column = -1; column * SLAB.width < plan.width; column++) {
      const x = column * SLAB.width + shift
      const y = row * SLAB.height
      paintSlab(pen, x, y, mixColors('#b5ac93', '#d9d0b4', random()))
      if (random() <= 0.12) paintSlabCrack(pen, x, y, random)
    }
  }
}

/** A slab with a light upper edge and a dark lower one. */
function paintSlab(pen: Pen, x: number, y: number, color: string) {
  const width = SLAB.width - 2
  pen.fillStyle = color
  pen.fillRect(x + 1, y + 1, width, SLAB.height - 2)
  pen.fillStyle = withOpacity('#ffffff', 0.22)
  pen.fillRect(x + 1, y + 1, width, 2)
  pen.fillStyle = withOpacity('#5a5340', 0.2)
  pen.fillRect(x + 1, y + SLAB.height - 3, width, 2)
}

function paintSlabCrack(pen: Pen, x: number, y: number, random: Random) {
  const crack = line(
    [x + random() * SLAB.width, y + 2],
    [x + random() * SLAB.width, y + SLAB.height * 0.5],
    [x + random() * SLAB.width, y + SLAB.height - 3],
  )
  strokeShape(pen, crack, withOpacity('#5a5340', 0.5), 1.4)
}

const PAVING_DARK = '#8d7f5e'
const PAVING_LIGHT = '#e8dcb8'

/** The yin-yang sign in the middle of a large paved square, with rings and eight rays around it. */
function paintYinYang(pen: Pen, { x, y, halfWidth, halfHeight }: MapPlan['clearings'][number]) {
  const radius = halfWidth * 0.5
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.scale(1, halfHeight / halfWidth)
    paintRingsAndRays(pen, radius, halfWidth)
    const light = '#efe6cc'
    const dark = '#4a6a64'
    fillShape(pen, circle(0, 0, radius), light)
    fillShape(pen, yinYangHalf(radius), dark)
    fillShape(pen, circle(0, radius / 2, radius * 0.13), dark)
    fillShape(pen, circle(0, -radius / 2, radius * 0.13), light)
  })
}

function paintRingsAndRays(pen: Pen, yinYangRadius: number, squareRadius: number) {
  const paintRing = (radius: number, color: string, lineWidth: number) =>
    strokeShape(pen, circle(0, 0, radius), color, lineWidth)
  paintRing(squareRadius * 0.93, PAVING_DARK, 12)
  paintRing(squareRadius * 0.88, PAVING_LIGHT, 4)
  paintRing(yinYangRadius * 1.28, PAVING_DARK, 9)
  paintRing(yinYangRadius * 1.18, PAVING_LIGHT, 3)
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * Math.PI * 2 + 0.39
    const ray = line(pointOnCircle(angle, yinYangRadius * 1.3), pointOnCircle(angle, squareRadius * 0.86))
    strokeShape(pen, ray, withOpacity(PAVING_DARK, 0.8), 6)
  }
}

/** Paints everything flat: soil, paths, paving, water and flowers. */
export function paintGround(pen: Pen, plan: MapPlan, scale: number) {
  const ground = { pen, plan, scale }
  const soil = groundColors[plan.ground]
  const random = seededRandom(Number(plan.fileName) + 3)
  const isCave = plan.ground === 'cave'
  fillGround(ground, soil.base)
  const blotchColors = [soil.dark, soil.light, soil.base]
  const strength = isCave ? 0.5 : 0.42
  paintBlotches(ground, random, { colors: blotchColors, count: 90, size: 260, strength })
  if (isCave) {
    paintAbyss(ground)
    paintCavePaths(ground)
  } else {
    const grassColors = [soil.dark, soil.light, mixColors(soil.dark, soil.base, 0.4)]
    paintGrass(ground, random, grassColors, 0.006)
    paintEarthPaths(ground)
  }
  paintPaving(ground)
  paintWater(pen, plan.water, random)
  scatterFlowers(ground, random, soil.flowers, isCave ? 0.00004 : 0.0001)
}

/** Bare rock with a dark rim and cracks. */
function paintCavePaths(ground: Ground) {
  const soil = groundColors[ground.plan.ground]
  const rim = pathMask(ground, { grow: 7 })
  paintMasked(ground, rim, 5, layer => fillGround(layer, soil.pathDark))
  paintMasked(ground, pathMask(ground), 6, (layer, random) => {
    paintTrodden(layer, random)
    paintCracks(layer, random)
  })
}

/** Paths of trodden earth whose edges fade into the grass. */
function paintEarthPaths(ground: Ground) {
  const soil = groundColors[ground.plan.ground]
  const rim = pathMask(ground, { paving: 'unpaved', grow: 22, blur: 40 })
  paintMasked(ground, rim, 5, layer => fillGround(layer, withOpacity(soil.pathDark, 0.55)))
  const paths = pathMask(ground, { paving: 'unpaved', blur: 26 })
  paintMasked(ground, paths, 6, (layer, random) => {
    paintTrodden(layer, random)
    paintGrass(layer, random, [soil.pathDark, soil.light, soil.dark], 0.0035)
  })
  if (ground.plan.ground === 'valley') paintTrail(ground)
}

const TRAIL_WIDTH = 96
const TRAIL_BEND_RADIUS = 160

/** Bare earth in the middle of the wide paths. It shows players where they lead. */
function paintTrail(ground: Ground) {
  const { plan, scale } = ground
  const trail = paintPicture(Math.round(plan.width * scale), Math.round(plan.height * scale), pen => {
    pen.scale(scale, scale)
    paintBlurred(pen, plan.width, plan.height, 22, blurredPen => {
      blurredPen.scale(1, PATH_FLATNESS)
      blurredPen.lineCap = 'round'
      for (const { points } of plan.paths) strokeShape(blurredPen, trailAlong(points), '#000', TRAIL_WIDTH)
    })
  })
  paintMasked(ground, trail, 10, (layer, random) => {
    fillGround(layer, '#d3bd88')
    const colors = ['#b99f6c', '#e6d6a6', '#c2b57a']
    paintBlotches(layer, random, { colors, count: 400, size: 70, strength: 0.5 })
    paintGrass(layer, random, ['#a08a58', '#efe2b8', '#8ca05c'], 0.002)
  })
}

/** A line with rounded bends. Like the ground itself, it has to be flattened when it is drawn. */
function trailAlong(points: readonly Point[]) {
  const trail = new Path2D()
  const corners = points.map(({ x, y }) => [x, y / PATH_FLATNESS] as const)
  trail.moveTo(...corners[0]!)
  for (const [index, corner] of corners.slice(1, -1).entries())
    trail.arcTo(...corner, ...corners[index + 2]!, TRAIL_BEND_RADIUS)
  trail.lineTo(...corners.at(-1)!)
  return trail
}

/** The surface of paths on which people have walked for a long time. */
function paintTrodden(ground: Ground, random: Random) {
  const soil = groundColors[ground.plan.ground]
  fillGround(ground, soil.path)
  const colors = [soil.pathDark, soil.light, soil.path]
  paintBlotches(ground, random, { colors, count: 160, size: 130, strength: 0.45 })
}

/** Squares smaller than this have no yin-yang sign. */
const MIN_YIN_YANG_HALF_WIDTH = 300

function paintPaving(ground: Ground) {
  const kerb = pathMask(ground, { paving: 'paved', grow: 11 })
  paintMasked(ground, kerb, 7, layer => fillGround(layer, '#7c7358'))
  paintMasked(ground, pathMask(ground, { paving: 'paved' }), 8, (layer, random) => {
    fillGround(layer, '#8f866a')
    paintSlabs(layer, random)
    const colors = ['#6f7a58', '#fff4d0', '#8a7f60']
    paintBlotches(layer, random, { colors, count: 70, size: 150, strength: 0.26 })
  })
  for (const clearing of ground.plan.clearings)
    if (clearing.paved && clearing.halfWidth > MIN_YIN_YANG_HALF_WIDTH) paintYinYang(ground.pen, clearing)
}

/** The paths of a cave lie high up: on both sides rock walls drop into cold mist. */
function paintAbyss(ground: Ground) {
  const colors = ['#1f5f78', '#4a2f80', '#14404f']
  paintBlotches(ground, seededRandom(9), { colors, count: 40, size: 260, strength: 0.5 })
  paintRockWall(ground)
}

const ROCK_WALL_HEIGHT = 120

/** The wall consists of copies of the paths, one below the other. The lowest and darkest copy is painted first. */
function paintRockWall(ground: Ground) {
  const { pen, plan } = ground
  const paths = pathMask(ground, { grow: 4 })
  for (let depth = ROCK_WALL_HEIGHT; depth > 0; depth -= 6) {
    const rockColor = mixColors('#46566a', '#0b1119', depth / ROCK_WALL_HEIGHT)
    pen.drawImage(coloredMask(paths, rockColor), 0, depth, plan.width, plan.height)
  }
}

/** A copy of a mask that is filled with one colour. */
const coloredMask = (mask: Canvas, color: string) =>
  paintPicture(mask.width, mask.height, pen => {
    pen.drawImage(mask, 0, 0)
    pen.globalCompositeOperation = 'source-in'
    fillPicture(pen, color)
  })

/** Cracks in bare rock. Some of them glow. */
function paintCracks({ pen, plan }: Ground, random: Random) {
  for (let i = 0; i < 420; i++) {
    const glows = i % 5 === 0
    let x = random() * plan.width
    let y = random() * plan.height
    pen.strokeStyle = glows ? withOpacity('#6fe8ff', 0.35) : withOpacity('#222c3a', 0.55)
    pen.lineWidth = 1 + random() * 2
    pen.beginPath()
    pen.moveTo(x, y)
    for (let step = 0; step < 4; step++) {
      x += (random() - 0.5) * 46
      y += (random() - 0.5) * 22
      pen.lineTo(x, y)
    }
    pen.stroke()
  }
}

/** In towns flowers keep this distance from the paths. */
const MIN_FLOWER_DISTANCE = 24

/** Groups of four flowers. `density` is the number of groups per pixel. */
function scatterFlowers({ pen, plan }: Ground, random: Random, colors: readonly string[], density: number) {
  for (let i = 0; i < plan.width * plan.height * density; i++) {
    const x = random() * plan.width
    const y = random() * plan.height
    if (plan.ground === 'town' && distanceFromPaths(plan, { x, y }) < MIN_FLOWER_DISTANCE) continue
    if (plan.water.some(outline => isInside(outline, { x, y }))) continue
    for (let flower = 0; flower < 4; flower++) {
      const flowerX = x + (random() - 0.5) * 26
      const flowerY = y + (random() - 0.5) * 15
      fillShape(pen, circle(flowerX, flowerY, 1.8 + random() * 1.6), colors[i % colors.length]!)
    }
  }
}

/** Mist begins at this distance from the paths. */
const MIST_DISTANCE = 170

/** Lays mist over the land that players cannot reach. It becomes thicker with the distance from the paths. */
export function paintMist(pen: Pen, plan: MapPlan, distanceAt: (place: Point) => number) {
  const isCave = plan.ground === 'cave'
  const color = isCave ? '#0c1826' : '#e6efdc'
  const maxOpacity = isCave ? 0.8 : 0.62
  paintBlurred(pen, plan.width, plan.height, 60, blurredPen => {
    // One cell is one pixel of the small picture that `paintBlurred` enlarges, so the mist has no seams.
    const cell = 30
    for (let y = -cell; y < plan.height + cell; y += cell) {
      for (let x = -cell; x < plan.width + cell; x += cell) {
        const distance = distanceAt({ x, y: y - 40 }) - MIST_DISTANCE
        if (distance < 0) continue
        blurredPen.fillStyle = withOpacity(color, Math.min(maxOpacity, distance / 520))
        blurredPen.fillRect(x, y, cell, cell)
      }
    }
  })
}
