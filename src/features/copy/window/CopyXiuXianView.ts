import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { followGrowth } from '../../../ui/common/followGrowth'
import { lightBox } from '../../../ui/common/light'
import { onClickInList } from '../../../ui/common/onClick'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { XiuxianCopyInfo } from '../XiuxianCopyInfo'
import { CopyXiuXianItemView } from './CopyXiuXianItemView'
import { enterCopy } from './missions'

const MISSIONS_PER_PAGE = 9
const MAX_STARS = 3
/** The type of the star boxes in the award table. */
const STAR_AWARD_TYPE = 1
const CELL_OPTIONS = { spacing: 91, max: 4, count: -1 }

/** The page of the road of cultivation (修仙之路): missions for one player, rated with stars. */
export class CopyXiuXianView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []
  private readonly lastPage = Math.ceil(this.missions.length / MISSIONS_PER_PAGE) - 1
  private readonly items: readonly CopyXiuXianItemView[]
  private readonly dots: PageDotView
  private page = -1
  private selected = -1
  /** Counts down until a spent entry comes back. */
  private entryCountDown: Disposable | null = null
  /** Ids of boxes that are claimed, but not confirmed yet. Cleared with the next award state from the server. */
  private readonly unconfirmedClaims = new Set<number>()

  constructor() {
    super('copyXiuXianView.ExportJson')
    this.showPicture('bg', 'outPic/ui_copyBg4.png')
    this.items = Array.from({ length: MISSIONS_PER_PAGE }, (_, i) => {
      const item = this.put(`cell${i + 1}`, new CopyXiuXianItemView())
      onClickInList(item, () => this.setSelected(i), this)
      return item
    })
    this.dots = this.put('pageViewLayer', new PageDotView(this.lastPage + 1))
    onSwipe(this.find('clickLayer', QVImageView), way => this.setPage(this.page + way), this)
    this.onPress({ fightBtn: this.fight, sweepBtn: this.sweep, boxIcon: this.openBox })
    this.follow(gameData.copyInfo, EventNames.copy_awardStateUpdate, this.updateStars)
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.updateInfo)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.updateInfo)
    this.follow(facade.dispatcher, EventNames.guide_enterXiuXianCopy, this.enterFromTutorial)
    followGrowth(this, () => {
      this.showPage()
      this.setSelected(this.selected)
    })
    this.updateInfo()
    this.updateBox()
    this.setPage(Math.floor(this.findStartIndex() / MISSIONS_PER_PAGE))
    facade.copyMessageSender.sendCopyAwardUpdate(this.copyId)
  }

  // ---- progress

  private get run() {
    const run = gameData.copyInfo.getCopyInfo(this.copyId)
    return run instanceof XiuxianCopyInfo ? run : new XiuxianCopyInfo(this.copyId)
  }

  private get progress() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  /** The first mission that the player has not won yet. An id after the last mission means that all are won. */
  private get nextMissionId() {
    return this.progress?.maxMission || (this.missions[0]?.id ?? 0)
  }

  private findStartIndex() {
    const index = this.missions.findIndex(({ id }) => id === this.nextMissionId)
    const start = index < 0 ? this.missions.length - 1 : index
    return Math.max(0, meetsRequirements(this.missions[start]) ? start : start - 1)
  }

  // ---- missions

  private setPage(page: number) {
    const next = Math.min(Math.max(page, 0), this.lastPage)
    if (next === this.page || next < 0) return
    this.page = next
    this.dots.setPage(next)
    this.showPage()
    const onPage = this.missions.slice(next * MISSIONS_PER_PAGE, (next + 1) * MISSIONS_PER_PAGE)
    this.setSelected(
      Math.max(
        0,
        onPage.findLastIndex(mission => this.canFight(mission)),
      ),
    )
  }

  private showPage() {
    this.items.forEach((item, i) => {
      const mission = this.missions[this.page * MISSIONS_PER_PAGE + i]
      item.setMission(mission, !this.canFight(mission))
      item.setStarCount(this.run.missionStarList.get(mission?.id ?? 0))
    })
  }

  private canFight(mission: CopyMissionTemplateInfo | undefined) {
    return mission !== undefined && mission.id <= this.nextMissionId && meetsRequirements(mission)
  }

  private get mission() {
    return this.missions[this.page * MISSIONS_PER_PAGE + this.selected]
  }

  private setSelected(index: number) {
    this.items[this.selected]?.setSelected(false)
    this.items[index]?.setSelected(true)
    this.selected = index
    const { mission } = this
    const career = gameData.selfPlayerInfo?.career
    const awards = mission?.awards[0]?.filter(([, , onlyFor]) => !onlyFor || onlyFor === career)
    const isClosed = mission !== undefined && mission.needXianwei > getOwnRank()
    this.setTexts({
      titleLabel: mission?.name,
      limitLabel: isClosed ? getText('CopyPanel.text3', NameType.getXianweiName(mission.needXianwei)) : '',
    })
    showItems(this, 'cellLayer', awards, CELL_OPTIONS)
    this.updateButtons()
  }

  /** The player's level and rank are not checked here, but when he enters. */
  private updateButtons() {
    const { id = 0 } = this.mission ?? {}
    this.enable(id > 0 && id <= this.nextMissionId, 'fightBtn')
    this.enable(this.run.missionStarList.get(id) === MAX_STARS, 'sweepBtn')
  }

  private fight() {
    enterCopy(this, this.copyId, this.page * MISSIONS_PER_PAGE + this.selected, 'fightBtn')
  }

  private enterFromTutorial() {
    if (this.find('fightBtn', QVImageView).isTouchEnabled()) this.fight()
  }

  private sweep() {
    const { mission } = this
    const index = this.page * MISSIONS_PER_PAGE + this.selected
    if (!mission || !this.progress || this.progress.maxMission < mission.id) {
      facade.tipsManager.quickTip.show('只能扫荡已通关关卡')
    } else if (facade.copyTester.checkCopy(this.copyId, index)) {
      const send = () => facade.copyTester.sweepCopy(this.copyId, index)
      sendOnce(this, {
        requestId: `sweep ${this.copyId}`,
        send,
        button: 'sweepBtn',
      })
    }
  }

  // ---- entries, which come back after some time

  private updateInfo() {
    const { dayTimes = 0 } = this.copy ?? {}
    const { currentEnterCount = 0, lastRevertTime = 0 } = this.progress ?? {}
    this.setTexts({ timeLabel: getText('CopyPanel.text1', dayTimes - currentEnterCount) })
    const wait = currentEnterCount > 0 ? lastRevertTime - gameData.serverTime.getSystemTimeSec() : 0
    this.entryCountDown = this.drop(this.entryCountDown)
    this.setTexts({ resetLabel: '' })
    if (wait > 0)
      this.entryCountDown = this.countDown('resetLabel', wait, {
        format: TimeFormat.minutes,
        textKey: 'CopyPanel.text2',
      })
  }

  // ---- stars, and the boxes for them

  private updateStars(copyId: number) {
    if (copyId !== this.copyId) return
    this.unconfirmedClaims.clear()
    this.updateBox()
    this.updateInfo()
    this.showPage()
    this.updateButtons()
  }

  private get nextBox() {
    const boxes = gameData.allTemplates.awardTemplateList.getTypeList(STAR_AWARD_TYPE) ?? []
    const { awardStarList } = this.run
    return boxes.find(({ id }) => !awardStarList.has(id) && !this.unconfirmedClaims.has(id))
  }

  private updateBox() {
    const { nextBox, run } = this
    const need = nextBox ? Number(nextBox.condition) : this.missions.length * MAX_STARS
    const isReady = nextBox !== undefined && run.starCount >= need
    this.setTexts({ countLabel: `${run.starCount}/${need}` })
    this.reveal(nextBox !== undefined, 'boxIcon')
    this.grey(!isReady, 'boxIcon')
    lightBox(this, 'boxIcon', isReady)
  }

  private openBox() {
    const { nextBox, run } = this
    if (!nextBox) return
    showAwards(this, {
      title: getText('CopyPanel.text6', nextBox.condition),
      awards: nextBox.awardList as [number, number][],
      canClaim: run.starCount >= Number(nextBox.condition),
      claim: () => this.claim(nextBox.id),
    })
  }

  private claim(id: number) {
    sendOnce(this, {
      requestId: `star award ${id}`,
      send: () => {
        facade.copyMessageSender.sendStarAward(this.copyId, id)
        this.unconfirmedClaims.add(id)
        this.updateBox()
      },
    })
  }
}

function meetsRequirements(mission: CopyMissionTemplateInfo | undefined) {
  const { needLevel = 0, needXianwei = 0 } = mission ?? {}
  return needLevel <= (gameData.selfPlayerInfo?.level ?? 0) && needXianwei <= getOwnRank()
}
