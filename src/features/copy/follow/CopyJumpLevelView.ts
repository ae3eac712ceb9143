import { TimeFormat } from '../../../core/CountDownUtils'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** Tells the player to which level he jumps if he clears this one in time, and counts down that time. */
export class CopyJumpLevelView extends QVPanel {
  constructor() {
    super('copyJumpLevelView.ExportJson', { mask: -1 })
  }

  initData(seconds: number, level: string) {
    this.setTexts({ levelLabel: level })
    this.countDown('timeLabel', seconds, { format: TimeFormat.seconds, onEnd: this.dispose })
  }
}
