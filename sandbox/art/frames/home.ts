import { seededRandom } from '../../seededRandom'
import { cropMesh } from '../effects/plants'
import { drawMesh } from '../effects/solids'
import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal, drawMenuTile } from '../interface/icons'
import { linearGradient, mix, type Pen, verticalGradient, withOpacity, withPen } from '../paint'
import type { Hue } from '../palette'

/** What a player can do in a garden, such as sowing and harvesting. */
const gardenActions: readonly (readonly [name: string, glyph: string, ground: Hue])[] = [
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
  for (const [name, glyph, ground] of gardenActions) {
    book.draw(`icon/home_${name}.png`, 84, 84, pen => {
      drawMedal(pen, ground)
      drawGlyph(pen, glyph, 48)
    })
  }
  book.draw('icon/home_back.png', 72, 72, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'house', 40, { y: 35 })
  })
  drawMenuTile(book, 'icon/home_rules.png', 'scroll-unfurled', '说明', 'azure')
  drawMenuTile(book, 'icon/home_alchemy.png', 'cauldron', '炼丹', 'cinnabar')
  drawMenuTile(book, 'icon/home_soil.png', 'upgrade', '进阶', 'jade')
  for (const [kind, name] of [
    'icon/ui_seedIcon_1.png',
    'icon/ui_seedIcon_2.png',
    'icon/ui_seedIcon_3.png',
  ].entries()) {
    book.draw(name, 48, 48, pen =>
      drawMesh(pen, cropMesh(kind, 2), { x: 24, y: 42, scale: 0.68, turn: 12, tilt: 26 }),
    )
  }
  book.draw('icon/home_land1.png', FIELD_SIZE.width, FIELD_SIZE.height, pen =>
    drawField(pen, { isOpen: true }),
  )
  book.draw('icon/home_land2.png', FIELD_SIZE.width, FIELD_SIZE.height, pen =>
    drawField(pen, { isOpen: false }),
  )
  book.draw('icon/home_landMark.png', 44, 52, drawLockSign)
}

const FIELD_SIZE = { width: 110, height: 64 }
const EDGE_HEIGHT = 8

function traceField(pen: Pen, lift = 0, inset = 0) {
  const { width, height } = FIELD_SIZE
  const middle = (height - EDGE_HEIGHT) / 2
  pen.beginPath()
  pen.moveTo(width / 2, 1 + inset + lift)
  pen.lineTo(width - 1 - inset * 2, middle + lift)
  pen.lineTo(width / 2, height - EDGE_HEIGHT - 1 - inset + lift)
  pen.lineTo(1 + inset * 2, middle + lift)
  pen.closePath()
}

/** A field of the garden: ploughed, or still locked and overgrown. */
function drawField(pen: Pen, { isOpen }: { isOpen: boolean }) {
  const random = seededRandom(isOpen ? 5 : 8)
  const [light, deep] = isOpen ? ['#a5713f', '#6b4020'] : ['#8ea457', '#566b34']
  traceField(pen, EDGE_HEIGHT)
  pen.fillStyle = mix(deep, '#1a0f08', 0.55)
  pen.fill()
  traceField(pen)
  pen.fillStyle = isOpen ? '#c9a26a' : '#9aa77a'
  pen.fill()
  traceField(pen, 0, 4)
  pen.fillStyle = linearGradient(pen, 0, 0, FIELD_SIZE.width, FIELD_SIZE.height, [light, deep])
  pen.fill()
  withPen(pen, () => {
    pen.clip()
    pen.lineCap = 'round'
    if (isOpen) drawFurrows(pen)
    for (let i = 0; i < 90; i++) {
      const [x, y] = [random() * FIELD_SIZE.width, random() * FIELD_SIZE.height]
      pen.strokeStyle = withOpacity(
        random() < 0.5 ? mix(light, '#ffffff', 0.25) : mix(deep, '#000000', 0.3),
        0.5,
      )
      pen.lineWidth = 1.4
      pen.beginPath()
      pen.moveTo(x, y)
      pen.lineTo(x + (isOpen ? 3 : random() * 3 - 1), y - (isOpen ? -1 : 3 + random() * 4))
      pen.stroke()
    }
  })
}

function drawFurrows(pen: Pen) {
  for (let i = -4; i <= 4; i++) {
    const [x, y] = [FIELD_SIZE.width / 2 + i * 12, (FIELD_SIZE.height - EDGE_HEIGHT) / 2 - i * 6]
    for (const [color, shift] of [
      ['#4a2a13', 0],
      ['#c58e57', -3],
    ] as const) {
      pen.strokeStyle = withOpacity(color, 0.65)
      pen.lineWidth = 2.6
      pen.beginPath()
      pen.moveTo(x - 56, y - 28 + shift)
      pen.lineTo(x + 56, y + 28 + shift)
      pen.stroke()
    }
  }
}

/** A padlock on a board: this field opens at a higher level. */
function drawLockSign(pen: Pen) {
  pen.fillStyle = '#4d3018'
  pen.fillRect(19, 26, 6, 25)
  pen.beginPath()
  pen.roundRect(3, 4, 38, 30, 5)
  pen.fillStyle = verticalGradient(pen, 4, 34, ['#c08a50', '#7d5026'])
  pen.fill()
  pen.strokeStyle = '#3a2210'
  pen.lineWidth = 2.4
  pen.stroke()
  drawGlyph(pen, 'padlock', 24, { x: 22, y: 19 })
}
