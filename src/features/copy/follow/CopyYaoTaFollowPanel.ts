import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { TowerFollowPanel } from './TowerFollowPanel'

/** Shown in the demon tower. */
export class CopyYaoTaFollowPanel extends TowerFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super(copyId, 4)
    this.setTexts({ tipsLabel3: getText('SettlementPanel.text14') })
    this.updateMonster()
    this.updateWave()
  }

  protected formatLevel(level: number) {
    const [floor, wave] = gameData.allTemplates.copyTemplateList.getYaoTaLevel(level)
    return getText('CopyPanel.text11', floor, wave)
  }

  /** The climb ends at the top, or below a level that needs a higher immortal rank. */
  protected askAfterFinish() {
    const next = gameData.statInfo.statCopyList.get(this.copyId)?.todayMaxMission ?? 0
    const isTop = next !== 0 && this.missions.every(({ id }) => id !== next)
    this.askToExit(getText(isTop ? 'SettlementPanel.text12' : 'SettlementPanel.text15'))
  }
}
