import { getText } from '../../../data/getText'
import { TowerFollowPanel } from './TowerFollowPanel'

/** The climb in the sky tower. */
export class CopyTongTianFollowPanel extends TowerFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super(copyId, 2)
    const level = this.missions.findIndex(({ id }) => id === this.run.missionId) + 1
    this.setTexts({ infoLabel3: this.writeLevel(level) })
  }

  protected writeLevel(level: number) {
    return getText('CopyPanel.text12', level)
  }

  protected finish() {
    this.askToLeave(getText('SettlementPanel.text12'))
  }
}
