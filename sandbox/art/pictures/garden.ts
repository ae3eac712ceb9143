import { Path2D } from '@napi-rs/canvas'
import { type Random, seededRandom } from '../../seededRandom'
import { eggMesh } from '../effects/solids'
import { addFence, addPavilion, roofs } from '../maps/buildings'
import { addBamboo, addBush, addPine, addRock, addTree, foliage } from '../maps/nature'
import { Site } from '../maps/Site'
import {
  fillShape,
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
} from '../paint'
import { type Hue, tones } from '../palette'
import { circle, ellipse, insetCircle, line, type Point, polygon } from '../shapes'
import { Mesh } from '../solid/Mesh'
import { render } from '../solid/render'
import { drawCrane, drawMist, drawMountains, drawPetals, drawSky, type Mood, moods } from './landscape'

const [WIDTH, HEIGHT] = [1386, 640]
/** Height of the meadow's far end, from the top of the picture. */
const HORIZON = 138

const mood: Mood = {
  ...moods.jade,
  sky: [
    [0, '#6fb7d8'],
    [0.12, '#a9dbe6'],
    [0.22, '#f3f0d4'],
    [1, '#f3f0d4'],
  ],
  far: '#9cc4c4',
  near: '#3f7f6a',
  mist: '#f6f6e4',
  moon: { x: 0.62, y: 0.09, radius: 26, color: '#fffbe0' },
}

/** The garden on a summer morning: a meadow between trees, with a pavilion at its end. */
export function garden() {
  return paintPicture(WIDTH, HEIGHT, pen => {
    const view = { pen, width: WIDTH, height: HEIGHT, mood }
    drawSky(view, 3)
    drawMountains(view, { bottom: HORIZON + 40, depth: 0.05, maxHeight: 130, count: 12, seed: 5 })
    drawMist(view, { y: HORIZON - 6, thickness: 30, seed: 6, strength: 0.7 })
    const gapForPavilion = [560, 900] as const
    drawMountains(view, {
      bottom: HORIZON + 44,
      depth: 0.4,
      maxHeight: 90,
      count: 15,
      seed: 9,
      gap: gapForPavilion,
    })
    drawMist(view, { y: HORIZON + 4, thickness: 22, seed: 7, strength: 0.7 })
    drawMeadow(pen)
    drawStream(pen)
    for (const [x, y, scale, build] of surroundings) drawWithShadow(pen, x, y, scale, build)
    drawCrane(pen, 720, 64, 24, -0.1)
    drawCrane(pen, 770, 78, 18, -0.14)
    drawPetals(view, 34, 12)
  })
}

function drawMeadow(pen: Pen) {
  const random = seededRandom(21)
  const outline: Point[] = [[0, HEIGHT]]
  for (let x = 0; x < WIDTH + 40; x += 40)
    outline.push([x, HORIZON + Math.sin(x / 190) * 7 + Math.sin(x / 71) * 3])
  outline.push([WIDTH, HEIGHT])
  const meadow = polygon(outline)
  fillShape(pen, meadow, verticalGradient(pen, HORIZON, HEIGHT, ['#cfe39a', '#93c46a', '#5f9f54', '#3f7c4a']))
  withSavedState(pen, () => {
    pen.clip(meadow)
    drawLightPatches(pen, random)
    drawGrassBlades(pen, random)
    drawFlowers(pen, random)
  })
}

/** Broad patches of light and shade on the grass. */
function drawLightPatches(pen: Pen, random: Random) {
  paintBlurred(pen, WIDTH, HEIGHT, 26, blurredPen => {
    for (let i = 0; i < 46; i++) {
      const color = withOpacity(i % 2 ? '#e9f5a8' : '#2c6a44', 0.2)
      const y = HORIZON + random() ** 1.4 * (HEIGHT - HORIZON)
      fillShape(blurredPen, ellipse(random() * WIDTH, y, 60 + random() * 150, 12 + random() * 30), color)
    }
  })
}

/** Blades of grass, larger the nearer they are. */
function drawGrassBlades(pen: Pen, random: Random) {
  for (let i = 0; i < 5200; i++) {
    const nearness = random()
    const x = random() * WIDTH
    const y = HORIZON + nearness * (HEIGHT - HORIZON)
    const size = 3 + nearness * 9
    const color = withOpacity(mixColors('#3a7a3e', '#d9f08c', random()), 0.4)
    strokeShape(pen, line([x, y], [x + (random() - 0.5) * size, y - size]), color, 0.8 + nearness)
  }
}

function drawFlowers(pen: Pen, random: Random) {
  const colors = ['#fff6d8', '#ffd0dc', '#ffe27a', '#d9c8ff']
  for (let i = 0; i < 240; i++) {
    const nearness = random()
    const y = HORIZON + 8 + nearness * (HEIGHT - HORIZON)
    fillShape(pen, circle(random() * WIDTH, y, 1 + nearness * 2), colors[i % 4]!)
  }
}

/** The outline of a stream from the hills to the lower right corner. `margin` makes it wider, for its banks. */
function streamOutline(margin: number) {
  const bottom = HEIGHT + 10
  const path = new Path2D()
  path.moveTo(1075 - margin * 0.2, HORIZON + 8)
  path.bezierCurveTo(1180 - margin, 220, 1010 - margin, 330, 1160 - margin, 430)
  path.bezierCurveTo(1230 - margin, 490, 1190 - margin, 580, 1250 - margin, bottom)
  path.lineTo(1386 + margin, bottom)
  path.bezierCurveTo(1300 + margin, 560, 1330 + margin, 480, 1240 + margin, 410)
  path.bezierCurveTo(1110 + margin, 320, 1240 + margin, 210, 1090 + margin * 0.2, HORIZON + 8)
  path.closePath()
  return path
}

function drawStream(pen: Pen) {
  const water = streamOutline(0)
  fillShape(pen, streamOutline(10), '#d8c795')
  fillShape(pen, water, verticalGradient(pen, HORIZON, HEIGHT, ['#dff4ee', '#8ed0d4', '#4fa3b8']))
  withSavedState(pen, () => {
    pen.clip(water)
    drawRipples(pen)
  })
}

/** White ripples on the stream, larger the nearer they are. */
function drawRipples(pen: Pen) {
  const random = seededRandom(4)
  for (let i = 0; i < 120; i++) {
    const y = HORIZON + random() * (HEIGHT - HORIZON)
    const length = 8 + (y / HEIGHT) * 30
    pen.strokeStyle = withOpacity('#ffffff', 0.25 + random() * 0.35)
    pen.lineWidth = 1 + (y / HEIGHT) * 1.5
    const x = 1050 + random() * 330
    pen.beginPath()
    pen.moveTo(x, y)
    pen.quadraticCurveTo(x + length / 2, y + 3, x + length, y)
    pen.stroke()
  }
}

type Build = (site: Site) => void

/** Plants and buildings around the fields, the farthest first. */
const surroundings: readonly (readonly [x: number, y: number, scale: number, build: Build])[] = [
  [250, 168, 0.34, site => addPine(site, 120, 2)],
  [1000, 160, 0.34, site => addTree(site, 110, foliage.blossom, 4)],
  [900, 172, 0.4, site => addPavilion(site.turned(25), 54, roofs.jade, 2)],
  [1290, 190, 0.5, site => addPine(site, 130, 6)],
  [1345, 210, 0.55, site => addTree(site, 120, foliage.green, 8)],
  [60, 215, 0.7, site => addTree(site, 130, foliage.blossom, 5)],
  [170, 205, 0.55, site => addTree(site, 110, foliage.green, 11)],
  [1060, 300, 0.5, site => addRock(site, 50, 3)],
  [1330, 340, 0.9, site => addTree(site, 120, foliage.willow, 9)],
  [236, 262, 0.62, site => addTree(site, 120, foliage.maple, 21)],
  [110, 330, 0.8, site => addBamboo(site, 150, 3)],
  [30, 420, 0.9, site => addBamboo(site, 150, 7)],
  [1150, 470, 0.7, site => addRock(site, 54, 6)],
  [150, 470, 0.7, site => addBush(site, 60, foliage.blossom, 2)],
  [228, 372, 0.5, site => addBush(site, 60, foliage.green, 3)],
  [1010, 560, 0.8, site => addBush(site, 50, foliage.willow, 4)],
  [1075, 590, 0.7, site => addRock(site, 50, 9)],
  [60, 600, 1, site => addFence(site.turned(-14), 130)],
  [1330, 600, 1, site => addTree(site, 130, foliage.blossom, 14)],
  [20, 560, 1, site => addBush(site, 70, foliage.green, 5)],
]

/** Draws a plant or a building with its foot at (x, y), and its shadow on the ground. */
function drawWithShadow(pen: Pen, x: number, y: number, scale: number, build: Build) {
  const mesh = new Mesh()
  build(new Site(mesh))
  const reach = 70 * scale
  pen.fillStyle = radialGradient(pen, x + reach * 0.3, y, reach, withOpacities('#123a2a', 0.4, 0))
  withSavedState(pen, () => {
    // The shadow is a circle that lies on the ground, so it is flattened towards its middle.
    pen.translate(0, y * 0.68)
    pen.scale(1, 0.32)
    pen.fillRect(x - reach * 2, y - reach, reach * 4, reach * 2)
  })
  pen.drawImage(render(mesh, WIDTH, HEIGHT, { turn: 12, tilt: 24, x, y, scale }, { detail: 2 }), 0, 0)
}

/** Straw on the grass, in which the pet's egg lies. */
export function nest() {
  return paintPicture(200, 104, pen => {
    drawNestShadow(pen)
    fillShape(pen, ellipse(100, 54, 86, 38), '#9c7238')
    drawStraw(pen)
    // Light in the hollow.
    pen.fillStyle = radialGradient(pen, 100, 50, 48, withOpacities('#fff2c4', 0.75, 0))
    withSavedState(pen, () => {
      pen.translate(0, 27)
      pen.scale(1, 0.45)
      pen.fillRect(30, 0, 140, 110)
    })
  })
}

function drawNestShadow(pen: Pen) {
  pen.fillStyle = radialGradient(pen, 100, 60, 98, withOpacities('#123a2a', 0.55, 0), 40)
  withSavedState(pen, () => {
    pen.translate(0, 32)
    pen.scale(1, 0.5)
    pen.fillRect(0, -40, 200, 200)
  })
}

/** Rings of straw from the outside inwards. They rise to the rim and then sink into the dark hollow. */
function drawStraw(pen: Pen) {
  const random = seededRandom(17)
  const rimRing = 5
  for (let ring = 0; ring < 14; ring++) {
    const lift = ring < rimRing ? ring * 2.2 : Math.max(0, 11 - (ring - 4) * 2.2)
    const isInHollow = ring > rimRing
    const strawRing = { y: 58 - lift, radiusX: 90 - ring * 5.5, radiusY: 42 - ring * 2.8, isInHollow }
    for (let i = 0; i < 110; i++) drawStalk(pen, strawRing, random)
  }
}

interface StrawRing {
  y: number
  radiusX: number
  radiusY: number
  isInHollow: boolean
}

/** A curved stalk of straw at a random place of a ring. */
function drawStalk(pen: Pen, { y, radiusX, radiusY, isInHollow }: StrawRing, random: Random) {
  const start = random() * Math.PI * 2
  const color = mixColors('#8a5f2c', '#f2d48a', random())
  pen.strokeStyle = mixColors(color, '#5a3a1a', isInHollow ? 0.35 : 0)
  pen.lineWidth = 1.2 + random() * 1.8
  const stalkY = y + random() * 4
  const turn = (random() - 0.5) * 0.08
  pen.beginPath()
  pen.ellipse(100, stalkY, radiusX, radiusY, turn, start, start + 0.2 + random() * 0.4)
  pen.stroke()
}

export function egg() {
  const [width, height] = [110, 132]
  const camera = { turn: 20, tilt: 20, x: 55, y: 126, scale: 1.42 }
  return render(eggMesh(), width, height, camera)
}

/** The background of the plant on a seed's card. */
export function seedCardBackground(hue: Hue) {
  const [light, middle, dark] = tones[hue]
  return paintPicture(112, 112, pen => {
    const glaze = [withOpacity(light, 0.9), withOpacity(middle, 0.75), withOpacity(dark, 0.9)]
    fillShape(pen, insetCircle(pen, 4), radialGradient(pen, 56, 56, 54, glaze))
    strokeShape(pen, insetCircle(pen, 4), light, 3)
    strokeShape(pen, insetCircle(pen, 8), withOpacity(dark, 0.8), 2)
  })
}
