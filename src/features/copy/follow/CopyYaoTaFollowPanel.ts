import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { TowerFollowPanel } from './TowerFollowPanel'

/** The climb in the demon tower. */
export class CopyYaoTaFollowPanel extends TowerFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super(copyId, 4)
    this.setTexts({ tipsLabel3: getText('SettlementPanel.text14') })
    this.updateMonster()
    this.updateWave()
  }

  protected writeLevel(level: number) {
    const [floor, wave] = gameData.allTemplates.copyTemplateList.getYaoTaLevel(level)
    return getText('CopyPanel.text11', floor, wave)
  }

  /** It ends at the top, or where a higher rank is asked for. */
  protected finish() {
    const next = gameData.statInfo.statCopyList.get(this.copyId)?.todayMaxMission ?? 0
    const isTop = next !== 0 && this.missions.every(({ id }) => id !== next)
    this.askToLeave(getText(isTop ? 'SettlementPanel.text12' : 'SettlementPanel.text15'))
  }
}
