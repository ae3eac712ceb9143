import { createCanvas } from '@napi-rs/canvas'
import { distanceFromPaths } from '../../content/maps/grid'
import type { MapPlan, Point } from '../../content/maps/MapPlan'
import { seededRandom } from '../../seededRandom'
import {
  fillShape,
  mix,
  type Pen,
  paintBlurred,
  picture,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
} from '../paint'
import { circle } from '../shapes'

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

type Paving = 'paved' | 'unpaved' | 'all'

/** Fills the paths and clearings of the plan, each side of which is moved outwards by `grow`. */
function fillPaths(pen: Pen, plan: MapPlan, paving: Paving, grow: number) {
  const isWanted = ({ paved }: { paved?: boolean }) =>
    paving === 'all' || (paving === 'paved') === Boolean(paved)
  for (const clearing of plan.clearings) {
    if (!isWanted(clearing)) continue
    pen.beginPath()
    pen.ellipse(
      clearing.x,
      clearing.y,
      Math.max(1, clearing.halfWidth + grow),
      Math.max(1, clearing.halfHeight + grow * 0.6),
      0,
      0,
      Math.PI * 2,
    )
    pen.fill()
  }
  for (const path of plan.paths) {
    if (!isWanted(path)) continue
    // The camera looks down at a slant, so a path is narrower where it runs from left to right.
    for (let i = 0; i < path.points.length - 1; i++) {
      const [a, b] = [path.points[i]!, path.points[i + 1]!]
      const steps = Math.ceil(Math.hypot(b.x - a.x, b.y - a.y) / 14)
      for (let s = 0; s <= steps; s++) {
        const part = s / steps
        pen.beginPath()
        const half = Math.max(1, path.width / 2 + grow)
        pen.ellipse(a.x + (b.x - a.x) * part, a.y + (b.y - a.y) * part, half, half * 0.67, 0, 0, Math.PI * 2)
        pen.fill()
      }
    }
  }
}

/** A picture in which only the walkable ground is filled. Other layers are cut to shape with it. */
function groundMask(plan: MapPlan, scale: number, { paving = 'all' as Paving, grow = 0, blur = 0 } = {}) {
  const width = Math.round(plan.width * scale)
  const height = Math.round(plan.height * scale)
  return picture(width, height, pen => {
    pen.scale(scale, scale)
    const fill = (own: Pen) => fillPaths(own, plan, paving, grow)
    if (blur > 0) paintBlurred(pen, plan.width, plan.height, blur, fill)
    else fill(pen)
  })
}

type Layer = (pen: Pen, random: () => number) => void

/** Paints a layer that shows only where the mask is filled. */
function paintMasked(
  pen: Pen,
  plan: MapPlan,
  scale: number,
  shape: ReturnType<typeof groundMask>,
  seed: number,
  layer: Layer,
) {
  const canvas = createCanvas(shape.width, shape.height)
  const own = canvas.getContext('2d')
  own.scale(scale, scale)
  layer(own, seededRandom(seed))
  own.resetTransform()
  own.globalCompositeOperation = 'destination-in'
  own.drawImage(shape, 0, 0)
  pen.drawImage(canvas, 0, 0, plan.width, plan.height)
}

function paintBlotches(
  pen: Pen,
  plan: MapPlan,
  random: () => number,
  colors: readonly string[],
  count: number,
  size: number,
  strength: number,
) {
  paintBlurred(pen, plan.width, plan.height, size / 5, own => {
    for (let i = 0; i < count; i++) {
      const [x, y, reach] = [random() * plan.width, random() * plan.height, size * (0.5 + random())]
      const color = colors[i % colors.length]!
      const opacity = strength * (0.4 + random() * 0.6)
      withPen(own, () => {
        own.translate(x, y)
        own.scale(1, 0.6)
        fillShape(
          own,
          circle(0, 0, reach),
          radialGradient(own, 0, 0, reach, withOpacities(color, opacity, opacity * 0.7, 0)),
        )
      })
    }
  })
}

function paintGrass(
  pen: Pen,
  plan: MapPlan,
  random: () => number,
  colors: readonly string[],
  perPixel: number,
) {
  const count = plan.width * plan.height * perPixel
  for (let i = 0; i < count; i++) {
    const [x, y] = [random() * plan.width, random() * plan.height]
    pen.strokeStyle = withOpacity(colors[i % colors.length]!, 0.35 + random() * 0.4)
    pen.lineWidth = 1.2 + random() * 1.4
    pen.beginPath()
    pen.moveTo(x, y)
    pen.lineTo(x + (random() - 0.4) * 5, y - 3 - random() * 7)
    pen.stroke()
  }
}

/** Paving slabs in rows, each in a slightly different colour. */
function paintSlabs(pen: Pen, plan: MapPlan, random: () => number) {
  const [wide, deep] = [52, 31]
  for (let row = 0; row * deep < plan.height; row++) {
    for (let column = -1; column * wide < plan.width; column++) {
      const [x, y] = [column * wide + (row % 2) * wide * 0.5, row * deep]
      const tone = mix('#b5ac93', '#d9d0b4', random())
      pen.fillStyle = tone
      pen.fillRect(x + 1, y + 1, wide - 2, deep - 2)
      pen.fillStyle = withOpacity('#ffffff', 0.22)
      pen.fillRect(x + 1, y + 1, wide - 2, 2)
      pen.fillStyle = withOpacity('#5a5340', 0.2)
      pen.fillRect(x + 1, y + deep - 3, wide - 2, 2)
      if (random() > 0.12) continue
      pen.strokeStyle = withOpacity('#5a5340', 0.5)
      pen.lineWidth = 1.4
      pen.beginPath()
      pen.moveTo(x + random() * wide, y + 2)
      pen.lineTo(x + random() * wide, y + deep * 0.5)
      pen.lineTo(x + random() * wide, y + deep - 3)
      pen.stroke()
    }
  }
}

function outlineOf(points: readonly Point[]) {
  return (pen: Pen) => {
    pen.beginPath()
    points.forEach((point, index) => {
      const next = points[(index + 1) % points.length]!
      const middle = [(point.x + next.x) / 2, (point.y + next.y) / 2] as const
      if (index === 0) {
        const last = points.at(-1)!
        pen.moveTo((last.x + point.x) / 2, (last.y + point.y) / 2)
      }
      pen.quadraticCurveTo(point.x, point.y, ...middle)
    })
    pen.closePath()
  }
}

function paintWater(pen: Pen, plan: MapPlan, random: () => number) {
  for (const points of plan.water) {
    const trace = outlineOf(points)
    const ys = points.map(point => point.y)
    const xs = points.map(point => point.x)
    const [top, bottom, left, right] = [Math.min(...ys), Math.max(...ys), Math.min(...xs), Math.max(...xs)]
    for (const [color, width] of [
      ['#6b7a48', 44],
      ['#c9b98a', 30],
      ['#8f8560', 14],
    ] as const) {
      trace(pen)
      pen.strokeStyle = color
      pen.lineWidth = width
      pen.lineJoin = 'round'
      pen.stroke()
    }
    withPen(pen, () => {
      trace(pen)
      pen.fillStyle = verticalGradient(pen, top, bottom, ['#2f7f86', '#4fa9a4', '#7fcdbc'])
      pen.fill()
      pen.clip()
      withPen(pen, () => {
        trace(pen)
        pen.filter = 'blur(9px)'
        pen.strokeStyle = withOpacity('#14454c', 0.7)
        pen.lineWidth = 30
        pen.stroke()
      })
      for (let i = 0; i < ((right - left) * (bottom - top)) / 2600; i++) {
        const [x, y] = [left + random() * (right - left), top + random() * (bottom - top)]
        pen.strokeStyle = withOpacity('#e8fff6', 0.18 + random() * 0.35)
        pen.lineWidth = 1.5
        pen.beginPath()
        pen.ellipse(x, y, 10 + random() * 30, 2 + random() * 4, 0, 0.3, 2.6)
        pen.stroke()
      }
      for (let i = 0; i < ((right - left) * (bottom - top)) / 9000; i++)
        paintLotus(
          pen,
          left + random() * (right - left),
          top + random() * (bottom - top),
          10 + random() * 10,
          random() < 0.35,
        )
    })
  }
}

function paintLotus(pen: Pen, x: number, y: number, size: number, bloom: boolean) {
  pen.fillStyle = withOpacity('#0e3a3c', 0.35)
  pen.beginPath()
  pen.ellipse(x + 2, y + 3, size, size * 0.55, 0, 0, 7)
  pen.fill()
  pen.fillStyle = radialGradient(pen, x - size * 0.3, y - size * 0.2, size, ['#9fd07a', '#4f9a58'])
  pen.beginPath()
  pen.ellipse(x, y, size, size * 0.55, 0, 0.25, 6.1)
  pen.lineTo(x, y)
  pen.fill()
  if (!bloom) return
  for (let petal = -2; petal <= 2; petal++) {
    pen.fillStyle = petal % 2 ? '#ffb9cc' : '#ffe4ea'
    pen.beginPath()
    pen.ellipse(x + petal * size * 0.18, y - size * 0.45, size * 0.16, size * 0.42, petal * 0.35, 0, 7)
    pen.fill()
  }
}

/** The yin-yang sign in the middle of a large paved square. */
function paintYinYang(pen: Pen, { x, y, halfWidth: half, halfHeight: deep }: MapPlan['clearings'][number]) {
  withPen(pen, () => {
    pen.translate(x, y)
    pen.scale(1, deep / half)
    const r = half * 0.5
    for (const [radius, width, color] of [
      [half * 0.93, 12, '#8d7f5e'],
      [half * 0.88, 4, '#e8dcb8'],
      [r * 1.28, 9, '#8d7f5e'],
      [r * 1.18, 3, '#e8dcb8'],
    ] as const) {
      strokeShape(pen, circle(0, 0, radius), color, width)
    }
    pen.strokeStyle = withOpacity('#8d7f5e', 0.8)
    pen.lineWidth = 6
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * Math.PI * 2 + 0.39
      pen.beginPath()
      pen.moveTo(Math.cos(angle) * r * 1.3, Math.sin(angle) * r * 1.3)
      pen.lineTo(Math.cos(angle) * half * 0.86, Math.sin(angle) * half * 0.86)
      pen.stroke()
    }
    fillShape(pen, circle(0, 0, r), '#efe6cc')
    pen.fillStyle = '#4a6a64'
    pen.beginPath()
    pen.arc(0, 0, r, -Math.PI / 2, Math.PI / 2)
    pen.arc(0, r / 2, r / 2, Math.PI / 2, -Math.PI / 2, true)
    pen.arc(0, -r / 2, r / 2, Math.PI / 2, -Math.PI / 2)
    pen.fill()
    pen.fill(circle(0, r / 2, r * 0.13))
    fillShape(pen, circle(0, -r / 2, r * 0.13), '#efe6cc')
  })
}

export function paintGround(pen: Pen, plan: MapPlan, scale: number) {
  const soil = groundColors[plan.ground]
  const random = seededRandom(Number(plan.fileName) + 3)
  const isCave = plan.ground === 'cave'
  pen.fillStyle = soil.base
  pen.fillRect(0, 0, plan.width, plan.height)
  paintBlotches(pen, plan, random, [soil.dark, soil.light, soil.base], 90, 260, isCave ? 0.5 : 0.42)
  if (isCave) {
    paintAbyss(pen, plan, scale)
    paintCaveWays(pen, plan, scale)
  } else {
    paintGrass(pen, plan, random, [soil.dark, soil.light, mix(soil.dark, soil.base, 0.4)], 0.006)
    paintPaths(pen, plan, scale)
  }
  paintPaving(pen, plan, scale)
  paintWater(pen, plan, random)
  scatterFlowers(pen, plan, random, soil.flowers, isCave ? 0.00004 : 0.0001)
}

/** Bare rock with a dark rim and cracks. */
function paintCaveWays(pen: Pen, plan: MapPlan, scale: number) {
  const soil = groundColors[plan.ground]
  paintMasked(pen, plan, scale, groundMask(plan, scale, { grow: 7 }), 5, own => {
    own.fillStyle = withOpacity(soil.pathDark, 1)
    own.fillRect(0, 0, plan.width, plan.height)
  })
  paintMasked(pen, plan, scale, groundMask(plan, scale), 6, (own, random) => {
    paintTrodden(own, plan, random)
    paintCracks(own, plan, random)
  })
}

/** Paths of trodden earth whose edges fade into the grass. */
function paintPaths(pen: Pen, plan: MapPlan, scale: number) {
  const soil = groundColors[plan.ground]
  const rim = groundMask(plan, scale, { paving: 'unpaved', grow: 22, blur: 40 })
  paintMasked(pen, plan, scale, rim, 5, own => {
    own.fillStyle = withOpacity(soil.pathDark, 0.55)
    own.fillRect(0, 0, plan.width, plan.height)
  })
  const path = groundMask(plan, scale, { paving: 'unpaved', blur: 26 })
  paintMasked(pen, plan, scale, path, 6, (own, random) => {
    paintTrodden(own, plan, random)
    paintGrass(own, plan, random, [soil.pathDark, soil.light, soil.dark], 0.0035)
  })
}

function paintTrodden(pen: Pen, plan: MapPlan, random: () => number) {
  const soil = groundColors[plan.ground]
  pen.fillStyle = soil.path
  pen.fillRect(0, 0, plan.width, plan.height)
  paintBlotches(pen, plan, random, [soil.pathDark, soil.light, soil.path], 160, 130, 0.45)
}

function paintPaving(pen: Pen, plan: MapPlan, scale: number) {
  const kerb = groundMask(plan, scale, { paving: 'paved', grow: 11 })
  paintMasked(pen, plan, scale, kerb, 7, own => {
    own.fillStyle = '#7c7358'
    own.fillRect(0, 0, plan.width, plan.height)
  })
  paintMasked(pen, plan, scale, groundMask(plan, scale, { paving: 'paved' }), 8, (own, random) => {
    own.fillStyle = '#8f866a'
    own.fillRect(0, 0, plan.width, plan.height)
    paintSlabs(own, plan, random)
    paintBlotches(own, plan, random, ['#6f7a58', '#fff4d0', '#8a7f60'], 70, 150, 0.26)
  })
  for (const clearing of plan.clearings)
    if (clearing.paved && clearing.halfWidth > 300) paintYinYang(pen, clearing)
}

/** The paths of a cave lie high up: on both sides rock walls drop into cold mist. */
function paintAbyss(pen: Pen, plan: MapPlan, scale: number) {
  paintBlotches(pen, plan, seededRandom(9), ['#1f5f78', '#4a2f80', '#14404f'], 40, 260, 0.5)
  const shape = groundMask(plan, scale, { grow: 4 })
  for (let drop = 120; drop > 0; drop -= 6) {
    const wall = createCanvas(shape.width, shape.height)
    const own = wall.getContext('2d')
    own.drawImage(shape, 0, 0)
    own.globalCompositeOperation = 'source-in'
    own.fillStyle = mix('#46566a', '#0b1119', drop / 120)
    own.fillRect(0, 0, wall.width, wall.height)
    pen.drawImage(wall, 0, drop, plan.width, plan.height)
  }
}

function paintCracks(pen: Pen, plan: MapPlan, random: () => number) {
  for (let i = 0; i < 420; i++) {
    let [x, y] = [random() * plan.width, random() * plan.height]
    pen.strokeStyle = withOpacity(i % 5 === 0 ? '#6fe8ff' : '#222c3a', i % 5 === 0 ? 0.35 : 0.55)
    pen.lineWidth = 1 + random() * 2
    pen.beginPath()
    pen.moveTo(x, y)
    for (let s = 0; s < 4; s++) {
      x += (random() - 0.5) * 46
      y += (random() - 0.5) * 22
      pen.lineTo(x, y)
    }
    pen.stroke()
  }
}

function scatterFlowers(
  pen: Pen,
  plan: MapPlan,
  random: () => number,
  colors: readonly string[],
  perPixel: number,
) {
  for (let i = 0; i < plan.width * plan.height * perPixel; i++) {
    const [x, y] = [random() * plan.width, random() * plan.height]
    if (plan.ground === 'town' && distanceFromPaths(plan, { x, y }) < 24) continue
    for (let bloom = 0; bloom < 4; bloom++) {
      fillShape(
        pen,
        circle(x + (random() - 0.5) * 26, y + (random() - 0.5) * 15, 1.8 + random() * 1.6),
        colors[i % colors.length]!,
      )
    }
  }
}

/** Lays mist over the land that players cannot reach. */
export function paintMist(pen: Pen, plan: MapPlan, distance: (place: Point) => number) {
  const color = plan.ground === 'cave' ? '#0c1826' : '#e6efdc'
  paintBlurred(pen, plan.width, plan.height, 60, own => {
    // One cell is one pixel of the small picture that `paintBlurred` enlarges, so the mist has no seams.
    const step = 30
    for (let y = -step; y < plan.height + step; y += step) {
      for (let x = -step; x < plan.width + step; x += step) {
        const away = distance({ x, y: y - 40 }) - 170
        if (away < 0) continue
        own.fillStyle = withOpacity(color, Math.min(plan.ground === 'cave' ? 0.8 : 0.62, away / 520))
        own.fillRect(x, y, step, step)
      }
    }
  })
}
