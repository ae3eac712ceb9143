import { Path2D } from '@napi-rs/canvas'
import { type GodWeaponKind, godWeaponMesh } from '../figures/godWeapons'
import { fillShape, type Pen, verticalGradient, withOpacity, withSavedState } from '../paint'
import { circle } from '../shapes'
import {
  type FramePainter,
  onePainterPerEffect,
  placeAround,
  riseAndFall,
  type Sheet,
  sineWave,
} from './frames'
import {
  drawFire,
  drawOrb,
  drawPetal,
  drawRing,
  drawRuneCircle,
  drawSpark,
  FULL_TURN,
  type Light,
  lights,
} from './light'
import { cropMesh } from './plants'
import { divineSwordMesh, drawMesh, eggMesh, gourdMesh, homePetMesh, homePets } from './solids'

/** The lights of the three stages of a companion. */
const stageLights: readonly Light[] = [lights.jade, lights.blue, lights.gold]

interface Sparks {
  count: number
  x: number
  bottom: number
  /** How far the sparks rise, and how far they sway to each side. */
  height: number
  sway: number
  /** How far each spark's sway is ahead of the previous spark's, in radians. */
  phaseStep: number
  size: number
}

/** Sparks that rise and sway around something that floats. */
function drawRisingSparks(pen: Pen, light: Light, progress: number, sparks: Sparks) {
  const { count, x, bottom, height, sway, phaseStep, size } = sparks
  for (let i = 0; i < count; i++) {
    const rise = (progress + i / count) % 1
    drawSpark(pen, light, {
      x: x + Math.sin(i * phaseStep + progress * FULL_TURN) * sway,
      y: bottom - rise * height,
      size,
      strength: riseAndFall(rise),
    })
  }
}

const godWeaponPainter =
  (kind: GodWeaponKind, color: string, light: Light): FramePainter =>
  (pen, progress) => {
    const wave = sineWave(progress)
    drawOrb(pen, light, { x: 80, y: 150, radius: 78 + 6 * wave, strength: 0.55 })
    const placement = { x: 80, y: 258 + 5 * wave, scale: 1.08, turn: 18 + 14 * wave, tilt: 0 }
    drawMesh(pen, godWeaponMesh(kind, color), placement)
    const sparks = { count: 6, x: 80, bottom: 250, height: 210, sway: 52, phaseStep: 2, size: 7 }
    drawRisingSparks(pen, light, progress, sparks)
  }

/** The parts of a little cloud: the distance from its middle, and the radius. */
const CLOUD_PARTS = [
  [-18, 4, 10],
  [-5, -4, 14],
  [10, 0, 12],
  [21, 6, 8],
] as const

const cloudFootprint: FramePainter = (pen, progress) => {
  const strength = footPrintStrength(progress)
  const y = 38 - progress * 8
  const cloud = new Path2D()
  for (const [partX, partY, radius] of CLOUD_PARTS) cloud.addPath(circle(50 + partX, y + partY, radius))
  const color = verticalGradient(pen, y - 18, y + 14, [
    withOpacity('#ffffff', strength),
    withOpacity('#b4dcf4', strength),
  ])
  fillShape(pen, cloud, color)
}

const lotusFootprint: FramePainter = (pen, progress) => {
  const strength = footPrintStrength(progress)
  const middle = { x: 50, y: 36 }
  const ring = { radius: 12 + progress * 26, lineWidth: 1.5, strength: strength * 0.7, heightRatio: 0.45 }
  drawRing(pen, lights.petal, { ...middle, ...ring })
  const opened = 0.5 + progress * 0.6
  for (let i = 0; i < 7; i++) {
    const turn = (i / 7) * FULL_TURN
    const place = placeAround(middle, turn, 18 * opened, 9 * opened)
    drawPetal(pen, lights.petal, { ...place, size: 9, turn, strength })
  }
}

const flameFootprint: FramePainter = (pen, progress) => {
  const strength = footPrintStrength(progress)
  drawFire(pen, lights.orange, { x: 50, y: 50, width: 62, height: 42 * strength, progress, strength })
}

/** How bright a footprint is. It is already bright in its first frame, since the player has just left it. */
const footPrintStrength = (progress: number) => riseAndFall(Math.min(1, progress * 0.9 + 0.15))

/** The egg rocks on its lower end. */
const rockingEgg: FramePainter = (pen, progress) => {
  const foot = { x: 80, y: 140 }
  drawOrb(pen, lights.gold, { x: 80, y: 98, radius: 62, strength: 0.35 + 0.12 * sineWave(progress) })
  withSavedState(pen, () => {
    pen.translate(foot.x, foot.y)
    pen.rotate(0.05 * sineWave(progress))
    pen.translate(-foot.x, -foot.y)
    drawMesh(pen, eggMesh(), { ...foot, scale: 0.98 })
  })
}

const homePetPainter =
  (stage: number, scale: number): FramePainter =>
  (pen, progress) => {
    const mesh = homePetMesh(homePets[stage]!, progress)
    drawMesh(pen, mesh, { x: 78, y: 140, scale, turn: 38, tilt: 22 })
  }

const cropScalesByStage = [1.3, 1.25, 1.12]

/** Companions, god weapons, and what grows and lives in a player's home. */
export const companionEffects = {
  godWeapons: onePainterPerEffect(
    godWeaponPainter('cudgel', '#6fc8ff', lights.blue),
    godWeaponPainter('blade', '#ff7a3a', lights.orange),
    godWeaponPainter('axe', '#b48cff', lights.purple),
  ),
  treasures(pen, progress, stage) {
    const light = stageLights[stage]!
    const lift = 4 * sineWave(progress)
    const middle = { x: 60, y: 62 }
    drawOrb(pen, light, { x: 60, y: 62 - lift, radius: 50, strength: 0.3 + stage * 0.18 })
    if (stage > 0) {
      const ring = { radius: 38 + stage * 5, lineWidth: 1.8, strength: 0.8, heightRatio: 0.3 }
      drawRing(pen, light, { x: 60, y: 92, ...ring })
    }
    drawMesh(pen, gourdMesh(stage), { x: 60, y: 94 - lift, scale: 0.88 + stage * 0.09 })
    if (stage < 2) return
    for (let i = 0; i < 5; i++) {
      const angle = progress * FULL_TURN + i * 1.26
      drawSpark(pen, lights.gold, { ...placeAround(middle, angle, 46, 18), size: 7 })
    }
  },
  divineSwords(pen, progress, stage) {
    const wave = sineWave(progress)
    const lift = 5 * wave
    drawOrb(pen, lights.blue, { x: 50, y: 90, radius: 46, strength: 0.35 + stage * 0.15 })
    const placement = { x: 50, y: 158 - lift, scale: 0.66 + stage * 0.06, turn: 12 + 20 * wave, tilt: 0 }
    drawMesh(pen, divineSwordMesh('#6fc8ff'), placement)
    const sparks = { count: stage * 3, x: 50, bottom: 160, height: 130, sway: 34, phaseStep: 2.2, size: 6 }
    drawRisingSparks(pen, lights.blue, progress, sparks)
    if (stage < 2) return
    const ring = { radius: 34, lineWidth: 1.6, strength: 0.9, heightRatio: 0.3 }
    drawRing(pen, lights.gold, { x: 50, y: 150 - lift, ...ring })
  },
  arraySpirits(pen, progress, stage) {
    const light = stageLights[stage]!
    const middle = { x: 100, y: 56 }
    drawOrb(pen, light, { ...middle, radius: 86, strength: 0.2 })
    const turn = (progress * FULL_TURN) / 6
    drawRuneCircle(pen, light, { ...middle, radius: 88, turn, heightRatio: 0.52, points: 4 + stage * 2 })
    if (stage < 2) return
    for (let i = 0; i < 6; i++) {
      const angle = (i / 6 + progress / 6) * FULL_TURN
      drawSpark(pen, lights.gold, { ...placeAround(middle, angle, 88, 46), size: 8 })
    }
  },
  footPrints: onePainterPerEffect(cloudFootprint, lotusFootprint, flameFootprint),
  crops(pen, _progress, index) {
    const kind = Math.floor(index / 3)
    const stage = index % 3
    const isRipe = stage === 2
    if (isRipe) drawOrb(pen, lights.gold, { x: 40, y: 38, radius: 38, strength: 0.5 })
    drawMesh(pen, cropMesh(kind, stage), {
      x: 40,
      y: 68,
      scale: cropScalesByStage[stage]!,
      turn: 12,
      tilt: 26,
    })
  },
  homePet: onePainterPerEffect(
    rockingEgg,
    homePetPainter(0, 0.9),
    homePetPainter(1, 1.25),
    (pen, progress, index) => {
      drawOrb(pen, lights.orange, { x: 80, y: 90, radius: 78, strength: 0.4 })
      homePetPainter(2, 1.32)(pen, progress, index)
    },
  ),
} satisfies Partial<Record<Sheet, FramePainter>>
