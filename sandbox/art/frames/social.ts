import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { palette } from '../palette'
import { circle } from '../shapes'

export default (book: FrameBook) => {
  book.draw('btn/ui_faceBtn.png', 60, 60, pen => {
    drawMedal(pen, 'jade')
    pen.fillStyle = pen.strokeStyle = palette.goldLight
    for (const x of [22, 38]) pen.fill(circle(x, 25, 3.5))
    pen.lineWidth = 3.5
    pen.lineCap = 'round'
    pen.beginPath()
    pen.arc(30, 29, 12, Math.PI * 0.15, Math.PI * 0.85)
    pen.stroke()
  })
  book.draw('icon/ui_talkFlag.png', 40, 40, pen => drawGlyph(pen, 'microphone', 36))
}
