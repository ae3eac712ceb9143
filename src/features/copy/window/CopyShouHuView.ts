import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { NO_BOUNTY, TeamKind } from '../teamMessages'
import { addDescription } from './addDescription'
import type { CopyController } from './CopyController'
import { ONLY_MISSION, showEntriesLeft, showMissionAwards } from './missions'

// Ids of the descriptions: of the copy, and of its rewards
const COPY_TEXT_ID = 10023
const REWARDS_TEXT_ID = 10024
const FAIRY_MONSTER_ID = 300201

/** The page of the guard copy (守护), in which one to three players protect a fairy. */
export class CopyShouHuView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.SHOUHU_COPYID

  constructor(private readonly controller: CopyController) {
    super('copyShouHuView.ExportJson')
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    addDescription(this, 'infoLabel1', COPY_TEXT_ID)
    addDescription(this, 'infoLabel2', REWARDS_TEXT_ID)
    showBoss(this, 'characterLayer', FAIRY_MONSTER_ID)
    this.onPress({ friendBtn: this.openTeamPanel, teamBtn: this.openMatchPanel })
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.updateEntriesLeft)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.updateEntriesLeft)
    followGrowth(this, this.showMission)
    this.showMission()
    this.updateEntriesLeft()
  }

  private showMission() {
    const mission = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)?.missions[ONLY_MISSION]
    this.setTexts({ nameLabel: `${getText('SettlementPanel.text11')}(${NameType.getSelfXianweiName()})` })
    showMissionAwards(this, 'cellLayer', mission)
  }

  private updateEntriesLeft() {
    const left = showEntriesLeft(this, 'timeLabel', this.copyId)
    this.enable(left > 0, 'friendBtn', 'teamBtn')
  }

  private openTeamPanel() {
    const isLeader = true
    if (!this.checkEntry()) return
    facade.dispatcher.tell(EventNames.common_showTeamPanel, [TeamKind.guard, isLeader, NO_BOUNTY])
  }

  private openMatchPanel() {
    if (this.checkEntry()) this.controller.showMatchPanel()
  }

  /** Whether the player may enter. If not, a tip says why. */
  private checkEntry() {
    return facade.copyTester.checkCopy(this.copyId, ONLY_MISSION)
  }
}
