import { Path2D } from '@napi-rs/canvas'
import type { skills } from '../../content/ids'
import { drawGlyph } from '../glyphs'
import {
  brushFont,
  circle,
  fade,
  glow,
  type Pen,
  picture,
  ramp,
  roundRect,
  trim,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { skillForms } from '../skillForms'
import type { FrameBook } from './FrameBook'
import { star } from './shapes'

const chineseDigits = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十']

function widthOf(text: string, size: number) {
  let width = 0
  picture(1, 1, pen => {
    pen.font = brushFont(size)
    width = pen.measureText(text).width
  })
  return width
}

/** A word as a frame that is as wide as the word, so that rows of them join to a text. */
function word(
  book: FrameBook,
  name: string,
  text: string,
  size: number,
  hue: Hue,
  { rim = 2, pad = 1, narrow = 1 } = {},
) {
  const width = Math.ceil((widthOf(text, size) + rim + pad * 2) * narrow)
  const height = Math.ceil(size * 1.15)
  book.draw(name, width, height, pen => {
    pen.scale(narrow, 1)
    write(pen, text, width / 2 / narrow, height / 2, size, { hue, rim, shadow: rim > 2 ? 3 : 1.5 })
  })
}

export function drawNumbers(book: FrameBook) {
  const plain: readonly (readonly [set: number, size: number, hue: Hue])[] = [
    [1, 34, 'gold'],
    [2, 30, 'gold'],
    [3, 34, 'jade'],
    [4, 30, 'parchment'],
    [5, 44, 'gold'],
    [8, 50, 'cinnabar'],
  ]
  for (const [set, size, hue] of plain) {
    for (let digit = 0; digit < 10; digit++) {
      word(book, `number/number${set}_${digit}.png`, String(digit), size, hue, { rim: size / 16 + 0.6 })
    }
  }
  // Stages are counted from one: the picture of 0 is 一, that of 9 is 十.
  for (let digit = 0; digit < 10; digit++) {
    word(book, `number/number7_${digit}.png`, chineseDigits[digit + 1]!, 20, 'parchment', { rim: 1.6 })
  }

  const tips = {
    time: ':',
    day: '天',
    open: '开启',
    canAccept: '可领取',
    levelopen: '级开启',
    secopen: '秒后开启',
    dot: '.',
    wan: '万',
    x: 'x',
  }
  // A count-down below an icon keeps its distance from the next one.
  const narrow = 0.88
  for (let digit = 0; digit < 10; digit++) {
    word(book, `number/iconTip_${digit}.png`, String(digit), 20, 'parchment', { rim: 1.5, pad: 0, narrow })
  }
  for (const [sign, text] of Object.entries(tips)) {
    word(book, `number/iconTip_${sign}.png`, text, text.length > 1 ? 17 : 20, 'parchment', {
      rim: 1.5,
      pad: 0,
    })
  }

  // Damage and healing over the heads. Neighbours overlap by six pixels.
  const blood: readonly (readonly [set: number, size: number, hue: Hue])[] = [
    [0, 34, 'gold'],
    [1, 34, 'cinnabar'],
    [2, 30, 'jade'],
    [3, 30, 'cinnabar'],
  ]
  for (const [set, size, hue] of blood) {
    for (let digit = 0; digit < 10; digit++) {
      word(book, `scene/bloodNum${set}_${digit}.png`, String(digit), size, hue, { rim: 3, pad: 3 })
    }
  }
  word(book, 'scene/bloodNum0_hit.png', '暴击', 26, 'gold', { rim: 3, pad: 3 })
  word(book, 'scene/bloodNum1_hit.png', '暴击', 26, 'cinnabar', { rim: 3, pad: 3 })
  word(book, 'scene/bloodMiss.png', '闪避', 28, 'azure', { rim: 3, pad: 3 })
  word(book, 'scene/bloodPlus1.png', '+', 30, 'jade', { rim: 3, pad: 3 })
  word(book, 'scene/bloodPlus2.png', '-', 30, 'cinnabar', { rim: 3, pad: 3 })
}

/** What mounts, pets and the like teach works in silence. */
const ADVANCE_SKILLS = 5000

/** What leaps out beside the player who uses a skill, also as ice, fire and thunder of a god weapon. */
export function drawSkillNames(book: FrameBook, all: readonly (typeof skills)[keyof typeof skills][]) {
  for (const { id, name } of all) {
    if (id >= ADVANCE_SKILLS) continue
    for (const [form, hue] of [[id, 'gold'] as const, ...skillForms(id)]) {
      word(book, `scene/${form}.png`, name, 26, hue, { rim: 3, pad: 3 })
    }
  }
}

/** A small flag of cloth with one or two characters. */
export function pennant(
  book: FrameBook,
  name: string,
  text: string,
  hue: Hue,
  width = 26 + text.length * 17,
  size = 20,
) {
  book.draw(name, width, 34, pen => {
    const [, middle, dark] = tones[hue]
    const cloth = new Path2D()
    cloth.moveTo(3, 5)
    cloth.lineTo(width - 3, 3)
    cloth.lineTo(width - 9, 16)
    cloth.lineTo(width - 3, 30)
    cloth.lineTo(3, 29)
    cloth.closePath()
    pen.shadowColor = '#00000090'
    pen.shadowBlur = 3
    pen.shadowOffsetY = 1.5
    pen.fillStyle = ramp(pen, 0, 2, 0, 32, [middle, dark])
    pen.fill(cloth)
    pen.shadowColor = '#00000000'
    pen.strokeStyle = trim(pen, width, 34)
    pen.lineWidth = 1.6
    pen.stroke(cloth)
    write(pen, text, width / 2 - 2, 16.5, size, { rim: 1.6, shadow: 0, rimColor: dark })
  })
}

/** A seal pressed in cinnabar, slightly turned: taken, won, in use. */
export function seal(book: FrameBook, name: string, text: string, hue: Hue, size = 34) {
  const width = Math.ceil(text.length * size * 0.95 + 34)
  const height = Math.ceil(size + 44)
  book.draw(name, width, height, pen => {
    const [, middle] = tones[hue]
    pen.translate(width / 2, height / 2)
    pen.rotate(-0.13)
    const [w, h] = [text.length * size * 0.92 + 14, size + 14]
    pen.strokeStyle = middle
    pen.lineWidth = 3.5
    pen.stroke(roundRect(-w / 2, -h / 2, w, h, 6))
    pen.lineWidth = 1.2
    pen.stroke(roundRect(-w / 2 + 4.5, -h / 2 + 4.5, w - 9, h - 9, 3))
    pen.font = brushFont(size)
    pen.textAlign = 'center'
    pen.fillStyle = middle
    pen.fillText(text, 0, size * 0.34)
  })
}

/** A rank medal: a coin with laurels for the first ones. */
function rankMedal(book: FrameBook, name: string, text: string, hue: Hue, size = 56) {
  book.draw(name, size, size, pen => {
    const c = size / 2
    const [light, middle, dark] = tones[hue]
    pen.shadowColor = '#00000090'
    pen.shadowBlur = 3
    pen.fillStyle = ramp(pen, 0, 0, size, size, [light, middle, dark, middle])
    pen.fill(star(c, c, c - 3, c - 8, 12))
    pen.shadowColor = '#00000000'
    pen.strokeStyle = palette.inkDeep
    pen.lineWidth = 1.5
    pen.stroke(star(c, c, c - 3, c - 8, 12))
    pen.fillStyle = glow(pen, c * 0.85, c * 0.75, c * 0.8, [middle, dark])
    pen.fill(circle(c, c, c * 0.62))
    pen.strokeStyle = fade(light, 0.8)
    pen.lineWidth = 1.5
    pen.stroke(circle(c, c, c * 0.62))
    if (text) write(pen, text, c, c, size * 0.46, { rim: 1.8, shadow: 0, rimColor: dark })
  })
}

/** What a boss is known to leave. */
export const bossTips = new Map(
  ['宝箱', '珍宝', '坐骑', '仙宠', '足迹', '飞羽', '装备'].map((text, i) => [
    `flag/ui_bossTip${i + 3}.png`,
    text,
  ]),
)

export function drawFlags(book: FrameBook) {
  pennant(book, 'flag/ui_doubleFlag.png', '双倍', 'cinnabar')
  pennant(book, 'flag/ui_huoFlag.png', '火', 'cinnabar')
  pennant(book, 'flag/ui_liFlag.png', '礼', 'violet')
  pennant(book, 'flag/ui_welfareFlag1.png', '专属', 'violet')
  pennant(book, 'flag/ui_welfareFlag2.png', '特惠', 'cinnabar')
  pennant(book, 'flag/ui_welfareFlag3.png', '超值', 'azure')
  pennant(book, 'flag/ui_serverStateFlag1.png', '新服', 'jade')
  pennant(book, 'flag/ui_serverStateFlag2.png', '火爆', 'cinnabar')
  pennant(book, 'flag/ui_friendFlag.png', '好友', 'jade')
  pennant(book, 'flag/ui_clubChatTip.png', '家族', 'azure')
  pennant(book, 'flag/ui_usingFlag.png', '使用中', 'jade')
  pennant(book, 'flag/ui_riderFlag.png', '骑乘中', 'jade')
  pennant(book, 'flag/word_jihuo.png', '激活', 'ash')
  pennant(book, 'flag/word_shiyong.png', '使用', 'jade')
  for (let rate = 1; rate < 10; rate++) {
    pennant(book, `flag/ui_discountFlag${rate}.png`, `${chineseDigits[rate]}折`, 'cinnabar')
  }
  for (const [frame, text] of bossTips) pennant(book, frame, text, 'cinnabar')
  for (const [number, text] of [
    [1, '铜币找回'],
    [2, '钻石找回'],
  ] as const) {
    word(book, `flag/ui_welfareResFlag${number}.png`, text, 30, number === 1 ? 'gold' : 'azure')
  }
  word(book, 'flag/ui_strengthFlag.png', '战力', 26, 'gold')
  word(book, 'flag/ui_vipFlag.png', 'VIP', 30, 'gold')
  // The number of kills ends left of the middle.
  book.draw('flag/ui_zhanFlag.png', 146, 53, pen => {
    write(pen, '连斩', 99, 26.5, 46, { hue: 'cinnabar', rim: 3, shadow: 3 })
  })
  const grades: readonly Hue[] = ['ash', 'jade', 'azure', 'violet', 'gold', 'cinnabar']
  grades.forEach((hue, index) => {
    word(
      book,
      `flag/colorWord_${index + 1}.png`,
      ['凡品', '良品', '珍品', '极品', '仙品', '神品'][index]!,
      26,
      hue,
    )
  })

  seal(book, 'flag/ui_acceptedFlag.png', '已领取', 'cinnabar')
  seal(book, 'flag/ui_copyWinFlag.png', '胜', 'gold', 84)
  seal(book, 'flag/ui_copyFailFlag.png', '败', 'ash', 84)

  const ranks: readonly Hue[] = ['gold', 'ash', 'cinnabar', 'jade', 'azure', 'violet']
  ranks.forEach((hue, index) => {
    const place = index < 3 ? chineseDigits[index + 1]! : ''
    rankMedal(book, `flag/zhangChangRankIcon${index + 1}.png`, place, hue)
    if (index < 3) rankMedal(book, `flag/ui_rankNo${index + 1}.png`, place, hue, 48)
    if (index < 3) rankMedal(book, `flag/wuShenBossIcon${index + 1}.png`, ['天', '地', '人'][index]!, hue)
  })
  for (const [camp, hue] of [
    [1, 'cinnabar'],
    [2, 'gold'],
    [3, 'azure'],
  ] as const) {
    // On the left, so that it does not touch the name that follows.
    book.draw(`flag/ui_campFlag${camp}.png`, 60, 60, pen =>
      drawGlyph(pen, 'flying-flag', 23, 30, 44, { hue }),
    )
  }

  book.draw('flag/ui_canEquipFlag.png', 30, 30, pen =>
    drawGlyph(pen, 'plain-arrow', 15, 15, 25, { hue: 'jade', turn: 180 }),
  )
  book.draw('flag/ui_canWashFlag.png', 30, 30, pen => drawGlyph(pen, 'cycle', 15, 15, 25, { hue: 'azure' }))
  // As high as the digits that follow it.
  book.draw('flag/ui_plusIcon3.png', 22, 23, pen =>
    write(pen, '+', 11, 10, 30, { hue: 'jade', rim: 1.9, shadow: 1.5 }),
  )
  drawCornerFlag(book)
}

/** The folded corner on which advance equipment carries its stage and its star. */
function drawCornerFlag(book: FrameBook) {
  book.draw('flag/ui_advanceEquipFlag.png', 56, 56, pen => {
    const fold = new Path2D()
    fold.moveTo(6, 1)
    fold.lineTo(55, 1)
    fold.lineTo(55, 50)
    fold.closePath()
    pen.fillStyle = ramp(pen, 20, 36, 50, 6, [palette.jadeDark, palette.jade])
    pen.fill(fold)
    pen.strokeStyle = trim(pen, 56, 56)
    pen.lineWidth = 1.8
    pen.lineJoin = 'round'
    pen.stroke(fold)
  })
}

function rays(pen: Pen, size: number, count: number, color: string) {
  const c = size / 2
  withPen(pen, () => {
    pen.translate(c, c)
    pen.globalCompositeOperation = 'lighter'
    for (let i = 0; i < count; i++) {
      const wide = i % 2 === 0 ? 0.16 : 0.08
      const long = i % 2 === 0 ? c * 0.98 : c * 0.78
      pen.fillStyle = glow(pen, 0, 0, long, [fade(color, 0.85), fade(color, 0.35), fade(color, 0)])
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.lineTo(Math.cos(-wide) * long, Math.sin(-wide) * long)
      pen.lineTo(Math.cos(wide) * long, Math.sin(wide) * long)
      pen.fill()
      pen.rotate((Math.PI * 2) / count)
    }
  })
}

/** Glows that panels turn or let pulse. */
export function drawGlows(book: FrameBook) {
  book.draw('effect/effect_10.png', 150, 150, pen => {
    rays(pen, 150, 16, '#ffd76a')
    pen.fillStyle = glow(pen, 75, 75, 52, [fade('#fff3c0', 0.75), fade('#ffc84a', 0.3), fade('#ffb020', 0)])
    pen.fillRect(0, 0, 150, 150)
  })
  book.draw('effect/effect_12.png', 96, 96, pen => {
    pen.shadowColor = '#ffd24a'
    pen.shadowBlur = 10
    pen.strokeStyle = '#fff0b0'
    pen.lineWidth = 3.5
    for (let i = 0; i < 2; i++) pen.stroke(roundRect(11, 11, 74, 74, 9))
  })
  book.draw('effect/effect_13.png', 96, 96, pen => {
    pen.fillStyle = glow(pen, 48, 48, 47, [
      [0, fade('#ffe27a', 0.1)],
      [0.72, fade('#ffe27a', 0.35)],
      [0.84, fade('#fff6cf', 0.95)],
      [1, fade('#ffc030', 0)],
    ])
    pen.fillRect(0, 0, 96, 96)
  })
  book.draw('effect/effect_loading.png', 96, 96, pen => {
    pen.translate(48, 48)
    for (let i = 0; i < 12; i++) {
      pen.rotate(Math.PI / 6)
      pen.fillStyle = fade(i % 3 === 0 ? palette.goldLight : palette.jadeLight, 0.15 + (i / 12) * 0.85)
      pen.beginPath()
      pen.ellipse(0, -33, 4.2, 9, 0, 0, Math.PI * 2)
      pen.fill()
    }
  })
}

/** Rings, shadows and the pad under the thumb. */
export function drawScenePieces(book: FrameBook) {
  book.draw('sceneShadow.png', 84, 42, pen => {
    pen.scale(1, 0.5)
    pen.fillStyle = glow(pen, 42, 42, 40, [fade('#000000', 0.62), fade('#000000', 0.4), fade('#000000', 0)])
    pen.fillRect(0, 0, 84, 84)
  })
  // Whoever is not there yet: a head and a robe in mist.
  book.draw('sceneShape.png', 84, 110, pen => {
    const shape = circle(42, 24, 13)
    shape.addPath(
      new Path2D(
        'M42 33 C54 35 58 42 60 56 C60 74 61 90 63 106 L21 106 C23 90 24 74 24 56 C26 42 30 35 42 33 Z',
      ),
    )
    pen.filter = 'blur(3px)'
    pen.strokeStyle = ramp(pen, 0, 50, 0, 100, [fade('#eafaf4', 0.5), fade('#eafaf4', 0)])
    pen.lineWidth = 5
    pen.stroke(shape)
    pen.filter = 'blur(1.5px)'
    pen.fillStyle = ramp(pen, 0, 10, 0, 106, [
      fade('#1f5450', 0.75),
      fade('#1f5450', 0.6),
      fade('#1f5450', 0.12),
    ])
    pen.fill(shape)
  })
  for (const [name, color] of [
    ['ui_redBottom.png', '#ff5a3c'],
    ['ui_greenBottom.png', '#6cf08a'],
  ] as const) {
    book.draw(name, 132, 68, pen => {
      pen.scale(1, 68 / 132)
      pen.fillStyle = glow(pen, 66, 66, 64, [
        [0, fade(color, 0.28)],
        [0.7, fade(color, 0.12)],
        [0.8, fade(color, 0.75)],
        [0.88, fade('#ffffff', 0.8)],
        [1, fade(color, 0)],
      ])
      pen.fillRect(0, 0, 132, 132)
      pen.translate(66, 66)
      for (let i = 0; i < 4; i++) {
        pen.rotate(Math.PI / 2)
        pen.fillStyle = '#fff2c0'
        pen.fill(star(0, -56, 7, 2.4, 4))
      }
    })
  }

  const pad = (pen: Pen, size: number, opacity: number) => {
    const c = size / 2
    pen.globalAlpha = opacity
    pen.fillStyle = glow(pen, c, c, c, [fade('#163433', 0.25), fade('#0b1618', 0.75)])
    pen.fill(circle(c, c, c - 3))
    pen.strokeStyle = trim(pen, size, size)
    pen.lineWidth = 2.5
    pen.stroke(circle(c, c, c - 4))
    pen.strokeStyle = fade(palette.goldLight, 0.4)
    pen.lineWidth = 1
    pen.stroke(circle(c, c, c * 0.62))
    pen.translate(c, c)
    for (let i = 0; i < 4; i++) {
      pen.rotate(Math.PI / 2)
      pen.fillStyle = palette.goldLight
      pen.beginPath()
      pen.moveTo(0, -c * 0.84)
      pen.lineTo(c * 0.09, -c * 0.71)
      pen.lineTo(-c * 0.09, -c * 0.71)
      pen.fill()
    }
  }
  // Its box takes the thumb, which comes down beside the ring, too: the eyes are elsewhere.
  book.draw('ui_controllPadSmall.png', 220, 220, pen => {
    pen.translate(35, 35)
    pad(pen, 150, 0.6)
  })
  book.draw('ui_controllPad.png', 190, 190, pen => pad(pen, 190, 0.95))
  book.draw('ui_padBtn.png', 74, 74, pen => {
    pen.fillStyle = glow(pen, 30, 26, 40, [palette.jadePale, palette.jade, palette.jadeDark])
    pen.fill(circle(37, 37, 31))
    pen.strokeStyle = trim(pen, 74, 74)
    pen.lineWidth = 3.5
    pen.stroke(circle(37, 37, 32))
  })

  book.draw('countBg.png', 74, 22, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 74, 0, [fade('#000000', 0), fade('#000000', 0.75), fade('#000000', 0.75)])
    pen.fill(roundRect(0, 0, 74, 22, 4))
  })
  book.draw('ui_levelBg.png', 78, 26, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 78, 0, [fade('#000000', 0), fade('#050b0d', 0.85), fade('#000000', 0)])
    pen.fillRect(0, 0, 78, 26)
  })
}
