import type { FrameBook } from '../interface/FrameBook'
import { radialGradient, strokeShape, withOpacity } from '../paint'
import { tones } from '../palette'
import { circle } from '../shapes'

const MARK_SIZE = 76

export default (book: FrameBook) => {
  /** A ring around the corner of the hexagon that grows next. */
  book.draw('icon/ui_trialMark.png', MARK_SIZE, MARK_SIZE, pen => {
    const [light] = tones.gold
    const middle = MARK_SIZE / 2
    pen.fillStyle = radialGradient(
      pen,
      middle,
      middle,
      middle,
      [0, 0, 0.8, 0].map(strength => withOpacity(light, strength)),
    )
    pen.fillRect(0, 0, MARK_SIZE, MARK_SIZE)
    strokeShape(pen, circle(middle, middle, 26), light, 3)
  })
}
