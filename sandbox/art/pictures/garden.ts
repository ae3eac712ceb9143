import { seededRandom } from '../../seededRandom'
import { egg as eggMesh } from '../effects/solids'
import { fence, pavilion, roofs, siteAt } from '../maps/buildings'
import { bamboo, bush, foliage, pineTree, rock, tree } from '../maps/nature'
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
import { type Hue, tones } from '../palette'
import { circle, insetCircle } from '../shapes'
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
  return picture(WIDTH, HEIGHT, pen => {
    const view = { pen, width: WIDTH, height: HEIGHT, mood }
    drawSky(view, 3)
    drawMountains(view, { bottom: HORIZON + 40, depth: 0.05, tall: 130, count: 12, seed: 5 })
    drawMist(view, { y: HORIZON - 6, thick: 30, seed: 6, strength: 0.7 })
    const gapForPavilion = [560, 900] as const
    drawMountains(view, {
      bottom: HORIZON + 44,
      depth: 0.4,
      tall: 90,
      count: 15,
      seed: 9,
      clear: gapForPavilion,
    })
    drawMist(view, { y: HORIZON + 4, thick: 22, seed: 7, strength: 0.7 })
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
  pen.beginPath()
  pen.moveTo(0, HEIGHT)
  for (let x = 0; x < WIDTH + 40; x += 40)
    pen.lineTo(x, HORIZON + Math.sin(x / 190) * 7 + Math.sin(x / 71) * 3)
  pen.lineTo(WIDTH, HEIGHT)
  pen.closePath()
  pen.fillStyle = verticalGradient(pen, HORIZON, HEIGHT, ['#cfe39a', '#93c46a', '#5f9f54', '#3f7c4a'])
  pen.fill()
  withPen(pen, () => {
    pen.clip()
    // Broad patches of light and shade on the grass.
    paintBlurred(pen, WIDTH, HEIGHT, 26, own => {
      for (let i = 0; i < 46; i++) {
        own.fillStyle = withOpacity(i % 2 ? '#e9f5a8' : '#2c6a44', 0.2)
        own.beginPath()
        const y = HORIZON + random() ** 1.4 * (HEIGHT - HORIZON)
        own.ellipse(random() * WIDTH, y, 60 + random() * 150, 12 + random() * 30, 0, 0, 7)
        own.fill()
      }
    })
    for (let i = 0; i < 5200; i++) {
      const part = random()
      const [x, y] = [random() * WIDTH, HORIZON + part * (HEIGHT - HORIZON)]
      const size = 3 + part * 9
      pen.strokeStyle = withOpacity(mix('#3a7a3e', '#d9f08c', random()), 0.4)
      pen.lineWidth = 0.8 + part
      pen.beginPath()
      pen.moveTo(x, y)
      pen.lineTo(x + (random() - 0.5) * size, y - size)
      pen.stroke()
    }
    for (let i = 0; i < 240; i++) {
      const part = random()
      fillShape(
        pen,
        circle(random() * WIDTH, HORIZON + 8 + part * (HEIGHT - HORIZON), 1 + part * 2),
        ['#fff6d8', '#ffd0dc', '#ffe27a', '#d9c8ff'][i % 4]!,
      )
    }
  })
}

/** A stream from the hills to the lower right corner. */
function drawStream(pen: Pen) {
  const bank = (shift: number) => {
    pen.beginPath()
    pen.moveTo(1075 - shift * 0.2, HORIZON + 8)
    pen.bezierCurveTo(1180 - shift, 220, 1010 - shift, 330, 1160 - shift, 430)
    pen.bezierCurveTo(1230 - shift, 490, 1190 - shift, 580, 1250 - shift, HEIGHT + 10)
    pen.lineTo(1386 + shift, HEIGHT + 10)
    pen.bezierCurveTo(1300 + shift, 560, 1330 + shift, 480, 1240 + shift, 410)
    pen.bezierCurveTo(1110 + shift, 320, 1240 + shift, 210, 1090 + shift * 0.2, HORIZON + 8)
    pen.closePath()
  }
  bank(10)
  pen.fillStyle = '#d8c795'
  pen.fill()
  bank(0)
  pen.fillStyle = verticalGradient(pen, HORIZON, HEIGHT, ['#dff4ee', '#8ed0d4', '#4fa3b8'])
  pen.fill()
  withPen(pen, () => {
    pen.clip()
    const random = seededRandom(4)
    for (let i = 0; i < 120; i++) {
      const y = HORIZON + random() * (HEIGHT - HORIZON)
      const reach = 8 + (y / HEIGHT) * 30
      pen.strokeStyle = withOpacity('#ffffff', 0.25 + random() * 0.35)
      pen.lineWidth = 1 + (y / HEIGHT) * 1.5
      pen.beginPath()
      const x = 1050 + random() * 330
      pen.moveTo(x, y)
      pen.quadraticCurveTo(x + reach / 2, y + 3, x + reach, y)
      pen.stroke()
    }
  })
}

type Build = (mesh: Mesh) => void

/** Plants and buildings around the fields, the farthest first. */
const surroundings: readonly (readonly [x: number, y: number, scale: number, build: Build])[] = [
  [250, 168, 0.34, mesh => pineTree(mesh, siteAt(0), 120, 2)],
  [1000, 160, 0.34, mesh => tree(mesh, siteAt(0), 110, foliage.blossom, 4)],
  [900, 172, 0.4, mesh => pavilion(mesh, siteAt(25), 54, roofs.jade, 2)],
  [1290, 190, 0.5, mesh => pineTree(mesh, siteAt(0), 130, 6)],
  [1345, 210, 0.55, mesh => tree(mesh, siteAt(0), 120, foliage.green, 8)],
  [60, 215, 0.7, mesh => tree(mesh, siteAt(0), 130, foliage.blossom, 5)],
  [170, 205, 0.55, mesh => tree(mesh, siteAt(0), 110, foliage.green, 11)],
  [1060, 300, 0.5, mesh => rock(mesh, siteAt(0), 50, 3)],
  [1330, 340, 0.9, mesh => tree(mesh, siteAt(0), 120, foliage.willow, 9)],
  [236, 262, 0.62, mesh => tree(mesh, siteAt(0), 120, foliage.maple, 21)],
  [110, 330, 0.8, mesh => bamboo(mesh, siteAt(0), 150, 3)],
  [30, 420, 0.9, mesh => bamboo(mesh, siteAt(0), 150, 7)],
  [1150, 470, 0.7, mesh => rock(mesh, siteAt(0), 54, 6)],
  [150, 470, 0.7, mesh => bush(mesh, siteAt(0), 60, foliage.blossom, 2)],
  [228, 372, 0.5, mesh => bush(mesh, siteAt(0), 60, foliage.green, 3)],
  [1010, 560, 0.8, mesh => bush(mesh, siteAt(0), 50, foliage.willow, 4)],
  [1075, 590, 0.7, mesh => rock(mesh, siteAt(0), 50, 9)],
  [60, 600, 1, mesh => fence(mesh, siteAt(-14), 130)],
  [1330, 600, 1, mesh => tree(mesh, siteAt(0), 130, foliage.blossom, 14)],
  [20, 560, 1, mesh => bush(mesh, siteAt(0), 70, foliage.green, 5)],
]

/** Draws a mesh with its foot at (x, y), and its shadow on the ground. */
function drawWithShadow(pen: Pen, x: number, y: number, scale: number, build: Build) {
  const mesh = new Mesh()
  build(mesh)
  const reach = 70 * scale
  pen.fillStyle = radialGradient(pen, x + reach * 0.3, y, reach, withOpacities('#123a2a', 0.4, 0))
  withPen(pen, () => {
    pen.translate(0, y * 0.68)
    pen.scale(1, 0.32)
    pen.fillRect(x - reach * 2, y - reach, reach * 4, reach * 2)
  })
  pen.drawImage(render(mesh, WIDTH, HEIGHT, { turn: 12, tilt: 24, x, y, scale }, { detail: 2 }), 0, 0)
}

/** Straw on the grass, in which the pet's egg lies. */
export function nest() {
  const [width, height] = [200, 104]
  const random = seededRandom(17)
  return picture(width, height, pen => {
    pen.fillStyle = radialGradient(pen, 100, 60, 98, withOpacities('#123a2a', 0.55, 0), 40)
    withPen(pen, () => {
      pen.translate(0, 32)
      pen.scale(1, 0.5)
      pen.fillRect(0, -40, width, 200)
    })
    pen.fillStyle = '#9c7238'
    pen.beginPath()
    pen.ellipse(100, 54, 86, 38, 0, 0, 7)
    pen.fill()
    for (let ring = 0; ring < 14; ring++) {
      const [rx, ry] = [90 - ring * 5.5, 42 - ring * 2.8]
      for (let i = 0; i < 110; i++) {
        const from = random() * Math.PI * 2
        const lift = ring < 5 ? ring * 2.2 : Math.max(0, 11 - (ring - 4) * 2.2)
        pen.strokeStyle = mix(mix('#8a5f2c', '#f2d48a', random()), '#5a3a1a', ring > 5 ? 0.35 : 0)
        pen.lineWidth = 1.2 + random() * 1.8
        pen.beginPath()
        pen.ellipse(
          100,
          58 - lift + random() * 4,
          rx,
          ry,
          (random() - 0.5) * 0.08,
          from,
          from + 0.2 + random() * 0.4,
        )
        pen.stroke()
      }
    }
    pen.fillStyle = radialGradient(pen, 100, 50, 48, withOpacities('#fff2c4', 0.75, 0))
    withPen(pen, () => {
      pen.translate(0, 27)
      pen.scale(1, 0.45)
      pen.fillRect(30, 0, 140, 110)
    })
  })
}

export function egg() {
  const [width, height] = [110, 132]
  return picture(width, height, pen =>
    pen.drawImage(render(eggMesh(), width, height, { turn: 20, tilt: 20, x: 55, y: 126, scale: 1.42 }), 0, 0),
  )
}

/** The background of the plant on a seed's card. */
export function plate(hue: Hue) {
  const [light, middle, dark] = tones[hue]
  return picture(112, 112, pen => {
    fillShape(
      pen,
      insetCircle(pen, 4),
      radialGradient(pen, 56, 56, 54, [
        withOpacity(light, 0.9),
        withOpacity(middle, 0.75),
        withOpacity(dark, 0.9),
      ]),
    )
    strokeShape(pen, insetCircle(pen, 4), light, 3)
    strokeShape(pen, insetCircle(pen, 8), withOpacity(dark, 0.8), 2)
  })
}
