import type { FrameBook } from '../interface/FrameBook'
import { circle, fade, glow } from '../paint'
import { tones } from '../palette'

const MARK = 76

export default (book: FrameBook) => {
  /** Lies around the corner that grows next. */
  book.draw('icon/ui_trialMark.png', MARK, MARK, pen => {
    const [light] = tones.gold
    const middle = MARK / 2
    pen.fillStyle = glow(
      pen,
      middle,
      middle,
      middle,
      [0, 0, 0.8, 0].map(strength => fade(light, strength)),
    )
    pen.fillRect(0, 0, MARK, MARK)
    pen.strokeStyle = light
    pen.lineWidth = 3
    pen.stroke(circle(middle, middle, 26))
  })
}
