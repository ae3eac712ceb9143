import { dice } from '../../dice'
import { crop } from '../effects/plants'
import { place } from '../effects/solids'
import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { medal, menuTile } from '../interface/icons'
import { fade, mix, type Pen, ramp, withPen } from '../paint'
import type { Hue } from '../palette'

/** What can be done in a garden. */
const deeds: readonly (readonly [name: string, glyph: string, ground: Hue])[] = [
  ['bozhong', 'plant-seed', 'jade'],
  ['caiji', 'grab', 'cinnabar'],
  ['jiaoshui', 'watering-can', 'azure'],
  ['jiasu', 'fast-forward-button', 'violet'],
  ['fumo', 'magic-palm', 'violet'],
  ['weiyang', 'bowl-of-rice', 'jade'],
  ['shoulie', 'bow-arrow', 'cinnabar'],
  ['shouhuo', 'basket', 'jade'],
]

export default (book: FrameBook) => {
  for (const [name, glyph, ground] of deeds) {
    book.draw(`icon/home_${name}.png`, 84, 84, pen => {
      medal(pen, 84, ground)
      drawGlyph(pen, glyph, 42, 42, 48)
    })
  }
  book.draw('icon/home_back.png', 72, 72, pen => {
    medal(pen, 72, 'jade')
    drawGlyph(pen, 'house', 36, 35, 40)
  })
  menuTile(book, 'icon/home_rules.png', 'scroll-unfurled', '说明', 'azure')
  menuTile(book, 'icon/home_alchemy.png', 'cauldron', '炼丹', 'cinnabar')
  menuTile(book, 'icon/home_soil.png', 'upgrade', '进阶', 'jade')
  for (const [kind, name] of [
    'icon/ui_seedIcon_1.png',
    'icon/ui_seedIcon_2.png',
    'icon/ui_seedIcon_3.png',
  ].entries()) {
    book.draw(name, 48, 48, pen => place(pen, crop(kind, 2), 24, 42, 0.68, 12, 26))
  }
  book.draw('icon/home_land1.png', LAND.width, LAND.height, pen => land(pen, true))
  book.draw('icon/home_land2.png', LAND.width, LAND.height, pen => land(pen, false))
  book.draw('icon/home_landMark.png', 44, 52, sign)
}

const LAND = { width: 110, height: 64 }
const EDGE = 8

function surface(pen: Pen, lift = 0, inset = 0) {
  const { width, height } = LAND
  const middle = (height - EDGE) / 2
  pen.beginPath()
  pen.moveTo(width / 2, 1 + inset + lift)
  pen.lineTo(width - 1 - inset * 2, middle + lift)
  pen.lineTo(width / 2, height - EDGE - 1 - inset + lift)
  pen.lineTo(1 + inset * 2, middle + lift)
  pen.closePath()
}

/** A bed between stones: ploughed, or still grown over. */
function land(pen: Pen, isOpen: boolean) {
  const random = dice(isOpen ? 5 : 8)
  const [light, deep] = isOpen ? ['#a5713f', '#6b4020'] : ['#8ea457', '#566b34']
  surface(pen, EDGE)
  pen.fillStyle = mix(deep, '#1a0f08', 0.55)
  pen.fill()
  surface(pen)
  pen.fillStyle = isOpen ? '#c9a26a' : '#9aa77a'
  pen.fill()
  surface(pen, 0, 4)
  pen.fillStyle = ramp(pen, 0, 0, LAND.width, LAND.height, [light, deep])
  pen.fill()
  withPen(pen, () => {
    pen.clip()
    pen.lineCap = 'round'
    if (isOpen) furrows(pen)
    for (let i = 0; i < 90; i++) {
      const [x, y] = [random() * LAND.width, random() * LAND.height]
      pen.strokeStyle = fade(random() < 0.5 ? mix(light, '#ffffff', 0.25) : mix(deep, '#000000', 0.3), 0.5)
      pen.lineWidth = 1.4
      pen.beginPath()
      pen.moveTo(x, y)
      pen.lineTo(x + (isOpen ? 3 : random() * 3 - 1), y - (isOpen ? -1 : 3 + random() * 4))
      pen.stroke()
    }
  })
}

function furrows(pen: Pen) {
  for (let i = -4; i <= 4; i++) {
    const [x, y] = [LAND.width / 2 + i * 12, (LAND.height - EDGE) / 2 - i * 6]
    for (const [color, shift] of [
      ['#4a2a13', 0],
      ['#c58e57', -3],
    ] as const) {
      pen.strokeStyle = fade(color, 0.65)
      pen.lineWidth = 2.6
      pen.beginPath()
      pen.moveTo(x - 56, y - 28 + shift)
      pen.lineTo(x + 56, y + 28 + shift)
      pen.stroke()
    }
  }
}

/** A padlock on a board: the land waits for the next level. */
function sign(pen: Pen) {
  pen.fillStyle = '#4d3018'
  pen.fillRect(19, 26, 6, 25)
  pen.beginPath()
  pen.roundRect(3, 4, 38, 30, 5)
  pen.fillStyle = ramp(pen, 0, 4, 0, 34, ['#c08a50', '#7d5026'])
  pen.fill()
  pen.strokeStyle = '#3a2210'
  pen.lineWidth = 2.4
  pen.stroke()
  drawGlyph(pen, 'padlock', 22, 19, 24)
}
