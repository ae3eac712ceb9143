import { type Canvas, Path2D } from '@napi-rs/canvas'
import type { SceneryKind } from '../../content/maps/MapPlan'
import { type Random, seededRandom } from '../../seededRandom'
import { stampOf } from '../maps/sprites'
import {
  drawGlow,
  drawMetalEdge,
  fillPicture,
  fillShape,
  horizontalGradient,
  linearGradient,
  mixColors,
  type Pen,
  paintBlurred,
  paintPicture,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { palette } from '../palette'
import { circle, ellipse, insetRect, line, type Point, polygon, roundRect } from '../shapes'
import { drawCrane } from './landscape'

/** The picture is as large as the panel, so that a place has the same coordinates in both. */
const [WIDTH, HEIGHT] = [960, 640]
const SKY = ['#0d3a40', '#1d6468', '#4f9a8e', '#8cc4ae', '#c8e2c6']

/** Something that stands on an island. (x, y) is relative to the middle of the island's ground. */
type Thing = readonly [kind: SceneryKind, variant: number, x: number, y: number, scale: number]

/** An island in the clouds: the middle of its ground, and what stands on it, from back to front. */
interface Island {
  x: number
  y: number
  halfWidth: number
  ground: readonly [light: string, dark: string]
  things: readonly Thing[]
  /** The colours of a pool in the middle of the island. */
  pool?: readonly [middle: string, edge: string]
  /** A layer on all things on the island, such as snow. */
  cover?: Cover
}

interface Cover {
  color: string
  opacity: number
  /** How far down the layer reaches on each thing, from 0 to 1. */
  reach: number
}

const grassColors = ['#a8cf86', '#4d8a5c'] as const
const islands: readonly Island[] = [
  {
    x: 413,
    y: 162,
    halfWidth: 74,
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
    halfWidth: 72,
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
    halfWidth: 78,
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
    halfWidth: 104,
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
    halfWidth: 76,
    ground: ['#7a4a3e', '#38201f'],
    pool: ['#fff0a0', '#e8501c'],
    cover: { color: '#5a1c14', opacity: 0.62, reach: 1 },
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
    halfWidth: 80,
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
    halfWidth: 74,
    ground: ['#ffffff', '#a9c6d8'],
    cover: { color: '#ffffff', opacity: 1, reach: 0.75 },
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
    halfWidth: 76,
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
    halfWidth: 78,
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
const pathsBetweenIslands = [
  [3, 0],
  [3, 1],
  [3, 2],
  [3, 4],
  [3, 5],
  [3, 6],
  [4, 7],
  [5, 8],
] as const

interface CloudBank {
  top: number
  bottom: number
  count: number
  strength: number
  seed: number
}

function drawClouds(pen: Pen, { top, bottom, count, strength, seed }: CloudBank) {
  const random = seededRandom(seed)
  paintBlurred(pen, WIDTH, HEIGHT, 9, blurredPen => {
    for (let i = 0; i < count; i++) {
      const y = top + random() * (bottom - top)
      const white = mixColors('#d9efdc', '#ffffff', random())
      const color = withOpacity(white, strength * (0.3 + random() * 0.7))
      const cloud = ellipse(random() * WIDTH, y, 60 + random() * 150, 7 + random() * 15)
      fillShape(blurredPen, cloud, color)
    }
  })
}

/** The rock below an island, which hangs in the mist. */
function drawIslandRock(pen: Pen, island: Island, random: Random) {
  const { x, halfWidth, ground } = island
  const outline = rockOutline(island, random)
  const stone = mixColors('#55695f', ground[1], 0.35)
  const stoneColors = [mixColors(stone, '#ffffff', 0.3), stone, mixColors(stone, '#0b2024', 0.5)]
  fillShape(pen, outline, horizontalGradient(pen, x - halfWidth, x + halfWidth, stoneColors))
  withSavedState(pen, () => {
    pen.clip(outline)
    drawRockStrokes(pen, island, random)
    drawMistBelow(pen, island)
  })
}

/** The outline of the rock: a flat top, and teeth that are longest in the middle. */
function rockOutline({ x, y, halfWidth }: Island, random: Random) {
  const count = 9
  const teeth = Array.from({ length: count - 1 }, (_, index): Point => {
    const fraction = (index + 1) / count
    const depth = Math.sin(fraction * Math.PI) ** 0.8 * halfWidth * 0.78
    const isShort = index % 2 === 0
    return [x - halfWidth + fraction * halfWidth * 2, y + depth * (isShort ? 0.72 : 1.08) + random() * 5]
  })
  return polygon([[x - halfWidth, y], ...teeth, [x + halfWidth, y]])
}

function drawRockStrokes(pen: Pen, { x, y, halfWidth }: Island, random: Random) {
  pen.lineCap = 'round'
  for (let i = 0; i < halfWidth * 0.8; i++) {
    const topX = x + (random() * 2 - 1) * halfWidth
    const color = withOpacity(random() < 0.4 ? '#e9f2dc' : '#0b2024', 0.12 + random() * 0.22)
    const lineWidth = 0.8 + random() * 1.8
    const top: Point = [topX, y + random() * halfWidth * 0.4]
    const bottom: Point = [topX + (x - topX) * 0.12, y + halfWidth * (0.3 + random() * 0.6)]
    strokeShape(pen, line(top, bottom), color, lineWidth)
  }
}

function drawMistBelow(pen: Pen, { x, y, halfWidth }: Island) {
  pen.fillStyle = verticalGradient(
    pen,
    y + halfWidth * 0.2,
    y + halfWidth * 0.85,
    withOpacities('#cfe8d2', 0, 0.75),
  )
  pen.fillRect(x - halfWidth, y, halfWidth * 2, halfWidth)
}

function tintFromTop(thing: Canvas, { color, opacity, reach }: Cover) {
  const { width, height } = thing
  return paintPicture(width, height, pen => {
    pen.drawImage(thing, 0, 0)
    pen.globalCompositeOperation = 'source-atop'
    const fadingDownwards = withOpacities(color, opacity, opacity * 0.7, opacity * 0.12)
    fillPicture(pen, verticalGradient(pen, 0, height * reach, fadingDownwards))
  })
}

function drawIsland(pen: Pen, island: Island, seed: number) {
  const random = seededRandom(seed)
  drawIslandRock(pen, island, random)
  drawIslandGround(pen, island, random)
  if (island.pool) drawPool(pen, island, island.pool)
  for (const thing of island.things) drawThing(pen, island, thing)
}

function drawIslandGround(pen: Pen, { x, y, halfWidth, ground }: Island, random: Random) {
  const top = ellipse(x, y, halfWidth, halfWidth * 0.34)
  const fromUpperLeft = linearGradient(
    pen,
    x - halfWidth,
    y - halfWidth * 0.3,
    x + halfWidth,
    y + halfWidth * 0.3,
    ground,
  )
  fillShape(pen, top, fromUpperLeft)
  withSavedState(pen, () => {
    pen.clip(top)
    for (let i = 0; i < 60; i++) {
      const color = withOpacity(random() < 0.5 ? ground[0] : ground[1], 0.35)
      const spotX = x + (random() * 2 - 1) * halfWidth
      const spotY = y + (random() * 2 - 1) * halfWidth * 0.34
      fillShape(pen, ellipse(spotX, spotY, 5 + random() * 9, 2), color)
    }
  })
  strokeShape(pen, top, withOpacity('#ffffff', 0.4), 1.2)
}

function drawPool(pen: Pen, { x, y, halfWidth }: Island, colors: readonly string[]) {
  const water = ellipse(x, y + halfWidth * 0.04, halfWidth * 0.5, halfWidth * 0.17)
  fillShape(pen, water, radialGradient(pen, x - halfWidth * 0.1, y, halfWidth * 0.5, colors))
  strokeShape(pen, water, withOpacity(palette.ink, 0.35), 1.2)
}

/** Draws a building or a plant with its shadow on the ground. */
function drawThing(pen: Pen, island: Island, [kind, variant, x, y, scale]: Thing) {
  const stamp = stampOf(kind, variant, scale)
  const look = island.cover ? tintFromTop(stamp.picture, island.cover) : stamp.picture
  const footX = island.x + x
  const footY = island.y + y
  const shadow = ellipse(footX + scale * 16, footY + 1, scale * 44, scale * 12)
  fillShape(pen, shadow, withOpacity('#0b2024', 0.28))
  pen.drawImage(look, Math.round(footX - stamp.x), Math.round(footY - stamp.y))
}

/** A dotted, slightly curved line between two islands. */
function drawPath(pen: Pen, from: Island, to: Island) {
  const middleX = (from.x + to.x) / 2 + (to.y - from.y) * 0.12
  const middleY = (from.y + to.y) / 2 + 12
  const path = new Path2D()
  path.moveTo(from.x, from.y)
  path.quadraticCurveTo(middleX, middleY, to.x, to.y)
  withSavedState(pen, () => {
    pen.setLineDash([2, 9])
    pen.lineCap = 'round'
    strokeShape(pen, path, withOpacity(palette.inkDeep, 0.5), 6)
    strokeShape(pen, path, palette.goldLight, 3.4)
  })
}

/** The map of the world: its places are islands above the clouds. */
export function worldMap() {
  return paintPicture(WIDTH, HEIGHT, pen => {
    const frame = insetRect(pen, 4, 20)
    withSavedState(pen, () => {
      pen.clip(frame)
      fillPicture(pen, verticalGradient(pen, 0, HEIGHT, SKY))
      drawGlow(pen, 90, 40, 420, withOpacities('#fff3c8', 0.55, 0.12, 0))
      drawClouds(pen, { top: 60, bottom: HEIGHT, count: 70, strength: 0.3, seed: 5 })
      for (const [from, to] of pathsBetweenIslands) drawPath(pen, islands[from]!, islands[to]!)
      islands.forEach((island, i) => {
        drawIsland(pen, island, i + 40)
        const { y, halfWidth } = island
        const below = { top: y + halfWidth * 0.55, bottom: y + halfWidth * 0.8 }
        drawClouds(pen, { ...below, count: 5, strength: 0.35, seed: i + 70 })
      })
      drawCrane(pen, 560, 92, 30, -0.1)
      drawCrane(pen, 606, 110, 22, -0.14)
      drawTitle(pen)
    })
    drawMetalEdge(pen, frame, { rimWidth: 8, metalWidth: 4 })
  })
}

/** The title of the map, written from top to bottom, as on old maps, with a seal below. */
function drawTitle(pen: Pen) {
  const x = 888
  const characters = [...'九州仙域']
  characters.forEach((character, i) => {
    writeText(pen, character, 54, { x, y: 150 + i * 58, rim: 3 })
  })
  const sealY = 373
  fillShape(pen, roundRect(x - 17, sealY - 17, 34, 34, 5), palette.cinnabar)
  fillShape(pen, circle(x, sealY, 4), palette.cinnabar)
  writeText(pen, '图', 26, { x, y: sealY, hue: 'parchment', rim: 0, shadow: 0 })
}
