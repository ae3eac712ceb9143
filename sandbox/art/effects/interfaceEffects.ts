import { drawGlyph } from '../glyphs'
import {
  fillShape,
  type Pen,
  strokeShape,
  verticalGradient,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import type { Hue } from '../palette'
import { type Point, roundRect } from '../shapes'
import {
  type FramePainter,
  onePainterPerEffect,
  placeAround,
  riseAndFall,
  type Sheet,
  sineWave,
} from './frames'
import {
  drawBurst,
  drawOrb,
  drawPetal,
  drawRing,
  drawSpark,
  drawStreak,
  FULL_TURN,
  type Light,
  lights,
} from './light'
import { bagMesh, drawMesh } from './solids'

/** A frame around which a light runs. */
interface Frame {
  x: number
  y: number
  width: number
  height: number
}

/** The point that one reaches by going clockwise along a frame, from its upper left corner. */
function pointOnFrame({ x, y, width, height }: Frame, distance: number): Point {
  const length = 2 * (width + height)
  const onFrame = ((distance % length) + length) % length
  if (onFrame < width) return [x + onFrame, y]
  if (onFrame < width + height) return [x + width, y + onFrame - width]
  if (onFrame < width * 2 + height) return [x + width - (onFrame - width - height), y + height]
  return [x, y + height - (onFrame - width * 2 - height)]
}

/** Two lights with tails that run around a frame. In one cycle each reaches the place where the other began. */
function drawRunningLights(pen: Pen, frame: Frame, progress: number) {
  const { x, y, width, height } = frame
  const length = 2 * (width + height)
  strokeShape(
    pen,
    roundRect(x, y, width, height, 8),
    withOpacity('#ffe9a0', 0.55 + 0.25 * sineWave(progress)),
    3,
  )
  for (const start of [0, 0.5]) {
    const head = (start + progress * 0.5) * length
    for (let i = 0; i < 26; i++) {
      const [orbX, orbY] = pointOnFrame(frame, head - i * 3.4)
      drawOrb(pen, lights.gold, { x: orbX, y: orbY, radius: 9 - i * 0.28, strength: 1 - i / 26 })
    }
    const [sparkX, sparkY] = pointOnFrame(frame, head)
    drawSpark(pen, lights.gold, { x: sparkX, y: sparkY, size: 12 })
  }
}

/** The progress at which words begin to fade out. The client shows this frame for longer, so that they can be read. */
export const FADE_START = 0.7
const fadeOut = (progress: number) => Math.min(1, (1 - progress) / (1 - FADE_START))

/** Golden words that shrink to their size, rise and fade out. */
function drawGlowingText(pen: Pen, text: string, progress: number) {
  const { width, height } = pen.canvas
  const shown = Math.min(1, progress * 3.2)
  const scale = 1.5 - shown * 0.5
  withSavedState(pen, () => {
    pen.globalAlpha = Math.min(shown, fadeOut(progress))
    pen.translate(width / 2, height / 2 - progress * 8)
    pen.scale(scale, scale)
    withSavedState(pen, () => {
      pen.scale(1, 0.5)
      drawOrb(pen, lights.gold, { x: 0, y: 0, radius: 146, strength: 0.6 })
    })
    writeText(pen, text, 56, { x: 0, y: 0, rim: 4, shadow: 8 })
  })
}

/** A scroll that unrolls to both sides. */
function drawScroll(pen: Pen, progress: number) {
  const middle = 150
  const half = 122 * Math.min(1, progress * 3)
  withSavedState(pen, () => {
    pen.globalAlpha = fadeOut(progress)
    pen.fillStyle = verticalGradient(pen, 44, 116, ['#fff6da', '#efe1c2', '#d8c290'])
    pen.fillRect(middle - half, 46, half * 2, 68)
    const rodColor = verticalGradient(pen, 36, 124, ['#e0ab45', '#7a4d17'])
    for (const x of [middle - half, middle + half]) fillShape(pen, roundRect(x - 6, 36, 12, 88, 5), rodColor)
  })
}

const soulPointLights = [lights.gold, lights.white, lights.jade, lights.blue, lights.purple, lights.orange]

const petalPainter =
  (light: Light, size: number, turn: number): FramePainter =>
  pen =>
    drawPetal(pen, light, { x: 20, y: 20, size, turn })
const iconPainter =
  (glyph: string, hue: Hue): FramePainter =>
  pen =>
    drawGlyph(pen, glyph, 31, { hue })

/** Effects that panels and the main screen show. */
export const interfaceEffects = {
  touchMark(pen, progress) {
    const touched = { x: 45, y: 25 }
    const drawRipple = (fraction: number) =>
      drawRing(pen, lights.white, {
        ...touched,
        radius: 8 + fraction * 30,
        lineWidth: 2.4,
        strength: 1 - fraction,
        heightRatio: 0.52,
      })
    drawRipple(progress)
    const secondStart = 0.3
    if (progress > secondStart) drawRipple((progress - secondStart) / (1 - secondStart))
    drawOrb(pen, lights.white, { ...touched, radius: 12 * (1 - progress) })
  },
  taskDone(pen, progress) {
    const flown = Math.min(1, progress / FADE_START)
    drawBurst(pen, lights.gold, { x: 150, y: 80, reach: 150, count: 34, progress: flown, seed: 3 })
    drawGlowingText(pen, '任务完成', progress)
  },
  taskTaken(pen, progress) {
    drawScroll(pen, progress)
    drawGlowingText(pen, '接受任务', progress)
  },
  finger(pen, progress) {
    const tapStart = 0.4
    if (progress > tapStart) {
      const radius = 6 + (progress - tapStart) * 20
      drawRing(pen, lights.gold, { x: 75, y: 100, radius, lineWidth: 2, strength: 1.4 - progress * 1.4 })
    }
    const back = (1 - riseAndFall(progress)) * 5
    drawGlyph(pen, 'pointing', 40, { x: 89 + back * 0.6, y: 119 + back, hue: 'parchment', turn: -166 })
  },
  blessingBag(pen, progress) {
    const bounce = Math.abs(sineWave(progress * 0.5)) * 14
    drawMesh(pen, bagMesh('#d8382e'), { x: 50, y: 84 - bounce, scale: 1.4 })
    drawSpark(pen, lights.gold, { x: 24 + progress * 40, y: 30, size: 9 * riseAndFall(progress) })
  },
  buttonGlow: (pen, progress) => drawRunningLights(pen, { x: 15, y: 15, width: 120, height: 54 }, progress),
  iconGlow: (pen, progress) => drawRunningLights(pen, { x: 14, y: 14, width: 72, height: 72 }, progress),
  mapMark(pen, progress) {
    const bounce = 5 * Math.abs(sineWave(progress * 0.5))
    drawGlyph(pen, 'position-marker', 36, { y: 30 - bounce, hue: 'cinnabar' })
  },
  soulBurst(pen, progress) {
    const middle = { x: 150, y: 150 }
    for (let i = 0; i < 8; i++) {
      const angle = (i / 8) * FULL_TURN + 0.2
      const from = placeAround(middle, angle, 20 + progress * 90)
      const to = placeAround(middle, angle, 40 + Math.sqrt(progress) * 108)
      drawStreak(pen, lights.gold, {
        from: [from.x, from.y],
        to: [to.x, to.y],
        width: 15 * (1 - progress),
        strength: 1 - progress * 0.7,
      })
    }
    const strength = 1 - progress
    const radius = 16 + progress * 120
    drawRing(pen, lights.gold, { ...middle, radius, lineWidth: 5 * (1 - progress) + 1, strength })
    drawOrb(pen, lights.gold, { ...middle, radius: 90 * (1 - progress * 0.8), strength })
  },
  soulPoint(pen, progress, index) {
    const light = soulPointLights[index]!
    drawOrb(pen, light, { x: 25, y: 25, radius: 20 + 3 * sineWave(progress) })
    drawSpark(pen, light, { x: 25, y: 25, size: 15 + 5 * sineWave(progress) })
  },
  petals: onePainterPerEffect(
    petalPainter(lights.petal, 12, 0),
    petalPainter(['#ffffff', '#ffe4ec', '#ffb8cc'], 14, 1.1),
    petalPainter(['#fff0d8', '#ffc08a', '#f08a5a'], 16, 2.2),
    iconPainter('hearts', 'cinnabar'),
    iconPainter('lantern-flame', 'cinnabar'),
    iconPainter('maple-leaf', 'gold'),
  ),
} satisfies Partial<Record<Sheet, FramePainter>>
