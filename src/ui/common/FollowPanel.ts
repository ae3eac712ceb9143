import { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'

/** The base of the follow panels, which replace the task tracker at the left edge during a copy or an event. */
export class FollowPanel extends QVPanel {
  constructor(layoutName: string) {
    super(layoutName, { mask: -1 })
    // A touch that reaches the world behind the panel would send the character there.
    this.find('board', QVImageView).blockTouches()
  }
}
