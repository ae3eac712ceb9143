import type { effectSheets } from '../../content/ids'
import { seededRandom } from '../../seededRandom'
import { packAtlas } from '../atlas'
import { godWeaponMesh } from '../figures/godWeapons'
import { drawGlyph } from '../glyphs'
import {
  fillShape,
  horizontalGradient,
  type Pen,
  picture,
  strokeShape,
  verticalGradient,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { roundRect } from '../shapes'
import { drawSkillEffect, type SkillElement } from './fighting'
import {
  drawBurst,
  drawCrescent,
  drawFire,
  drawOrb,
  drawPetal,
  drawRing,
  drawRuneCircle,
  drawSpark,
  drawStreak,
  FULL_TURN,
  type Light,
  lights,
} from './light'
import { cropMesh } from './plants'
import * as solids from './solids'

type Sheet = keyof typeof effectSheets

/** Paints one frame. `progress` runs from 0 to 1 over the effect, `row` is the index of the effect in its sheet. */
type FramePainter = (pen: Pen, progress: number, row: number) => void

const skillEffect =
  (kind: SkillElement): FramePainter =>
  (pen, progress, row) =>
    drawSkillEffect(pen, kind, row, progress)

/** Rises from 0 to 1 and falls back to 0, for lights that fade in and out. */
const riseAndFall = (progress: number) => Math.sin(progress * Math.PI)
const sineWave = (progress: number) => Math.sin(progress * FULL_TURN)

/** How many effects a sheet holds, one after the other. Sheets that are not listed hold one. */
const effectsPerSheet: Partial<Record<Sheet, number>> = {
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

const stageLights: readonly Light[] = [lights.jade, lights.blue, lights.gold]

/** A light that runs around a frame. */
function drawRunningLight(pen: Pen, x: number, y: number, width: number, height: number, progress: number) {
  const around = 2 * (width + height)
  const at = (way: number): readonly [number, number] => {
    const on = ((way % around) + around) % around
    if (on < width) return [x + on, y]
    if (on < width + height) return [x + width, y + on - width]
    if (on < width * 2 + height) return [x + width - (on - width - height), y + height]
    return [x, y + height - (on - width * 2 - height)]
  }
  strokeShape(
    pen,
    roundRect(x, y, width, height, 8),
    withOpacity('#ffe9a0', 0.55 + 0.25 * sineWave(progress)),
    3,
  )
  for (const start of [0, 0.5]) {
    for (let i = 0; i < 26; i++) {
      const [px, py] = at((start + progress * 0.5) * around - i * 3.4)
      drawOrb(pen, px, py, 9 - i * 0.28, lights.gold, 1 - i / 26)
    }
    drawSpark(pen, ...at((start + progress * 0.5) * around), 12, lights.gold)
  }
}

function drawGlowingText(pen: Pen, text: string, progress: number) {
  const { width, height } = pen.canvas
  const shown = Math.min(1, progress * 3.2)
  const left = progress > 0.8 ? (1 - progress) * 5 : 1
  withPen(pen, () => {
    pen.globalAlpha = Math.min(shown, left)
    pen.translate(width / 2, height / 2 - progress * 8)
    const size = 1.5 - shown * 0.5
    pen.scale(size, size)
    withPen(pen, () => {
      pen.scale(1, 0.5)
      drawOrb(pen, 0, 0, 146, lights.gold, 0.6)
    })
    write(pen, text, 56, { x: 0, y: 0, rim: 4, shadow: 8 })
  })
}

const bladeTrails = {
  viewer: { to: 0.85, shoulder: 75, reach: 100, light: lights.jade },
  away: { to: 0.6, shoulder: 95, reach: 88, light: lights.blue },
}

/** The trail of a blade: it follows the tip from above the attacker's head to the ground in front of him. */
function drawBladeTrail(pen: Pen, progress: number, facing: 'viewer' | 'away') {
  const { width, height } = pen.canvas
  const strength = Math.min(1, progress * 4, (1 - progress) * 2.5)
  const head = Math.min(1, progress * 1.3)
  const from = -1.6
  const { to, shoulder, reach, light } = bladeTrails[facing]
  withPen(pen, () => {
    pen.translate(width / 2, height - shoulder)
    pen.scale(0.88, reach / 100)
    drawCrescent(
      pen,
      0,
      0,
      100,
      from + (to - from) * Math.max(0, head - 0.7),
      from + (to - from) * head,
      30,
      light,
      strength,
    )
  })
}

const framePainters: Readonly<Record<Sheet, FramePainter>> = {
  portal: (pen, progress) => {
    drawRing(pen, 100, 62, 84 + 4 * sineWave(progress), 3, lights.jade, 0.9, 0.5)
    drawRuneCircle(pen, 100, 62, 70, (progress * FULL_TURN) / 6, lights.jade, 0.5, 0.85)
    drawOrb(pen, 100, 62, 58, lights.jade, 0.35)
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * FULL_TURN + progress * 0.8
      const rise = (progress + i * 0.37) % 1
      drawStreak(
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
  touchMark: (pen, progress) => {
    for (const lag of [0, 0.3]) {
      const moment = Math.max(0, progress - lag) / (1 - lag)
      if (moment > 0 || lag === 0) drawRing(pen, 45, 25, 8 + moment * 30, 2.4, lights.white, 1 - moment, 0.52)
    }
    drawOrb(pen, 45, 25, 12 * (1 - progress), lights.white)
  },
  levelUp: (pen, progress) => {
    const strength = riseAndFall(progress) ** 0.6
    drawRuneCircle(pen, 100, 218, 78, progress * 2, lights.gold, 0.45, strength)
    const top = 232 - 232 * Math.min(1, progress * 2.4)
    const pillar = picture(112, 260, own => {
      own.fillStyle = horizontalGradient(
        own,
        0,
        112,
        [0, 0.55, 0.85, 0.55, 0].map(opacity => withOpacity('#ffe9a0', opacity * strength)),
      )
      own.fillRect(0, top, 112, 226 - top)
      own.globalCompositeOperation = 'destination-in'
      own.fillStyle = verticalGradient(own, top, 226, [
        withOpacity('#000000', 0),
        withOpacity('#000000', 0.8),
        '#000000',
      ])
      own.fillRect(0, top, 112, 226 - top)
    })
    pen.drawImage(pillar, 44, 0)
    const random = seededRandom(4)
    for (let i = 0; i < 22; i++) {
      const rise = (progress * 1.6 + random()) % 1
      drawSpark(
        pen,
        100 + (random() - 0.5) * 130,
        224 - rise * 200,
        4 + random() * 7,
        lights.gold,
        strength * (1 - rise),
      )
    }
  },
  taskDone: (pen, progress) => {
    drawBurst(pen, 150, 80, 150, 34, progress, lights.gold, 3)
    drawGlowingText(pen, '任务完成', progress)
  },
  taskTaken: (pen, progress) => {
    const open = Math.min(1, progress * 3)
    withPen(pen, () => {
      pen.globalAlpha = progress > 0.8 ? (1 - progress) * 5 : 1
      pen.fillStyle = verticalGradient(pen, 44, 116, ['#fff6da', '#efe1c2', '#d8c290'])
      pen.fillRect(150 - 122 * open, 46, 244 * open, 68)
      for (const side of [-1, 1]) {
        fillShape(
          pen,
          roundRect(150 + side * 122 * open - 6, 36, 12, 88, 5),
          verticalGradient(pen, 36, 124, ['#e0ab45', '#7a4d17']),
        )
      }
    })
    drawGlowingText(pen, '接受任务', progress)
  },
  finger: (pen, progress) => {
    if (progress > 0.4)
      drawRing(pen, 75, 100, 6 + (progress - 0.4) * 20, 2, lights.gold, 1.4 - progress * 1.4)
    const back = (1 - riseAndFall(progress)) * 5
    drawGlyph(pen, 'pointing', 40, { x: 89 + back * 0.6, y: 119 + back, hue: 'parchment', turn: -166 })
  },
  blessingBag: (pen, progress) => {
    const bounce = Math.abs(sineWave(progress * 0.5)) * 14
    solids.drawMesh(pen, solids.bag('#d8382e'), 50, 84 - bounce, 1.4)
    drawSpark(pen, 24 + progress * 40, 30, 9 * riseAndFall(progress), lights.gold)
  },
  buttonGlow: (pen, progress) => drawRunningLight(pen, 15, 15, 120, 54, progress),
  iconGlow: (pen, progress) => drawRunningLight(pen, 14, 14, 72, 72, progress),
  mapMark: (pen, progress) =>
    drawGlyph(pen, 'position-marker', 36, {
      x: 20,
      y: 30 - 5 * Math.abs(sineWave(progress * 0.5)),
      hue: 'cinnabar',
    }),
  halo: (pen, progress) => {
    drawOrb(pen, 120, 66, 100, lights.gold, 0.25)
    drawRuneCircle(pen, 120, 66, 108, (progress * FULL_TURN) / 8, lights.gold, 0.5)
  },
  bladeArc: (pen, progress) => drawBladeTrail(pen, progress, 'viewer'),
  bladeArcBack: (pen, progress) => drawBladeTrail(pen, progress, 'away'),
  soulBurst: (pen, progress) => {
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * FULL_TURN + 0.2
      const [from, to] = [20 + progress * 90, 40 + Math.sqrt(progress) * 108]
      drawStreak(
        pen,
        150 + Math.cos(angle) * from,
        150 + Math.sin(angle) * from,
        150 + Math.cos(angle) * to,
        150 + Math.sin(angle) * to,
        15 * (1 - progress),
        lights.gold,
        1 - progress * 0.7,
      )
    }
    drawRing(pen, 150, 150, 16 + progress * 120, 5 * (1 - progress) + 1, lights.gold, 1 - progress)
    drawOrb(pen, 150, 150, 90 * (1 - progress * 0.8), lights.gold, 1 - progress)
  },
  soulPoint: (pen, progress, row) => {
    const light = [lights.gold, lights.white, lights.jade, lights.blue, lights.purple, lights.orange][row]!
    drawOrb(pen, 25, 25, 20 + 3 * sineWave(progress), light)
    drawSpark(pen, 25, 25, 15 + 5 * sineWave(progress), light)
  },
  drops: (pen, progress, row) => {
    const mesh = [solids.bag('#3f8f7c'), solids.coins(), solids.ingot()][row]!
    drawOrb(pen, 25, 34, 22, lights.gold, 0.4)
    solids.drawMesh(pen, mesh, 25, 42, [0.78, 1.05, 0.95][row]!)
    drawSpark(
      pen,
      13 + progress * 24,
      14 + progress * 6,
      7 * riseAndFall((progress + 0.15) % 1),
      lights.white,
    )
  },
  hit: (pen, progress) => {
    for (let i = 0; i < 7; i++) {
      const angle = i * 0.9 + 0.3
      const reach = 20 + Math.sqrt(progress) * 38
      drawStreak(
        pen,
        60 + Math.cos(angle) * progress * 26,
        60 + Math.sin(angle) * progress * 26,
        60 + Math.cos(angle) * reach,
        60 + Math.sin(angle) * reach,
        9 * (1 - progress),
        lights.white,
        1 - progress * 0.8,
      )
    }
    drawOrb(pen, 60, 60, 34 * (1 - progress), lights.white)
  },
  petals: (pen, _progress, row) => {
    if (row < 3)
      return drawPetal(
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
    drawGlyph(pen, sign, 31, { x: 20, y: 20, hue })
  },
  states: (pen, progress, row) => {
    if (row === 0) {
      for (let i = 0; i < 4; i++) {
        const angle = (i / 4 + progress / 4) * FULL_TURN
        drawSpark(
          pen,
          70 + Math.cos(angle) * 34,
          64 + Math.sin(angle) * 10,
          10 + Math.sin(angle) * 3,
          lights.gold,
        )
      }
    } else if (row === 1) {
      pen.fillStyle = horizontalGradient(pen, 12, 128, [
        withOpacity('#fff6c0', 0.55),
        withOpacity('#ffd24a', 0.12),
        withOpacity('#ffd24a', 0.12),
        withOpacity('#f0a030', 0.5),
      ])
      pen.beginPath()
      pen.moveTo(16, 166)
      pen.bezierCurveTo(22, 60, 40, 18, 70, 16)
      pen.bezierCurveTo(100, 18, 118, 60, 124, 166)
      pen.closePath()
      pen.fill()
      pen.strokeStyle = withOpacity('#fff3b0', 0.75 + 0.2 * sineWave(progress))
      pen.lineWidth = 2.5
      pen.stroke()
      for (const [index, y] of [62, 104, 146].entries())
        drawRing(pen, 70, y, 30 + index * 11, 1.2, lights.gold, 0.5, 0.3)
    } else {
      const random = seededRandom(8)
      for (let i = 0; i < 12; i++) {
        const rise = (progress + random()) % 1
        drawOrb(
          pen,
          70 + (random() - 0.5) * 76,
          150 - rise * 116,
          20 + random() * 14,
          ['#ff9a80', '#d8382e', '#7a1418'],
          0.6 * riseAndFall(rise),
        )
      }
    }
  },
  petalStorm: skillEffect('petal'),
  swordLight: skillEffect('sword'),
  flame: skillEffect('fire'),
  frost: skillEffect('frost'),
  thunder: skillEffect('thunder'),

  godWeapons: (pen, progress, row) => {
    const [kind, color, light] = [
      ['cudgel', '#6fc8ff', lights.blue],
      ['blade', '#ff7a3a', lights.orange],
      ['axe', '#b48cff', lights.purple],
    ][row] as ['cudgel', string, Light]
    drawOrb(pen, 80, 150, 78 + 6 * sineWave(progress), light, 0.55)
    solids.drawMesh(
      pen,
      godWeaponMesh(kind, color),
      80,
      258 + 5 * sineWave(progress),
      1.08,
      18 + 14 * sineWave(progress),
      0,
    )
    for (let i = 0; i < 6; i++)
      drawSpark(
        pen,
        80 + Math.sin(i * 2 + progress * FULL_TURN) * 52,
        250 - ((progress + i / 6) % 1) * 210,
        7,
        light,
        riseAndFall((progress + i / 6) % 1),
      )
  },
  treasures: (pen, progress, row) => {
    const lift = 4 * sineWave(progress)
    drawOrb(pen, 60, 62 - lift, 50, stageLights[row]!, 0.3 + row * 0.18)
    if (row > 0) drawRing(pen, 60, 92, 38 + row * 5, 1.8, stageLights[row]!, 0.8, 0.3)
    solids.drawMesh(pen, solids.gourd(row), 60, 94 - lift, 0.88 + row * 0.09)
    if (row > 1)
      for (let i = 0; i < 5; i++)
        drawSpark(
          pen,
          60 + Math.cos(progress * FULL_TURN + i * 1.26) * 46,
          62 + Math.sin(progress * FULL_TURN + i * 1.26) * 18,
          7,
          lights.gold,
        )
  },
  divineSwords: (pen, progress, row) => {
    const lift = 5 * sineWave(progress)
    drawOrb(pen, 50, 90, 46, lights.blue, 0.35 + row * 0.15)
    solids.drawMesh(
      pen,
      solids.divineSword('#6fc8ff'),
      50,
      158 - lift,
      0.66 + row * 0.06,
      12 + 20 * sineWave(progress),
      0,
    )
    if (row > 0)
      for (let i = 0; i < row * 3; i++)
        drawSpark(
          pen,
          50 + Math.sin(i * 2.2 + progress * FULL_TURN) * 34,
          160 - ((progress + i / (row * 3)) % 1) * 130,
          6,
          lights.blue,
          riseAndFall((progress + i / (row * 3)) % 1),
        )
    if (row > 1) drawRing(pen, 50, 150 - lift, 34, 1.6, lights.gold, 0.9, 0.3)
  },
  arraySpirits: (pen, progress, row) => {
    drawOrb(pen, 100, 56, 86, stageLights[row]!, 0.2)
    drawRuneCircle(pen, 100, 56, 88, (progress * FULL_TURN) / 6, stageLights[row]!, 0.52, 1, 4 + row * 2)
    if (row > 1)
      for (let i = 0; i < 6; i++)
        drawSpark(
          pen,
          100 + Math.cos((i / 6 + progress / 6) * FULL_TURN) * 88,
          56 + Math.sin((i / 6 + progress / 6) * FULL_TURN) * 46,
          8,
          lights.gold,
        )
  },
  footPrints: (pen, progress, row) => {
    const strength = riseAndFall(Math.min(1, progress * 0.9 + 0.15))
    if (row === 0)
      for (const [x, r] of [
        [34, 15],
        [52, 20],
        [70, 14],
      ] as const)
        drawOrb(pen, x, 34 - progress * 8, r, lights.white, strength)
    else if (row === 1) {
      drawRing(pen, 50, 36, 12 + progress * 26, 1.5, lights.petal, strength * 0.7, 0.45)
      for (let i = 0; i < 7; i++)
        drawPetal(
          pen,
          50 + Math.cos((i / 7) * FULL_TURN) * 18 * (0.5 + progress * 0.6),
          36 + Math.sin((i / 7) * FULL_TURN) * 9 * (0.5 + progress * 0.6),
          9,
          (i / 7) * FULL_TURN,
          lights.petal,
          strength,
        )
    } else drawFire(pen, 50, 50, 62, 42 * strength, lights.orange, progress, strength)
  },
  gatherings: (pen, progress, row) => {
    const mesh = [solids.herb, solids.chest, solids.ore, solids.warBanner][row]!()
    drawOrb(pen, 50, 92, 42, row === 0 ? lights.jade : lights.gold, 0.4 + 0.12 * sineWave(progress))
    solids.drawMesh(pen, mesh, row === 3 ? 38 : 50, 112, [1.05, 1.15, 0.95, 0.74][row]!, row === 3 ? 0 : 25)
    for (let i = 0; i < 4; i++) {
      const rise = (progress + i / 4) % 1
      drawSpark(
        pen,
        28 + i * 15,
        92 - rise * 60,
        8 * riseAndFall(rise),
        row === 0 ? lights.jade : lights.gold,
      )
    }
  },
  crops: (pen, _progress, row) => {
    const stage = row % 3
    if (stage === 2) drawOrb(pen, 40, 38, 38, lights.gold, 0.5)
    solids.drawMesh(pen, cropMesh(Math.floor(row / 3), stage), 40, 68, [1.3, 1.25, 1.12][stage]!, 12, 26)
  },
  homePet: (pen, progress, row) => {
    if (row === 0) {
      drawOrb(pen, 80, 98, 62, lights.gold, 0.35 + 0.12 * sineWave(progress))
      withPen(pen, () => {
        pen.translate(80, 140)
        pen.rotate(0.05 * sineWave(progress))
        pen.translate(-80, -140)
        solids.drawMesh(pen, solids.egg(), 80, 140, 0.98)
      })
      return
    }
    if (row === 3) drawOrb(pen, 80, 90, 78, lights.orange, 0.4)
    solids.drawMesh(pen, solids.homeFoxMesh(row as 1, progress), 78, 140, [0.9, 1.25, 1.32][row - 1]!, 38, 22)
  },
}

/** Draws the atlas of one sheet of effects. */
export function makeSheet(
  name: Sheet,
  { picture: path, frames: count, width, height }: (typeof effectSheets)[Sheet],
) {
  const paint = framePainters[name]
  if (!paint)
    throw new Error(`Nobody draws the effects "${name}": add them to sandbox/art/effects/effects.ts`)
  const each = count / (effectsPerSheet[name] ?? 1)
  const pictures = new Map(
    Array.from({ length: count }, (_, index) => [
      `7_${path}_${1000 + index}.png`,
      picture(width, height, pen => paint(pen, (index % each) / each, Math.floor(index / each))),
    ]),
  )
  return packAtlas(`imgs/effects/${path}.png`, pictures, { kind: 'figure', trim: true })
}
