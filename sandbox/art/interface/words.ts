import { Path2D } from '@napi-rs/canvas'
import type { skills } from '../../content/ids'
import { drawGlyph } from '../glyphs'
import {
  brushFont,
  circle,
  fillShape,
  horizontalGradient,
  linearGradient,
  metalGradient,
  type Pen,
  picture,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { skillVariants } from '../skillVariants'
import type { FrameBook } from './FrameBook'
import { star } from './shapes'

const chineseDigits = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十']

function textWidth(text: string, size: number) {
  let width = 0
  picture(1, 1, pen => {
    pen.font = brushFont(size)
    width = pen.measureText(text).width
  })
  return width
}

/** A frame that is exactly as wide as its text, so that several of them can form a longer text. */
function drawWord(
  book: FrameBook,
  name: string,
  text: string,
  size: number,
  hue: Hue,
  { rim = 2, pad = 1, narrow = 1 } = {},
) {
  const width = Math.ceil((textWidth(text, size) + rim + pad * 2) * narrow)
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
      drawWord(book, `number/number${set}_${digit}.png`, String(digit), size, hue, { rim: size / 16 + 0.6 })
    }
  }
  // Stages are counted from one: frame 0 shows 一, frame 9 shows 十.
  for (let digit = 0; digit < 10; digit++) {
    drawWord(book, `number/number7_${digit}.png`, chineseDigits[digit + 1]!, 20, 'parchment', { rim: 1.6 })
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
  // Narrow digits keep the countdowns of neighbouring icons apart.
  const narrow = 0.88
  for (let digit = 0; digit < 10; digit++) {
    drawWord(book, `number/iconTip_${digit}.png`, String(digit), 20, 'parchment', {
      rim: 1.5,
      pad: 0,
      narrow,
    })
  }
  for (const [sign, text] of Object.entries(tips)) {
    drawWord(book, `number/iconTip_${sign}.png`, text, text.length > 1 ? 17 : 20, 'parchment', {
      rim: 1.5,
      pad: 0,
    })
  }

  // Damage and healing over the characters' heads. The client lets neighbouring digits overlap by six pixels.
  const damageDigits: readonly (readonly [set: number, size: number, hue: Hue])[] = [
    [0, 34, 'gold'],
    [1, 34, 'cinnabar'],
    [2, 30, 'jade'],
    [3, 30, 'cinnabar'],
  ]
  for (const [set, size, hue] of damageDigits) {
    for (let digit = 0; digit < 10; digit++) {
      drawWord(book, `scene/bloodNum${set}_${digit}.png`, String(digit), size, hue, { rim: 3, pad: 3 })
    }
  }
  drawWord(book, 'scene/bloodNum0_hit.png', '暴击', 26, 'gold', { rim: 3, pad: 3 })
  drawWord(book, 'scene/bloodNum1_hit.png', '暴击', 26, 'cinnabar', { rim: 3, pad: 3 })
  drawWord(book, 'scene/bloodMiss.png', '闪避', 28, 'azure', { rim: 3, pad: 3 })
  drawWord(book, 'scene/bloodPlus1.png', '+', 30, 'jade', { rim: 3, pad: 3 })
  drawWord(book, 'scene/bloodPlus2.png', '-', 30, 'cinnabar', { rim: 3, pad: 3 })
}

/** Skills from this id on belong to companions. Their names are not shown in a fight. */
const FIRST_COMPANION_SKILL = 5000

/**
 * The names that pop up beside a player who uses a skill. The variants that god weapons give to a skill have names in
 * other colours.
 */
export function drawSkillNames(book: FrameBook, all: readonly (typeof skills)[keyof typeof skills][]) {
  for (const { id, name } of all) {
    if (id >= FIRST_COMPANION_SKILL) continue
    for (const [form, hue] of [[id, 'gold'] as const, ...skillVariants(id)]) {
      drawWord(book, `scene/${form}.png`, name, 26, hue, { rim: 3, pad: 3 })
    }
  }
}

/** A small flag of cloth with a few characters. */
export function drawPennant(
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
    fillShape(pen, cloth, verticalGradient(pen, 2, 32, [middle, dark]))
    pen.shadowColor = '#00000000'
    strokeShape(pen, cloth, metalGradient(pen, width, 34), 1.6)
    write(pen, text, width / 2 - 2, 16.5, size, { rim: 1.6, shadow: 0, rimColor: dark })
  })
}

/** The imprint of a seal, slightly turned, such as "claimed" or "won". */
export function drawSeal(book: FrameBook, name: string, text: string, hue: Hue, size = 34) {
  const width = Math.ceil(text.length * size * 0.95 + 34)
  const height = Math.ceil(size + 44)
  book.draw(name, width, height, pen => {
    const [, middle] = tones[hue]
    pen.translate(width / 2, height / 2)
    pen.rotate(-0.13)
    const [w, h] = [text.length * size * 0.92 + 14, size + 14]
    strokeShape(pen, roundRect(-w / 2, -h / 2, w, h, 6), middle, 3.5)
    pen.lineWidth = 1.2
    pen.stroke(roundRect(-w / 2 + 4.5, -h / 2 + 4.5, w - 9, h - 9, 3))
    pen.font = brushFont(size)
    pen.textAlign = 'center'
    pen.fillStyle = middle
    pen.fillText(text, 0, size * 0.34)
  })
}

/** A medal for a rank: a coin with a jagged edge. */
function drawRankMedal(book: FrameBook, name: string, text: string, hue: Hue, size = 56) {
  book.draw(name, size, size, pen => {
    const c = size / 2
    const [light, middle, dark] = tones[hue]
    pen.shadowColor = '#00000090'
    pen.shadowBlur = 3
    fillShape(
      pen,
      star(c, c, c - 3, c - 8, 12),
      linearGradient(pen, 0, 0, size, size, [light, middle, dark, middle]),
    )
    pen.shadowColor = '#00000000'
    strokeShape(pen, star(c, c, c - 3, c - 8, 12), palette.inkDeep, 1.5)
    fillShape(pen, circle(c, c, c * 0.62), radialGradient(pen, c * 0.85, c * 0.75, c * 0.8, [middle, dark]))
    strokeShape(pen, circle(c, c, c * 0.62), withOpacity(light, 0.8), 1.5)
    if (text) write(pen, text, c, c, size * 0.46, { rim: 1.8, shadow: 0, rimColor: dark })
  })
}

/** The flags for the loot that a boss is known to drop, by frame. */
export const bossTips = new Map(
  ['宝箱', '珍宝', '坐骑', '仙宠', '足迹', '飞羽', '装备'].map((text, i) => [
    `flag/ui_bossTip${i + 3}.png`,
    text,
  ]),
)

export function drawFlags(book: FrameBook) {
  drawPennant(book, 'flag/ui_doubleFlag.png', '双倍', 'cinnabar')
  drawPennant(book, 'flag/ui_huoFlag.png', '火', 'cinnabar')
  drawPennant(book, 'flag/ui_liFlag.png', '礼', 'violet')
  drawPennant(book, 'flag/ui_welfareFlag1.png', '专属', 'violet')
  drawPennant(book, 'flag/ui_welfareFlag2.png', '特惠', 'cinnabar')
  drawPennant(book, 'flag/ui_welfareFlag3.png', '超值', 'azure')
  drawPennant(book, 'flag/ui_serverStateFlag1.png', '新服', 'jade')
  drawPennant(book, 'flag/ui_serverStateFlag2.png', '火爆', 'cinnabar')
  drawPennant(book, 'flag/ui_friendFlag.png', '好友', 'jade')
  drawPennant(book, 'flag/ui_clubChatTip.png', '家族', 'azure')
  drawPennant(book, 'flag/ui_usingFlag.png', '使用中', 'jade')
  drawPennant(book, 'flag/ui_riderFlag.png', '骑乘中', 'jade')
  drawPennant(book, 'flag/word_jihuo.png', '激活', 'ash')
  drawPennant(book, 'flag/word_shiyong.png', '使用', 'jade')
  for (let rate = 1; rate < 10; rate++) {
    drawPennant(book, `flag/ui_discountFlag${rate}.png`, `${chineseDigits[rate]}折`, 'cinnabar')
  }
  for (const [frame, text] of bossTips) drawPennant(book, frame, text, 'cinnabar')
  for (const [number, text] of [
    [1, '铜币找回'],
    [2, '钻石找回'],
  ] as const) {
    drawWord(book, `flag/ui_welfareResFlag${number}.png`, text, 30, number === 1 ? 'gold' : 'azure')
  }
  drawWord(book, 'flag/ui_strengthFlag.png', '战力', 26, 'gold')
  drawWord(book, 'flag/ui_vipFlag.png', 'VIP', 30, 'gold')
  // The client writes the number of kills to the left of these words.
  book.draw('flag/ui_zhanFlag.png', 146, 53, pen => {
    write(pen, '连斩', 99, 26.5, 46, { hue: 'cinnabar', rim: 3, shadow: 3 })
  })
  const grades: readonly Hue[] = ['ash', 'jade', 'azure', 'violet', 'gold', 'cinnabar']
  grades.forEach((hue, index) => {
    drawWord(
      book,
      `flag/colorWord_${index + 1}.png`,
      ['凡品', '良品', '珍品', '极品', '仙品', '神品'][index]!,
      26,
      hue,
    )
  })

  drawSeal(book, 'flag/ui_acceptedFlag.png', '已领取', 'cinnabar')
  drawSeal(book, 'flag/ui_copyWinFlag.png', '胜', 'gold', 84)
  drawSeal(book, 'flag/ui_copyFailFlag.png', '败', 'ash', 84)

  const ranks: readonly Hue[] = ['gold', 'ash', 'cinnabar', 'jade', 'azure', 'violet']
  ranks.forEach((hue, index) => {
    const place = index < 3 ? chineseDigits[index + 1]! : ''
    drawRankMedal(book, `flag/zhangChangRankIcon${index + 1}.png`, place, hue)
    if (index < 3) drawRankMedal(book, `flag/ui_rankNo${index + 1}.png`, place, hue, 48)
    if (index < 3) drawRankMedal(book, `flag/wuShenBossIcon${index + 1}.png`, ['天', '地', '人'][index]!, hue)
  })
  for (const [camp, hue] of [
    [1, 'cinnabar'],
    [2, 'gold'],
    [3, 'azure'],
  ] as const) {
    // Drawn on the left, so that it does not touch the name that follows.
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

/** The folded corner on which appearance equipment shows its stage and its star. */
function drawCornerFlag(book: FrameBook) {
  book.draw('flag/ui_advanceEquipFlag.png', 56, 56, pen => {
    const fold = new Path2D()
    fold.moveTo(6, 1)
    fold.lineTo(55, 1)
    fold.lineTo(55, 50)
    fold.closePath()
    fillShape(pen, fold, linearGradient(pen, 20, 36, 50, 6, [palette.jadeDark, palette.jade]))
    pen.strokeStyle = metalGradient(pen, 56, 56)
    pen.lineWidth = 1.8
    pen.lineJoin = 'round'
    pen.stroke(fold)
  })
}

function drawRays(pen: Pen, size: number, count: number, color: string) {
  const c = size / 2
  withPen(pen, () => {
    pen.translate(c, c)
    pen.globalCompositeOperation = 'lighter'
    for (let i = 0; i < count; i++) {
      const wide = i % 2 === 0 ? 0.16 : 0.08
      const long = i % 2 === 0 ? c * 0.98 : c * 0.78
      pen.fillStyle = radialGradient(pen, 0, 0, long, withOpacities(color, 0.85, 0.35, 0))
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.lineTo(Math.cos(-wide) * long, Math.sin(-wide) * long)
      pen.lineTo(Math.cos(wide) * long, Math.sin(wide) * long)
      pen.fill()
      pen.rotate((Math.PI * 2) / count)
    }
  })
}

/** Glows that panels rotate or let pulse. */
export function drawGlows(book: FrameBook) {
  book.draw('effect/effect_10.png', 150, 150, pen => {
    drawRays(pen, 150, 16, '#ffd76a')
    pen.fillStyle = radialGradient(pen, 75, 75, 52, [
      withOpacity('#fff3c0', 0.75),
      withOpacity('#ffc84a', 0.3),
      withOpacity('#ffb020', 0),
    ])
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
    pen.fillStyle = radialGradient(pen, 48, 48, 47, [
      [0, withOpacity('#ffe27a', 0.1)],
      [0.72, withOpacity('#ffe27a', 0.35)],
      [0.84, withOpacity('#fff6cf', 0.95)],
      [1, withOpacity('#ffc030', 0)],
    ])
    pen.fillRect(0, 0, 96, 96)
  })
  book.draw('effect/effect_loading.png', 96, 96, pen => {
    pen.translate(48, 48)
    for (let i = 0; i < 12; i++) {
      pen.rotate(Math.PI / 6)
      pen.fillStyle = withOpacity(i % 3 === 0 ? palette.goldLight : palette.jadeLight, 0.15 + (i / 12) * 0.85)
      pen.beginPath()
      pen.ellipse(0, -33, 4.2, 9, 0, 0, Math.PI * 2)
      pen.fill()
    }
  })
}

/** Shadows and rings on the ground, and the virtual joystick. */
export function drawScenePieces(book: FrameBook) {
  book.draw('sceneShadow.png', 84, 42, pen => {
    pen.scale(1, 0.5)
    pen.fillStyle = radialGradient(pen, 42, 42, 40, withOpacities('#000000', 0.62, 0.4, 0))
    pen.fillRect(0, 0, 84, 84)
  })
  // A silhouette in mist, shown until a character's pictures are loaded.
  book.draw('sceneShape.png', 84, 110, pen => {
    const shape = circle(42, 24, 13)
    shape.addPath(
      new Path2D(
        'M42 33 C54 35 58 42 60 56 C60 74 61 90 63 106 L21 106 C23 90 24 74 24 56 C26 42 30 35 42 33 Z',
      ),
    )
    pen.filter = 'blur(3px)'
    strokeShape(pen, shape, verticalGradient(pen, 50, 100, withOpacities('#eafaf4', 0.5, 0)), 5)
    pen.filter = 'blur(1.5px)'
    fillShape(pen, shape, verticalGradient(pen, 10, 106, withOpacities('#1f5450', 0.75, 0.6, 0.12)))
  })
  for (const [name, color] of [
    ['ui_redBottom.png', '#ff5a3c'],
    ['ui_greenBottom.png', '#6cf08a'],
  ] as const) {
    book.draw(name, 132, 68, pen => {
      pen.scale(1, 68 / 132)
      pen.fillStyle = radialGradient(pen, 66, 66, 64, [
        [0, withOpacity(color, 0.28)],
        [0.7, withOpacity(color, 0.12)],
        [0.8, withOpacity(color, 0.75)],
        [0.88, withOpacity('#ffffff', 0.8)],
        [1, withOpacity(color, 0)],
      ])
      pen.fillRect(0, 0, 132, 132)
      pen.translate(66, 66)
      for (let i = 0; i < 4; i++) {
        pen.rotate(Math.PI / 2)
        fillShape(pen, star(0, -56, 7, 2.4, 4), '#fff2c0')
      }
    })
  }

  const pad = (pen: Pen, size: number, opacity: number) => {
    const c = size / 2
    pen.globalAlpha = opacity
    fillShape(
      pen,
      circle(c, c, c - 3),
      radialGradient(pen, c, c, c, [withOpacity('#163433', 0.25), withOpacity('#0b1618', 0.75)]),
    )
    strokeShape(pen, circle(c, c, c - 4), metalGradient(pen, size, size), 2.5)
    strokeShape(pen, circle(c, c, c * 0.62), withOpacity(palette.goldLight, 0.4), 1)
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
  // The frame is larger than the ring and takes touches: players look at the scene, so their thumb often comes down
  // beside it.
  book.draw('ui_controllPadSmall.png', 220, 220, pen => {
    pen.translate(35, 35)
    pad(pen, 150, 0.6)
  })
  book.draw('ui_controllPad.png', 190, 190, pen => pad(pen, 190, 0.95))
  book.draw('ui_padBtn.png', 74, 74, pen => {
    fillShape(
      pen,
      circle(37, 37, 31),
      radialGradient(pen, 30, 26, 40, [palette.jadePale, palette.jade, palette.jadeDark]),
    )
    strokeShape(pen, circle(37, 37, 32), metalGradient(pen, 74, 74), 3.5)
  })

  book.draw('countBg.png', 74, 22, pen => {
    fillShape(
      pen,
      roundRect(0, 0, 74, 22, 4),
      horizontalGradient(pen, 0, 74, withOpacities('#000000', 0, 0.75, 0.75)),
    )
  })
  book.draw('ui_levelBg.png', 78, 26, pen => {
    pen.fillStyle = horizontalGradient(pen, 0, 78, [
      withOpacity('#000000', 0),
      withOpacity('#050b0d', 0.85),
      withOpacity('#000000', 0),
    ])
    pen.fillRect(0, 0, 78, 26)
  })
}
