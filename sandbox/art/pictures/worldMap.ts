import { type Canvas, Path2D } from '@napi-rs/canvas'
import type { SceneryKind } from '../../content/maps/MapPlan'
import { seededRandom } from '../../seededRandom'
import { stampOf } from '../maps/sprites'
import {
  fillShape,
  horizontalGradient,
  linearGradient,
  metalGradient,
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
  write,
} from '../paint'
import { palette } from '../palette'
import { circle, insetRect, roundRect } from '../shapes'
import { drawCrane } from './landscape'

/** The size of the panel, so that a place has the same distance from the top in both. */
const [WIDTH, HEIGHT] = [960, 640]
const SKY = ['#0d3a40', '#1d6468', '#4f9a8e', '#8cc4ae', '#c8e2c6']

type Thing = readonly [kind: SceneryKind, form: number, x: number, y: number, size?: number]

/** An island in the clouds: the middle of its ground, and what stands on it, from back to front. */
interface Island {
  x: number
  y: number
  half: number
  ground: readonly [light: string, dark: string]
  things: readonly Thing[]
  /** The colours of a pool in the middle of the island. */
  pool?: readonly [middle: string, edge: string]
  /** A layer on all things there, such as snow: its colour, its opacity, and how far down it reaches, from 0 to 1. */
  cover?: readonly [color: string, opacity: number, reach: number]
}

const grassColors = ['#a8cf86', '#4d8a5c'] as const
const islands: readonly Island[] = [
  {
    x: 413,
    y: 162,
    half: 74,
    ground: ['#fdf3cf', '#d6b878'],
    things: [
      ['pagoda', 0, 0, -8, 0.42],
      ['pavilion', 0, -44, 2, 0.28],
      ['pavilion', 0, 44, 2, 0.28],
    ],
  },
  {
    x: 216,
    y: 218,
    half: 72,
    ground: ['#e6e2cc', '#9a9a86'],
    things: [
      ['gateTower', 0, 0, -6, 0.36],
      ['pine', 1, -54, 4, 0.3],
      ['pine', 0, 54, 6, 0.3],
    ],
  },
  {
    x: 700,
    y: 250,
    half: 78,
    ground: grassColors,
    things: [
      ['crag', 1, -40, -14, 0.36],
      ['bamboo', 0, 8, -14, 0.42],
      ['bamboo', 1, 34, -8, 0.42],
      ['bamboo', 2, -10, -2, 0.42],
      ['bamboo', 0, 50, 4, 0.38],
      ['rock', 1, -52, 8, 0.24],
    ],
  },
  {
    x: 468,
    y: 334,
    half: 104,
    ground: grassColors,
    things: [
      ['pagoda', 0, 0, -24, 0.4],
      ['house', 0, -52, -16, 0.34],
      ['house', 2, 54, -16, 0.34],
      ['hall', 0, 0, -4, 0.22],
      ['blossom', 1, -82, -2, 0.34],
      ['tree', 1, 82, -2, 0.32],
      ['house', 1, -44, 14, 0.3],
      ['shop', 1, 44, 16, 0.32],
      ['lantern', 0, -14, 22, 0.4],
      ['lantern', 0, 14, 22, 0.4],
    ],
  },
  {
    x: 200,
    y: 396,
    half: 76,
    ground: ['#7a4a3e', '#38201f'],
    pool: ['#fff0a0', '#e8501c'],
    cover: ['#5a1c14', 0.62, 1],
    things: [
      ['crag', 2, -34, -14, 0.42],
      ['crag', 0, 34, -14, 0.5],
      ['stalagmite', 1, -62, 4, 0.3],
      ['stalagmite', 0, 62, 4, 0.3],
    ],
  },
  {
    x: 742,
    y: 406,
    half: 80,
    ground: grassColors,
    pool: ['#e8fbff', '#3c9cc0'],
    things: [
      ['willow', 0, -52, -10, 0.38],
      ['willow', 1, 56, -6, 0.36],
      ['pavilion', 0, 4, -16, 0.28],
      ['bush', 1, -58, 10, 0.36],
    ],
  },
  {
    x: 493,
    y: 530,
    half: 74,
    ground: ['#ffffff', '#a9c6d8'],
    cover: ['#ffffff', 1, 0.75],
    things: [
      ['crag', 2, -14, -14, 0.46],
      ['crag', 1, 28, -8, 0.4],
      ['pine', 0, -52, 4, 0.26],
      ['pine', 2, 56, 6, 0.26],
    ],
  },
  {
    x: 240,
    y: 562,
    half: 76,
    ground: ['#9fe0dc', '#2c7f96'],
    things: [
      ['crystals', 0, -50, -6, 0.46],
      ['hall', 0, 0, -6, 0.24],
      ['crystals', 2, 52, -4, 0.46],
      ['crystals', 0, 24, 14, 0.2],
      ['crystals', 1, -26, 14, 0.2],
    ],
  },
  {
    x: 679,
    y: 560,
    half: 78,
    ground: ['#f2d79a', '#b98748'],
    things: [
      ['rock', 2, -46, -12, 0.4],
      ['stall', 2, 4, -10, 0.46],
      ['banner', 0, 40, -8, 0.42],
      ['stall', 0, 32, 10, 0.4],
      ['rock', 0, 60, 4, 0.26],
    ],
  },
]

/** The paths between the islands, as pairs of indexes. */
const paths = [
  [3, 0],
  [3, 1],
  [3, 2],
  [3, 4],
  [3, 5],
  [3, 6],
  [4, 7],
  [5, 8],
] as const

function drawClouds(pen: Pen, count: number, from: number, to: number, strength: number, seed: number) {
  const random = seededRandom(seed)
  paintBlurred(pen, WIDTH, HEIGHT, 9, own => {
    for (let i = 0; i < count; i++) {
      const y = from + random() * (to - from)
      own.fillStyle = withOpacity(mix('#d9efdc', '#ffffff', random()), strength * (0.3 + random() * 0.7))
      own.beginPath()
      own.ellipse(random() * WIDTH, y, 60 + random() * 150, 7 + random() * 15, 0, 0, 7)
      own.fill()
    }
  })
}

/** The rock below an island, which hangs in the mist. */
function drawIslandRock(pen: Pen, { x, y, half, ground }: Island, random: () => number) {
  const root = new Path2D()
  root.moveTo(x - half, y)
  const teeth = 9
  for (let i = 1; i < teeth; i++) {
    const part = i / teeth
    const depth = Math.sin(part * Math.PI) ** 0.8 * half * 0.78
    root.lineTo(x - half + part * half * 2, y + depth * (i % 2 ? 0.72 : 1.08) + random() * 5)
  }
  root.lineTo(x + half, y)
  root.closePath()
  const stone = mix('#55695f', ground[1], 0.35)
  fillShape(
    pen,
    root,
    horizontalGradient(pen, x - half, x + half, [
      mix(stone, '#ffffff', 0.3),
      stone,
      mix(stone, '#0b2024', 0.5),
    ]),
  )
  withPen(pen, () => {
    pen.clip(root)
    pen.lineCap = 'round'
    for (let i = 0; i < half * 0.8; i++) {
      const sx = x + (random() * 2 - 1) * half
      pen.strokeStyle = withOpacity(random() < 0.4 ? '#e9f2dc' : '#0b2024', 0.12 + random() * 0.22)
      pen.lineWidth = 0.8 + random() * 1.8
      pen.beginPath()
      pen.moveTo(sx, y + random() * half * 0.4)
      pen.lineTo(sx + (x - sx) * 0.12, y + half * (0.3 + random() * 0.6))
      pen.stroke()
    }
    pen.fillStyle = verticalGradient(pen, y + half * 0.2, y + half * 0.85, withOpacities('#cfe8d2', 0, 0.75))
    pen.fillRect(x - half, y, half * 2, half)
  })
}

function withCover(thing: Canvas, [color, opacity, reach]: NonNullable<Island['cover']>) {
  const { width, height } = thing
  return picture(width, height, pen => {
    pen.drawImage(thing, 0, 0)
    pen.globalCompositeOperation = 'source-atop'
    pen.fillStyle = verticalGradient(pen, 0, height * reach, [
      [0, withOpacity(color, opacity)],
      [0.5, withOpacity(color, opacity * 0.7)],
      [1, withOpacity(color, opacity * 0.12)],
    ])
    pen.fillRect(0, 0, width, height)
  })
}

function drawIsland(pen: Pen, island: Island, seed: number) {
  const { x, y, half, ground, pool, cover, things } = island
  const random = seededRandom(seed)
  drawIslandRock(pen, island, random)
  const top = new Path2D()
  top.ellipse(x, y, half, half * 0.34, 0, 0, 7)
  fillShape(pen, top, linearGradient(pen, x - half, y - half * 0.3, x + half, y + half * 0.3, [...ground]))
  withPen(pen, () => {
    pen.clip(top)
    for (let i = 0; i < 60; i++) {
      pen.fillStyle = withOpacity(random() < 0.5 ? ground[0] : ground[1], 0.35)
      pen.beginPath()
      pen.ellipse(
        x + (random() * 2 - 1) * half,
        y + (random() * 2 - 1) * half * 0.34,
        5 + random() * 9,
        2,
        0,
        0,
        7,
      )
      pen.fill()
    }
  })
  strokeShape(pen, top, withOpacity('#ffffff', 0.4), 1.2)
  if (pool) {
    const water = new Path2D()
    water.ellipse(x, y + half * 0.04, half * 0.5, half * 0.17, 0, 0, 7)
    fillShape(pen, water, radialGradient(pen, x - half * 0.1, y, half * 0.5, [...pool]))
    pen.strokeStyle = withOpacity(palette.ink, 0.35)
    pen.stroke(water)
  }
  for (const [kind, form, dx, dy, size = 0.4] of things) {
    const stamp = stampOf(kind, form, size)
    const look = cover ? withCover(stamp.picture, cover) : stamp.picture
    pen.fillStyle = withOpacity('#0b2024', 0.28)
    pen.beginPath()
    pen.ellipse(x + dx + size * 16, y + dy + 1, size * 44, size * 12, 0, 0, 7)
    pen.fill()
    pen.drawImage(look, Math.round(x + dx - stamp.x), Math.round(y + dy - stamp.y))
  }
}

function drawPath(pen: Pen, from: Island, to: Island) {
  withPen(pen, () => {
    pen.setLineDash([2, 9])
    pen.lineCap = 'round'
    pen.beginPath()
    pen.moveTo(from.x, from.y)
    pen.quadraticCurveTo((from.x + to.x) / 2 + (to.y - from.y) * 0.12, (from.y + to.y) / 2 + 12, to.x, to.y)
    for (const [color, width] of [
      [withOpacity(palette.inkDeep, 0.5), 6],
      [palette.goldLight, 3.4],
    ] as const) {
      pen.strokeStyle = color
      pen.lineWidth = width
      pen.stroke()
    }
  })
}

/** The map of the world: its places are islands above the clouds. */
export function worldMap() {
  return picture(WIDTH, HEIGHT, pen => {
    const frame = insetRect(pen, 4, 20)
    withPen(pen, () => {
      pen.clip(frame)
      pen.fillStyle = verticalGradient(pen, 0, HEIGHT, SKY)
      pen.fillRect(0, 0, WIDTH, HEIGHT)
      pen.fillStyle = radialGradient(pen, 90, 40, 420, withOpacities('#fff3c8', 0.55, 0.12, 0))
      pen.fillRect(0, 0, WIDTH, HEIGHT)
      drawClouds(pen, 70, 60, HEIGHT, 0.3, 5)
      for (const [from, to] of paths) drawPath(pen, islands[from]!, islands[to]!)
      islands.forEach((island, i) => {
        drawIsland(pen, island, i + 40)
        drawClouds(pen, 5, island.y + island.half * 0.55, island.y + island.half * 0.8, 0.35, i + 70)
      })
      drawCrane(pen, 560, 92, 30, -0.1)
      drawCrane(pen, 606, 110, 22, -0.14)
      drawTitle(pen)
    })
    strokeShape(pen, frame, palette.inkDeep, 8)
    strokeShape(pen, frame, metalGradient(pen), 4)
  })
}

/** Written from top to bottom, as on old maps, with a seal below. */
function drawTitle(pen: Pen) {
  const [x, y] = [888, 150]
  ;[...'九州仙域'].forEach((sign, i) => {
    write(pen, sign, 54, { x, y: y + i * 58, rim: 3 })
  })
  fillShape(pen, roundRect(x - 17, y + 206, 34, 34, 5), palette.cinnabar)
  pen.fill(circle(x, y + 223, 4))
  write(pen, '图', 26, { x, y: y + 223, hue: 'parchment', rim: 0, shadow: 0 })
}
