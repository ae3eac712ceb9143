import type { Canvas } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  clearShadow,
  drawCarved,
  fillPicture,
  fillShape,
  linearGradient,
  metalGradient,
  type Pen,
  radialGradient,
  setShadow,
  strokeShape,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { ellipse, insetCircle, insetRect, type Point, plus, polygon, star } from '../shapes'
import type { FrameBook } from './FrameBook'

/** A round icon over the scene: a lacquered medal with a gold ring, as wide as the picture. */
export function drawMedal(pen: Pen, background: Hue) {
  const size = pen.canvas.width
  const center = size / 2
  const [light, middle, dark] = tones[background]
  setShadow(pen, '#000000a0', 4, 2)
  fillShape(pen, insetCircle(pen, 4), palette.inkDeep)
  clearShadow(pen)
  const lacquer = radialGradient(pen, center * 0.8, center * 0.62, center * 1.05, [
    [0, middle],
    [0.6, dark],
    [1, palette.inkDeep],
  ])
  fillShape(pen, insetCircle(pen, 6), lacquer)
  withSavedState(pen, () => {
    pen.clip(insetCircle(pen, 6))
    const reflection = ellipse(center, center * 0.42, center * 0.85, center * 0.5)
    fillShape(pen, reflection, withOpacity(light, 0.16))
  })
  const gold = metalGradient(pen, 'gold', { width: size, height: size })
  strokeShape(pen, insetCircle(pen, 5.5), gold, 3)
  strokeShape(pen, insetCircle(pen, 9.5), withOpacity(palette.goldLight, 0.35), 1)
}

interface Inscription {
  glyph: string
  background: Hue
  hue?: Hue
  /** Two characters, or an empty text. */
  word?: string
  /** The height of the word, from 0 at the upper edge to 1 at the lower edge. */
  wordY?: number
}

/** Smaller characters cannot be read on a phone. */
export const MIN_WORD_SIZE = 20

/** A medal with an icon and, below it, the name of what it opens. */
export function drawInscribedMedal(
  pen: Pen,
  { glyph, background, hue = 'gold', word = '', wordY = 0.73 }: Inscription,
) {
  const size = pen.canvas.width
  drawMedal(pen, background)
  if (!word) {
    drawGlyph(pen, glyph, size * 0.57, { y: size / 2, hue })
    return
  }
  drawGlyph(pen, glyph, size * 0.46, { y: size * (wordY - 0.36), hue })
  writeText(pen, word, Math.max(MIN_WORD_SIZE, size * 0.27), { y: size * wordY, rim: 2.4 })
}

/** An entry of a small menu: a medal with an icon and a word. */
export function drawMenuTile(book: FrameBook, name: string, glyph: string, word: string, background: Hue) {
  book.draw(name, 74, 74, pen => drawInscribedMedal(pen, { glyph, background, word }))
}

/** Round icons, which are painted on a coloured medal. */
type MedalIcons = readonly (readonly [name: string, glyph: string, background: Hue, hue?: Hue])[]

/**
 * The words of these icons reach this far below the medal. The frame has the same space above it, so that the medal
 * stays in the middle.
 */
const WORD_OVERHANG = 5

/** The icons of the two menu rows that unlock as the player's level rises. */
const lockedMedalIcons: MedalIcons = [
  ['sceneIcon/mainmenu_btn1_1.png', 'swordman', 'jade'],
  ['sceneIcon/mainmenu_btn1_2.png', 'wizard-staff', 'violet'],
  ['sceneIcon/mainmenu_btn2.png', 'feathered-wing', 'azure'],
  ['sceneIcon/mainmenu_btn3.png', 'anvil-impact', 'cinnabar'],
  ['sceneIcon/mainmenu_btn4.png', 'lotus-flower', 'jade'],
  ['sceneIcon/mainmenu_btn6.png', 'conversation', 'azure'],
  ['sceneIcon/mainmenu_btn7.png', 'podium', 'violet'],
  ['sceneIcon/mainmenu_btn8.png', 'secret-book', 'cinnabar'],
  ['sceneIcon/mainmenu_btn11.png', 'crossed-swords', 'cinnabar'],
  ['sceneIcon/mainmenu_btn12.png', 'temple-gate', 'violet'],
  ['sceneIcon/mainmenu_btn13.png', 'mountaintop', 'jade'],
  ['sceneIcon/mainmenu_btn14.png', 'daemon-skull', 'cinnabar'],
]

const medalIcons: MedalIcons = [
  ['sceneIcon/mainmenu_btn21.png', 'shopping-bag', 'jade'],
  ['sceneIcon/mainmenu_btn22.png', 'present', 'cinnabar'],
  ['sceneIcon/mainmenu_btn23.png', 'hourglass', 'azure'],
  ['sceneIcon/mainmenu_btn24.png', 'open-treasure-chest', 'cinnabar'],
  ['sceneIcon/mainmenu_btn25.png', 'party-popper', 'cinnabar'],
  ['sceneIcon/mainmeun_btn25.png', 'wingfoot', 'violet'],
  ['sceneIcon/mainmenu_btn31.png', 'envelope', 'azure'],
  ['sceneIcon/mainmenu_btn32.png', 'talk', 'jade'],
  ['sceneIcon/mainmenu_btn33.png', 'three-friends', 'jade'],
  ['sceneIcon/mainmenu_btn34.png', 'cardboard-box', 'ash'],
  ['sceneIcon/ui_chargeIcon.png', 'two-coins', 'cinnabar'],
  ['sceneIcon/ui_settingIcon.png', 'big-gear', 'ash'],
  ['sceneIcon/ui_chatIcon.png', 'chat-bubble', 'jade'],
  ['sceneIcon/ui_copyShowIcon.png', 'scroll-unfurled', 'jade'],
  ['sceneIcon/ui_copyHideIcon.png', 'tied-scroll', 'ash'],
  ['icon/ui_hangupBtn.png', 'sword-clash', 'jade'],
  ['icon/ui_hanguping.png', 'sword-clash', 'cinnabar'],
  ['icon/ui_jumpBtn.png', 'jump-across', 'azure'],
  ['icon/ui_backIcon.png', 'return-arrow', 'ash'],
  ['icon/ui_deliverIcon.png', 'trade', 'jade'],
  ['activity/101.png', 'tied-scroll', 'cinnabar'],
  ['activity/102.png', 'seven-pointed-star', 'violet'],
  ['activity/103.png', 'spoted-flower', 'jade'],
  ['activity/104.png', 'coins-pile', 'cinnabar'],
  ['activity/105.png', 'trophy-cup', 'azure'],
  ['icon/goal_level.png', 'swordman', 'jade'],
  ['icon/goal_combat.png', 'crossed-swords', 'cinnabar'],
  ['icon/goal_strengthened.png', 'anvil-impact', 'cinnabar'],
  ['icon/goal_kills.png', 'daemon-skull', 'cinnabar'],
]

/** Icons without a background. */
const plainIcons: readonly (readonly [name: string, glyph: string, size: number, hue?: Hue])[] = [
  ['icon/ui_careerIcon1.png', 'broadsword', 26, 'cinnabar'],
  ['icon/ui_careerIcon2.png', 'handheld-fan', 26, 'azure'],
  ['icon/ui_waixingIcon1.png', 'horse-head', 46],
  ['icon/ui_waixingIcon2.png', 'fox-head', 46],
  ['icon/ui_waixingIcon3.png', 'feathered-wing', 46],
  ['icon/ui_waixingIcon4.png', 'footprint', 46],
  ['icon/ui_waixingIcon5.png', 'magic-lamp', 46],
  ['icon/ui_waixingIcon6.png', 'spark-spirit', 46],
  ['icon/ui_waixingIcon7.png', 'winged-sword', 46],
  ['icon/ui_welfareIcon1.png', 'present', 46],
  ['icon/ui_welfareIcon2.png', 'price-tag', 46],
  ['icon/ui_welfareIcon3.png', 'imperial-crown', 46],
  ['icon/ui_welfareIcon4.png', 'calendar', 46],
  ['icon/ui_welfareIcon5.png', 'clockwise-rotation', 46],
  ['icon/ui_welfareIcon6.png', 'swap-bag', 46],
  ['icon/ui_welfareIcon7.png', 'megaphone', 46],
  ['icon/ui_welfareIcon8.png', 'moon', 46],
  ['icon/ui_holidayIcon1.png', 'lantern-flame', 46],
  ['icon/ui_holidayIcon2.png', 'two-coins', 46],
  ['icon/ui_holidayIcon3.png', 'daemon-skull', 46],
  ['icon/ui_copyIcon1.png', 'temple-gate', 46],
  ['icon/ui_copyIcon2.png', 'swap-bag', 46],
  ['icon/ui_copyIcon3.png', 'mountaintop', 46],
  ['icon/ui_copyIcon4.png', 'castle', 46],
  ['icon/ui_copyIcon5.png', 'stone-sphere', 46],
  ['icon/ui_copyIcon6.png', 'guarded-tower', 46],
  ['icon/ui_copyIcon7.png', 'three-friends', 46],
  ['icon/ui_leagueIcon1.png', 'scroll-unfurled', 46],
  ['icon/ui_leagueIcon2.png', 'three-friends', 46],
  ['icon/ui_leagueIcon3.png', 'meditation', 46],
  ['icon/ui_leagueIcon4.png', 'tiger-head', 46],
  ['icon/ui_leagueIcon5.png', 'daemon-skull', 46],
  ['icon/ui_leagueIcon6.png', 'bonsai-tree', 46],
  ['icon/ui_rankIcon1.png', 'family-house', 46],
  ['icon/ui_rankIcon2.png', 'swordman', 46],
  ['icon/ui_rankIcon4.png', 'robe', 46],
  ['icon/ui_rankIcon5.png', 'secret-book', 46],
  ['icon/ui_warIcon1.png', 'crossed-swords', 46],
  ['icon/ui_warIcon2.png', 'flying-flag', 46],
  ['icon/ui_warIcon3.png', 'daemon-skull', 46],
  ['icon/ui_warIcon4.png', 'trophy-cup', 46],
  ['icon/ui_warIcon5.png', 'sword-clash', 46],
  ['icon/ui_messageError.png', 'hazard-sign', 28, 'cinnabar'],
  ['icon/ui_voiceFlag.png', 'sound-waves', 24, 'jade'],
  ['icon/ui_voiceIcon1.png', 'microphone', 90, 'jade'],
  ['icon/ui_voiceIcon2.png', 'cancel', 90, 'cinnabar'],
  ['icon/ui_infoIcon.png', 'info', 34],
  ['icon/ui_yesIcon.png', 'check-mark', 36, 'jade'],
  ['icon/ui_lockIcon.png', 'padlock', 40, 'ash'],
  ['icon/ui_keyIcon1.png', 'key', 40, 'cinnabar'],
  ['icon/ui_keyIcon3.png', 'star-key', 40, 'gold'],
  ['icon/ui_boxIcon.png', 'locked-chest', 62],
  ['icon/ui_boxIcon0.png', 'open-treasure-chest', 62, 'ash'],
  ['icon/ui_boxIcon1.png', 'locked-chest', 62, 'jade'],
  ['icon/ui_boxIcon2.png', 'locked-chest', 62, 'azure'],
  ['icon/ui_boxIcon3.png', 'locked-chest', 62, 'violet'],
  ['icon/ui_boxIcon4.png', 'locked-chest', 62, 'gold'],
  ['icon/ui_boxIcon21.png', 'locked-chest', 62, 'cinnabar'],
  ['icon/ui_npcFuncIcon.png', 'talk', 40],
  ['icon/ui_defaultEquipIcon.png', 'chest-armor', 56, 'ash'],
  ['icon/ui_familyTreasures1.png', 'wooden-crate', 48],
  ['icon/ui_familyTreasures2.png', 'locked-chest', 48, 'azure'],
  ['icon/ui_familyTreasures3.png', 'mimic-chest', 48, 'violet'],
  ['icon/ui_clubWarSkillIcon1.png', 'sword-spin', 60, 'cinnabar'],
  ['icon/ui_clubWarSkillIcon2.png', 'bordered-shield', 60, 'azure'],
  ['icon/ui_clubWarSkillIcon3.png', 'healing', 60, 'jade'],
  ['sceneIcon/silverIcon.png', 'wooden-crate', 30, 'gold'],
  ['sceneIcon/swordIcon.png', 'crossed-swords', 30, 'cinnabar'],
  ['sceneIcon/ui_marryNameIcon1.png', 'linked-rings', 26, 'gold'],
  ['sceneIcon/ui_marryNameIcon2.png', 'linked-rings', 26, 'cinnabar'],
  ['sceneIcon/ui_oathNameIcon1.png', 'shaking-hands', 26, 'gold'],
  ['sceneIcon/ui_oathNameIcon2.png', 'shaking-hands', 26, 'azure'],
]

/** The entries of small menus, each with an icon and a word. */
const menuTiles: readonly (readonly [number: number, glyph: string, word: string, background: Hue])[] = [
  [1, 'upgrade', '任命', 'jade'],
  [2, 'team-downgrade', '免职', 'ash'],
  [3, 'exit-door', '逐出', 'cinnabar'],
  [4, 'magnifying-glass', '查看', 'jade'],
  [6, 'conversation', '私聊', 'azure'],
  [7, 'scales', '对比', 'violet'],
  [8, 'trash-can', '删友', 'cinnabar'],
  [10, 'shaking-hands', '加友', 'jade'],
]

/** Timed events and offers, shown over the scene and in the calendar. */
const eventIcons = {
  demonCatching: ['fishing-net', 'violet'],
  palaceMaze: ['maze', 'gold'],
  bounty: ['wanted-reward', 'cinnabar'],
  greatMelee: ['crossed-swords', 'violet'],
  warGod: ['spartan-helmet', 'cinnabar'],
  clubWar: ['flying-flag', 'azure'],
  clubWarSigning: ['scroll-quill', 'azure'],
  clubTrial: ['guarded-tower', 'jade'],
  treasureHunt: ['open-treasure-chest', 'jade'],
  demonHunt: ['daemon-skull', 'ash'],
  merchantRun: ['trade', 'jade'],
  melee: ['sword-clash', 'cinnabar'],
  peopleBoss: ['bull-horns', 'cinnabar'],
  kings: ['imperial-crown', 'violet'],
  prePay: ['cut-diamond', 'azure'],
  luckyTreasure: ['shamrock', 'gold'],
  familyTreasure: ['locked-chest', 'gold'],
} as const satisfies Readonly<Record<string, readonly [glyph: string, background: Hue]>>

export type EventIcon = keyof typeof eventIcons

function drawCoin(pen: Pen) {
  const { width: size } = pen.canvas
  const [light, middle, dark] = tones.gold
  setShadow(pen, '#00000090', 2, 1)
  fillShape(pen, insetCircle(pen, 2), palette.inkDeep)
  clearShadow(pen)
  fillShape(pen, insetCircle(pen, 3.2), linearGradient(pen, 0, 0, size, size, [light, middle, dark]))
  strokeShape(pen, insetCircle(pen, 6.2), withOpacity(dark, 0.9), 1.6)
  // The square hole of old copper coins.
  const hole = insetRect(pen, size / 2 - 4, 1)
  fillShape(pen, hole, palette.inkDeep)
  strokeShape(pen, hole, light, 1.2)
}

/** The corners of a cut gem, in a box of 20 by 20. */
const gemCorners = {
  topLeft: [5, 3],
  topRight: [15, 3],
  left: [1.5, 7.5],
  innerLeft: [7, 7.5],
  innerRight: [13, 7.5],
  right: [18.5, 7.5],
  bottom: [10, 17.5],
} as const satisfies Record<string, Point>

function drawGem(pen: Pen, hue: Hue) {
  const scale = pen.canvas.width / 20
  const facet = (...corners: readonly (keyof typeof gemCorners)[]) =>
    polygon(corners.map(name => [gemCorners[name][0] * scale, gemCorners[name][1] * scale]))
  const [light, middle, dark] = tones[hue]
  pen.lineJoin = 'round'
  strokeShape(pen, facet('topLeft', 'topRight', 'right', 'bottom', 'left'), palette.inkDeep, 4)
  const facets = [
    { shape: facet('topLeft', 'topRight', 'innerRight', 'innerLeft'), color: light },
    { shape: facet('topLeft', 'left', 'innerLeft'), color: middle },
    { shape: facet('topRight', 'right', 'innerRight'), color: middle },
    { shape: facet('innerLeft', 'innerRight', 'bottom'), color: middle },
    { shape: facet('left', 'innerLeft', 'bottom'), color: light },
    { shape: facet('right', 'innerRight', 'bottom'), color: dark },
  ]
  for (const { shape, color } of facets) {
    fillShape(pen, shape, color)
    strokeShape(pen, shape, withOpacity(light, 0.6), 0.6)
  }
}

function drawRedDot(pen: Pen) {
  const center = pen.canvas.width / 2
  setShadow(pen, '#00000090', 3)
  fillShape(pen, insetCircle(pen, 2.5), '#fff3e0')
  clearShadow(pen)
  const red = ['#ff9a70', '#e03424', '#9c1710']
  fillShape(pen, insetCircle(pen, 4.5), radialGradient(pen, center * 0.8, center * 0.65, center, red))
}

/** Draws the icons. `names` has the words on them, by frame. */
export function drawIcons(
  book: FrameBook,
  heads: readonly Canvas[],
  names: Readonly<Record<string, string>>,
) {
  drawMedalIcons(book, names)
  for (const [name, glyph, size, hue] of plainIcons) {
    const box = Math.round(size * 1.14)
    book.draw(name, box, box, pen => drawGlyph(pen, glyph, size, { hue }))
  }
  // On an empty slot for equipment.
  book.draw('icon/ui_plusIcon2.png', 38, 38, pen => {
    pen.lineCap = 'round'
    strokeShape(pen, plus(pen, 12), palette.inkDeep, 11)
    strokeShape(pen, plus(pen, 12), palette.goldLight, 6.5)
  })
  for (const [number, glyph, word, background] of menuTiles) {
    drawMenuTile(book, `icon/ui_menuIcon${number}.png`, glyph, word, background)
  }
  drawMoneyIcons(book)
  drawStars(book)
  drawMarks(book)
  const gemHues: readonly Hue[] = ['cinnabar', 'azure', 'jade', 'violet', 'gold', 'ash']
  gemHues.forEach((hue, index) => {
    book.draw(`icon/stoneType_${index + 1}.png`, 28, 28, pen => drawGem(pen, hue))
  })
  heads.forEach((head, index) => {
    const small = { size: 76, light: { x: 30, y: 26, radius: 46 } }
    const large = { size: 96, light: { x: 38, y: 32, radius: 58 } }
    drawPortrait(book, `sceneIcon/PlayerHeadIcon2_${index + 1}.png`, head, small)
    drawPortrait(book, `sceneIcon/PlayerHeadIcon${index + 1}.png`, head, large)
  })
}

function drawMedalIcons(book: FrameBook, names: Readonly<Record<string, string>>) {
  for (const [name, glyph, background, hue] of medalIcons) {
    book.draw(name, 72, 72, pen => drawInscribedMedal(pen, { glyph, background, hue, word: names[name] }))
  }
  // While an icon is locked, a bar with the required level covers the middle. The word stands below it, across the rim.
  for (const [name, glyph, background, hue] of lockedMedalIcons) {
    book.draw(name, 72, 72 + 2 * WORD_OVERHANG, pen => {
      pen.translate(0, WORD_OVERHANG)
      drawInscribedMedal(pen, { glyph, background, hue, word: names[name], wordY: 0.86 })
    })
  }
  for (const [event, [glyph, background]] of Object.entries(eventIcons)) {
    const name = `activity/${event}.png`
    book.draw(name, 82, 82, pen => drawInscribedMedal(pen, { glyph, background, word: names[name] }))
  }
}

/** The signs of diamonds, bound diamonds, copper coins, honour and outfits. */
function drawMoneyIcons(book: FrameBook) {
  book.draw('icon/ui_moneyIcon1.png', 34, 34, pen => drawGem(pen, 'azure'))
  book.draw('icon/ui_moneyIcon10.png', 34, 34, pen => drawGem(pen, 'violet'))
  book.draw('icon/ui_moneyIcon2.png', 34, 34, drawCoin)
  book.draw('icon/ui_moneyIcon3.png', 34, 34, pen => drawGlyph(pen, 'laurels', 30, { hue: 'cinnabar' }))
  book.draw('icon/ui_moneyIcon4.png', 34, 34, pen => drawGlyph(pen, 'robe', 30, { hue: 'violet' }))
}

/** An unlit star, and the colours of the lit ones, from the lowest levels to the highest. */
function drawStars(book: FrameBook) {
  const shape = star(20, 20.5, 16.5, 7.4)
  book.draw('icon/ui_startIcon0.png', 40, 40, pen => {
    pen.globalAlpha = 0.75
    drawCarved(pen, shape, { hue: 'ash', top: 2, bottom: 38, rim: 2, rimColor: '#16201f' })
    pen.globalCompositeOperation = 'source-atop'
    fillPicture(pen, '#0b1618a0')
  })
  const drawStar = (tier: number, hue: Hue, bottom = 38) =>
    book.draw(`icon/ui_startIcon${tier}.png`, 40, 40, pen =>
      drawCarved(pen, shape, { hue, top: 2, bottom, rim: 2 }),
    )
  drawStar(1, 'gold')
  drawStar(2, 'jade')
  drawStar(3, 'azure')
  drawStar(4, 'violet')
  // The fifth star is golden like the first one, but lighter.
  drawStar(5, 'gold', 60)
  drawStar(6, 'cinnabar')
}

/** Red dots, and the dots that show whether a server is open or under maintenance. */
function drawMarks(book: FrameBook) {
  book.draw('icon/ui_numTipIcon.png', 26, 26, drawRedDot)
  book.draw('icon/ui_numTipIcon2.png', 26, 26, drawRedDot)
  const serverStates = {
    'icon/ui_serverStateIcon2.png': ['#d8ffb0', '#4fc23a', '#176b1d'],
    'icon/ui_serverStateIcon3.png': ['#e4e8e5', '#7d8683', '#3b4443'],
  }
  for (const [name, colors] of Object.entries(serverStates)) {
    book.draw(name, 26, 26, pen => {
      fillShape(pen, insetCircle(pen, 2), palette.inkDeep)
      fillShape(pen, insetCircle(pen, 4), radialGradient(pen, 10, 9, 11, colors))
    })
  }
}

interface PortraitLook {
  size: number
  /** The lit part of the background. */
  light: { x: number; y: number; radius: number }
}

/** The round portrait of a player, from the hero's head. */
function drawPortrait(book: FrameBook, name: string, head: Canvas, { size, light }: PortraitLook) {
  book.draw(name, size, size, pen => {
    const background = ['#4b8a80', '#1d4643', '#0b1d20']
    fillShape(pen, insetCircle(pen, 3), radialGradient(pen, light.x, light.y, light.radius, background))
    pen.clip(insetCircle(pen, 3))
    pen.drawImage(head, 0, 0, size, size)
  })
}
