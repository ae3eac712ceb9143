import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { followGrowth } from '../../../ui/common/followGrowth'
import { onClickInList } from '../../../ui/common/onClick'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { sendOnce } from '../../../ui/common/sendOnce'
import { NO_COUNT, showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { getCultivationCopyInfo } from '../XiuxianCopyInfo'
import { CopyXiuXianItemView } from './CopyXiuXianItemView'
import { CELL_SPACING, describeMissingRank, enterCopy } from './missions'
import { StarBox } from './StarBox'

const MISSIONS_PER_PAGE = 9
const MAX_STARS = 3
const AWARD_CELL_OPTIONS = { spacing: CELL_SPACING, max: 4, ...NO_COUNT }

/** The page of the cultivation copy (修仙之路): missions for one player, rated with stars. */
export class CopyXiuXianView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []
  private readonly lastPage = Math.ceil(this.missions.length / MISSIONS_PER_PAGE) - 1
  private readonly items: readonly CopyXiuXianItemView[]
  private readonly pageDots: PageDotView
  private readonly starBox = new StarBox(this, this.missions.length * MAX_STARS)
  private page = -1
  /** Index of the selected mission on its page. */
  private selectedIndex = -1
  /** Counts down until the player gets another entry. */
  private entryCountDown: Disposable | null = null

  constructor() {
    super('copyXiuXianView.ExportJson')
    this.showPicture('bg', 'outPic/ui_copyBg4.png')
    this.items = Array.from({ length: MISSIONS_PER_PAGE }, (_, i) => {
      const item = this.put(`cell${i + 1}`, new CopyXiuXianItemView())
      onClickInList(item, () => this.setSelected(i), this)
      return item
    })
    this.pageDots = this.put('pageViewLayer', new PageDotView(this.lastPage + 1))
    onSwipe(this.find('clickLayer', QVImageView), way => this.setPage(this.page + way), this)
    this.onPress({ fightBtn: this.fight, sweepBtn: this.sweep })
    this.follow(gameData.copyInfo, EventNames.copy_awardStateUpdate, this.updateStars)
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.updateInfo)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.updateInfo)
    this.follow(facade.dispatcher, EventNames.guide_enterXiuXianCopy, this.enterFromTutorial)
    followGrowth(this, this.refreshPage)
    this.updateInfo()
    this.starBox.update()
    this.setPage(Math.floor(this.findStartIndex() / MISSIONS_PER_PAGE))
    facade.copyMessageSender.sendCopyAwardUpdate(this.copyId)
  }

  // ---- progress

  private get progress() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  /** The first mission that the player has not won yet. An id after the last mission means that all are won. */
  private get nextMissionId() {
    return this.progress?.maxMission || (this.missions[0]?.id ?? 0)
  }

  private canFight(mission: CopyMissionTemplateInfo | undefined) {
    return mission !== undefined && mission.id <= this.nextMissionId && meetsRequirements(mission)
  }

  /** The mission whose page opens first: the next one to win, or the one before it if the player may not enter yet. */
  private findStartIndex() {
    const nextIndex = this.missions.findIndex(({ id }) => id === this.nextMissionId)
    const index = nextIndex < 0 ? this.missions.length - 1 : nextIndex
    return meetsRequirements(this.missions[index]) ? index : Math.max(0, index - 1)
  }

  // ---- the page

  private setPage(page: number) {
    const next = Math.min(Math.max(page, 0), this.lastPage)
    if (next === this.page || next < 0) return
    this.page = next
    this.pageDots.setPage(next)
    this.showPage()
    this.selectLastFightable()
  }

  /** Selects the last mission on the page that the player can fight, or the first one if there is none. */
  private selectLastFightable() {
    const firstOnPage = this.page * MISSIONS_PER_PAGE
    const missionsOnPage = this.missions.slice(firstOnPage, firstOnPage + MISSIONS_PER_PAGE)
    const lastFightable = missionsOnPage.findLastIndex(mission => this.canFight(mission))
    this.setSelected(Math.max(0, lastFightable))
  }

  private showPage() {
    const { missionStarList } = getCultivationCopyInfo()
    this.items.forEach((item, i) => {
      const mission = this.missions[this.page * MISSIONS_PER_PAGE + i]
      item.setMission(mission, !this.canFight(mission))
      item.setStarCount(missionStarList.get(mission?.id ?? 0))
    })
  }

  private refreshPage() {
    this.showPage()
    this.showMission()
  }

  // ---- the selected mission

  private get missionIndex() {
    return this.page * MISSIONS_PER_PAGE + this.selectedIndex
  }

  private setSelected(index: number) {
    this.items[this.selectedIndex]?.setSelected(false)
    this.items[index]?.setSelected(true)
    this.selectedIndex = index
    this.showMission()
  }

  private showMission() {
    const mission = this.missions[this.missionIndex]
    const career = gameData.selfPlayerInfo?.career
    const awards = mission?.awards[0]?.filter(([, , onlyFor]) => !onlyFor || onlyFor === career)
    this.setTexts({ titleLabel: mission?.name, limitLabel: describeMissingRank(mission) })
    showItems(this, 'cellLayer', awards, AWARD_CELL_OPTIONS)
    this.updateButtons()
  }

  /** The player's level and rank are not checked here, but when he enters. */
  private updateButtons() {
    const { id = 0 } = this.missions[this.missionIndex] ?? {}
    this.enable(id > 0 && id <= this.nextMissionId, 'fightBtn')
    this.enable(getCultivationCopyInfo().missionStarList.get(id) === MAX_STARS, 'sweepBtn')
  }

  private fight() {
    enterCopy(this, this.copyId, this.missionIndex, 'fightBtn')
  }

  private enterFromTutorial() {
    if (this.find('fightBtn', QVImageView).isTouchEnabled()) this.fight()
  }

  private sweep() {
    const { copyId, missionIndex, progress } = this
    const mission = this.missions[missionIndex]
    if (!mission || !progress || progress.maxMission < mission.id) {
      facade.tipsManager.quickTip.show('只能扫荡已通关关卡')
      return
    }
    if (!facade.copyTester.checkCopy(copyId, missionIndex)) return
    sendOnce(this, {
      requestId: `sweep ${copyId}`,
      send: () => facade.copyTester.sweepCopy(copyId, missionIndex),
      button: 'sweepBtn',
    })
  }

  // ---- entries, which come back after some time

  private updateInfo() {
    const { dayTimes = 0 } = this.copy ?? {}
    const { currentEnterCount = 0, lastRevertTime = 0 } = this.progress ?? {}
    this.setTexts({ timeLabel: getText('CopyPanel.text1', dayTimes - currentEnterCount), resetLabel: '' })
    this.entryCountDown = this.drop(this.entryCountDown)
    const secondsToNextEntry = lastRevertTime - gameData.serverTime.getSystemTimeSec()
    if (currentEnterCount === 0 || secondsToNextEntry <= 0) return
    this.entryCountDown = this.countDown('resetLabel', secondsToNextEntry, {
      format: TimeFormat.minutes,
      textKey: 'CopyPanel.text2',
    })
  }

  // ---- stars

  /** Called when the server has sent the stars and the claimed boxes of a copy. */
  private updateStars(copyId: number) {
    if (copyId !== this.copyId) return
    this.starBox.confirmClaims()
    this.updateInfo()
    this.showPage()
    this.updateButtons()
  }
}

function meetsRequirements(mission: CopyMissionTemplateInfo | undefined) {
  const { needLevel = 0, needXianwei = 0 } = mission ?? {}
  return needLevel <= (gameData.selfPlayerInfo?.level ?? 0) && needXianwei <= getOwnRank()
}
