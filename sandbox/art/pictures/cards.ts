import { atlasPictures, fairyPictures, ringPictures, tokenPictures } from '../../content/ids'
import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { circle, fade, glow, picture, ramp, roundRect, trim, withPen, write } from '../paint'
import { type Hue, palette, tones } from '../palette'
import { type Mood, mist, moods, range, sky } from './landscape'

/** Weapons and treasures of the collection: the thing itself, large and shining. */
const relics: Readonly<Record<string, readonly [glyph: string, hue: Hue]>> = {
  godAxe: ['battle-axe', 'gold'],
  godBow: ['bow-arrow', 'jade'],
  godBell: ['ringing-bell', 'gold'],
  skyMirror: ['shinto-shrine-mirror', 'azure'],
  starBanner: ['vertical-banner', 'violet'],
  lotusLamp: ['lotus-flower', 'cinnabar'],
}

const tabs: Readonly<Record<string, readonly [glyph: string, hue: Hue]>> = {
  tab10001: ['crossed-swords', 'cinnabar'],
  tab10002: ['magic-lamp', 'gold'],
  tab10003: ['horse-head', 'jade'],
  tab10004: ['feathered-wing', 'azure'],
  tab10005: ['daemon-skull', 'violet'],
  tabSpring: ['cherry', 'jade'],
  tabFlame: ['fire-flower', 'cinnabar'],
}

function lookUp<Row>(rows: Readonly<Record<string, Row>>, name: string) {
  const row = rows[name]
  if (!row) throw new Error(`Nobody draws "${name}": add it to sandbox/art/pictures/cards.ts`)
  return row
}

function relic(name: string) {
  const [sign, hue] = lookUp(relics, name)
  const [light, middle] = tones[hue]
  return picture(200, 240, pen => {
    pen.fillStyle = glow(pen, 100, 120, 100, [fade(light, 0.75), fade(middle, 0.35), fade(middle, 0)])
    pen.fillRect(0, 0, 200, 240)
    drawGlyph(pen, sign, 100, 118, 168, { hue, rim: 4 })
    for (const [x, y, size] of [
      [44, 60, 13],
      [160, 84, 9],
      [62, 184, 9],
      [150, 178, 14],
    ] as const) {
      pen.fillStyle = '#ffffff'
      pen.fill(star(x, y, size, size * 0.2, 4))
    }
  })
}

function tab(name: string) {
  const [sign, hue] = lookUp(tabs, name)
  return picture(100, 100, pen => drawGlyph(pen, sign, 50, 50, 80, { hue }))
}

const fairies: Readonly<Record<string, readonly [mood: Mood, glyph: string, word: string, hue: Hue]>> = {
  flower: [moods.dawn, 'lotus-flower', '花', 'cinnabar'],
  water: [moods.jade, 'water-splash', '水', 'azure'],
  moon: [moods.night, 'moon', '月', 'gold'],
  snow: [moods.dusk, 'snowflake-1', '雪', 'parchment'],
}

/** A fairy's card, or the back that all cards share. */
function card(name: string) {
  const face = name === '0' ? null : lookUp(fairies, name)
  return picture(160, 220, pen => {
    const edge = roundRect(3, 3, 154, 214, 12)
    withPen(pen, () => {
      pen.clip(edge)
      if (!face) {
        pen.fillStyle = glow(pen, 80, 110, 130, ['#2b6e5f', '#123f3a', '#0b1d20'])
        pen.fillRect(0, 0, 160, 220)
        drawGlyph(pen, 'yin-yang', 80, 110, 100, { hue: 'jade' })
        return
      }
      const [mood, sign, word, hue] = face
      sky(pen, 160, 220, { ...mood, moon: { ...mood.moon, x: 0.7, y: 0.2, radius: 17 } }, 5)
      range(pen, 160, 190, mood, { depth: 0.3, tall: 110, count: 3, seed: word.charCodeAt(0) })
      mist(pen, 160, 176, 30, mood, 3, 0.7)
      drawGlyph(pen, sign, 80, 106, 92, { hue })
      write(pen, word, 80, 186, 46, { rim: 3 })
    })
    pen.strokeStyle = palette.inkDeep
    pen.lineWidth = 6
    pen.stroke(edge)
    pen.strokeStyle = trim(pen, 160, 220)
    pen.lineWidth = 3.5
    pen.stroke(edge)
    for (const [x, y] of [
      [14, 14],
      [146, 14],
      [14, 206],
      [146, 206],
    ] as const) {
      pen.fillStyle = ramp(pen, x - 4, y - 4, x + 4, y + 4, [palette.goldPale, palette.gold])
      pen.fill(circle(x, y, 3.4))
    }
  })
}

/** Rings of the married and tokens of the sworn, from plain to divine. */
function pledge(sign: string, grade: number) {
  const hue = (['ash', 'jade', 'gold'] as const)[grade] ?? 'gold'
  return picture(100, 100, pen => {
    pen.fillStyle = glow(pen, 50, 50, 50, [fade(tones[hue][0], 0.2 + grade * 0.25), fade(tones[hue][1], 0)])
    pen.fillRect(0, 0, 100, 100)
    drawGlyph(pen, sign, 50, 50, 74, { hue })
    for (let i = 0; i < grade; i++) {
      pen.fillStyle = '#ffffff'
      pen.fill(star(26 + i * 48, 24 + i * 8, 8, 1.8, 4))
    }
  })
}

/** The pictures of the collection, and what people give each other. */
export async function makeCards() {
  const files = new Map<string, Uint8Array>()
  for (const name of [...atlasPictures.weapons, ...atlasPictures.treasures]) {
    files.set(`imgs/tuJian/${name}.png`, await relic(name).encode('png'))
  }
  for (const name of atlasPictures.tabs) files.set(`imgs/tuJian/${name}.png`, await tab(name).encode('png'))
  for (const name of fairyPictures) files.set(`imgs/yaoJing/${name}.png`, await card(name).encode('png'))
  for (const [names, sign] of [
    [ringPictures, 'diamond-ring'],
    [tokenPictures, 'yin-yang'],
  ] as const) {
    for (const [grade, name] of names.entries()) {
      files.set(`GameUI/outPic/${name}`, await pledge(sign, grade).encode('png'))
    }
  }
  return files
}
