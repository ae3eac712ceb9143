import { seededRandom } from '../../seededRandom'
import {
  insetRect,
  linearGradient,
  mix,
  type Pen,
  picture,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
  write,
} from '../paint'
import type { Hue } from '../palette'
import {
  drawCrane,
  drawGrass,
  drawMist,
  drawMountains,
  drawPeak,
  drawPetals,
  drawPine,
  drawSky,
  type Mood,
  moods,
} from './landscape'
import { drawPavilion } from './pavilion'

/** Wide enough for the longest phones. */
const [WIDTH, HEIGHT] = [1400, 640]

export type Weather = keyof typeof moods

/** A ledge of rock in the foreground. */
function drawLedge(pen: Pen, from: number, to: number, top: number, mood: Mood, seed: number) {
  const random = seededRandom(seed)
  const edge: [number, number][] = []
  const steps = 26
  for (let i = 0; i <= steps; i++) {
    const part = i / steps
    const bow = Math.sin(part * Math.PI) ** 0.45
    edge.push([from + (to - from) * part, HEIGHT + 12 - (HEIGHT + 12 - top) * bow + (random() - 0.5) * 16])
  }
  withPen(pen, () => {
    pen.beginPath()
    for (const [x, y] of edge) pen.lineTo(x, y)
    pen.closePath()
    pen.fillStyle = verticalGradient(pen, top, HEIGHT, [
      mix(mood.near, mood.far, 0.55),
      mix(mood.near, mood.far, 0.16),
      mood.near,
    ])
    pen.fill()
    pen.clip()
    for (let i = 0; i < 260; i++) {
      const [x, y] = [from + random() * (to - from), top - 10 + random() ** 1.6 * (HEIGHT - top)]
      pen.strokeStyle = withOpacity(random() < 0.4 ? mood.light : '#02080a', 0.08 + random() * 0.18)
      pen.lineWidth = 1 + random() * 4
      pen.beginPath()
      pen.moveTo(x, y)
      pen.lineTo(x + (random() - 0.6) * 22, y + 10 + random() * 34)
      pen.stroke()
    }
  })
  for (const [x, y] of edge) {
    for (let i = 0; i < 5; i++)
      drawGrass(pen, x + (random() - 0.5) * 26, y + 3, 9 + random() * 15, mood, random)
  }
}

/** A pavilion on the top of a peak. */
function drawPavilionPeak(
  pen: Pen,
  x: number,
  floor: number,
  half: number,
  tiers: number,
  mood: Mood,
  depth: number,
) {
  drawPeak(
    pen,
    { x, top: floor - 2, half: half * 2.6, summit: half * 1.15 },
    floor + half * 6,
    mood,
    depth,
    seededRandom(x),
  )
  drawPavilion(pen, x, floor, half, tiers, mood, 0.42 - depth * 0.5)
}

/** The sky and two mountain ranges. The nearer one stays open between the two positions of `clear`. */
function drawView(pen: Pen, mood: Mood, seed: number, clear: [number, number]) {
  drawSky(pen, WIDTH, HEIGHT, mood, seed)
  drawMountains(pen, WIDTH, 470, mood, { depth: 0.05, tall: 250, count: 13, seed: seed + 1 })
  drawMist(pen, WIDTH, 440, 90, mood, seed + 2, 0.6)
  drawMountains(pen, WIDTH, 530, mood, { depth: 0.32, tall: 380, count: 9, seed: seed + 3, clear })
  drawMist(pen, WIDTH, 500, 80, mood, seed + 4, 0.65)
}

/** The background of the login: a pagoda above a sea of clouds. */
export function loginBackground() {
  return picture(WIDTH, HEIGHT, pen => {
    const mood = moods.dusk
    drawView(pen, mood, 11, [430, 980])
    drawPavilionPeak(pen, 352, 330, 30, 2, mood, 0.2)
    drawPavilionPeak(pen, 1010, 322, 44, 3, mood, 0.34)
    drawMist(pen, WIDTH, 560, 60, mood, 8, 0.5)
    drawMountains(pen, WIDTH, 680, mood, { depth: 0.68, tall: 300, count: 11, seed: 29, clear: [420, 960] })
    drawMist(pen, WIDTH, 610, 90, mood, 9, 0.8)
    drawLedge(pen, -160, 350, 520, mood, 3)
    drawLedge(pen, 1040, 1560, 500, mood, 4)
    drawPavilion(pen, 1215, 515, 84, 2, mood, 0)
    drawPine(pen, 130, 530, 330, 0.9, mood, 5)
    drawPine(pen, 1392, 545, 300, -0.25, mood, 6)
    drawPine(pen, 40, 540, 220, -0.2, mood, 7)
    drawCrane(pen, 665, 292, 44, -0.1)
    drawCrane(pen, 752, 318, 32, -0.14)
    drawCrane(pen, 598, 322, 26, -0.05)
    drawPetals(pen, WIDTH, HEIGHT, 46, 4)
  })
}

/** The background of the loading screen. Its lower part is dark, so that the tips on it can be read. */
export function loadingBackground() {
  return picture(WIDTH, HEIGHT, pen => {
    const mood = moods.night
    drawView(pen, mood, 31, [300, 1100])
    drawPavilionPeak(pen, 190, 380, 50, 3, mood, 0.3)
    drawLedge(pen, 1190, 1600, 530, mood, 31)
    drawPine(pen, 1340, 560, 330, -0.8, mood, 31)
    drawPetals(pen, WIDTH, HEIGHT, 40, 31)
    pen.fillStyle = verticalGradient(pen, 420, HEIGHT, [
      withOpacity('#0b1618', 0),
      withOpacity('#0b1618', 0.85),
      '#0b1618',
    ])
    pen.fillRect(0, 420, WIDTH, HEIGHT - 420)
  })
}

export function roleBackground(weather: Weather, seed: number) {
  const mood = moods[weather]
  return picture(WIDTH, HEIGHT, pen => {
    drawView(pen, mood, seed, [300, 1100])
    drawPavilionPeak(pen, 240, 360, 50, 3, mood, 0.35)
    drawMist(pen, WIDTH, 560, 110, mood, seed + 7, 0.8)
    drawTerrace(pen, mood)
    drawLedge(pen, 1190, 1600, 530, mood, seed)
    drawPine(pen, 1330, 560, 330, -0.8, mood, seed)
    drawCrane(pen, 850, 95, 32, -0.1)
    drawPetals(pen, WIDTH, HEIGHT, 40, seed)
  })
}

/**
 * The background of a duel. The two fighters stand in the middle of the window, so the terrace below them rises out of
 * the clouds.
 */
export function duelBackground() {
  const mood = moods.dusk
  return picture(WIDTH, HEIGHT, pen => {
    drawView(pen, mood, 2040, [300, 1100])
    drawTerrace(pen, mood, 400)
    drawMist(pen, WIDTH, 620, 70, mood, 7, 0.8)
    drawPetals(pen, WIDTH, HEIGHT, 30, 2040)
  })
}

/** A round terrace of stone, on which heroes stand. */
function drawTerrace(pen: Pen, mood: Mood, y = 590) {
  withPen(pen, () => {
    pen.translate(WIDTH / 2, y)
    pen.scale(1, 0.24)
    for (const [radius, color, lift] of [
      [560, mix('#3d5a55', mood.near, 0.5), 70],
      [540, mix('#c9c2a4', mood.far, 0.35), 0],
      [420, mix('#a9a68c', mood.far, 0.4), -4],
      [400, mix('#d8d0b0', mood.far, 0.3), -4],
    ] as const) {
      pen.fillStyle = color
      pen.beginPath()
      pen.arc(0, lift, radius, 0, 7)
      pen.fill()
    }
    pen.strokeStyle = withOpacity(mood.near, 0.35)
    pen.lineWidth = 3
    for (let i = 0; i < 16; i++) {
      const angle = (i / 16) * Math.PI * 2
      pen.beginPath()
      pen.moveTo(Math.cos(angle) * 200, Math.sin(angle) * 200)
      pen.lineTo(Math.cos(angle) * 400, Math.sin(angle) * 400)
      pen.stroke()
    }
    for (const radius of [200, 190, 300]) {
      pen.beginPath()
      pen.arc(0, 0, radius, 0, 7)
      pen.stroke()
    }
    // A yin-yang sign in the middle of the terrace.
    pen.fillStyle = withOpacity(mood.near, 0.5)
    pen.beginPath()
    pen.arc(0, 0, 180, -Math.PI / 2, Math.PI / 2)
    pen.arc(0, 90, 90, Math.PI / 2, -Math.PI / 2, true)
    pen.arc(0, -90, 90, Math.PI / 2, -Math.PI / 2)
    pen.fill()
  })
}

/** The background of a panel: a landscape of any size. The darker it is, the better text on it can be read. */
export function backdrop(width: number, height: number, weather: Weather, darkness = 0.4) {
  const mood = moods[weather]
  const seed = width + height
  return picture(width, height, pen => {
    withPen(pen, () => {
      const scale = Math.max(width / WIDTH, height / HEIGHT)
      pen.scale(scale, scale)
      pen.translate((width / scale - WIDTH) / 2, height / scale - HEIGHT)
      drawView(pen, mood, seed, [300, 1100])
      drawPavilionPeak(pen, 330, 380, 50, 2, mood, 0.35)
      drawMist(pen, WIDTH, 560, 110, mood, seed + 7, 0.8)
      drawPetals(pen, WIDTH, HEIGHT, 30, seed)
    })
    pen.fillStyle = verticalGradient(pen, 0, height, withOpacities('#0b1618', darkness, darkness + 0.2))
    pen.fillRect(0, 0, width, height)
  })
}

/** Words in the brush font, as carved gold or in another colour. */
export function title(text: string, size: number, hue: Hue = 'gold') {
  const room = Math.ceil(size / 5)
  return picture(text.length * size + 2 * room, size + 2 * room, pen =>
    write(pen, text, size, { x: pen.canvas.width / 2, y: pen.canvas.height / 2, hue, rim: size / 16 + 1 }),
  )
}

/** A picture in the middle of the loading screen: a landscape and its name. */
export function advert(index: number) {
  const places: readonly (readonly [Weather, string])[] = [
    ['dusk', '云海问道'],
    ['night', '月下飞升'],
    ['dawn', '朝霞御剑'],
    ['jade', '碧落寻仙'],
    ['night', '星河渡劫'],
  ]
  const [name, title] = places[index - 1]!
  const mood = moods[name]
  return picture(900, 400, pen => {
    const frame = insetRect(pen, 4, 18)
    withPen(pen, () => {
      pen.clip(frame)
      pen.translate(-250, -130)
      const seed = 50 + index * 13
      drawView(pen, mood, seed, [500, 900])
      drawPavilionPeak(pen, 470 + index * 60, 390, 58, 1 + (index % 3), mood, 0.45)
      drawMist(pen, WIDTH, 510, 80, mood, seed + 9, 0.7)
      drawPine(pen, 1120, 540, 260, -0.8, mood, seed)
      drawCrane(pen, 520 + index * 40, 220, 38, -0.1)
    })
    strokeShape(pen, frame, '#0b1618', 7)
    strokeShape(
      pen,
      frame,
      linearGradient(pen, 0, 0, 900, 400, ['#fff7d8', '#d6a043', '#f8e1a0', '#7a4d17']),
      3.5,
    )
    write(pen, title, 84, { y: 110, rim: 4, shadow: 10 })
  })
}

/** The name of the game in gold, with a red seal. */
export function logo() {
  return picture(520, 220, pen => {
    withPen(pen, () => {
      pen.filter = 'blur(10px)'
      pen.fillStyle = withOpacity('#0b1618', 0.55)
      pen.beginPath()
      pen.ellipse(260, 118, 225, 62, -0.06, 0, 7)
      pen.fill()
    })
    const letters = ['青', '冥', '仙', '途']
    letters.forEach((letter, index) => {
      const y = 106 + [8, -10, 6, -4][index]!
      write(pen, letter, [142, 118, 132, 126][index]!, { x: 80 + index * 119, y, rim: 5, shadow: 12 })
    })
    withPen(pen, () => {
      pen.translate(462, 182)
      pen.rotate(-0.05)
      pen.fillStyle = '#b93a2b'
      pen.beginPath()
      pen.roundRect(-22, -22, 44, 44, 5)
      pen.fill()
      pen.strokeStyle = '#f8e1a0'
      pen.lineWidth = 1.5
      pen.stroke()
      write(pen, '印', 32, { x: 0, y: 0, hue: 'parchment', rim: 0, shadow: 0 })
    })
  })
}
