import { Path2D } from '@napi-rs/canvas'
import { seededRandom } from '../../seededRandom'
import {
  fillShape,
  horizontalGradient,
  type Pen,
  paintPicture,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { type Point, polygon, star } from '../shapes'
import type { Mesh } from '../solid/Mesh'
import { drawSkillEffect, type SkillElement } from './fighting'
import {
  type FramePainter,
  onePainterPerEffect,
  placeAround,
  riseAndFall,
  type Sheet,
  sineWave,
} from './frames'
import {
  drawCrescent,
  drawOrb,
  drawRing,
  drawRuneCircle,
  drawSpark,
  drawStreak,
  FULL_TURN,
  type Light,
  lights,
} from './light'
import * as solids from './solids'

/** The magic circle of a new level, seen from above. */
const LEVEL_CIRCLE = { x: 100, y: 218, heightRatio: 0.45 }

/**
 * A column of golden light that rises from the circle, up to the given height. It is weak at its sides and fades out
 * towards its top.
 */
function drawLightPillar(pen: Pen, top: number, strength: number) {
  const radius = 56
  const { x, y, heightRatio } = LEVEL_CIRCLE
  const bottom = y + radius * heightRatio
  const column = new Path2D()
  column.moveTo(0, top)
  column.ellipse(radius, y, radius, radius * heightRatio, 0, Math.PI, 0, true)
  column.lineTo(2 * radius, top)
  const pillar = paintPicture(2 * radius, 260, pillarPen => {
    const acrossPillar = [0, 0.45, 0.65, 0.45, 0].map(opacity => withOpacity('#ffe9a0', opacity * strength))
    fillShape(pillarPen, column, horizontalGradient(pillarPen, 0, 2 * radius, acrossPillar))
    pillarPen.globalCompositeOperation = 'destination-in'
    pillarPen.fillStyle = verticalGradient(pillarPen, top, bottom, withOpacities('#000000', 0, 0.8, 1))
    pillarPen.fillRect(0, top, 2 * radius, bottom - top)
  })
  pen.drawImage(pillar, x - radius, 0)
}

/**
 * The swing of a blade by an attacker who faces the viewer, and by one who faces away. It ends at `toAngle`, in
 * radians. `reach` is the length of the arm with the blade.
 */
const bladeTrails = {
  viewer: { toAngle: 0.85, shoulderHeight: 75, reach: 100, light: lights.jade },
  away: { toAngle: 0.6, shoulderHeight: 95, reach: 88, light: lights.blue },
}

/** The trail of a blade: it follows the tip from above the attacker's head to the ground in front of him. */
const bladeTrailPainter =
  (facing: keyof typeof bladeTrails): FramePainter =>
  (pen, progress) => {
    const { toAngle, shoulderHeight, reach, light } = bladeTrails[facing]
    const { width, height } = pen.canvas
    const fromAngle = -1.6
    const angleAt = (fraction: number) => fromAngle + (toAngle - fromAngle) * fraction
    const head = Math.min(1, progress * 1.3)
    const tail = Math.max(0, head - 0.7)
    withSavedState(pen, () => {
      pen.translate(width / 2, height - shoulderHeight)
      pen.scale(0.88, reach / 100)
      drawCrescent(pen, light, {
        x: 0,
        y: 0,
        radius: 100,
        fromAngle: angleAt(tail),
        toAngle: angleAt(head),
        thickness: 30,
        strength: Math.min(1, progress * 4, (1 - progress) * 2.5),
      })
    })
  }

/** Stars that circle over the head of a stunned fighter. */
const dazedStars: FramePainter = (pen, progress) => {
  // The star in front comes last, so that it covers the others.
  for (const i of [2, 1, 0]) {
    const angle = ((i + progress) / 3) * FULL_TURN
    const { x, y } = placeAround({ x: 70, y: 68 }, angle, 32, 10)
    const size = 9 + Math.sin(angle) * 2
    const shape = star(x, y, size, size * 0.46)
    // The dark edge keeps the star visible on bright grass.
    strokeShape(pen, shape, '#7a3c08', 3.5)
    fillShape(pen, shape, lights.gold[1])
  }
}

/** A golden bell of light that protects a fighter. */
const goldenBell: FramePainter = (pen, progress) => {
  const bell = new Path2D('M16 162 C22 60 40 18 70 16 C100 18 118 60 124 162 C116 184 24 184 16 162 Z')
  const glass = [
    withOpacity('#fff6c0', 0.55),
    ...withOpacities('#ffd24a', 0.12, 0.12),
    withOpacity('#f0a030', 0.5),
  ]
  fillShape(pen, bell, horizontalGradient(pen, 12, 128, glass))
  strokeShape(pen, bell, withOpacity('#fff3b0', 0.75 + 0.2 * sineWave(progress)), 2.5)
  const hoop = { x: 70, lineWidth: 1.2, strength: 0.5, heightRatio: 0.3 }
  drawRing(pen, lights.gold, { ...hoop, y: 62, radius: 30 })
  drawRing(pen, lights.gold, { ...hoop, y: 104, radius: 41 })
  drawRing(pen, lights.gold, { ...hoop, y: 146, radius: 52 })
}

/** Drops of blood that fall from a bleeding fighter. */
const bloodDrops: FramePainter = (pen, progress) => {
  for (let i = 0; i < 7; i++) {
    const fall = (progress + i * 0.39) % 1
    const x = 43 + i * 9
    const y = 104 + fall * 50
    const size = 3.6 + (i % 3) * 0.6
    const drop = new Path2D()
    drop.moveTo(x, y - size * 2.4)
    drop.quadraticCurveTo(x + size * 0.3, y - size, x + size, y)
    drop.arc(x, y, size, 0, Math.PI)
    drop.quadraticCurveTo(x - size * 0.3, y - size, x, y - size * 2.4)
    const strength = Math.min(1, 2 * riseAndFall(fall))
    strokeShape(pen, drop, withOpacity('#5a0c10', strength), 2)
    fillShape(pen, drop, withOpacity('#e8323a', strength))
  }
}

/** A crystal that a fighter carries in his arms. */
const carriedCrystal: FramePainter = (pen, progress) => {
  const [x, y] = [70, 116]
  drawOrb(pen, lights.blue, { x, y, radius: 34, strength: 0.5 + 0.15 * sineWave(progress) })
  const sideOf = (side: -1 | 1) =>
    polygon([
      [x, y - 24],
      [x + side * 12, y - 11],
      [x + side * 10, y + 9],
      [x, y + 20],
    ])
  strokeShape(pen, sideOf(-1), '#123a66', 3)
  strokeShape(pen, sideOf(1), '#123a66', 3)
  fillShape(pen, sideOf(-1), '#c8f2ff')
  fillShape(pen, sideOf(1), '#4aa8ea')
  drawSpark(pen, lights.white, { x: x - 5, y: y - 10, size: 9 * riseAndFall(progress) })
}

const lootPainter =
  (buildMesh: () => Mesh, scale: number): FramePainter =>
  (pen, progress) => {
    drawOrb(pen, lights.gold, { x: 25, y: 34, radius: 22, strength: 0.4 })
    solids.drawMesh(pen, buildMesh(), { x: 25, y: 42, scale })
    const glitter = { x: 13 + progress * 24, y: 14 + progress * 6 }
    drawSpark(pen, lights.white, { ...glitter, size: 7 * riseAndFall((progress + 0.15) % 1) })
  }

interface CollectPoint {
  scale: number
  x?: number
  turn?: number
  light?: Light
}

/** Something that players can collect, with sparks that rise from it. */
const collectPointPainter =
  (buildMesh: () => Mesh, { scale, x = 50, turn = 25, light = lights.gold }: CollectPoint): FramePainter =>
  (pen, progress) => {
    drawOrb(pen, light, { x: 50, y: 92, radius: 42, strength: 0.4 + 0.12 * sineWave(progress) })
    solids.drawMesh(pen, buildMesh(), { x, y: 108, scale, turn })
    for (let i = 0; i < 4; i++) {
      const rise = (progress + i / 4) % 1
      drawSpark(pen, light, { x: 28 + i * 15, y: 92 - rise * 60, size: 8 * riseAndFall(rise) })
    }
  }

/** A divine sword whose point is in the ground. */
function holySword(pen: Pen, progress: number) {
  const wave = sineWave(progress)
  drawOrb(pen, lights.blue, { x: 50, y: 70, radius: 46, strength: 0.45 + 0.15 * wave })
  withSavedState(pen, () => {
    pen.translate(0, pen.canvas.height)
    pen.scale(1, -1)
    solids.drawMesh(pen, solids.divineSwordMesh('#6fc8ff'), { x: 50, y: 98, scale: 0.52, tilt: 0 })
  })
  solids.drawMesh(pen, solids.stonesMesh(), { x: 50, y: 114, scale: 0.6 })
}

const skillEffectPainter =
  (element: SkillElement): FramePainter =>
  (pen, progress, index) =>
    drawSkillEffect(pen, element, index, progress)

/** Effects on the map: around characters, in fights and on the ground. */
export const worldEffects = {
  portal(pen, progress) {
    const middle = { x: 100, y: 62 }
    const ring = { radius: 84 + 4 * sineWave(progress), lineWidth: 3, strength: 0.9, heightRatio: 0.5 }
    drawRing(pen, lights.jade, { ...middle, ...ring })
    const turn = (progress * FULL_TURN) / 6
    drawRuneCircle(pen, lights.jade, { ...middle, radius: 70, turn, heightRatio: 0.5, strength: 0.85 })
    drawOrb(pen, lights.jade, { ...middle, radius: 58, strength: 0.35 })
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * FULL_TURN + progress * 0.8
      const rise = (progress + i * 0.37) % 1
      const { x, y } = placeAround(middle, angle, 76, 36)
      drawStreak(pen, lights.jade, {
        from: [x, y - rise * 16],
        to: [x, y - 12 - rise * 44],
        width: 5,
        strength: 1 - rise,
      })
    }
  },
  levelUp(pen, progress) {
    const strength = Math.min(1, 1.8 * riseAndFall(progress))
    const turn = progress * 2
    drawRuneCircle(pen, lights.gold, { ...LEVEL_CIRCLE, radius: 78, turn, strength })
    drawLightPillar(pen, 232 - 232 * Math.min(1, progress * 2.4), strength)
    const random = seededRandom(4)
    for (let i = 0; i < 22; i++) {
      const rise = (progress * 1.6 + random()) % 1
      drawSpark(pen, lights.gold, {
        x: 100 + (random() - 0.5) * 130,
        y: 224 - rise * 200,
        size: 4 + random() * 7,
        strength: strength * (1 - rise),
      })
    }
  },
  halo(pen, progress) {
    drawOrb(pen, lights.gold, { x: 120, y: 66, radius: 100, strength: 0.25 })
    const turn = (progress * FULL_TURN) / 8
    drawRuneCircle(pen, lights.gold, { x: 120, y: 66, radius: 108, turn, heightRatio: 0.5 })
  },
  bladeArc: bladeTrailPainter('viewer'),
  bladeArcBack: bladeTrailPainter('away'),
  hit(pen, progress) {
    const middle = { x: 60, y: 60 }
    for (let i = 0; i < 7; i++) {
      const angle = i * 0.9 + 0.3
      const pointAt = (distance: number): Point => [
        60 + Math.cos(angle) * distance,
        60 + Math.sin(angle) * distance,
      ]
      drawStreak(pen, lights.white, {
        from: pointAt(progress * 26),
        to: pointAt(20 + Math.sqrt(progress) * 38),
        width: 9 * (1 - progress),
        strength: 1 - progress * 0.8,
      })
    }
    drawOrb(pen, lights.white, { ...middle, radius: 34 * (1 - progress) })
  },
  drops: onePainterPerEffect(
    lootPainter(() => solids.bagMesh('#3f8f7c'), 0.78),
    lootPainter(solids.coinHeapMesh, 1.05),
    lootPainter(solids.ingotMesh, 0.95),
  ),
  states: onePainterPerEffect(dazedStars, goldenBell, bloodDrops, carriedCrystal),
  gatherings: onePainterPerEffect(
    collectPointPainter(solids.herbMesh, { scale: 1.05, light: lights.jade }),
    collectPointPainter(solids.chestMesh, { scale: 1.15 }),
    collectPointPainter(solids.oreMesh, { scale: 0.95 }),
    collectPointPainter(solids.warBannerMesh, { scale: 0.74, x: 38, turn: 0 }),
    holySword,
  ),

  petalStorm: skillEffectPainter('petal'),
  swordLight: skillEffectPainter('sword'),
  flame: skillEffectPainter('fire'),
  frost: skillEffectPainter('frost'),
  thunder: skillEffectPainter('thunder'),
} satisfies Partial<Record<Sheet, FramePainter>>
