import { TimeFormat } from '../../../core/CountDownUtils'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** Shows to which level the player jumps if he clears the current one in time, and counts down the time for it. */
export class CopyJumpLevelView extends QVPanel {
  constructor() {
    super('copyJumpLevelView.ExportJson', { mask: -1 })
  }

  initData(seconds: number, level: string) {
    this.setTexts({ levelLabel: level })
    this.countDown('timeLabel', seconds, { format: TimeFormat.seconds, onEnd: this.dispose })
  }
}
