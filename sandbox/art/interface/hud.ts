import { Path2D } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  circle,
  fillShape,
  horizontalGradient,
  linearGradient,
  metalGradient,
  type Pen,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  write,
} from '../paint'
import { palette } from '../palette'
import type { FrameBook } from './FrameBook'
import { drawInscribedMedal, drawMedal, MIN_WORD_SIZE } from './icons'

/** The number of immortal ranks (仙位). */
const RANK_COUNT = 10

function drawPlaque(pen: Pen, x: number, y: number, width: number, height: number) {
  const shape = new Path2D()
  shape.moveTo(x, y)
  shape.lineTo(x + width - 14, y)
  shape.lineTo(x + width, y + height / 2)
  shape.lineTo(x + width - 14, y + height)
  shape.lineTo(x, y + height)
  shape.closePath()
  fillShape(
    pen,
    shape,
    horizontalGradient(pen, x, x + width, [withOpacity('#1d3b3b', 0.95), withOpacity(palette.ink, 0.85)]),
  )
  pen.strokeStyle = metalGradient(pen, x + width, y + height)
  pen.lineWidth = 2
  pen.lineJoin = 'round'
  pen.stroke(shape)
}

function drawSlot(pen: Pen, x: number, y: number, width: number, height: number) {
  fillShape(pen, roundRect(x, y, width, height, 3), '#020607')
  strokeShape(pen, roundRect(x - 0.5, y - 0.5, width + 1, height + 1, 3), withOpacity(palette.gold, 0.6), 1)
}

/** The frames of the HUD: portraits, the small map, the menu and marks over characters. `names`: words by frame. */
export function drawHud(book: FrameBook, names: Readonly<Record<string, string>>) {
  book.draw('sceneIcon/ui_hpBar.png', 210, 54, pen => {
    drawPlaque(pen, 4, 6, 200, 42)
    drawSlot(pen, 52, 30, 132, 13)
  })
  book.draw('sceneIcon/ui_playerHpBg.png', 108, 108, pen => {
    fillShape(pen, circle(54, 54, 48), radialGradient(pen, 48, 44, 54, ['#24504d', '#0b1618']))
    strokeShape(pen, circle(54, 54, 46), palette.inkDeep, 9)
    strokeShape(pen, circle(54, 54, 50.5), metalGradient(pen, 108, 108), 2)
    pen.stroke(circle(54, 54, 40.5))
  })
  book.draw('sceneIcon/ui_playerHpBar.png', 100, 100, pen => {
    strokeShape(
      pen,
      circle(50, 50, 45),
      linearGradient(pen, 0, 0, 100, 100, ['#ff9a70', '#e03424', '#9c1710']),
      8,
    )
  })
  book.draw('sceneIcon/ui_selfHeadBg.png', 240, 100, pen => {
    drawPlaque(pen, 52, 4, 186, 92)
    drawSlot(pen, 99, 9, 132, 14)
    drawGlyph(pen, 'crossed-swords', 116, 84, 20, { hue: 'gold' })
    fillShape(pen, circle(50, 50, 46), radialGradient(pen, 42, 42, 50, ['#2b5552', '#0b1618']))
    strokeShape(pen, circle(50, 50, 45), palette.inkDeep, 8)
    strokeShape(pen, circle(50, 50, 45.5), metalGradient(pen, 100, 100), 4.5)
  })
  for (const name of ['sceneIcon/ui_levelBg.png', 'sceneIcon/ui_selfLevelBg.png']) {
    book.draw(name, 36, 36, pen => drawMedal(pen, 36, 'cinnabar'))
  }
  book.draw('sceneIcon/BossHeadIcon.png', 76, 76, pen => {
    drawMedal(pen, 76, 'cinnabar')
    drawGlyph(pen, 'daemon-skull', 38, 38, 50)
  })
  // The client mirrors the arrow while the row is folded.
  book.draw('sceneIcon/ui_menuBtn.png', 72, 72, pen => {
    drawMedal(pen, 72, 'jade')
    drawGlyph(pen, 'plain-arrow', 36, 36, 40, { turn: 270 })
  })
  // Smaller than the other icons: in the field the row above is close.
  book.draw('sceneIcon/ui_exitIcon.png', 56, 56, pen => {
    drawInscribedMedal(pen, 56, { sign: 'exit-door', ground: 'cinnabar', word: '离开' })
  })
  // A map, with room below it for the name of the place and the time.
  book.draw('sceneIcon/ui_smallMapIcon.png', 80, 80, pen => {
    fillShape(
      pen,
      roundRect(2, 2, 76, 76, 9),
      verticalGradient(pen, 0, 80, [withOpacity('#1d3b3b', 0.95), withOpacity(palette.ink, 0.9)]),
    )
    strokeShape(pen, roundRect(2, 2, 76, 76, 9), metalGradient(pen, 80, 80), 2.5)
    drawGlyph(pen, 'treasure-map', 40, 22, 32, { hue: 'parchment' })
  })
  for (let rank = 1; rank <= RANK_COUNT; rank++) {
    const frame = `sceneIcon/ui_xianweiIcon${rank}.png`
    // The lower line is 仙位, which the name of the first rank (无仙位, no rank) contains.
    const name = names[frame]!.replace('仙位', '')
    book.draw(frame, 64, 64, pen => {
      drawMedal(pen, 64, (['ash', 'jade', 'azure', 'violet', 'cinnabar'] as const)[Math.ceil(rank / 3)]!)
      write(pen, name, 32, 23, 24, { rim: 2.2 })
      write(pen, '仙位', 32, 46, MIN_WORD_SIZE, { rim: 2.4 })
    })
  }
  for (const lit of [0, 1]) {
    book.draw(`icon/ui_vipIcon${lit}.png`, 84, 84, pen => {
      drawMedal(pen, 84, lit ? 'violet' : 'ash')
      drawGlyph(pen, 'imperial-crown', 42, 44, 50, { hue: lit ? 'gold' : 'ash' })
    })
  }
  book.draw('scene/ui_skillBg.png', 200, 40, pen => {
    pen.fillStyle = horizontalGradient(pen, 0, 200, withOpacities('#8a1f16', 0, 0.9, 0))
    pen.fillRect(0, 4, 200, 32)
  })
  // The marks above NPCs: a task in progress, a new task, and one that can be handed in.
  for (const [number, sign, hue] of [
    [1, '…', 'ash'],
    [2, '！', 'gold'],
    [3, '？', 'gold'],
  ] as const) {
    book.draw(`icon/ui_npcTaskIcon${number}.png`, 44, 56, pen =>
      write(pen, sign, 22, 28, 48, { hue, rim: 3 }),
    )
  }

  // The levels of bosses, and the offices in a club.
  for (let level = 1; level <= 6; level++) {
    const ground = (['ash', 'jade', 'azure', 'violet', 'cinnabar', 'gold'] as const)[level - 1]!
    book.draw(`icon/ui_bossLevelBg${level}.png`, 64, 64, pen => drawMedal(pen, 64, ground))
  }
  for (const [job, sign] of [
    [1, '主'],
    [2, '副'],
  ] as const) {
    book.draw(`icon/ui_leagueJob${job}.png`, 44, 44, pen => {
      drawMedal(pen, 44, job === 1 ? 'cinnabar' : 'azure')
      write(pen, sign, 22, 22, 23, { rim: 1.8 })
    })
  }
  book.draw('flag/ui_levelIcon.png', 44, 26, pen => write(pen, '级', 22, 13, 22))
  book.draw('flag/ui_timeBg.png', 92, 24, pen => {
    fillShape(pen, roundRect(1.5, 1.5, 89, 21, 10.5), withOpacity(palette.ink, 0.85))
  })
}
