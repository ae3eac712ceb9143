import { Path2D } from '@napi-rs/canvas'
import type { skills } from '../../content/ids'
import { drawGlyph } from '../glyphs'
import {
  brushFont,
  clearShadow,
  fillShape,
  linearGradient,
  metalGradient,
  paintPicture,
  radialGradient,
  setShadow,
  strokeShape,
  verticalGradient,
  withOpacity,
  writeText,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { circle, polygon, roundRect, star } from '../shapes'
import { skillVariants } from '../skillVariants'
import type { FrameBook } from './FrameBook'

const chineseDigits = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十']

function textWidth(text: string, size: number) {
  let width = 0
  paintPicture(1, 1, pen => {
    pen.font = brushFont(size)
    width = pen.measureText(text).width
  })
  return width
}

interface WordLook {
  size: number
  hue: Hue
  /** The width of the dark rim around the characters. */
  rim?: number
  /** Free space on the left and on the right. */
  pad?: number
  /** Free space above and below. Without it the rim of tall characters is cut off. */
  verticalPad?: number
  /** A factor on the width of the characters. */
  stretch?: number
}

/** A frame that is exactly as wide as its text, so that several of them can form a longer text. */
function drawWord(book: FrameBook, name: string, text: string, look: WordLook) {
  const { size, hue, rim = 2, pad = 1, verticalPad = 0, stretch = 1 } = look
  const width = Math.ceil((textWidth(text, size) + rim + pad * 2) * stretch)
  const height = Math.ceil(size * 1.15) + verticalPad * 2
  book.draw(name, width, height, pen => {
    pen.scale(stretch, 1)
    writeText(pen, text, size, { x: width / 2 / stretch, hue, rim, shadow: rim > 2 ? 3 : 1.5 })
  })
}

/** Draws the ten digits of a set. `set` is the beginning of their names. */
function drawDigits(book: FrameBook, set: string, look: WordLook) {
  for (let digit = 0; digit < 10; digit++) drawWord(book, `${set}_${digit}.png`, String(digit), look)
}

export function drawNumbers(book: FrameBook) {
  drawPanelNumbers(book)
  drawIconTips(book)
  drawDamageNumbers(book)
}

function drawPanelNumbers(book: FrameBook) {
  const drawSet = (set: number, size: number, hue: Hue) =>
    drawDigits(book, `number/number${set}`, { size, hue, rim: size / 16 + 0.6 })
  drawSet(1, 34, 'gold')
  drawSet(2, 30, 'gold')
  drawSet(3, 34, 'parchment')
  drawSet(4, 30, 'parchment')
  drawSet(5, 44, 'gold')
  drawSet(8, 50, 'cinnabar')
  // Stages are counted from one: frame 0 shows 一, frame 9 shows 十.
  for (let digit = 0; digit < 10; digit++) {
    const text = chineseDigits[digit + 1]!
    drawWord(book, `number/number7_${digit}.png`, text, { size: 20, hue: 'parchment', rim: 1.6 })
  }
}

/** The countdowns and notes below icons: digits, and the words between them. */
function drawIconTips(book: FrameBook) {
  const look = { hue: 'parchment', rim: 1.5, pad: 0 } as const
  // Narrow digits keep the countdowns of neighbouring icons apart.
  drawDigits(book, 'number/iconTip', { ...look, size: 20, stretch: 0.88 })
  const words = {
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
  for (const [name, text] of Object.entries(words)) {
    drawWord(book, `number/iconTip_${name}.png`, text, { ...look, size: text.length > 1 ? 17 : 20 })
  }
}

/** Text that pops up over the scene is outlined more strongly. */
const SCENE_TEXT_LOOK = { rim: 3, pad: 3, verticalPad: 5 }

/** Damage and healing over the characters' heads. The client lets neighbouring digits overlap by six pixels. */
function drawDamageNumbers(book: FrameBook) {
  const drawSet = (set: number, size: number, hue: Hue) =>
    drawDigits(book, `scene/bloodNum${set}`, { size, hue, ...SCENE_TEXT_LOOK })
  drawSet(0, 34, 'gold')
  drawSet(1, 34, 'cinnabar')
  drawSet(2, 30, 'jade')
  drawSet(3, 30, 'cinnabar')
  const drawSceneWord = (name: string, text: string, size: number, hue: Hue) =>
    drawWord(book, `scene/${name}.png`, text, { size, hue, ...SCENE_TEXT_LOOK })
  drawSceneWord('bloodNum0_hit', '暴击', 26, 'gold')
  drawSceneWord('bloodNum1_hit', '暴击', 26, 'cinnabar')
  drawSceneWord('bloodMiss', '闪避', 28, 'azure')
  drawSceneWord('bloodPlus1', '+', 30, 'jade')
  drawSceneWord('bloodPlus2', '-', 30, 'cinnabar')
}

/** Skills from this id on belong to companions. Their names are not shown in a fight. */
const FIRST_COMPANION_SKILL = 5000

type Skill = (typeof skills)[keyof typeof skills]

/**
 * The names that pop up beside a player who uses a skill. The variants that god weapons give to a skill have names in
 * other colours.
 */
export function drawSkillNames(book: FrameBook, all: readonly Skill[]) {
  for (const { id, name } of all) {
    if (id >= FIRST_COMPANION_SKILL) continue
    const variants = [[id, 'gold'] as const, ...skillVariants(id)]
    for (const [variantId, hue] of variants) {
      drawWord(book, `scene/${variantId}.png`, name, { size: 26, hue, ...SCENE_TEXT_LOOK })
    }
  }
}

/** A small flag of cloth with a few characters. */
export function drawPennant(book: FrameBook, name: string, text: string, hue: Hue) {
  const width = 26 + text.length * 17
  const [, middle, dark] = tones[hue]
  const cloth = polygon([
    [3, 5],
    [width - 3, 3],
    [width - 9, 16],
    [width - 3, 30],
    [3, 29],
  ])
  book.draw(name, width, 34, pen => {
    setShadow(pen, '#00000090', 3, 1.5)
    fillShape(pen, cloth, verticalGradient(pen, 2, 32, [middle, dark]))
    clearShadow(pen)
    strokeShape(pen, cloth, metalGradient(pen), 1.6)
    writeText(pen, text, 20, { x: width / 2 - 2, y: 16.5, rim: 1.6, shadow: 0, rimColor: dark })
  })
}

/** The imprint of a seal, slightly turned, such as "claimed" or "won". */
export function drawSeal(book: FrameBook, name: string, text: string, hue: Hue, size = 34) {
  const frameWidth = Math.ceil(text.length * size * 0.95 + 34)
  const frameHeight = Math.ceil(size + 44)
  const [light, middle, dark] = tones[hue]
  book.draw(name, frameWidth, frameHeight, pen => {
    pen.translate(frameWidth / 2, frameHeight / 2)
    pen.rotate(-0.13)
    const width = text.length * size * 0.92 + 14
    const height = size + 14
    const outline = roundRect(-width / 2, -height / 2, width, height, 6)
    // The dark ground keeps the text readable on every picture.
    fillShape(pen, outline, withOpacity(dark, 0.65))
    strokeShape(pen, outline, middle, 3.5)
    const innerLine = roundRect(-width / 2 + 4.5, -height / 2 + 4.5, width - 9, height - 9, 3)
    strokeShape(pen, innerLine, middle, 1.2)
    pen.font = brushFont(size)
    pen.textAlign = 'center'
    pen.fillStyle = light
    pen.fillText(text, 0, size * 0.34)
  })
}

/** A medal for a rank: a coin with a jagged edge. */
function drawRankMedal(book: FrameBook, name: string, text: string, hue: Hue, size = 56) {
  const center = size / 2
  const [light, middle, dark] = tones[hue]
  const edge = star(center, center, center - 3, center - 8, 12)
  const face = circle(center, center, center * 0.62)
  book.draw(name, size, size, pen => {
    setShadow(pen, '#00000090', 3)
    fillShape(pen, edge, linearGradient(pen, 0, 0, size, size, [light, middle, dark, middle]))
    clearShadow(pen)
    strokeShape(pen, edge, palette.inkDeep, 1.5)
    fillShape(pen, face, radialGradient(pen, center * 0.85, center * 0.75, center * 0.8, [middle, dark]))
    strokeShape(pen, face, withOpacity(light, 0.8), 1.5)
    if (text) writeText(pen, text, size * 0.46, { rim: 1.8, shadow: 0, rimColor: dark })
  })
}

/** The loot that each flag on a boss's card announces, by the flag's frame. */
export const bossLootByFlag = new Map(
  ['宝箱', '珍宝', '坐骑', '仙宠', '足迹', '飞羽', '装备'].map((text, i) => [
    `flag/ui_bossTip${i + 3}.png`,
    text,
  ]),
)

const pennants: readonly (readonly [name: string, text: string, hue: Hue])[] = [
  ['ui_doubleFlag', '双倍', 'cinnabar'],
  ['ui_huoFlag', '热', 'cinnabar'],
  ['ui_liFlag', '礼', 'violet'],
  ['ui_welfareFlag1', '专属', 'violet'],
  ['ui_welfareFlag2', '特惠', 'cinnabar'],
  ['ui_welfareFlag3', '超值', 'azure'],
  ['ui_serverStateFlag1', '新服', 'jade'],
  ['ui_serverStateFlag2', '火爆', 'cinnabar'],
  ['ui_friendFlag', '好友', 'jade'],
  ['ui_clubChatTip', '家族', 'azure'],
  ['ui_usingFlag', '使用中', 'jade'],
  ['ui_riderFlag', '骑乘中', 'jade'],
  ['word_jihuo', '激活', 'ash'],
  ['word_shiyong', '使用', 'jade'],
]

export function drawFlags(book: FrameBook) {
  for (const [name, text, hue] of pennants) drawPennant(book, `flag/${name}.png`, text, hue)
  for (let rate = 1; rate < 10; rate++) {
    drawPennant(book, `flag/ui_discountFlag${rate}.png`, `${chineseDigits[rate]}折`, 'cinnabar')
  }
  for (const [frame, text] of bossLootByFlag) drawPennant(book, frame, text, 'cinnabar')
  drawPlainWords(book)
  drawSeal(book, 'flag/ui_acceptedFlag.png', '已领取', 'cinnabar')
  drawSeal(book, 'flag/ui_copyWinFlag.png', '胜', 'gold', 84)
  drawSeal(book, 'flag/ui_copyFailFlag.png', '败', 'ash', 84)
  drawRankMedals(book)
  drawSymbols(book)
}

/** Painted words without a background. */
function drawPlainWords(book: FrameBook) {
  drawWord(book, 'flag/ui_welfareResFlag1.png', '铜币找回', { size: 30, hue: 'gold' })
  drawWord(book, 'flag/ui_welfareResFlag2.png', '钻石找回', { size: 30, hue: 'azure' })
  drawWord(book, 'flag/ui_strengthFlag.png', '战力', { size: 26, hue: 'gold' })
  drawWord(book, 'flag/ui_vipFlag.png', 'VIP', { size: 30, hue: 'gold' })
  // The client writes the number of kills to the left of these words.
  book.draw('flag/ui_zhanFlag.png', 146, 53, pen =>
    writeText(pen, '连斩', 46, { x: 99, hue: 'cinnabar', rim: 3 }),
  )
  const drawGrade = (grade: number, text: string, hue: Hue) =>
    drawWord(book, `flag/colorWord_${grade}.png`, text, { size: 26, hue })
  drawGrade(1, '凡品', 'ash')
  drawGrade(2, '良品', 'jade')
  drawGrade(3, '珍品', 'azure')
  drawGrade(4, '极品', 'violet')
  drawGrade(5, '仙品', 'gold')
  drawGrade(6, '神品', 'cinnabar')
}

/** The medals of rankings. From the fourth place on they have no number. */
function drawRankMedals(book: FrameBook) {
  const winners: readonly (readonly [place: string, warGodRank: string, hue: Hue])[] = [
    ['一', '天', 'gold'],
    ['二', '地', 'ash'],
    ['三', '人', 'cinnabar'],
  ]
  winners.forEach(([place, warGodRank, hue], index) => {
    drawRankMedal(book, `flag/zhangChangRankIcon${index + 1}.png`, place, hue)
    drawRankMedal(book, `flag/ui_rankNo${index + 1}.png`, place, hue, 48)
    drawRankMedal(book, `flag/wuShenBossIcon${index + 1}.png`, warGodRank, hue)
  })
  drawRankMedal(book, 'flag/zhangChangRankIcon4.png', '', 'jade')
  drawRankMedal(book, 'flag/zhangChangRankIcon5.png', '', 'azure')
  drawRankMedal(book, 'flag/zhangChangRankIcon6.png', '', 'violet')
}

function drawSymbols(book: FrameBook) {
  // Drawn on the left, so that the flag of a camp does not touch the name that follows.
  const drawCampFlag = (camp: number, hue: Hue) =>
    book.draw(`flag/ui_campFlag${camp}.png`, 60, 60, pen => drawGlyph(pen, 'flying-flag', 44, { x: 23, hue }))
  drawCampFlag(1, 'cinnabar')
  drawCampFlag(2, 'gold')
  drawCampFlag(3, 'azure')
  book.draw('flag/ui_canEquipFlag.png', 30, 30, pen =>
    drawGlyph(pen, 'plain-arrow', 25, { hue: 'jade', turn: 180 }),
  )
  book.draw('flag/ui_canWashFlag.png', 30, 30, pen => drawGlyph(pen, 'cycle', 25, { hue: 'azure' }))
  // The plus sign is as high as the digits that follow it.
  book.draw('flag/ui_plusIcon3.png', 22, 23, pen =>
    writeText(pen, '+', 30, { y: 10, hue: 'parchment', rim: 1.9, shadow: 1.5 }),
  )
  // The folded corner on which appearance equipment shows its stage and its star.
  book.draw('flag/ui_advanceEquipFlag.png', 56, 56, pen => {
    const fold = new Path2D('M6 1 L55 1 L55 50 Z')
    fillShape(pen, fold, linearGradient(pen, 20, 36, 50, 6, [palette.jadeDark, palette.jade]))
    pen.lineJoin = 'round'
    strokeShape(pen, fold, metalGradient(pen), 1.8)
  })
}
