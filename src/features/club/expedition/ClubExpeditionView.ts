import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { enterOnce } from '../../../ui/common/enterOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ClubJob } from '../clubRecords'
import type { ClubController } from '../window/ClubController'
import { ClubExpeditionItem } from './ClubExpeditionItem'

const STAGES = 9
const NO_COUNT = { count: -1 }

/**
 * The expedition page: the club fights nine bosses in turn. When all are defeated, an officer can start the next
 * expedition at another difficulty.
 */
export class ClubExpeditionView extends QVNode {
  private readonly items = Array.from({ length: STAGES }, (_, i) =>
    this.put(`bossItem${i + 1}`, new ClubExpeditionItem()),
  )
  private readonly copyIds = gameData.allTemplates.copyTemplateList.clubExpeditionCopyList
  private copyId = this.copyIds[0]!
  /** Index of the current boss. */
  private stage = 0

  constructor(controller: ClubController) {
    super('clubExpeditionView.ExportJson')
    this.showPicture('bg', 'outPic/clubExpeditionBg.png')
    this.setTexts({
      OKBtn__1: getText('ClubExpeditionView.text7'),
      resetBtn__1: getText('ClubExpeditionView.text9'),
    })
    this.onPress({
      boxIcon: this.showPassAwards,
      OKBtn__1: this.challenge,
      resetBtn__1: () => controller.showClubExpeditionRestView(this.copyId),
    })
    const { clubInfo, statInfo } = gameData
    this.follow(clubInfo, EventNames.club_expeditionBossHp, this.initView)
    // This event brings the player's office, on which the buttons depend.
    this.follow(clubInfo, EventNames.club_myData_update, this.initView)
    this.follow(statInfo, EventNames.stat_copyStat_update, this.initView)
    this.initView()
    facade.clubMessageSender.sendGetClubExpeditionBossInfo()
  }

  private get missions() {
    return gameData.allTemplates.copyTemplateList.getCopy(this.copyId)?.missions ?? []
  }

  private initView() {
    const { bossMissionList, myJob } = gameData.clubInfo
    const [copyId = this.copyId] = bossMissionList.keys()
    this.copyId = copyId
    const { missions } = this
    const { missionId, damage } = bossMissionList.get(copyId) ?? {
      missionId: missions[0]?.id ?? 0,
      damage: 0,
    }
    this.items.forEach((item, i) => {
      const mission = missions[i]
      if (!mission) return
      const isPresent = mission.id === missionId
      item.setData(mission, mission.id < missionId, isPresent ? this.getLife(i, damage) : null)
    })
    const present = missions.findIndex(({ id }) => id === missionId)
    const isCleared = present < 0
    this.stage = isCleared ? missions.length - 1 : present
    showItems(this, 'cellLayer', missions[this.stage]?.firstAwards, NO_COUNT)
    this.setTexts({
      tittleLabel: getText(`ClubExpeditionView.text${this.copyIds.indexOf(copyId) + 2}`),
      numLabel: getText('ClubExpeditionView.text8', Math.max(0, this.countChallenges())),
    })
    const canReset = isCleared && myJob > ClubJob.member
    this.reveal(canReset, 'resetBtn__1')
    this.reveal(!canReset, 'OKBtn__1')
    this.enable(!isCleared, 'OKBtn__1')
  }

  /**
   * The remaining life of a boss in percent. Both `damage` and `recommendCombat` are totals from the first boss on.
   */
  private getLife(index: number, damage: number) {
    const before = this.missions[index - 1]?.recommendCombat ?? 0
    const life = this.missions[index]!.recommendCombat - before
    const percent = Math.floor(((life - Math.ceil(damage - before)) / life) * 100)
    return Math.min(100, Math.max(1, percent))
  }

  /** Entries are counted for the first copy, whatever the difficulty. */
  private countChallenges() {
    return gameData.statInfo.countEntriesLeft(this.copyIds[0] ?? 0)
  }

  private challenge() {
    if (this.countChallenges() <= 0) {
      facade.tipsManager.quickTip.show(getText('WushenzhengbaPanel.text2'))
      return
    }
    const enter = () => facade.copyMessageSender.sendEnterCopy(this.copyId, this.stage)
    enterOnce(this, enter, 'OKBtn__1')
  }

  private showPassAwards() {
    const awards = this.missions.at(-1)?.awards[0] ?? []
    showAwards(this, {
      title: getText('ClubExpeditionView.text10'),
      awards: awards.map(([templateId, count]) => ({ templateId: templateId!, count: count! })),
      tips: getText('ClubExpeditionView.text11'),
    })
  }
}
