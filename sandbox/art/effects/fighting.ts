import { seededRandom } from '../../seededRandom'
import {
  fillShape,
  mixColors,
  type Pen,
  strokeShape,
  verticalGradient,
  withOpacities,
  withSavedState,
} from '../paint'
import { line, type Point, polygon } from '../shapes'
import {
  drawBurst,
  drawCrescent,
  drawFire,
  drawFlame,
  drawLightning,
  drawOrb,
  drawPetal,
  drawRing,
  drawSpark,
  drawStreak,
  FULL_TURN,
  type Light,
  lights,
} from './light'

/** The looks of skill effects, by the element of which they are made. */
export type SkillElement = 'petal' | 'sword' | 'fire' | 'frost' | 'thunder'

const lightByElement: Readonly<Record<SkillElement, Light>> = {
  petal: lights.petal,
  sword: lights.jade,
  fire: lights.orange,
  frost: lights.frost,
  thunder: lights.thunder,
}

/** The middle of an effect, which is drawn in a square of 200 pixels. */
const MIDDLE = 100
/** The height at which pillars stand on the ground. */
const GROUND_Y = 172
/**
 * The height of the circle around a pillar's foot, as a fraction of its width. It is low, because the client stretches
 * some pillars to twice their height.
 */
const CIRCLE_HEIGHT = 0.27

interface LightBlade {
  x: number
  y: number
  length: number
  /** In radians. Without a turn the blade points to the right. */
  turn: number
  strength?: number
}

/** A blade of light with a short cross-guard. */
function drawLightBlade(pen: Pen, light: Light, { x, y, length, turn, strength }: LightBlade) {
  const guardX = -length * 0.3
  const guardHalf = length * 0.14
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.rotate(turn)
    drawStreak(pen, light, {
      from: [-length * 0.5, 0],
      to: [length * 0.62, 0],
      width: length * 0.13,
      strength,
    })
    drawStreak(pen, light, {
      from: [guardX, -guardHalf],
      to: [guardX, guardHalf],
      width: length * 0.07,
      strength,
    })
  })
}

interface IceShard {
  /** The middle of the shard's foot. */
  x: number
  y: number
  half: number
  height: number
  /** How far the tip is to the right of the foot. */
  lean: number
  strength?: number
}

/** A pointed shard of ice, with a light side on the left and a dark one on the right. */
function drawIceShard(pen: Pen, { x, y, half, height, lean, strength = 1 }: IceShard) {
  const [light, edge, dark] = lights.frost
  /** From the tip over the side to the foot. */
  const outlineOf = (side: -1 | 1): readonly [Point, ...Point[]] => [
    [x + lean, y - height],
    [x + side * half + lean * 0.4, y - height * 0.55],
    [x + side * half * 0.7, y],
    [x, y],
  ]
  /** Clear at the foot: otherwise shards side by side would look like stripes. */
  const ice = (color: string) =>
    verticalGradient(pen, y - height, y, withOpacities(color, strength, 0.75 * strength, 0))
  fillShape(pen, polygon(outlineOf(-1)), ice(mixColors(light, edge, 0.4)))
  fillShape(pen, polygon(outlineOf(1)), ice(mixColors(edge, dark, 0.7)))
  strokeShape(pen, line(...outlineOf(1)), ice(edge), 1.5)
}

interface Piece {
  x: number
  y: number
  size: number
  turn: number
  seed: number
  strength: number
}

/** Draws one piece of an element: a petal, a blade of light, a flame, a shard of ice or a bolt of lightning. */
function drawElementPiece(pen: Pen, element: SkillElement, { x, y, size, turn, seed, strength }: Piece) {
  const light = lightByElement[element]
  switch (element) {
    case 'petal':
      return drawPetal(pen, light, { x, y, size: size * 0.42, turn, strength })
    case 'sword':
      return drawLightBlade(pen, light, { x, y, length: size, turn, strength })
    case 'fire':
    case 'frost':
      return withSavedState(pen, () => {
        // The tips of flames and shards point where the turn says.
        pen.translate(x, y)
        pen.rotate(turn + Math.PI / 2)
        const piece = { x: 0, y: size * 0.4, height: size, lean: 0, strength }
        if (element === 'frost') drawIceShard(pen, { ...piece, half: size * 0.2 })
        else drawFlame(pen, light, { ...piece, width: size * 0.6 })
      })
    case 'thunder': {
      const reachX = Math.cos(turn) * size * 0.6
      const reachY = Math.sin(turn) * size * 0.6
      return drawLightning(pen, light, {
        from: [x - reachX, y - reachY],
        to: [x + reachX, y + reachY],
        lineWidth: 2,
        seed,
        strength,
      })
    }
  }
}

/** Selects the path of the lightning, which changes six times in an effect. */
const lightningSeedAt = (progress: number) => Math.round(progress * 6)

/** A crescent that flies to the right and carries pieces of its element along. */
function drawWave(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = progress < 0.7 ? 1 : 1 - (progress - 0.7) * 2
  withSavedState(pen, () => {
    pen.translate(58, MIDDLE)
    pen.scale(1.05, 0.82)
    drawOrb(pen, light, { x: 62, y: 0, radius: 84, strength: 0.45 * strength })
    const arc = { radius: 104, fromAngle: -1.05, toAngle: 1.05, thickness: 52 }
    drawCrescent(pen, light, { x: 0, y: 0, ...arc, strength })
  })
  drawElementPiecesInWave(pen, element, progress, strength)
}

function drawElementPiecesInWave(pen: Pen, element: SkillElement, progress: number, strength: number) {
  const random = seededRandom(element.length + 2)
  for (let i = 0; i < 12; i++) {
    const behind = (progress * 1.3 + random()) % 1
    const y = MIDDLE + (random() - 0.5) * 124 * (1 - behind * 0.3)
    drawElementPiece(pen, element, {
      x: 146 - behind * 118,
      y,
      size: 20 + random() * 18,
      turn: progress * 3 + i,
      seed: i + lightningSeedAt(progress) * 20,
      strength: strength * (1 - behind * 0.8),
    })
  }
}

/** A pillar that rises from the ground. */
function drawPillar(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = progress < 0.6 ? 1 : 1 - (progress - 0.6) * 2.2
  const foot = { x: MIDDLE, y: GROUND_Y }
  drawRing(pen, light, {
    ...foot,
    radius: 30 + progress * 48,
    lineWidth: 3,
    strength,
    heightRatio: CIRCLE_HEIGHT,
  })
  // Flat on the ground. A round glow would be cut off at the picture's lower edge.
  withSavedState(pen, () => {
    pen.translate(foot.x, foot.y)
    pen.scale(1, CIRCLE_HEIGHT)
    drawOrb(pen, light, { x: 0, y: 0, radius: 72, strength: 0.6 * strength })
  })
  const risen = Math.min(1, progress * 2.2 + 0.25)
  pillars[element](pen, { progress, risen, strength })
}

interface PillarState {
  progress: number
  /** How much of the pillar's height has been reached, from 0 to 1. */
  risen: number
  strength: number
}

const pillars: Readonly<Record<SkillElement, (pen: Pen, state: PillarState) => void>> = {
  thunder(pen, { progress, strength }) {
    const light = lightByElement.thunder
    for (let i = 0; i < 3; i++) {
      const top = MIDDLE + (i - 1) * 40
      const bottom = MIDDLE + (i - 1) * 12
      drawLightning(pen, light, {
        from: [top, 0],
        to: [bottom, GROUND_Y],
        lineWidth: 4.5 - i * 0.8,
        seed: i + lightningSeedAt(progress) * 7,
        strength,
      })
    }
    drawOrb(pen, light, { x: MIDDLE, y: 168, radius: 44, strength })
  },
  sword(pen, { risen, strength }) {
    for (let i = -2; i <= 2; i++) {
      const fromMiddle = Math.abs(i)
      drawLightBlade(pen, lightByElement.sword, {
        x: MIDDLE + i * 27,
        y: 196 - risen * (118 - fromMiddle * 22),
        length: 104 - fromMiddle * 16,
        turn: -Math.PI / 2,
        strength,
      })
    }
  },
  fire(pen, { progress, risen, strength }) {
    const light = lightByElement.fire
    const flames = { width: 118, height: 168 * risen, progress: progress * 2 }
    drawFire(pen, light, { x: MIDDLE, y: 182, ...flames, strength })
    drawBurst(pen, light, { x: MIDDLE, y: 130, reach: 80, count: 12, progress, seed: 5, fall: -0.4 })
  },
  frost(pen, { progress, risen, strength }) {
    const drawShard = (x: number, height: number, lean: number) =>
      drawIceShard(pen, { x: MIDDLE + x, y: 184, half: 15, height: height * risen, lean, strength })
    drawShard(-46, 70, -16)
    drawShard(44, 82, 18)
    drawShard(-22, 118, -9)
    drawShard(24, 108, 9)
    drawShard(0, 154, 0)
    drawSpark(pen, lightByElement.frost, { x: MIDDLE, y: 40, size: 14 * (1 - progress) })
  },
  petal(pen, { progress, risen, strength }) {
    const count = 34
    for (let i = 0; i < count; i++) {
      const rise = ((i / count + progress * 0.5) % 1) * risen
      // The golden angle: with fractions of a turn the petals would stand in columns.
      const angle = i * 2.4 + progress * 4
      drawPetal(pen, lightByElement.petal, {
        x: MIDDLE + Math.cos(angle) * (58 - rise * 22),
        y: 178 - rise * 160 + Math.sin(angle) * 12,
        size: 9 + Math.sin(angle) * 3,
        turn: angle,
        strength,
      })
    }
  },
}

/** An explosion in all directions. */
function drawBlast(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = 1 - progress * 0.85
  const middle = { x: MIDDLE, y: MIDDLE }
  drawOrb(pen, light, { ...middle, radius: 92 * (0.5 + progress * 0.5), strength: strength * 0.8 })
  const ringRadius = 20 + Math.sqrt(progress) * 72
  drawRing(pen, light, { ...middle, radius: ringRadius, lineWidth: 7 * (1 - progress) + 1.5, strength })
  drawElementPiecesInBlast(pen, element, progress, strength)
  // At first a flash hides where the pieces come from.
  const flash = 1 - progress * 2
  drawOrb(pen, light, { ...middle, radius: 40 * flash, strength: flash })
  drawBurst(pen, light, { ...middle, reach: 96, count: 14, progress, seed: 9 })
}

function drawElementPiecesInBlast(pen: Pen, element: SkillElement, progress: number, strength: number) {
  const isPetal = element === 'petal'
  const count = isPetal || element === 'fire' ? 18 : 9
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * FULL_TURN + 0.3 + (isPetal ? progress : 0)
    const distance = 18 + Math.sqrt(progress) * (i % 2 ? 66 : 52)
    drawElementPiece(pen, element, {
      x: MIDDLE + Math.cos(angle) * distance,
      y: MIDDLE + Math.sin(angle) * distance * 0.9,
      size: 40 - progress * 14,
      turn: angle,
      seed: i + lightningSeedAt(progress) * 9,
      strength,
    })
  }
}

/** The x of a missile's head. */
const MISSILE_HEAD_X = 138

/** A small, fast projectile with a tail. It points to the right. */
function drawMissile(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  drawStreak(pen, light, { from: [28, MIDDLE], to: [MISSILE_HEAD_X, MIDDLE], width: 26, strength: 0.75 })
  drawMissileTail(pen, element, progress)
  drawOrb(pen, light, { x: MISSILE_HEAD_X, y: MIDDLE, radius: 34 + 3 * Math.sin(progress * FULL_TURN) })
  missileHeads[element]?.(pen, progress)
}

/** Petals or sparks that fall behind. */
function drawMissileTail(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  for (let i = 0; i < 7; i++) {
    const behind = (progress + i / 7) % 1
    const x = MISSILE_HEAD_X - behind * 108
    const y = MIDDLE + Math.sin(i * 2.1 + progress * FULL_TURN) * 11 * (0.5 + behind)
    const strength = 1 - behind
    if (element === 'petal')
      drawPetal(pen, light, { x, y, size: 9 * (1 - behind * 0.6), turn: i + progress * 4, strength })
    else drawSpark(pen, light, { x, y, size: 8 * (1 - behind), strength })
  }
}

const missileHeads: Partial<Record<SkillElement, (pen: Pen, progress: number) => void>> = {
  sword: pen => drawLightBlade(pen, lightByElement.sword, { x: 132, y: MIDDLE, length: 92, turn: 0 }),
  frost: pen =>
    withSavedState(pen, () => {
      pen.translate(116, MIDDLE)
      pen.rotate(Math.PI / 2)
      drawIceShard(pen, { x: 0, y: 0, half: 12, height: 58, lean: 0 })
    }),
  fire: (pen, progress) =>
    withSavedState(pen, () => {
      // The flames point backwards.
      pen.translate(MISSILE_HEAD_X + 16, MIDDLE)
      pen.rotate(-Math.PI / 2)
      for (const side of [-1, 1, 0]) {
        const flicker = 8 * Math.sin((progress * 2 + side * 0.3) * FULL_TURN)
        const size = side === 0 ? { width: 44, height: 100 + flicker } : { width: 30, height: 70 + flicker }
        drawFlame(pen, lightByElement.fire, {
          x: side * 8,
          y: side === 0 ? 0 : -14,
          ...size,
          lean: side * 10,
        })
      }
    }),
  thunder: (pen, progress) => {
    for (let i = 0; i < 3; i++)
      drawLightning(pen, lightByElement.thunder, {
        from: [MISSILE_HEAD_X, MIDDLE],
        to: [44 + i * 26, 84 + i * 16],
        lineWidth: 2,
        seed: i + lightningSeedAt(progress) * 5,
      })
  },
}

/** The four effects of each element, in the order of their frames. */
const effectPainters = [drawWave, drawPillar, drawBlast, drawMissile] as const

/** Draws one frame of an element's wave, pillar, blast or missile, which are numbered in this order. */
export function drawSkillEffect(pen: Pen, element: SkillElement, effect: number, progress: number) {
  effectPainters[effect]!(pen, element, progress)
}
