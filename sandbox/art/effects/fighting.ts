import { seededRandom } from '../../seededRandom'
import { type Pen, withOpacity, withPen } from '../paint'
import {
  drawBurst,
  drawCrescent,
  drawFire,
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

/** A blade of light. Without a turn it points to the right. */
function drawLightBlade(
  pen: Pen,
  x: number,
  y: number,
  long: number,
  turn: number,
  light: Light,
  strength = 1,
) {
  withPen(pen, () => {
    pen.translate(x, y)
    pen.rotate(turn)
    drawStreak(pen, -long * 0.5, 0, long * 0.62, 0, long * 0.13, light, strength)
    drawStreak(pen, -long * 0.3, -long * 0.14, -long * 0.3, long * 0.14, long * 0.07, light, strength)
  })
}

function drawIceShard(
  pen: Pen,
  x: number,
  y: number,
  wide: number,
  tall: number,
  lean: number,
  strength = 1,
) {
  const [heart, body, edge] = lights.frost
  for (const [side, color] of [
    [-1, heart],
    [1, edge],
  ] as const) {
    pen.fillStyle = withOpacity(color, 0.9 * strength)
    pen.beginPath()
    pen.moveTo(x + lean, y - tall)
    pen.lineTo(x + side * wide + lean * 0.4, y - tall * 0.55)
    pen.lineTo(x + side * wide * 0.7, y)
    pen.lineTo(x, y)
    pen.fill()
  }
  pen.strokeStyle = withOpacity(body, strength)
  pen.lineWidth = 1.5
  pen.stroke()
}

/** Draws one piece of an element: a petal, a blade of light, a flame, a shard of ice or a bolt of lightning. */
function drawPiece(
  pen: Pen,
  element: SkillElement,
  x: number,
  y: number,
  size: number,
  turn: number,
  seed: number,
  strength: number,
) {
  const light = lightByElement[element]
  const foot = y + size * 0.4
  switch (element) {
    case 'petal':
      return drawPetal(pen, x, y, size * 0.42, turn, light, strength)
    case 'sword':
      return drawLightBlade(pen, x, y, size, turn, light, strength)
    case 'fire':
      return drawFire(pen, x, foot, size * 0.8, size, light, seed * 0.13, strength)
    case 'frost':
      return drawIceShard(pen, x, foot, size * 0.2, size, Math.cos(turn) * size * 0.3, strength)
    case 'thunder': {
      const reachX = Math.cos(turn) * size * 0.6
      const reachY = Math.sin(turn) * size * 0.6
      return drawLightning(pen, x - reachX, y - reachY, x + reachX, y + reachY, 2, light, seed, strength)
    }
  }
}

/** Flies to the right: a crescent that carries pieces of its element along. */
function drawWave(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = progress < 0.7 ? 1 : 1 - (progress - 0.7) * 2
  withPen(pen, () => {
    pen.translate(58, 100)
    pen.scale(1.05, 0.82)
    drawOrb(pen, 62, 0, 84, light, 0.45 * strength)
    drawCrescent(pen, 0, 0, 104, -1.05, 1.05, 52, light, strength)
  })
  const random = seededRandom(element.length + 2)
  for (let i = 0; i < 12; i++) {
    const back = (progress * 1.3 + random()) % 1
    const y = 100 + (random() - 0.5) * 124 * (1 - back * 0.3)
    drawPiece(
      pen,
      element,
      146 - back * 118,
      y,
      20 + random() * 18,
      progress * 3 + i,
      i + Math.round(progress * 6) * 20,
      strength * (1 - back * 0.8),
    )
  }
}

/** Rises from the ground. */
function drawPillar(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = progress < 0.6 ? 1 : 1 - (progress - 0.6) * 2.2
  drawRing(pen, 100, 172, 30 + progress * 48, 3, light, strength, 0.38)
  drawOrb(pen, 100, 172, 70, light, 0.5 * strength)
  const risen = Math.min(1, progress * 2.2 + 0.25)
  pillars[element](pen, progress, risen, strength)
}

/** `risen` says how much of the pillar's height has been reached, from 0 to 1. */
type DrawPillar = (pen: Pen, progress: number, risen: number, strength: number) => void

const pillars: Readonly<Record<SkillElement, DrawPillar>> = {
  thunder(pen, progress, _risen, strength) {
    const light = lightByElement.thunder
    for (let i = 0; i < 3; i++) {
      const top = 100 + (i - 1) * 40
      const bottom = 100 + (i - 1) * 12
      const seed = i + Math.round(progress * 6) * 7
      drawLightning(pen, top, 0, bottom, 172, 4.5 - i * 0.8, light, seed, strength)
    }
    drawOrb(pen, 100, 168, 44, light, strength)
  },
  sword(pen, _progress, risen, strength) {
    for (let i = -2; i <= 2; i++) {
      const y = 196 - risen * (118 - Math.abs(i) * 22)
      const long = 104 - Math.abs(i) * 16
      drawLightBlade(pen, 100 + i * 27, y, long, -Math.PI / 2, lightByElement.sword, strength)
    }
  },
  fire(pen, progress, risen, strength) {
    const light = lightByElement.fire
    drawFire(pen, 100, 182, 118, 168 * risen, light, progress * 2, strength)
    drawBurst(pen, 100, 130, 80, 12, progress, light, 5, -0.4)
  },
  frost(pen, progress, risen, strength) {
    for (const [x, tall, lean] of [
      [-46, 70, -16],
      [44, 82, 18],
      [-22, 118, -9],
      [24, 108, 9],
      [0, 154, 0],
    ] as const) {
      drawIceShard(pen, 100 + x, 184, 15, tall * risen, lean, strength)
    }
    drawSpark(pen, 100, 40, 14 * (1 - progress), lightByElement.frost)
  },
  petal(pen, progress, risen, strength) {
    for (let i = 0; i < 34; i++) {
      const rise = ((i / 34 + progress * 0.5) % 1) * risen
      const angle = i * 0.9 + progress * 4
      const x = 100 + Math.cos(angle) * (58 - rise * 22)
      const y = 178 - rise * 160 + Math.sin(angle) * 12
      drawPetal(pen, x, y, 9 + Math.sin(angle) * 3, angle, lightByElement.petal, strength)
    }
  },
}

/** Explodes in all directions. */
function drawBlast(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  const strength = 1 - progress * 0.85
  drawOrb(pen, 100, 100, 92 * (0.5 + progress * 0.5), light, strength * 0.8)
  drawRing(pen, 100, 100, 20 + Math.sqrt(progress) * 72, 7 * (1 - progress) + 1.5, light, strength)
  const count = element === 'petal' ? 18 : 9
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * FULL_TURN + 0.3 + (element === 'petal' ? progress : 0)
    const out = 18 + Math.sqrt(progress) * (i % 2 ? 66 : 52)
    drawPiece(
      pen,
      element,
      100 + Math.cos(angle) * out,
      100 + Math.sin(angle) * out * 0.9,
      40 - progress * 14,
      angle,
      i + Math.round(progress * 6) * 9,
      strength,
    )
  }
  drawBurst(pen, 100, 100, 96, 14, progress, light, 9)
}

/** A small, fast projectile with a tail. It points to the right. */
function drawMissile(pen: Pen, element: SkillElement, progress: number) {
  const light = lightByElement[element]
  drawStreak(pen, 28, 100, 138, 100, 26, light, 0.75)
  for (let i = 0; i < 7; i++) {
    const back = (progress + i / 7) % 1
    const y = 100 + Math.sin(i * 2.1 + progress * FULL_TURN) * 11 * (0.5 + back)
    if (element === 'petal')
      drawPetal(pen, 138 - back * 108, y, 9 * (1 - back * 0.6), i + progress * 4, light, 1 - back)
    else drawSpark(pen, 138 - back * 108, y, 8 * (1 - back), light, 1 - back)
  }
  drawOrb(pen, 138, 100, 34 + 3 * Math.sin(progress * FULL_TURN), light)
  if (element === 'sword') drawLightBlade(pen, 132, 100, 92, 0, light)
  if (element === 'frost') {
    withPen(pen, () => {
      pen.translate(116, 100)
      pen.rotate(Math.PI / 2)
      drawIceShard(pen, 0, 0, 12, 58, 0)
    })
  }
  if (element === 'fire') {
    withPen(pen, () => {
      pen.translate(146, 100)
      pen.rotate(-Math.PI / 2)
      drawFire(pen, 0, 8, 44, 84, light, progress * 2)
    })
  }
  if (element === 'thunder')
    for (let i = 0; i < 3; i++)
      drawLightning(pen, 138, 100, 44 + i * 26, 84 + i * 16, 2, light, i + Math.round(progress * 6) * 5)
}

const effectPainters = [drawWave, drawPillar, drawBlast, drawMissile] as const

/** Draws one frame of an element's wave, pillar, blast or missile. */
export function drawSkillEffect(pen: Pen, element: SkillElement, which: number, progress: number) {
  effectPainters[which]!(pen, element, progress)
}
