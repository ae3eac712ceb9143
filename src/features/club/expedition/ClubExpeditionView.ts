import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { enterOnce } from '../../../ui/common/enterOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { NO_COUNT, showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { isOfficer } from '../clubRecords'
import type { ClubController } from '../window/ClubController'
import { ClubExpeditionItem } from './ClubExpeditionItem'

const BOSS_COUNT = 9
const NO_ENTRIES_LEFT = 'WushenzhengbaPanel.text2'
/** Text keys for the title of the page, by difficulty. */
const TITLES = [
  'ClubExpeditionView.text2',
  'ClubExpeditionView.text3',
  'ClubExpeditionView.text4',
  'ClubExpeditionView.text5',
  'ClubExpeditionView.text6',
]

/**
 * The expedition page of the club (降妖). The members fight nine bosses, one after the other. When all are defeated, an
 * officer can start the next expedition and choose its difficulty.
 */
export class ClubExpeditionView extends QVNode {
  private readonly items = Array.from({ length: BOSS_COUNT }, (_, i) =>
    this.put(`bossItem${i + 1}`, new ClubExpeditionItem()),
  )
  /** The copies of all difficulties, the lowest first. */
  private readonly copyIdsByDifficulty = gameData.allTemplates.copyTemplateList.clubExpeditionCopyList
  /** The copy of the current expedition. */
  private copyId = this.copyIdsByDifficulty[0]!
  /** Index of the current boss. */
  private currentBossIndex = 0

  constructor(controller: ClubController) {
    super('clubExpeditionView.ExportJson')
    this.showPicture('bg', 'outPic/clubExpeditionBg.png')
    this.setTexts({
      OKBtn__1: getText('ClubExpeditionView.text7'),
      resetBtn__1: getText('ClubExpeditionView.text9'),
    })
    this.onPress({
      boxIcon: this.showLastBossAwards,
      OKBtn__1: this.challengeBoss,
      resetBtn__1: () => controller.showClubExpeditionRestView(this.copyId),
    })
    const { clubInfo, statInfo } = gameData
    this.follow(clubInfo, EventNames.club_expeditionBossHp, this.initView)
    // The buttons depend on the player's job.
    this.follow(clubInfo, EventNames.club_myData_update, this.initView)
    this.follow(statInfo, EventNames.stat_copyStat_update, this.initView)
    this.initView()
    facade.clubMessageSender.sendGetClubExpeditionBossInfo()
  }

  private get missions() {
    return gameData.allTemplates.copyTemplateList.getCopy(this.copyId)?.missions ?? []
  }

  private initView() {
    const [currentCopyId] = gameData.clubInfo.bossMissionList.keys()
    if (currentCopyId !== undefined) this.copyId = currentCopyId
    const { copyId, missions } = this
    const { missionId, damage } = this.getProgress()
    const currentIndex = missions.findIndex(({ id }) => id === missionId)
    const isWon = currentIndex < 0
    this.currentBossIndex = isWon ? missions.length - 1 : currentIndex

    this.showBosses(missionId, damage)
    showItems(this, 'cellLayer', missions[this.currentBossIndex]?.firstAwards, NO_COUNT)
    this.setTexts({
      tittleLabel: getText(TITLES[this.copyIdsByDifficulty.indexOf(copyId)]),
      numLabel: getText('ClubExpeditionView.text8', Math.max(0, this.countEntriesLeft())),
    })
    this.updateButtons(isWon)
  }

  /** Until the server has sent the progress, the first boss is shown unhurt. */
  private getProgress() {
    const firstMissionId = this.missions[0]?.id ?? 0
    return gameData.clubInfo.bossMissionList.get(this.copyId) ?? { missionId: firstMissionId, damage: 0 }
  }

  private showBosses(currentMissionId: number, damage: number) {
    this.items.forEach((item, i) => {
      const mission = this.missions[i]
      if (!mission) return
      item.setData(mission, {
        isDefeated: mission.id < currentMissionId,
        lifePercent: mission.id === currentMissionId ? this.getLifePercent(i, damage) : null,
      })
    })
  }

  /** After the last boss, officers see the button for the next expedition instead of the one that enters the fight. */
  private updateButtons(isWon: boolean) {
    const canReset = isWon && isOfficer(gameData.clubInfo.myJob)
    this.reveal(canReset, 'resetBtn__1')
    this.reveal(!canReset, 'OKBtn__1')
    this.enable(!isWon, 'OKBtn__1')
  }

  /**
   * The remaining hit points of a boss in percent. `totalDamage` includes the damage to all bosses before it, and
   * `recommendCombat` includes their hit points.
   */
  private getLifePercent(index: number, totalDamage: number) {
    const hitPointsBefore = this.missions[index - 1]?.recommendCombat ?? 0
    const hitPoints = this.missions[index]!.recommendCombat - hitPointsBefore
    const damage = Math.ceil(totalDamage - hitPointsBefore)
    const percent = Math.floor(((hitPoints - damage) / hitPoints) * 100)
    return Math.min(100, Math.max(1, percent))
  }

  /** The entries of all difficulties are counted together, under the copy of the lowest one. */
  private countEntriesLeft() {
    return gameData.statInfo.countEntriesLeft(this.copyIdsByDifficulty[0] ?? 0)
  }

  private challengeBoss() {
    if (this.countEntriesLeft() <= 0) {
      facade.tipsManager.quickTip.show(getText(NO_ENTRIES_LEFT))
      return
    }
    const enter = () => facade.copyMessageSender.sendEnterCopy(this.copyId, this.currentBossIndex)
    enterOnce(this, enter, 'OKBtn__1')
  }

  /** Shows the rewards that all fighters get after the last boss. */
  private showLastBossAwards() {
    const awards = this.missions.at(-1)?.awards[0] ?? []
    showAwards(this, {
      title: getText('ClubExpeditionView.text10'),
      awards: awards.map(([templateId = 0, count = 0]) => ({ templateId, count })),
      tips: getText('ClubExpeditionView.text11'),
    })
  }
}
