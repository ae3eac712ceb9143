import { getText } from '../../../data/getText'
import { COPY_CLEARED_QUESTION } from './CopyFollowPanel'
import { TowerFollowPanel } from './TowerFollowPanel'

/** To win a jump to a higher level, the player must clear the level in half of its time limit. */
const LEVEL_JUMP_TIME_DIVISOR = 2

/** Shown in the sky tower (通天塔). */
export class CopyTongTianFollowPanel extends TowerFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super(copyId, LEVEL_JUMP_TIME_DIVISOR)
    const level = this.missions.findIndex(({ id }) => id === this.run.missionId) + 1
    this.setTexts({ infoLabel3: this.formatLevel(level) })
  }

  protected formatLevel(level: number) {
    return getText('CopyPanel.text12', level)
  }

  protected askToExitFinishedCopy() {
    this.askToExit(COPY_CLEARED_QUESTION)
  }
}
