import { dice } from '../../dice'
import { fade, mix, type Pen, picture, ramp, roundRect, withPen, write } from '../paint'
import type { Hue } from '../palette'
import { crane, drawPeak, grass, type Mood, mist, moods, petals, pine, range, sky } from './landscape'
import { pavilion } from './pavilion'

/** Wide enough for every phone's shape. */
const [WIDTH, HEIGHT] = [1400, 640]

export type Weather = keyof typeof moods

/** A ledge of rock in the foreground, from which the player looks. */
function ledge(pen: Pen, from: number, to: number, top: number, mood: Mood, seed: number) {
  const random = dice(seed)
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
    pen.fillStyle = ramp(pen, 0, top, 0, HEIGHT, [
      mix(mood.near, mood.far, 0.55),
      mix(mood.near, mood.far, 0.16),
      mood.near,
    ])
    pen.fill()
    pen.clip()
    for (let i = 0; i < 260; i++) {
      const [x, y] = [from + random() * (to - from), top - 10 + random() ** 1.6 * (HEIGHT - top)]
      pen.strokeStyle = fade(random() < 0.4 ? mood.light : '#02080a', 0.08 + random() * 0.18)
      pen.lineWidth = 1 + random() * 4
      pen.beginPath()
      pen.moveTo(x, y)
      pen.lineTo(x + (random() - 0.6) * 22, y + 10 + random() * 34)
      pen.stroke()
    }
  })
  for (const [x, y] of edge) {
    for (let i = 0; i < 5; i++) grass(pen, x + (random() - 0.5) * 26, y + 3, 9 + random() * 15, mood, random)
  }
}

/** A house on a peak of its own. */
function summit(pen: Pen, x: number, floor: number, half: number, tiers: number, mood: Mood, depth: number) {
  drawPeak(
    pen,
    { x, top: floor - 2, half: half * 2.6, summit: half * 1.15 },
    floor + half * 6,
    mood,
    depth,
    dice(x),
  )
  pavilion(pen, x, floor, half, tiers, mood, 0.42 - depth * 0.5)
}

function view(pen: Pen, mood: Mood, seed: number, clear: [number, number]) {
  sky(pen, WIDTH, HEIGHT, mood, seed)
  range(pen, WIDTH, 470, mood, { depth: 0.05, tall: 250, count: 13, seed: seed + 1 })
  mist(pen, WIDTH, 440, 90, mood, seed + 2, 0.6)
  range(pen, WIDTH, 530, mood, { depth: 0.32, tall: 380, count: 9, seed: seed + 3, clear })
  mist(pen, WIDTH, 500, 80, mood, seed + 4, 0.65)
}

/** The entrance of the game: a pagoda over a sea of clouds. */
export function loginBackground() {
  return picture(WIDTH, HEIGHT, pen => {
    const mood = moods.dusk
    view(pen, mood, 11, [430, 980])
    summit(pen, 352, 330, 30, 2, mood, 0.2)
    summit(pen, 1010, 322, 44, 3, mood, 0.34)
    mist(pen, WIDTH, 560, 60, mood, 8, 0.5)
    range(pen, WIDTH, 680, mood, { depth: 0.68, tall: 300, count: 11, seed: 29, clear: [420, 960] })
    mist(pen, WIDTH, 610, 90, mood, 9, 0.8)
    ledge(pen, -160, 350, 520, mood, 3)
    ledge(pen, 1040, 1560, 500, mood, 4)
    pavilion(pen, 1215, 515, 84, 2, mood, 0)
    pine(pen, 130, 530, 330, 0.9, mood, 5)
    pine(pen, 1392, 545, 300, -0.25, mood, 6)
    pine(pen, 40, 540, 220, -0.2, mood, 7)
    crane(pen, 665, 292, 44, -0.1)
    crane(pen, 752, 318, 32, -0.14)
    crane(pen, 598, 322, 26, -0.05)
    petals(pen, WIDTH, HEIGHT, 46, 4)
  })
}

/** Behind the loading bar. Its lower part is dark, so that the advice on it can be read. */
export function loadingBackground() {
  return picture(WIDTH, HEIGHT, pen => {
    const mood = moods.night
    view(pen, mood, 31, [300, 1100])
    summit(pen, 190, 380, 50, 3, mood, 0.3)
    ledge(pen, 1190, 1600, 530, mood, 31)
    pine(pen, 1340, 560, 330, -0.8, mood, 31)
    petals(pen, WIDTH, HEIGHT, 40, 31)
    pen.fillStyle = ramp(pen, 0, 420, 0, HEIGHT, [fade('#0b1618', 0), fade('#0b1618', 0.85), '#0b1618'])
    pen.fillRect(0, 420, WIDTH, HEIGHT - 420)
  })
}

export function roleBackground(weather: Weather, seed: number) {
  const mood = moods[weather]
  return picture(WIDTH, HEIGHT, pen => {
    view(pen, mood, seed, [300, 1100])
    summit(pen, 240, 360, 50, 3, mood, 0.35)
    mist(pen, WIDTH, 560, 110, mood, seed + 7, 0.8)
    terrace(pen, mood)
    ledge(pen, 1190, 1600, 530, mood, seed)
    pine(pen, 1330, 560, 330, -0.8, mood, seed)
    crane(pen, 850, 95, 32, -0.1)
    petals(pen, WIDTH, HEIGHT, 40, seed)
  })
}

/** Two who duel stand and fall in the middle of their window: the stone below them rises out of the clouds. */
export function duelBackground() {
  const mood = moods.dusk
  return picture(WIDTH, HEIGHT, pen => {
    view(pen, mood, 2040, [300, 1100])
    terrace(pen, mood, 400)
    mist(pen, WIDTH, 620, 70, mood, 7, 0.8)
    petals(pen, WIDTH, HEIGHT, 30, 2040)
  })
}

/** A round terrace of stone on which heroes stand. */
function terrace(pen: Pen, mood: Mood, y = 590) {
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
    pen.strokeStyle = fade(mood.near, 0.35)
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
    // Light and dark that turn into each other, in the middle of the stone.
    pen.fillStyle = fade(mood.near, 0.5)
    pen.beginPath()
    pen.arc(0, 0, 180, -Math.PI / 2, Math.PI / 2)
    pen.arc(0, 90, 90, Math.PI / 2, -Math.PI / 2, true)
    pen.arc(0, -90, 90, Math.PI / 2, -Math.PI / 2)
    pen.fill()
  })
}

/** A place of the world behind what a panel shows, in the panel's size; the darker, the better texts can be read. */
export function ground(width: number, height: number, weather: Weather, darkness = 0.4) {
  const mood = moods[weather]
  const seed = width + height
  return picture(width, height, pen => {
    withPen(pen, () => {
      const scale = Math.max(width / WIDTH, height / HEIGHT)
      pen.scale(scale, scale)
      pen.translate((width / scale - WIDTH) / 2, height / scale - HEIGHT)
      view(pen, mood, seed, [300, 1100])
      summit(pen, 330, 380, 50, 2, mood, 0.35)
      mist(pen, WIDTH, 560, 110, mood, seed + 7, 0.8)
      petals(pen, WIDTH, HEIGHT, 30, seed)
    })
    pen.fillStyle = ramp(pen, 0, 0, 0, height, [fade('#0b1618', darkness), fade('#0b1618', darkness + 0.2)])
    pen.fillRect(0, 0, width, height)
  })
}

/** Words that somebody painted, in carved gold or another colour. */
export function title(text: string, size: number, hue: Hue = 'gold') {
  const room = Math.ceil(size / 5)
  return picture(text.length * size + 2 * room, size + 2 * room, pen =>
    write(pen, text, pen.canvas.width / 2, pen.canvas.height / 2, size, { hue, rim: size / 16 + 1 }),
  )
}

/** The picture in the middle of the loading screen: a place of the world and its name. */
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
    const frame = roundRect(4, 4, 892, 392, 18)
    withPen(pen, () => {
      pen.clip(frame)
      pen.translate(-250, -130)
      const seed = 50 + index * 13
      view(pen, mood, seed, [500, 900])
      summit(pen, 470 + index * 60, 390, 58, 1 + (index % 3), mood, 0.45)
      mist(pen, WIDTH, 510, 80, mood, seed + 9, 0.7)
      pine(pen, 1120, 540, 260, -0.8, mood, seed)
      crane(pen, 520 + index * 40, 220, 38, -0.1)
    })
    pen.strokeStyle = '#0b1618'
    pen.lineWidth = 7
    pen.stroke(frame)
    pen.strokeStyle = ramp(pen, 0, 0, 900, 400, ['#fff7d8', '#d6a043', '#f8e1a0', '#7a4d17'])
    pen.lineWidth = 3.5
    pen.stroke(frame)
    write(pen, title, 450, 110, 84, { rim: 4, shadow: 10 })
  })
}

/** The name of the game in gold, over a sweep of jade. */
export function logo() {
  return picture(520, 220, pen => {
    withPen(pen, () => {
      pen.filter = 'blur(10px)'
      pen.fillStyle = fade('#0b1618', 0.55)
      pen.beginPath()
      pen.ellipse(260, 118, 225, 62, -0.06, 0, 7)
      pen.fill()
    })
    const letters = ['青', '冥', '仙', '途']
    letters.forEach((letter, index) => {
      const y = 106 + [8, -10, 6, -4][index]!
      write(pen, letter, 80 + index * 119, y, [142, 118, 132, 126][index]!, { rim: 5, shadow: 12 })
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
      write(pen, '印', 0, 0, 32, { hue: 'parchment', rim: 0, shadow: 0 })
    })
  })
}
