import type { effectSheets } from '../../content/ids'
import { dice } from '../../dice'
import { packAtlas } from '../atlas'
import { godWeapon } from '../figures/godWeapons'
import { drawGlyph } from '../glyphs'
import { fade, type Pen, picture, ramp, roundRect, withPen, write } from '../paint'
import { fighting, type Manner } from './fighting'
import {
  burst,
  crescent,
  fire,
  type Light,
  lights,
  orb,
  petal,
  ring,
  runes,
  spark,
  streak,
  TURN,
} from './light'
import { crop } from './plants'
import * as solids from './solids'

type Sheet = keyof typeof effectSheets

/** Paints one frame; `part` runs from 0 to 1 over the effect, `row` is the effect's place among those of its sheet. */
type Frame = (pen: Pen, part: number, row: number) => void

const manner =
  (kind: Manner): Frame =>
  (pen, part, row) =>
    fighting(pen, kind, row, part)

/** In and out again, for lights that come and go. */
const arch = (part: number) => Math.sin(part * Math.PI)
const sway = (part: number) => Math.sin(part * TURN)

/** How many effects a sheet holds one behind the other; one where nothing is said. */
const rows: Partial<Record<Sheet, number>> = {
  soulPoint: 6,
  drops: 3,
  petals: 6,
  states: 3,
  petalStorm: 4,
  swordLight: 4,
  flame: 4,
  frost: 4,
  thunder: 4,
  godWeapons: 3,
  treasures: 3,
  divineSwords: 3,
  arraySpirits: 3,
  footPrints: 3,
  gatherings: 4,
  crops: 9,
  homePet: 4,
}

const grades: readonly Light[] = [lights.jade, lights.blue, lights.gold]

/** Light that runs around a frame. */
function runningLight(pen: Pen, x: number, y: number, width: number, height: number, part: number) {
  const around = 2 * (width + height)
  const at = (way: number): readonly [number, number] => {
    const on = ((way % around) + around) % around
    if (on < width) return [x + on, y]
    if (on < width + height) return [x + width, y + on - width]
    if (on < width * 2 + height) return [x + width - (on - width - height), y + height]
    return [x, y + height - (on - width * 2 - height)]
  }
  pen.strokeStyle = fade('#ffe9a0', 0.55 + 0.25 * sway(part))
  pen.lineWidth = 3
  pen.stroke(roundRect(x, y, width, height, 8))
  for (const start of [0, 0.5]) {
    for (let i = 0; i < 26; i++) {
      const [px, py] = at((start + part * 0.5) * around - i * 3.4)
      orb(pen, px, py, 9 - i * 0.28, lights.gold, 1 - i / 26)
    }
    spark(pen, ...at((start + part * 0.5) * around), 12, lights.gold)
  }
}

function wordOfLight(pen: Pen, text: string, part: number) {
  const { width, height } = pen.canvas
  const shown = Math.min(1, part * 3.2)
  const left = part > 0.8 ? (1 - part) * 5 : 1
  withPen(pen, () => {
    pen.globalAlpha = Math.min(shown, left)
    pen.translate(width / 2, height / 2 - part * 8)
    const size = 1.5 - shown * 0.5
    pen.scale(size, size)
    withPen(pen, () => {
      pen.scale(1, 0.5)
      orb(pen, 0, 0, 146, lights.gold, 0.6)
    })
    write(pen, text, 0, 0, 56, { rim: 4, shadow: 8 })
  })
}

/** Along the way of its tip, from over the head to the ground in front of who strikes. */
function blade(pen: Pen, part: number, away: boolean) {
  const { width, height } = pen.canvas
  const strength = Math.min(1, part * 4, (1 - part) * 2.5)
  const head = Math.min(1, part * 1.3)
  const [from, to] = away ? [-1.6, 0.6] : [-1.6, 0.85]
  const [shoulder, reach] = away ? [95, 88] : [75, 100]
  withPen(pen, () => {
    pen.translate(width / 2, height - shoulder)
    pen.scale(0.88, reach / 100)
    crescent(
      pen,
      0,
      0,
      100,
      from + (to - from) * Math.max(0, head - 0.7),
      from + (to - from) * head,
      30,
      away ? lights.blue : lights.jade,
      strength,
    )
  })
}

const frames: Readonly<Record<Sheet, Frame>> = {
  portal: (pen, part) => {
    ring(pen, 100, 62, 84 + 4 * sway(part), 3, lights.jade, 0.9, 0.5)
    runes(pen, 100, 62, 70, (part * TURN) / 6, lights.jade, 0.5, 0.85)
    orb(pen, 100, 62, 58, lights.jade, 0.35)
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * TURN + part * 0.8
      const rise = (part + i * 0.37) % 1
      streak(
        pen,
        100 + Math.cos(angle) * 76,
        62 + Math.sin(angle) * 36 - rise * 16,
        100 + Math.cos(angle) * 76,
        50 + Math.sin(angle) * 36 - rise * 44,
        5,
        lights.jade,
        1 - rise,
      )
    }
  },
  touchMark: (pen, part) => {
    for (const lag of [0, 0.3]) {
      const moment = Math.max(0, part - lag) / (1 - lag)
      if (moment > 0 || lag === 0) ring(pen, 45, 25, 8 + moment * 30, 2.4, lights.white, 1 - moment, 0.52)
    }
    orb(pen, 45, 25, 12 * (1 - part), lights.white)
  },
  levelUp: (pen, part) => {
    const strength = arch(part) ** 0.6
    runes(pen, 100, 218, 78, part * 2, lights.gold, 0.45, strength)
    const top = 232 - 232 * Math.min(1, part * 2.4)
    const pillar = picture(112, 260, own => {
      own.fillStyle = ramp(
        own,
        0,
        0,
        112,
        0,
        [0, 0.55, 0.85, 0.55, 0].map(opacity => fade('#ffe9a0', opacity * strength)),
      )
      own.fillRect(0, top, 112, 226 - top)
      own.globalCompositeOperation = 'destination-in'
      own.fillStyle = ramp(own, 0, top, 0, 226, [fade('#000000', 0), fade('#000000', 0.8), '#000000'])
      own.fillRect(0, top, 112, 226 - top)
    })
    pen.drawImage(pillar, 44, 0)
    const random = dice(4)
    for (let i = 0; i < 22; i++) {
      const rise = (part * 1.6 + random()) % 1
      spark(
        pen,
        100 + (random() - 0.5) * 130,
        224 - rise * 200,
        4 + random() * 7,
        lights.gold,
        strength * (1 - rise),
      )
    }
  },
  taskDone: (pen, part) => {
    burst(pen, 150, 80, 150, 34, part, lights.gold, 3)
    wordOfLight(pen, '任务完成', part)
  },
  taskTaken: (pen, part) => {
    const open = Math.min(1, part * 3)
    withPen(pen, () => {
      pen.globalAlpha = part > 0.8 ? (1 - part) * 5 : 1
      pen.fillStyle = ramp(pen, 0, 44, 0, 116, ['#fff6da', '#efe1c2', '#d8c290'])
      pen.fillRect(150 - 122 * open, 46, 244 * open, 68)
      for (const side of [-1, 1]) {
        pen.fillStyle = ramp(pen, 0, 36, 0, 124, ['#e0ab45', '#7a4d17'])
        pen.fill(roundRect(150 + side * 122 * open - 6, 36, 12, 88, 5))
      }
    })
    wordOfLight(pen, '接受任务', part)
  },
  finger: (pen, part) => {
    if (part > 0.4) ring(pen, 75, 100, 6 + (part - 0.4) * 20, 2, lights.gold, 1.4 - part * 1.4)
    const back = (1 - arch(part)) * 5
    drawGlyph(pen, 'pointing', 89 + back * 0.6, 119 + back, 40, { hue: 'parchment', turn: -166 })
  },
  blessingBag: (pen, part) => {
    const bounce = Math.abs(sway(part * 0.5)) * 14
    solids.place(pen, solids.bag('#d8382e'), 50, 84 - bounce, 1.4)
    spark(pen, 24 + part * 40, 30, 9 * arch(part), lights.gold)
  },
  buttonGlow: (pen, part) => runningLight(pen, 15, 15, 120, 54, part),
  iconGlow: (pen, part) => runningLight(pen, 14, 14, 72, 72, part),
  mapMark: (pen, part) =>
    drawGlyph(pen, 'position-marker', 20, 30 - 5 * Math.abs(sway(part * 0.5)), 36, { hue: 'cinnabar' }),
  halo: (pen, part) => {
    orb(pen, 120, 66, 100, lights.gold, 0.25)
    runes(pen, 120, 66, 108, (part * TURN) / 8, lights.gold, 0.5)
  },
  bladeArc: (pen, part) => blade(pen, part, false),
  bladeArcBack: (pen, part) => blade(pen, part, true),
  soulBurst: (pen, part) => {
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * TURN + 0.2
      const [from, to] = [20 + part * 90, 40 + Math.sqrt(part) * 108]
      streak(
        pen,
        150 + Math.cos(angle) * from,
        150 + Math.sin(angle) * from,
        150 + Math.cos(angle) * to,
        150 + Math.sin(angle) * to,
        15 * (1 - part),
        lights.gold,
        1 - part * 0.7,
      )
    }
    ring(pen, 150, 150, 16 + part * 120, 5 * (1 - part) + 1, lights.gold, 1 - part)
    orb(pen, 150, 150, 90 * (1 - part * 0.8), lights.gold, 1 - part)
  },
  soulPoint: (pen, part, row) => {
    const light = [lights.gold, lights.white, lights.jade, lights.blue, lights.purple, lights.orange][row]!
    orb(pen, 25, 25, 20 + 3 * sway(part), light)
    spark(pen, 25, 25, 15 + 5 * sway(part), light)
  },
  drops: (pen, part, row) => {
    const mesh = [solids.bag('#3f8f7c'), solids.coins(), solids.ingot()][row]!
    orb(pen, 25, 34, 22, lights.gold, 0.4)
    solids.place(pen, mesh, 25, 42, [0.78, 1.05, 0.95][row]!)
    spark(pen, 13 + part * 24, 14 + part * 6, 7 * arch((part + 0.15) % 1), lights.white)
  },
  hit: (pen, part) => {
    for (let i = 0; i < 7; i++) {
      const angle = i * 0.9 + 0.3
      const reach = 20 + Math.sqrt(part) * 38
      streak(
        pen,
        60 + Math.cos(angle) * part * 26,
        60 + Math.sin(angle) * part * 26,
        60 + Math.cos(angle) * reach,
        60 + Math.sin(angle) * reach,
        9 * (1 - part),
        lights.white,
        1 - part * 0.8,
      )
    }
    orb(pen, 60, 60, 34 * (1 - part), lights.white)
  },
  petals: (pen, _part, row) => {
    if (row < 3)
      return petal(
        pen,
        20,
        20,
        12 + row * 2,
        row * 1.1,
        [lights.petal, ['#ffffff', '#ffe4ec', '#ffb8cc'], ['#fff0d8', '#ffc08a', '#f08a5a']][row] as Light,
      )
    const [sign, hue] = [
      ['hearts', 'cinnabar'],
      ['lantern-flame', 'cinnabar'],
      ['maple-leaf', 'gold'],
    ][row - 3] as [string, 'gold']
    drawGlyph(pen, sign, 20, 20, 31, { hue })
  },
  states: (pen, part, row) => {
    if (row === 0) {
      for (let i = 0; i < 4; i++) {
        const angle = (i / 4 + part / 4) * TURN
        spark(
          pen,
          70 + Math.cos(angle) * 34,
          64 + Math.sin(angle) * 10,
          10 + Math.sin(angle) * 3,
          lights.gold,
        )
      }
    } else if (row === 1) {
      pen.fillStyle = ramp(pen, 12, 0, 128, 0, [
        fade('#fff6c0', 0.55),
        fade('#ffd24a', 0.12),
        fade('#ffd24a', 0.12),
        fade('#f0a030', 0.5),
      ])
      pen.beginPath()
      pen.moveTo(16, 166)
      pen.bezierCurveTo(22, 60, 40, 18, 70, 16)
      pen.bezierCurveTo(100, 18, 118, 60, 124, 166)
      pen.closePath()
      pen.fill()
      pen.strokeStyle = fade('#fff3b0', 0.75 + 0.2 * sway(part))
      pen.lineWidth = 2.5
      pen.stroke()
      for (const [index, y] of [62, 104, 146].entries())
        ring(pen, 70, y, 30 + index * 11, 1.2, lights.gold, 0.5, 0.3)
    } else {
      const random = dice(8)
      for (let i = 0; i < 12; i++) {
        const rise = (part + random()) % 1
        orb(
          pen,
          70 + (random() - 0.5) * 76,
          150 - rise * 116,
          20 + random() * 14,
          ['#ff9a80', '#d8382e', '#7a1418'],
          0.6 * arch(rise),
        )
      }
    }
  },
  petalStorm: manner('petal'),
  swordLight: manner('sword'),
  flame: manner('fire'),
  frost: manner('frost'),
  thunder: manner('thunder'),

  godWeapons: (pen, part, row) => {
    const [kind, color, light] = [
      ['cudgel', '#6fc8ff', lights.blue],
      ['blade', '#ff7a3a', lights.orange],
      ['axe', '#b48cff', lights.purple],
    ][row] as ['cudgel', string, Light]
    orb(pen, 80, 150, 78 + 6 * sway(part), light, 0.55)
    solids.place(pen, godWeapon(kind, color), 80, 258 + 5 * sway(part), 1.08, 18 + 14 * sway(part), 0)
    for (let i = 0; i < 6; i++)
      spark(
        pen,
        80 + Math.sin(i * 2 + part * TURN) * 52,
        250 - ((part + i / 6) % 1) * 210,
        7,
        light,
        arch((part + i / 6) % 1),
      )
  },
  treasures: (pen, part, row) => {
    const lift = 4 * sway(part)
    orb(pen, 60, 62 - lift, 50, grades[row]!, 0.3 + row * 0.18)
    if (row > 0) ring(pen, 60, 92, 38 + row * 5, 1.8, grades[row]!, 0.8, 0.3)
    solids.place(pen, solids.gourd(row), 60, 94 - lift, 0.88 + row * 0.09)
    if (row > 1)
      for (let i = 0; i < 5; i++)
        spark(
          pen,
          60 + Math.cos(part * TURN + i * 1.26) * 46,
          62 + Math.sin(part * TURN + i * 1.26) * 18,
          7,
          lights.gold,
        )
  },
  divineSwords: (pen, part, row) => {
    const lift = 5 * sway(part)
    orb(pen, 50, 90, 46, lights.blue, 0.35 + row * 0.15)
    solids.place(
      pen,
      solids.divineSword('#6fc8ff'),
      50,
      158 - lift,
      0.66 + row * 0.06,
      12 + 20 * sway(part),
      0,
    )
    if (row > 0)
      for (let i = 0; i < row * 3; i++)
        spark(
          pen,
          50 + Math.sin(i * 2.2 + part * TURN) * 34,
          160 - ((part + i / (row * 3)) % 1) * 130,
          6,
          lights.blue,
          arch((part + i / (row * 3)) % 1),
        )
    if (row > 1) ring(pen, 50, 150 - lift, 34, 1.6, lights.gold, 0.9, 0.3)
  },
  arraySpirits: (pen, part, row) => {
    orb(pen, 100, 56, 86, grades[row]!, 0.2)
    runes(pen, 100, 56, 88, (part * TURN) / 6, grades[row]!, 0.52, 1, 4 + row * 2)
    if (row > 1)
      for (let i = 0; i < 6; i++)
        spark(
          pen,
          100 + Math.cos((i / 6 + part / 6) * TURN) * 88,
          56 + Math.sin((i / 6 + part / 6) * TURN) * 46,
          8,
          lights.gold,
        )
  },
  footPrints: (pen, part, row) => {
    const strength = arch(Math.min(1, part * 0.9 + 0.15))
    if (row === 0)
      for (const [x, r] of [
        [34, 15],
        [52, 20],
        [70, 14],
      ] as const)
        orb(pen, x, 34 - part * 8, r, lights.white, strength)
    else if (row === 1) {
      ring(pen, 50, 36, 12 + part * 26, 1.5, lights.petal, strength * 0.7, 0.45)
      for (let i = 0; i < 7; i++)
        petal(
          pen,
          50 + Math.cos((i / 7) * TURN) * 18 * (0.5 + part * 0.6),
          36 + Math.sin((i / 7) * TURN) * 9 * (0.5 + part * 0.6),
          9,
          (i / 7) * TURN,
          lights.petal,
          strength,
        )
    } else fire(pen, 50, 50, 62, 42 * strength, lights.orange, part, strength)
  },
  gatherings: (pen, part, row) => {
    const mesh = [solids.herb, solids.chest, solids.ore, solids.warBanner][row]!()
    orb(pen, 50, 92, 42, row === 0 ? lights.jade : lights.gold, 0.4 + 0.12 * sway(part))
    solids.place(pen, mesh, row === 3 ? 38 : 50, 112, [1.05, 1.15, 0.95, 0.74][row]!, row === 3 ? 0 : 25)
    for (let i = 0; i < 4; i++) {
      const rise = (part + i / 4) % 1
      spark(pen, 28 + i * 15, 92 - rise * 60, 8 * arch(rise), row === 0 ? lights.jade : lights.gold)
    }
  },
  crops: (pen, _part, row) => {
    const stage = row % 3
    if (stage === 2) orb(pen, 40, 38, 38, lights.gold, 0.5)
    solids.place(pen, crop(Math.floor(row / 3), stage), 40, 68, [1.3, 1.25, 1.12][stage]!, 12, 26)
  },
  homePet: (pen, part, row) => {
    if (row === 0) {
      orb(pen, 80, 98, 62, lights.gold, 0.35 + 0.12 * sway(part))
      withPen(pen, () => {
        pen.translate(80, 140)
        pen.rotate(0.05 * sway(part))
        pen.translate(-80, -140)
        solids.place(pen, solids.egg(), 80, 140, 0.98)
      })
      return
    }
    if (row === 3) orb(pen, 80, 90, 78, lights.orange, 0.4)
    solids.place(pen, solids.homeFox(row as 1, part), 78, 140, [0.9, 1.25, 1.32][row - 1]!, 38, 22)
  },
}

/** The atlas of one sheet of effects. */
export function makeSheet(
  name: Sheet,
  { picture: path, frames: count, width, height }: (typeof effectSheets)[Sheet],
) {
  const paint = frames[name]
  if (!paint)
    throw new Error(`Nobody draws the effects "${name}": add them to sandbox/art/effects/effects.ts`)
  const each = count / (rows[name] ?? 1)
  const pictures = new Map(
    Array.from({ length: count }, (_, index) => [
      `7_${path}_${1000 + index}.png`,
      picture(width, height, pen => paint(pen, (index % each) / each, Math.floor(index / each))),
    ]),
  )
  return packAtlas(`imgs/effects/${path}.png`, pictures, { form: 'figure', trim: true })
}
