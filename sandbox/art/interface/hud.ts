import { drawGlyph } from '../glyphs'
import {
  fillShape,
  horizontalGradient,
  linearGradient,
  metalGradient,
  type Pen,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  writeText,
} from '../paint'
import { type Hue, palette } from '../palette'
import { circle, insetCircle, insetRect, polygon, roundRect } from '../shapes'
import type { FrameBook } from './FrameBook'
import { drawInscribedMedal, drawMedal, MIN_WORD_SIZE } from './icons'

const IMMORTAL_RANK_COUNT = 10

interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** A dark plate with a pointed right end, behind a name and its bars. */
function drawPlaque(pen: Pen, { x, y, width, height }: Box) {
  const right = x + width
  const bottom = y + height
  const plate = polygon([
    [x, y],
    [right - 14, y],
    [right, y + height / 2],
    [right - 14, bottom],
    [x, bottom],
  ])
  const shade = [withOpacity('#1d3b3b', 0.95), withOpacity(palette.ink, 0.85)]
  fillShape(pen, plate, horizontalGradient(pen, x, right, shade))
  pen.lineJoin = 'round'
  strokeShape(pen, plate, metalGradient(pen, 'gold', { width: right, height: bottom }), 2)
}

/** The dark slot in which a bar fills. */
function drawSlot(pen: Pen, { x, y, width, height }: Box) {
  fillShape(pen, roundRect(x, y, width, height, 3), '#020607')
  strokeShape(pen, roundRect(x - 0.5, y - 0.5, width + 1, height + 1, 3), withOpacity(palette.gold, 0.6), 1)
}

/** The frames of the HUD, such as portraits, the small map and the menu. `names` has the words on them. */
export function drawHud(book: FrameBook, names: Readonly<Record<string, string>>) {
  drawPortraitFrames(book)
  drawSceneButtons(book)
  drawImmortalRankIcons(book, names)
  drawVipIcons(book)
  drawCharacterMarks(book)
  drawBossAndClubMarks(book)
  book.draw('flag/ui_levelIcon.png', 44, 26, pen => writeText(pen, 'Lv', 22, { hue: 'parchment' }))
  book.draw('flag/ui_timeBg.png', 92, 24, pen =>
    fillShape(pen, insetRect(pen, 1.5, 10.5), withOpacity(palette.ink, 0.85)),
  )
}

function drawPortraitFrames(book: FrameBook) {
  book.draw('sceneIcon/ui_hpBar.png', 210, 54, pen => {
    drawPlaque(pen, { x: 4, y: 6, width: 200, height: 42 })
    drawSlot(pen, { x: 52, y: 30, width: 132, height: 13 })
  })
  // Other players: hit points fill the ring between two golden lines.
  book.draw('sceneIcon/ui_playerHpBg.png', 108, 108, pen => {
    fillShape(pen, insetCircle(pen, 6), radialGradient(pen, 48, 44, 54, ['#24504d', '#0b1618']))
    strokeShape(pen, insetCircle(pen, 8), palette.inkDeep, 9)
    strokeShape(pen, insetCircle(pen, 3.5), metalGradient(pen), 2)
    strokeShape(pen, insetCircle(pen, 13.5), metalGradient(pen), 2)
  })
  book.draw('sceneIcon/ui_playerHpBar.png', 100, 100, pen => {
    const red = linearGradient(pen, 0, 0, 100, 100, ['#ff9a70', '#e03424', '#9c1710'])
    strokeShape(pen, insetCircle(pen, 5), red, 8)
  })
  // The player's own portrait, beside a plate with the hit points and the combat power.
  book.draw('sceneIcon/ui_selfHeadBg.png', 240, 100, pen => {
    drawPlaque(pen, { x: 52, y: 4, width: 186, height: 92 })
    drawSlot(pen, { x: 99, y: 9, width: 132, height: 14 })
    drawGlyph(pen, 'crossed-swords', 20, { x: 116, y: 84 })
    fillShape(pen, circle(50, 50, 46), radialGradient(pen, 42, 42, 50, ['#2b5552', '#0b1618']))
    strokeShape(pen, circle(50, 50, 45), palette.inkDeep, 8)
    strokeShape(pen, circle(50, 50, 45.5), metalGradient(pen, 'gold', { width: 100, height: 100 }), 4.5)
  })
  book.draw('sceneIcon/ui_levelBg.png', 36, 36, pen => drawMedal(pen, 'cinnabar'))
  book.draw('sceneIcon/ui_selfLevelBg.png', 36, 36, pen => drawMedal(pen, 'cinnabar'))
  book.draw('sceneIcon/BossHeadIcon.png', 76, 76, pen => {
    drawMedal(pen, 'cinnabar')
    drawGlyph(pen, 'daemon-skull', 50)
  })
}

function drawSceneButtons(book: FrameBook) {
  // The client mirrors the arrow while the menu row is folded.
  book.draw('sceneIcon/ui_menuBtn.png', 72, 72, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'plain-arrow', 40, { turn: 270 })
  })
  // Smaller than the other icons, since the menu row above it is close.
  book.draw('sceneIcon/ui_exitIcon.png', 56, 56, pen =>
    drawInscribedMedal(pen, { glyph: 'exit-door', background: 'cinnabar', word: '离开' }),
  )
  // A map, with room below it for the name of the place and the time.
  book.draw('sceneIcon/ui_smallMapIcon.png', 80, 80, pen => {
    const board = insetRect(pen, 2, 9)
    const shade = [withOpacity('#1d3b3b', 0.95), withOpacity(palette.ink, 0.9)]
    fillShape(pen, board, verticalGradient(pen, 0, 80, shade))
    strokeShape(pen, board, metalGradient(pen), 2.5)
    drawGlyph(pen, 'treasure-map', 32, { y: 22, hue: 'parchment' })
  })
}

/** The signs of immortal ranks (仙位). Three ranks share a colour; the highest rank has its own. */
function drawImmortalRankIcons(book: FrameBook, names: Readonly<Record<string, string>>) {
  const hues: readonly Hue[] = ['jade', 'azure', 'violet', 'cinnabar']
  for (let rank = 1; rank <= IMMORTAL_RANK_COUNT; rank++) {
    const frame = `sceneIcon/ui_xianweiIcon${rank}.png`
    // The word 仙位 is written below each name, so it is left out of 无仙位, the name of the first rank.
    const name = names[frame]!.replace('仙位', '')
    book.draw(frame, 64, 64, pen => {
      drawMedal(pen, hues[Math.floor((rank - 1) / 3)]!)
      writeText(pen, name, 24, { y: 23, rim: 2.2 })
      writeText(pen, '仙位', MIN_WORD_SIZE, { y: 46, rim: 2.4 })
    })
  }
}

/** The crown of players without a VIP level, and that of VIPs. */
function drawVipIcons(book: FrameBook) {
  book.draw('icon/ui_vipIcon0.png', 84, 84, pen => {
    drawMedal(pen, 'ash')
    drawGlyph(pen, 'imperial-crown', 50, { y: 44, hue: 'ash' })
  })
  book.draw('icon/ui_vipIcon1.png', 84, 84, pen => {
    drawMedal(pen, 'violet')
    drawGlyph(pen, 'imperial-crown', 50, { y: 44 })
  })
}

function drawCharacterMarks(book: FrameBook) {
  // Behind the name of the skill that a character uses.
  book.draw('scene/ui_skillBg.png', 200, 40, pen => {
    pen.fillStyle = horizontalGradient(pen, 0, 200, withOpacities('#8a1f16', 0, 0.9, 0))
    pen.fillRect(0, 4, 200, 32)
  })
  // The marks above NPCs: a task in progress, a new task, and one that can be handed in.
  const drawTaskMark = (number: number, text: string, hue: Hue) =>
    book.draw(`icon/ui_npcTaskIcon${number}.png`, 44, 56, pen => writeText(pen, text, 48, { hue, rim: 3 }))
  drawTaskMark(1, '…', 'ash')
  drawTaskMark(2, '！', 'gold')
  drawTaskMark(3, '？', 'gold')
}

/** The levels of bosses, and the offices in a club. */
function drawBossAndClubMarks(book: FrameBook) {
  const levelHues: readonly Hue[] = ['ash', 'jade', 'azure', 'violet', 'cinnabar', 'gold']
  levelHues.forEach((hue, index) => {
    book.draw(`icon/ui_bossLevelBg${index + 1}.png`, 64, 64, pen => drawMedal(pen, hue))
  })
  const drawOffice = (number: number, text: string, background: Hue) =>
    book.draw(`icon/ui_leagueJob${number}.png`, 44, 44, pen => {
      drawMedal(pen, background)
      writeText(pen, text, 23, { rim: 1.8 })
    })
  drawOffice(1, '主', 'cinnabar')
  drawOffice(2, '副', 'azure')
}
