import type { FrameBook } from '../interface/FrameBook'
import { drawGlow, strokeShape, withOpacities } from '../paint'
import { tones } from '../palette'
import { insetCircle } from '../shapes'

export default (book: FrameBook) => {
  // The glowing ring around the property that the next level of daily activity raises.
  book.draw('icon/ui_trialMark.png', 76, 76, pen => {
    const [light] = tones.gold
    drawGlow(pen, 38, 38, 38, withOpacities(light, 0, 0, 0.8, 0))
    strokeShape(pen, insetCircle(pen, 12), light, 3)
  })
}
