import { packAtlas } from '../atlas'
import { fillShape, type Pen, picture, radialGradient, withOpacity, withPen } from '../paint'
import { circle } from '../shapes'

const SIZE = 26
/** The list of faces shows them twice as large as the chat does. */
const DENSITY = 2

type Eyes =
  'dot' | 'happy' | 'shut' | 'wide' | 'angry' | 'heart' | 'star' | 'tight' | 'shades' | 'side' | 'wink'
type Mouth = 'smile' | 'grin' | 'open' | 'flat' | 'sad' | 'kiss' | 'wave' | 'tongue' | 'teeth'
type Extra = 'blush' | 'tear' | 'sweat' | 'anger' | 'sleep' | 'love' | 'sparkle' | 'none'

/**
 * A face of the chat, with its animation frames. A pair of numbers stands for all frames from the first to the second.
 */
interface Face {
  frames: readonly (number | readonly [from: number, to: number])[]
  eyes: Eyes
  mouth: Mouth
  extra: Extra
  skin?: 'warm' | 'red' | 'green' | 'blue'
}

const faces: readonly Face[] = [
  { frames: [[2, 4]], eyes: 'happy', mouth: 'smile', extra: 'blush' },
  { frames: [15, 16], eyes: 'dot', mouth: 'tongue', extra: 'none' },
  { frames: [[17, 26]], eyes: 'happy', mouth: 'grin', extra: 'tear' },
  { frames: [27, 28], eyes: 'angry', mouth: 'flat', extra: 'anger', skin: 'red' },
  { frames: [29, 30], eyes: 'shut', mouth: 'flat', extra: 'sleep' },
  { frames: [[31, 37]], eyes: 'tight', mouth: 'open', extra: 'tear' },
  { frames: [38, 39], eyes: 'side', mouth: 'flat', extra: 'sweat' },
  { frames: [[42, 45]], eyes: 'heart', mouth: 'grin', extra: 'none' },
  { frames: [[454, 462]], eyes: 'wink', mouth: 'kiss', extra: 'love' },
  { frames: [50, 51], eyes: 'wide', mouth: 'open', extra: 'none', skin: 'blue' },
  { frames: [[52, 70]], eyes: 'star', mouth: 'grin', extra: 'sparkle' },
  { frames: [[75, 78]], eyes: 'dot', mouth: 'sad', extra: 'none' },
  { frames: [[79, 82]], eyes: 'tight', mouth: 'teeth', extra: 'anger', skin: 'red' },
  {
    frames: [
      [83, 93],
      [95, 99],
    ],
    eyes: 'shades',
    mouth: 'smile',
    extra: 'none',
  },
  { frames: [[106, 112]], eyes: 'wide', mouth: 'wave', extra: 'sweat' },
  { frames: [[113, 120]], eyes: 'happy', mouth: 'open', extra: 'sparkle' },
  { frames: [[121, 125]], eyes: 'side', mouth: 'smile', extra: 'blush' },
  { frames: [[126, 136]], eyes: 'shut', mouth: 'kiss', extra: 'love' },
  { frames: [[155, 158]], eyes: 'wink', mouth: 'tongue', extra: 'none' },
  { frames: [[159, 172]], eyes: 'tight', mouth: 'wave', extra: 'none', skin: 'green' },
  { frames: [[180, 209]], eyes: 'shut', mouth: 'open', extra: 'tear', skin: 'blue' },
  { frames: [[210, 215]], eyes: 'angry', mouth: 'teeth', extra: 'none', skin: 'red' },
  { frames: [[226, 232]], eyes: 'dot', mouth: 'flat', extra: 'sweat' },
  { frames: [[238, 241]], eyes: 'wide', mouth: 'kiss', extra: 'blush' },
  { frames: [[262, 266]], eyes: 'side', mouth: 'sad', extra: 'tear' },
  { frames: [[300, 302]], eyes: 'star', mouth: 'open', extra: 'none' },
  { frames: [[303, 305]], eyes: 'happy', mouth: 'teeth', extra: 'none' },
  { frames: [392], eyes: 'heart', mouth: 'smile', extra: 'love' },
  { frames: [405, 406], eyes: 'shut', mouth: 'smile', extra: 'blush' },
  { frames: [407], eyes: 'shades', mouth: 'grin', extra: 'sparkle' },
  { frames: [[413, 415]], eyes: 'angry', mouth: 'sad', extra: 'anger' },
  { frames: [[416, 419]], eyes: 'side', mouth: 'grin', extra: 'none' },
  { frames: [420], eyes: 'tight', mouth: 'smile', extra: 'blush' },
  { frames: [433, 434], eyes: 'wink', mouth: 'smile', extra: 'none' },
  { frames: [452, 453], eyes: 'wide', mouth: 'flat', extra: 'none' },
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

function drawLine(pen: Pen, ...points: (readonly [number, number])[]) {
  pen.beginPath()
  for (const [x, y] of points) pen.lineTo(x, y)
  pen.stroke()
}

function drawHeart(pen: Pen, x: number, y: number, size: number) {
  pen.beginPath()
  pen.moveTo(x, y + size)
  pen.bezierCurveTo(x - size * 2, y - size * 0.4, x - size * 0.7, y - size * 1.5, x, y - size * 0.3)
  pen.bezierCurveTo(x + size * 0.7, y - size * 1.5, x + size * 2, y - size * 0.4, x, y + size)
  pen.fill()
}

function drawEye(pen: Pen, kind: Eyes, x: number, side: 'left' | 'right') {
  const isLeft = side === 'left'
  const y = 11
  switch (kind) {
    case 'happy':
      return drawLine(pen, [x - 2.4, y + 1], [x, y - 1.6], [x + 2.4, y + 1])
    case 'shut':
      return drawLine(pen, [x - 2.4, y], [x + 2.4, y])
    case 'wink':
      return isLeft ? drawLine(pen, [x - 2.4, y], [x + 2.4, y]) : pen.fill(circle(x, y, 1.8))
    case 'tight':
      return isLeft
        ? drawLine(pen, [x - 2, y - 2], [x + 2, y], [x - 2, y + 2])
        : drawLine(pen, [x + 2, y - 2], [x - 2, y], [x + 2, y + 2])
    case 'angry':
      drawLine(pen, [x + (isLeft ? -2.6 : 2.6), y - 3.4], [x + (isLeft ? 2 : -2), y - 1.6])
      return pen.fill(circle(x, y + 0.6, 1.6))
    case 'heart':
      pen.fillStyle = '#e03450'
      return drawHeart(pen, x, y, 2.1)
    case 'star':
      pen.fillStyle = '#ffffff'
      pen.fill(circle(x, y, 2.9))
      pen.fillStyle = '#2a6fd0'
      return pen.fill(circle(x + 0.3, y + 0.3, 1.9))
    case 'wide':
    case 'side':
      pen.fillStyle = '#ffffff'
      pen.fill(circle(x, y, 3))
      pen.fillStyle = '#3b1d10'
      return pen.fill(circle(x + (kind === 'side' ? 1.4 : 0), y, 1.4))
    case 'shades':
      pen.fillStyle = '#14222a'
      pen.fillRect(x - 3.6, y - 2.4, 7.2, 4.4)
      pen.fillStyle = '#6f93a5'
      return pen.fillRect(x - 2.6, y - 1.6, 2, 1)
    default:
      return pen.fill(circle(x, y, 1.8))
  }
}

function drawMouth(pen: Pen, kind: Mouth) {
  pen.beginPath()
  if (kind === 'smile' || kind === 'tongue') pen.arc(13, 14.5, 4, 0.35, Math.PI - 0.35)
  else if (kind === 'sad') pen.arc(13, 21, 4, Math.PI + 0.5, -0.5)
  else if (kind === 'flat') pen.rect(10, 17.5, 6, 0.2)
  else if (kind === 'kiss') pen.arc(13, 17.6, 1.5, 0, 7)
  else if (kind === 'open') pen.ellipse(13, 17.8, 2.6, 3.1, 0, 0, 7)
  else if (kind === 'wave') {
    pen.moveTo(9, 18)
    pen.bezierCurveTo(11, 15, 12.5, 21, 17, 17)
  } else {
    pen.arc(13, 15, 4.6, 0, Math.PI)
    pen.closePath()
  }
  pen.stroke()
  if (kind === 'grin' || kind === 'teeth' || kind === 'open') {
    pen.fillStyle = kind === 'teeth' ? '#ffffff' : '#8a2418'
    pen.fill()
  }
  if (kind === 'tongue') {
    fillShape(pen, circle(14.4, 19.4, 1.9), '#e8506a')
  }
}

function drawExtra(pen: Pen, kind: Extra, phase: number) {
  const swing = Math.sin(phase * Math.PI * 2)
  if (kind === 'blush') {
    pen.fillStyle = withOpacity('#ff5a4a', 0.45)
    for (const x of [6, 20]) pen.fill(circle(x, 15.4, 2.2))
  }
  if (kind === 'tear' || kind === 'sweat') {
    pen.fillStyle = '#5fc0ff'
    const [x, y] = kind === 'tear' ? [19.6, 13 + phase * 6] : [21, 6 + phase * 3]
    pen.beginPath()
    pen.moveTo(x, y - 2.6)
    pen.quadraticCurveTo(x + 3, y + 1.6, x, y + 2)
    pen.quadraticCurveTo(x - 3, y + 1.6, x, y - 2.6)
    pen.fill()
  }
  if (kind === 'anger') {
    pen.strokeStyle = '#ffffff'
    pen.lineWidth = 1.2
    drawLine(pen, [19, 4 + swing], [21.5, 6.5 + swing], [24, 4 + swing])
  }
  if (kind === 'sleep') {
    pen.strokeStyle = '#3d76b8'
    pen.lineWidth = 1.2
    const y = 5 - phase * 2
    drawLine(pen, [19, y - 2], [23, y - 2], [19, y + 2], [23, y + 2])
  }
  if (kind === 'love') {
    pen.fillStyle = '#f0405c'
    drawHeart(pen, 21, 6.5 - phase * 3, 1.6 + phase)
  }
  if (kind === 'sparkle') {
    pen.strokeStyle = '#ffffff'
    pen.lineWidth = 1.2
    const reach = 1.5 + Math.abs(swing) * 1.8
    drawLine(pen, [21 - reach, 5], [21 + reach, 5])
    drawLine(pen, [21, 5 - reach], [21, 5 + reach])
  }
}

function drawFace(face: Face, phase: number) {
  return picture(SIZE * DENSITY, SIZE * DENSITY, pen => {
    pen.scale(DENSITY, DENSITY)
    const [light, middle, dark] = skinColors[face.skin ?? 'warm']
    const swing = Math.sin(phase * Math.PI * 2)
    withPen(pen, () => {
      pen.translate(13, 13 + Math.abs(swing) * 0.8)
      pen.rotate(swing * 0.09)
      pen.translate(-13, -13)
      fillShape(pen, circle(13, 13, 11.4), dark)
      fillShape(pen, circle(13, 13, 10.4), radialGradient(pen, 10, 8, 15, [light, middle, dark]))
      pen.fillStyle = pen.strokeStyle = '#3b1d10'
      pen.lineWidth = 1.5
      pen.lineCap = pen.lineJoin = 'round'
      const blink = face.eyes === 'dot' && phase > 0.6
      withPen(pen, () => drawEye(pen, blink ? 'shut' : face.eyes, 9, 'left'))
      withPen(pen, () => drawEye(pen, blink ? 'shut' : face.eyes, 17, 'right'))
      drawMouth(pen, face.mouth)
    })
    drawExtra(pen, face.extra, phase)
  })
}

/** The small animated faces that players put into their chat messages. */
export function makeFaces() {
  const frames = new Map<string, ReturnType<typeof drawFace>>()
  for (const face of faces) {
    const numbers = frameNumbers(face)
    numbers.forEach((number, index) => {
      frames.set(`${number}.png`, drawFace(face, index / numbers.length))
    })
  }
  return packAtlas('GameUI/face/face.png', frames, { density: DENSITY })
}
