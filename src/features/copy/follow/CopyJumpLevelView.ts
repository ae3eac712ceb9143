import { TimeForm } from '../../../core/CountDownUtils'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** Who clears the level in time goes on at a higher one. */
export class CopyJumpLevelView extends QVPanel {
  constructor() {
    super('copyJumpLevelView.ExportJson', { mask: -1 })
  }

  initData(seconds: number, level: string) {
    this.setTexts({ levelLabel: level })
    this.countDown('timeLabel', seconds, { form: TimeForm.seconds, onEnd: this.dispose })
  }
}
