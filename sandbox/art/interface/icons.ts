import type { Canvas } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  carve,
  circle,
  fillShape,
  linearGradient,
  metalGradient,
  type Pen,
  radialGradient,
  roundRect,
  strokeShape,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import type { FrameBook } from './FrameBook'
import { plus, star } from './shapes'

/** A round icon over the scene: a lacquered medal with a gold ring. */
export function drawMedal(pen: Pen, size: number, ground: Hue) {
  const c = size / 2
  const [light, middle, dark] = tones[ground]
  pen.fillStyle = palette.inkDeep
  pen.shadowColor = '#000000a0'
  pen.shadowBlur = 4
  pen.shadowOffsetY = 2
  pen.fill(circle(c, c, c - 4))
  pen.shadowColor = '#00000000'
  fillShape(
    pen,
    circle(c, c, c - 6),
    radialGradient(pen, c * 0.8, c * 0.62, c * 1.05, [
      [0, middle],
      [0.6, dark],
      [1, palette.inkDeep],
    ]),
  )
  withPen(pen, () => {
    pen.clip(circle(c, c, c - 6))
    pen.fillStyle = withOpacity(light, 0.16)
    pen.beginPath()
    pen.ellipse(c, c * 0.42, c * 0.85, c * 0.5, 0, 0, Math.PI * 2)
    pen.fill()
  })
  strokeShape(pen, circle(c, c, c - 5.5), metalGradient(pen, size, size), 3)
  strokeShape(pen, circle(c, c, c - 9.5), withOpacity(palette.goldLight, 0.35), 1)
}

interface Inscription {
  sign: string
  ground: Hue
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
  size: number,
  { sign, ground, hue = 'gold', word = '', wordY = 0.73 }: Inscription,
) {
  const middle = size / 2
  drawMedal(pen, size, ground)
  if (!word) {
    drawGlyph(pen, sign, middle, middle, size * 0.57, { hue })
    return
  }
  drawGlyph(pen, sign, middle, size * (wordY - 0.36), size * 0.46, { hue })
  write(pen, word, middle, size * wordY, Math.max(MIN_WORD_SIZE, size * 0.27), { rim: 2.4 })
}

/** An entry of a small menu: a medal with an icon and a word. */
export function drawMenuTile(book: FrameBook, name: string, sign: string, word: string, ground: Hue) {
  book.draw(name, 74, 74, pen => drawInscribedMedal(pen, 74, { sign, ground, word }))
}

type Medals = readonly (readonly [name: string, glyph: string, ground: Hue, hue?: Hue])[]

/** How far the words of these icons reach below the medal. The frame is as much higher above it, to keep its centre. */
const WORD_OVERHANG = 5

/** The icons of the two menu rows that unlock as the player's level rises. */
const lockedMedals: Medals = [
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

const medals: Medals = [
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
  ['icon/ui_careerIcon2.png', 'orb-wand', 26, 'azure'],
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
  ['sceneIcon/silverIcon.png', 'two-coins', 30, 'ash'],
  ['sceneIcon/swordIcon.png', 'crossed-swords', 30, 'cinnabar'],
  ['sceneIcon/ui_marryNameIcon1.png', 'linked-rings', 26, 'gold'],
  ['sceneIcon/ui_marryNameIcon2.png', 'linked-rings', 26, 'cinnabar'],
  ['sceneIcon/ui_oathNameIcon1.png', 'shaking-hands', 26, 'gold'],
  ['sceneIcon/ui_oathNameIcon2.png', 'shaking-hands', 26, 'azure'],
]

/** The entries of small menus, each with an icon and a word. */
const menuTiles: readonly (readonly [number: number, glyph: string, word: string, ground: Hue])[] = [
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
} as const satisfies Readonly<Record<string, readonly [glyph: string, ground: Hue]>>

export type EventIcon = keyof typeof eventIcons

const starHues: readonly Hue[] = ['ash', 'gold', 'jade', 'azure', 'violet', 'gold', 'cinnabar']

function drawCoin(pen: Pen, size: number, hue: Hue) {
  const c = size / 2
  const [light, middle, dark] = tones[hue]
  pen.shadowColor = '#00000090'
  pen.shadowBlur = 2
  pen.shadowOffsetY = 1
  fillShape(pen, circle(c, c, c - 2), palette.inkDeep)
  pen.shadowColor = '#00000000'
  fillShape(pen, circle(c, c, c - 3.2), linearGradient(pen, 0, 0, size, size, [light, middle, dark]))
  strokeShape(pen, circle(c, c, c - 6.2), withOpacity(dark, 0.9), 1.6)
  const hole = roundRect(c - 4, c - 4, 8, 8, 1)
  fillShape(pen, hole, palette.inkDeep)
  strokeShape(pen, hole, light, 1.2)
}

function drawGem(pen: Pen, size: number, hue: Hue) {
  const [light, middle, dark] = tones[hue]
  const at = (x: number, y: number) => [(x * size) / 20, (y * size) / 20] as const
  const facets: readonly (readonly [string, ...(readonly [number, number])[]])[] = [
    [light, [5, 3], [15, 3], [13, 7.5], [7, 7.5]],
    [middle, [5, 3], [1.5, 7.5], [7, 7.5]],
    [middle, [15, 3], [18.5, 7.5], [13, 7.5]],
    [middle, [7, 7.5], [13, 7.5], [10, 17.5]],
    [light, [1.5, 7.5], [7, 7.5], [10, 17.5]],
    [dark, [18.5, 7.5], [13, 7.5], [10, 17.5]],
  ]
  const outline = [
    [5, 3],
    [15, 3],
    [18.5, 7.5],
    [10, 17.5],
    [1.5, 7.5],
  ] as const
  pen.beginPath()
  for (const [x, y] of outline) pen.lineTo(...at(x, y))
  pen.closePath()
  pen.lineJoin = 'round'
  pen.strokeStyle = palette.inkDeep
  pen.lineWidth = 4
  pen.stroke()
  for (const [color, ...points] of facets) {
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(...at(x, y))
    pen.closePath()
    pen.fillStyle = color
    pen.fill()
    pen.strokeStyle = withOpacity(light, 0.6)
    pen.lineWidth = 0.6
    pen.stroke()
  }
}

function drawRedDot(pen: Pen, size: number) {
  const c = size / 2
  pen.shadowColor = '#00000090'
  pen.shadowBlur = 3
  fillShape(pen, circle(c, c, c - 2.5), '#fff3e0')
  pen.shadowColor = '#00000000'
  fillShape(
    pen,
    circle(c, c, c - 4.5),
    radialGradient(pen, c * 0.8, c * 0.65, c, ['#ff9a70', '#e03424', '#9c1710']),
  )
}

/** `names` has the words on the icons, by frame. */
export function drawIcons(
  book: FrameBook,
  heads: readonly Canvas[],
  names: Readonly<Record<string, string>>,
) {
  for (const [name, sign, ground, hue] of medals) {
    book.draw(name, 72, 72, pen => drawInscribedMedal(pen, 72, { sign, ground, hue, word: names[name] }))
  }
  // While an icon is locked, a bar with the required level covers the middle. The word stands below it, across the rim.
  for (const [name, sign, ground, hue] of lockedMedals) {
    book.draw(name, 72, 72 + 2 * WORD_OVERHANG, pen => {
      pen.translate(0, WORD_OVERHANG)
      drawInscribedMedal(pen, 72, { sign, ground, hue, word: names[name], wordY: 0.86 })
    })
  }
  for (const [event, [sign, ground]] of Object.entries(eventIcons)) {
    const name = `activity/${event}.png`
    book.draw(name, 82, 82, pen => drawInscribedMedal(pen, 82, { sign, ground, word: names[name] }))
  }
  for (const [name, sign, size, hue] of plainIcons) {
    const box = Math.round(size * 1.14)
    book.draw(name, box, box, pen => drawGlyph(pen, sign, box / 2, box / 2, size, { hue: hue ?? 'gold' }))
  }
  // On an empty slot for equipment.
  book.draw('icon/ui_plusIcon2.png', 38, 38, pen => {
    pen.lineCap = 'round'
    for (const [color, width] of [
      [palette.inkDeep, 11],
      [palette.goldLight, 6.5],
    ] as const) {
      strokeShape(pen, plus(19, 12), color, width)
    }
  })
  for (const [number, sign, word, ground] of menuTiles) {
    drawMenuTile(book, `icon/ui_menuIcon${number}.png`, sign, word, ground)
  }

  for (const [name, hue] of [
    ['icon/ui_moneyIcon1.png', 'azure'],
    ['icon/ui_moneyIcon10.png', 'violet'],
  ] as const) {
    book.draw(name, 34, 34, pen => drawGem(pen, 34, hue))
  }
  book.draw('icon/ui_moneyIcon2.png', 34, 34, pen => drawCoin(pen, 34, 'gold'))
  book.draw('icon/ui_moneyIcon3.png', 34, 34, pen =>
    drawGlyph(pen, 'laurels', 17, 17, 30, { hue: 'cinnabar' }),
  )
  book.draw('icon/ui_moneyIcon4.png', 34, 34, pen => drawGlyph(pen, 'robe', 17, 17, 30, { hue: 'violet' }))

  starHues.forEach((hue, tier) => {
    book.draw(`icon/ui_startIcon${tier}.png`, 40, 40, pen => {
      if (tier === 0) pen.globalAlpha = 0.75
      carve(pen, star(20, 20.5, 16.5, 7.4), {
        hue,
        top: 2,
        bottom: tier === 5 ? 60 : 38,
        rim: 2,
        rimColor: tier === 0 ? '#16201f' : palette.inkDeep,
      })
      if (tier === 0) {
        pen.globalCompositeOperation = 'source-atop'
        pen.fillStyle = '#0b1618a0'
        pen.fillRect(0, 0, 40, 40)
      }
    })
  })

  book.draw('icon/ui_numTipIcon.png', 26, 26, pen => drawRedDot(pen, 26))
  book.draw('icon/ui_numTipIcon2.png', 26, 26, pen => drawRedDot(pen, 26))
  for (const [name, inner] of [
    ['icon/ui_serverStateIcon2.png', ['#d8ffb0', '#4fc23a', '#176b1d']],
    ['icon/ui_serverStateIcon3.png', ['#e4e8e5', '#7d8683', '#3b4443']],
  ] as const) {
    book.draw(name, 26, 26, pen => {
      fillShape(pen, circle(13, 13, 11), palette.inkDeep)
      fillShape(pen, circle(13, 13, 9), radialGradient(pen, 10, 9, 11, inner))
    })
  }

  const gems: readonly Hue[] = ['cinnabar', 'azure', 'jade', 'violet', 'gold', 'ash']
  gems.forEach((hue, index) => {
    book.draw(`icon/stoneType_${index + 1}.png`, 28, 28, pen => drawGem(pen, 28, hue))
  })

  heads.forEach((head, index) => {
    book.draw(`sceneIcon/PlayerHeadIcon2_${index + 1}.png`, 76, 76, pen => {
      fillShape(pen, circle(38, 38, 35), radialGradient(pen, 30, 26, 46, ['#4b8a80', '#1d4643', '#0b1d20']))
      pen.clip(circle(38, 38, 35))
      pen.drawImage(head, 0, 0, 76, 76)
    })
    book.draw(`sceneIcon/PlayerHeadIcon${index + 1}.png`, 96, 96, pen => {
      fillShape(pen, circle(48, 48, 45), radialGradient(pen, 38, 32, 58, ['#4b8a80', '#1d4643', '#0b1d20']))
      pen.clip(circle(48, 48, 45))
      pen.drawImage(head, 0, 0, 96, 96)
    })
  })
}
