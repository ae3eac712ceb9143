import { facade } from '../../../core/roots'
import { CopyFollowPanel } from './CopyFollowPanel'

/** Shows the kills and the time in a copy that ends when its last monster is dead. */
export class CopyBaseFollowPanel extends CopyFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super('copyBaseFollowPanel.ExportJson', copyId, { time: 'infoLabel1', monsters: 'infoLabel2', rank: 3 })
    facade.copyMessageSender.sendMonsterUpdate()
    facade.copyMessageSender.sendTimeUpdate()
  }

  protected override updateMonster() {
    super.updateMonster()
    if (this.run.leftMonster === 0) this.exitAfterDelay()
  }
}
