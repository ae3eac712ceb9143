import { dice } from '../../dice'
import { fade, type Pen, withPen } from '../paint'
import {
  bolt,
  burst,
  crescent,
  fire,
  type Light,
  lights,
  orb,
  petal,
  ring,
  spark,
  streak,
  TURN,
} from './light'

/** The five manners of fighting. */
export type Manner = 'petal' | 'sword' | 'fire' | 'frost' | 'thunder'

const lightOf: Readonly<Record<Manner, Light>> = {
  petal: lights.petal,
  sword: lights.jade,
  fire: lights.orange,
  frost: lights.frost,
  thunder: lights.thunder,
}

/** A blade made of light that points along the x axis. */
function lightBlade(pen: Pen, x: number, y: number, long: number, turn: number, light: Light, strength = 1) {
  withPen(pen, () => {
    pen.translate(x, y)
    pen.rotate(turn)
    streak(pen, -long * 0.5, 0, long * 0.62, 0, long * 0.13, light, strength)
    streak(pen, -long * 0.3, -long * 0.14, -long * 0.3, long * 0.14, long * 0.07, light, strength)
  })
}

function shard(pen: Pen, x: number, y: number, wide: number, tall: number, lean: number, strength = 1) {
  const [heart, body, edge] = lights.frost
  for (const [side, color] of [
    [-1, heart],
    [1, edge],
  ] as const) {
    pen.fillStyle = fade(color, 0.9 * strength)
    pen.beginPath()
    pen.moveTo(x + lean, y - tall)
    pen.lineTo(x + side * wide + lean * 0.4, y - tall * 0.55)
    pen.lineTo(x + side * wide * 0.7, y)
    pen.lineTo(x, y)
    pen.fill()
  }
  pen.strokeStyle = fade(body, strength)
  pen.lineWidth = 1.5
  pen.stroke()
}

/** What each manner is made of, scattered over a place: leaves, blades, flames, shards or lightning. */
function scatter(
  pen: Pen,
  kind: Manner,
  x: number,
  y: number,
  size: number,
  turn: number,
  seed: number,
  strength: number,
) {
  const light = lightOf[kind]
  if (kind === 'petal') petal(pen, x, y, size * 0.42, turn, light, strength)
  else if (kind === 'sword') lightBlade(pen, x, y, size, turn, light, strength)
  else if (kind === 'fire') fire(pen, x, y + size * 0.4, size * 0.8, size, light, seed * 0.13, strength)
  else if (kind === 'frost')
    shard(pen, x, y + size * 0.4, size * 0.2, size, Math.cos(turn) * size * 0.3, strength)
  else
    bolt(
      pen,
      x - Math.cos(turn) * size * 0.6,
      y - Math.sin(turn) * size * 0.6,
      x + Math.cos(turn) * size * 0.6,
      y + Math.sin(turn) * size * 0.6,
      2,
      light,
      seed,
      strength,
    )
}

/** Flies to the right: a crescent front that carries its element along. */
function wave(pen: Pen, kind: Manner, part: number) {
  const light = lightOf[kind]
  const strength = part < 0.7 ? 1 : 1 - (part - 0.7) * 2
  withPen(pen, () => {
    pen.translate(58, 100)
    pen.scale(1.05, 0.82)
    orb(pen, 62, 0, 84, light, 0.45 * strength)
    crescent(pen, 0, 0, 104, -1.05, 1.05, 52, light, strength)
  })
  const random = dice(kind.length + 2)
  for (let i = 0; i < 12; i++) {
    const back = (part * 1.3 + random()) % 1
    const y = 100 + (random() - 0.5) * 124 * (1 - back * 0.3)
    scatter(
      pen,
      kind,
      146 - back * 118,
      y,
      20 + random() * 18,
      part * 3 + i,
      i + Math.round(part * 6) * 20,
      strength * (1 - back * 0.8),
    )
  }
}

/** Rises from the ground. */
function pillar(pen: Pen, kind: Manner, part: number) {
  const light = lightOf[kind]
  const risen = Math.min(1, part * 2.2 + 0.25)
  const strength = part < 0.6 ? 1 : 1 - (part - 0.6) * 2.2
  ring(pen, 100, 172, 30 + part * 48, 3, light, strength, 0.38)
  orb(pen, 100, 172, 70, light, 0.5 * strength)
  if (kind === 'thunder') {
    for (let i = 0; i < 3; i++)
      bolt(
        pen,
        100 + (i - 1) * 40,
        0,
        100 + (i - 1) * 12,
        172,
        4.5 - i * 0.8,
        light,
        i + Math.round(part * 6) * 7,
        strength,
      )
    return orb(pen, 100, 168, 44, light, strength)
  }
  if (kind === 'sword') {
    for (let i = -2; i <= 2; i++)
      lightBlade(
        pen,
        100 + i * 27,
        196 - risen * (118 - Math.abs(i) * 22),
        104 - Math.abs(i) * 16,
        -Math.PI / 2,
        light,
        strength,
      )
    return
  }
  if (kind === 'fire') {
    fire(pen, 100, 182, 118, 168 * risen, light, part * 2, strength)
    return burst(pen, 100, 130, 80, 12, part, light, 5, -0.4)
  }
  if (kind === 'frost') {
    for (const [x, tall, lean] of [
      [-46, 70, -16],
      [44, 82, 18],
      [-22, 118, -9],
      [24, 108, 9],
      [0, 154, 0],
    ] as const)
      shard(pen, 100 + x, 184, 15, tall * risen, lean, strength)
    return spark(pen, 100, 40, 14 * (1 - part), light)
  }
  for (let i = 0; i < 34; i++) {
    const rise = ((i / 34 + part * 0.5) % 1) * risen
    const angle = i * 0.9 + part * 4
    petal(
      pen,
      100 + Math.cos(angle) * (58 - rise * 22),
      178 - rise * 160 + Math.sin(angle) * 12,
      9 + Math.sin(angle) * 3,
      angle,
      light,
      strength,
    )
  }
}

/** Goes off in all directions. */
function blast(pen: Pen, kind: Manner, part: number) {
  const light = lightOf[kind]
  const strength = 1 - part * 0.85
  orb(pen, 100, 100, 92 * (0.5 + part * 0.5), light, strength * 0.8)
  ring(pen, 100, 100, 20 + Math.sqrt(part) * 72, 7 * (1 - part) + 1.5, light, strength)
  const count = kind === 'petal' ? 18 : 9
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * TURN + 0.3 + (kind === 'petal' ? part : 0)
    const out = 18 + Math.sqrt(part) * (i % 2 ? 66 : 52)
    scatter(
      pen,
      kind,
      100 + Math.cos(angle) * out,
      100 + Math.sin(angle) * out * 0.9,
      40 - part * 14,
      angle,
      i + Math.round(part * 6) * 9,
      strength,
    )
  }
  burst(pen, 100, 100, 96, 14, part, light, 9)
}

/** Small and fast, with a tail; points to the right. */
function missile(pen: Pen, kind: Manner, part: number) {
  const light = lightOf[kind]
  streak(pen, 28, 100, 138, 100, 26, light, 0.75)
  for (let i = 0; i < 7; i++) {
    const back = (part + i / 7) % 1
    const y = 100 + Math.sin(i * 2.1 + part * TURN) * 11 * (0.5 + back)
    if (kind === 'petal') petal(pen, 138 - back * 108, y, 9 * (1 - back * 0.6), i + part * 4, light, 1 - back)
    else spark(pen, 138 - back * 108, y, 8 * (1 - back), light, 1 - back)
  }
  orb(pen, 138, 100, 34 + 3 * Math.sin(part * TURN), light)
  if (kind === 'sword') lightBlade(pen, 132, 100, 92, 0, light)
  if (kind === 'frost') {
    withPen(pen, () => {
      pen.translate(116, 100)
      pen.rotate(Math.PI / 2)
      shard(pen, 0, 0, 12, 58, 0)
    })
  }
  if (kind === 'fire') {
    withPen(pen, () => {
      pen.translate(146, 100)
      pen.rotate(-Math.PI / 2)
      fire(pen, 0, 8, 44, 84, light, part * 2)
    })
  }
  if (kind === 'thunder')
    for (let i = 0; i < 3; i++)
      bolt(pen, 138, 100, 44 + i * 26, 84 + i * 16, 2, light, i + Math.round(part * 6) * 5)
}

const parts = [wave, pillar, blast, missile] as const

/** One frame of a manner: its wave, its pillar, its blast or its missile. */
export function fighting(pen: Pen, kind: Manner, which: number, part: number) {
  parts[which]!(pen, kind, part)
}
