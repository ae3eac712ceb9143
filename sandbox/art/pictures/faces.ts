import type { Canvas } from '@napi-rs/canvas'
import { packAtlas } from '../atlas'
import {
  fillShape,
  type Pen,
  paintPicture,
  radialGradient,
  strokeShape,
  withOpacity,
  withSavedState,
} from '../paint'
import { circle, line, type Point } from '../shapes'

const FACE_SIZE = 26
/** The list of faces shows them twice as large as the chat does. */
const DENSITY = 2

type Eyes =
  'dot' | 'happy' | 'shut' | 'wide' | 'angry' | 'heart' | 'star' | 'tight' | 'shades' | 'side' | 'wink'
type Mouth = 'smile' | 'grin' | 'open' | 'flat' | 'sad' | 'kiss' | 'wave' | 'tongue' | 'teeth'
type MoodSign = 'blush' | 'tear' | 'sweat' | 'anger' | 'sleep' | 'love' | 'sparkle' | 'none'

/**
 * A face of the chat, with its animation frames. A pair of numbers stands for all frames from the first to the second.
 */
interface Face {
  frames: readonly (number | readonly [from: number, to: number])[]
  eyes: Eyes
  mouth: Mouth
  moodSign: MoodSign
  skin?: 'warm' | 'red' | 'green' | 'blue'
}

const faces: readonly Face[] = [
  { frames: [[2, 4]], eyes: 'happy', mouth: 'smile', moodSign: 'blush' },
  { frames: [15, 16], eyes: 'dot', mouth: 'tongue', moodSign: 'none' },
  { frames: [[17, 26]], eyes: 'happy', mouth: 'grin', moodSign: 'tear' },
  { frames: [27, 28], eyes: 'angry', mouth: 'flat', moodSign: 'anger', skin: 'red' },
  { frames: [29, 30], eyes: 'shut', mouth: 'flat', moodSign: 'sleep' },
  { frames: [[31, 37]], eyes: 'tight', mouth: 'open', moodSign: 'tear' },
  { frames: [38, 39], eyes: 'side', mouth: 'flat', moodSign: 'sweat' },
  { frames: [[42, 45]], eyes: 'heart', mouth: 'grin', moodSign: 'none' },
  { frames: [[454, 462]], eyes: 'wink', mouth: 'kiss', moodSign: 'love' },
  { frames: [50, 51], eyes: 'wide', mouth: 'open', moodSign: 'none', skin: 'blue' },
  { frames: [[52, 70]], eyes: 'star', mouth: 'grin', moodSign: 'sparkle' },
  { frames: [[75, 78]], eyes: 'dot', mouth: 'sad', moodSign: 'none' },
  { frames: [[79, 82]], eyes: 'tight', mouth: 'teeth', moodSign: 'anger', skin: 'red' },
  {
    frames: [
      [83, 93],
      [95, 99],
    ],
    eyes: 'shades',
    mouth: 'smile',
    moodSign: 'none',
  },
  { frames: [[106, 112]], eyes: 'wide', mouth: 'wave', moodSign: 'sweat' },
  { frames: [[113, 120]], eyes: 'happy', mouth: 'open', moodSign: 'sparkle' },
  { frames: [[121, 125]], eyes: 'side', mouth: 'smile', moodSign: 'blush' },
  { frames: [[126, 136]], eyes: 'shut', mouth: 'kiss', moodSign: 'love' },
  { frames: [[155, 158]], eyes: 'wink', mouth: 'tongue', moodSign: 'none' },
  { frames: [[159, 172]], eyes: 'tight', mouth: 'wave', moodSign: 'none', skin: 'green' },
  { frames: [[180, 209]], eyes: 'shut', mouth: 'open', moodSign: 'tear', skin: 'blue' },
  { frames: [[210, 215]], eyes: 'angry', mouth: 'teeth', moodSign: 'none', skin: 'red' },
  { frames: [[226, 232]], eyes: 'dot', mouth: 'flat', moodSign: 'sweat' },
  { frames: [[238, 241]], eyes: 'wide', mouth: 'kiss', moodSign: 'blush' },
  { frames: [[262, 266]], eyes: 'side', mouth: 'sad', moodSign: 'tear' },
  { frames: [[300, 302]], eyes: 'star', mouth: 'open', moodSign: 'none' },
  { frames: [[303, 305]], eyes: 'happy', mouth: 'teeth', moodSign: 'none' },
  { frames: [392], eyes: 'heart', mouth: 'smile', moodSign: 'love' },
  { frames: [405, 406], eyes: 'shut', mouth: 'smile', moodSign: 'blush' },
  { frames: [407], eyes: 'shades', mouth: 'grin', moodSign: 'sparkle' },
  { frames: [[413, 415]], eyes: 'angry', mouth: 'sad', moodSign: 'anger' },
  { frames: [[416, 419]], eyes: 'side', mouth: 'grin', moodSign: 'none' },
  { frames: [420], eyes: 'tight', mouth: 'smile', moodSign: 'blush' },
  { frames: [433, 434], eyes: 'wink', mouth: 'smile', moodSign: 'none' },
  { frames: [452, 453], eyes: 'wide', mouth: 'flat', moodSign: 'none' },
]

const skinColors = {
  warm: ['#fff6c2', '#ffd24a', '#e08a1e'],
  red: ['#ffd6b8', '#ff7d52', '#b93a2b'],
  green: ['#eaffc8', '#a5d85a', '#4f8a2b'],
  blue: ['#e2f5ff', '#8fc6ee', '#3d76b8'],
} as const

/** The frame numbers of a face in rising order. */
function frameNumbers({ frames }: Face) {
  return frames.flatMap(entry => {
    if (typeof entry === 'number') return [entry]
    return Array.from({ length: entry[1] - entry[0] + 1 }, (_, index) => entry[0] + index)
  })
}

function drawLine(pen: Pen, start: Point, ...others: readonly Point[]) {
  pen.stroke(line(start, ...others))
}

function drawHeart(pen: Pen, x: number, y: number, size: number, color: string) {
  pen.fillStyle = color
  pen.beginPath()
  pen.moveTo(x, y + size)
  pen.bezierCurveTo(x - size * 2, y - size * 0.4, x - size * 0.7, y - size * 1.5, x, y - size * 0.3)
  pen.bezierCurveTo(x + size * 0.7, y - size * 1.5, x + size * 2, y - size * 0.4, x, y + size)
  pen.fill()
}

/** The colour of lines, pupils and everything else that has no colour of its own. */
const BROWN = '#3b1d10'
const EYE_Y = 11

/** `outwards` is -1 for the left eye and 1 for the right one. */
type DrawEye = (pen: Pen, x: number, outwards: -1 | 1) => void

const drawShutEye: DrawEye = (pen, x) => drawLine(pen, [x - 2.4, EYE_Y], [x + 2.4, EYE_Y])
const drawDotEye: DrawEye = (pen, x) => fillShape(pen, circle(x, EYE_Y, 1.8), BROWN)

/** A white eye with a pupil that looks a little to the side. */
function drawOpenEye(pen: Pen, x: number, pupilShift: number) {
  fillShape(pen, circle(x, EYE_Y, 3), '#ffffff')
  fillShape(pen, circle(x + pupilShift, EYE_Y, 1.4), BROWN)
}

const eyes: Readonly<Record<Eyes, DrawEye>> = {
  dot: drawDotEye,
  happy: (pen, x) => drawLine(pen, [x - 2.4, EYE_Y + 1], [x, EYE_Y - 1.6], [x + 2.4, EYE_Y + 1]),
  shut: drawShutEye,
  wink: (pen, x, outwards) => (outwards < 0 ? drawShutEye : drawDotEye)(pen, x, outwards),
  tight(pen, x, outwards) {
    const [open, tip] = [x + outwards * 2, x - outwards * 2]
    drawLine(pen, [open, EYE_Y - 2], [tip, EYE_Y], [open, EYE_Y + 2])
  },
  angry(pen, x, outwards) {
    drawLine(pen, [x + outwards * 2.6, EYE_Y - 3.4], [x - outwards * 2, EYE_Y - 1.6])
    fillShape(pen, circle(x, EYE_Y + 0.6, 1.6), BROWN)
  },
  heart: (pen, x) => drawHeart(pen, x, EYE_Y, 2.1, '#e03450'),
  star(pen, x) {
    fillShape(pen, circle(x, EYE_Y, 2.9), '#ffffff')
    fillShape(pen, circle(x + 0.3, EYE_Y + 0.3, 1.9), '#2a6fd0')
  },
  wide: (pen, x) => drawOpenEye(pen, x, 0),
  side: (pen, x) => drawOpenEye(pen, x, 1.4),
  shades(pen, x) {
    pen.fillStyle = '#14222a'
    pen.fillRect(x - 3.6, EYE_Y - 2.4, 7.2, 4.4)
    pen.fillStyle = '#6f93a5'
    pen.fillRect(x - 2.6, EYE_Y - 1.6, 2, 1)
  },
}

interface MouthLook {
  /** Adds the outline of the mouth to the current path. */
  trace(pen: Pen): void
  /** The colour of an open mouth. */
  inside?: string
}

const DARK_RED = '#8a2418'
const traceSmile = (pen: Pen) => pen.arc(13, 14.5, 4, 0.35, Math.PI - 0.35)
const traceHalfCircle = (pen: Pen) => {
  pen.arc(13, 15, 4.6, 0, Math.PI)
  pen.closePath()
}

const mouths: Readonly<Record<Mouth, MouthLook>> = {
  smile: { trace: traceSmile },
  tongue: { trace: traceSmile },
  sad: { trace: pen => pen.arc(13, 21, 4, Math.PI + 0.5, -0.5) },
  flat: { trace: pen => pen.rect(10, 17.5, 6, 0.2) },
  kiss: { trace: pen => pen.arc(13, 17.6, 1.5, 0, Math.PI * 2) },
  open: { trace: pen => pen.ellipse(13, 17.8, 2.6, 3.1, 0, 0, Math.PI * 2), inside: DARK_RED },
  wave: {
    trace(pen) {
      pen.moveTo(9, 18)
      pen.bezierCurveTo(11, 15, 12.5, 21, 17, 17)
    },
  },
  grin: { trace: traceHalfCircle, inside: DARK_RED },
  teeth: { trace: traceHalfCircle, inside: '#ffffff' },
}

function drawMouth(pen: Pen, kind: Mouth) {
  const { trace, inside } = mouths[kind]
  pen.beginPath()
  trace(pen)
  pen.stroke()
  if (inside) {
    pen.fillStyle = inside
    pen.fill()
  }
  if (kind === 'tongue') fillShape(pen, circle(14.4, 19.4, 1.9), '#e8506a')
}

/**
 * Draws a sign of the mood, such as a tear or a heart. `phase` runs from 0 to 1 over the animation, `swing` from -1 to
 * 1 and back.
 */
type DrawMoodSign = (pen: Pen, phase: number, swing: number) => void

function drawDrop(pen: Pen, x: number, y: number) {
  pen.fillStyle = '#5fc0ff'
  pen.beginPath()
  pen.moveTo(x, y - 2.6)
  pen.quadraticCurveTo(x + 3, y + 1.6, x, y + 2)
  pen.quadraticCurveTo(x - 3, y + 1.6, x, y - 2.6)
  pen.fill()
}

const MOOD_SIGN_LINE_WIDTH = 1.2

const moodSigns: Readonly<Record<MoodSign, DrawMoodSign>> = {
  none: () => {},
  blush(pen) {
    for (const x of [6, 20]) fillShape(pen, circle(x, 15.4, 2.2), withOpacity('#ff5a4a', 0.45))
  },
  tear: (pen, phase) => drawDrop(pen, 19.6, 13 + phase * 6),
  sweat: (pen, phase) => drawDrop(pen, 21, 6 + phase * 3),
  anger(pen, _phase, swing) {
    const vein = line([19, 4 + swing], [21.5, 6.5 + swing], [24, 4 + swing])
    strokeShape(pen, vein, '#ffffff', MOOD_SIGN_LINE_WIDTH)
  },
  sleep(pen, phase) {
    const y = 5 - phase * 2
    const letterZ = line([19, y - 2], [23, y - 2], [19, y + 2], [23, y + 2])
    strokeShape(pen, letterZ, '#3d76b8', MOOD_SIGN_LINE_WIDTH)
  },
  love: (pen, phase) => drawHeart(pen, 21, 6.5 - phase * 3, 1.6 + phase, '#f0405c'),
  sparkle(pen, _phase, swing) {
    const reach = 1.5 + Math.abs(swing) * 1.8
    strokeShape(pen, line([21 - reach, 5], [21 + reach, 5]), '#ffffff', MOOD_SIGN_LINE_WIDTH)
    strokeShape(pen, line([21, 5 - reach], [21, 5 + reach]), '#ffffff', MOOD_SIGN_LINE_WIDTH)
  },
}

/** Draws one frame of a face. `phase` runs from 0 to 1 over its animation. */
function drawFace(face: Face, phase: number) {
  const swing = Math.sin(phase * Math.PI * 2)
  return paintPicture(FACE_SIZE * DENSITY, FACE_SIZE * DENSITY, pen => {
    pen.scale(DENSITY, DENSITY)
    withSavedState(pen, () => {
      // The head bobs and tilts about its middle.
      pen.translate(13, 13 + Math.abs(swing) * 0.8)
      pen.rotate(swing * 0.09)
      pen.translate(-13, -13)
      drawHead(pen, face, phase)
    })
    moodSigns[face.moodSign](pen, phase, swing)
  })
}

function drawHead(pen: Pen, face: Face, phase: number) {
  const [light, middle, dark] = skinColors[face.skin ?? 'warm']
  fillShape(pen, circle(13, 13, 11.4), dark)
  fillShape(pen, circle(13, 13, 10.4), radialGradient(pen, 10, 8, 15, [light, middle, dark]))
  pen.strokeStyle = BROWN
  pen.lineWidth = 1.5
  pen.lineCap = pen.lineJoin = 'round'
  const isBlinking = face.eyes === 'dot' && phase > 0.6
  const drawEye = eyes[isBlinking ? 'shut' : face.eyes]
  drawEye(pen, 9, -1)
  drawEye(pen, 17, 1)
  drawMouth(pen, face.mouth)
}

/** The small animated faces that players put into their chat messages. */
export function makeFaces() {
  const frames = new Map<string, Canvas>()
  for (const face of faces) {
    const numbers = frameNumbers(face)
    numbers.forEach((number, index) => {
      frames.set(`${number}.png`, drawFace(face, index / numbers.length))
    })
  }
  return packAtlas('GameUI/face/face.png', frames, { density: DENSITY })
}
