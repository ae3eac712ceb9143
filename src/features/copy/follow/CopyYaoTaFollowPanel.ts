import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { COPY_CLEARED_QUESTION } from './CopyFollowPanel'
import { TowerFollowPanel } from './TowerFollowPanel'

/** To win a jump to a higher level, the player must clear the level in a quarter of its time limit. */
const LEVEL_JUMP_TIME_DIVISOR = 4
/** The question whether to leave, because the next level needs a higher immortal rank. */
const HIGHER_RANK_QUESTION = 'SettlementPanel.text15'

/** Shown in the demon tower (妖塔). Its levels are shown as floors and waves. */
export class CopyYaoTaFollowPanel extends TowerFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super(copyId, LEVEL_JUMP_TIME_DIVISOR)
    this.setTexts({ tipsLabel3: getText('SettlementPanel.text14') })
    this.updateMonster()
    this.updateWave()
  }

  protected formatLevel(level: number) {
    const [floor, wave] = gameData.allTemplates.copyTemplateList.getYaoTaLevel(level)
    return getText('CopyPanel.text11', floor, wave)
  }

  /** The climb ends at the top, or below a level that needs a higher immortal rank. */
  protected askToExitFinishedCopy() {
    const nextMissionId = gameData.statInfo.statCopyList.get(this.copyId)?.todayMaxMission ?? 0
    // After the last mission, `nextMissionId` belongs to no mission.
    const isTop = nextMissionId !== 0 && this.missions.every(({ id }) => id !== nextMissionId)
    this.askToExit(isTop ? COPY_CLEARED_QUESTION : HIGHER_RANK_QUESTION)
  }
}
