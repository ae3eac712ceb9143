import { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'

/** The board at the left edge that follows a copy or an event, in place of the task track. */
export class FollowPanel extends QVPanel {
  constructor(layoutName: string) {
    super(layoutName, { mask: -1 })
    // Who touches the board does not want to walk there.
    this.find('board', QVImageView).blockTouches()
  }
}
