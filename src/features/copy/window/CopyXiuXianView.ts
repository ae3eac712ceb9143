import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { followGrowth } from '../../../ui/common/followGrowth'
import { lightBox } from '../../../ui/common/light'
import { onClick } from '../../../ui/common/onClick'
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

const PLACES = 9
const ALL_STARS = 3
/** The type of the boxes for stars among the awards. */
const STAR_BOXES = 1
const CELLS = { pitch: 91, most: 4, count: -1 }

/** The road of cultivation: mission after mission, each for one player and rated with stars. */
export class CopyXiuXianView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []
  private readonly lastPage = Math.ceil(this.missions.length / PLACES) - 1
  private readonly items: readonly CopyXiuXianItemView[]
  private readonly dots: PageDotView
  private page = -1
  private selected = -1
  /** Counts down to the next entry. */
  private returning: Disposable | null = null
  /** Claimed, and not confirmed yet: the next state of the stars says what is true. */
  private readonly claimed = new Set<number>()

  constructor() {
    super('copyXiuXianView.ExportJson')
    this.showPicture('bg', 'outPic/ui_copyBg4.png')
    this.items = Array.from({ length: PLACES }, (_, i) => {
      const item = this.put(`cell${i + 1}`, new CopyXiuXianItemView())
      onClick(item, () => this.setSelected(i), this, true)
      return item
    })
    this.dots = this.put('pageViewLayer', new PageDotView(this.lastPage + 1))
    onSwipe(this.find('clickLayer', QVImageView), way => this.setPage(this.page + way), this)
    this.onPress({ fightBtn: this.fight, sweepBtn: this.sweep, boxIcon: this.openBox })
    this.follow(gameData.copyInfo, EventNames.copy_awardStateUpdate, this.updateStars)
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.updateInfo)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.updateInfo)
    this.follow(facade.dispatcher, EventNames.guide_enterXiuXianCopy, this.guide)
    followGrowth(this, () => {
      this.showPage()
      this.setSelected(this.selected)
    })
    this.updateInfo()
    this.updateBox()
    this.setPage(Math.floor(this.findStart() / PLACES))
    facade.copyMessageSender.sendCopyAwardUpdate(this.copyId)
  }

  // ---- how far the player is

  private get run() {
    const run = gameData.copyInfo.getCopyInfo(this.copyId)
    return run instanceof XiuxianCopyInfo ? run : new XiuxianCopyInfo(this.copyId)
  }

  private get standing() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  /** The mission that he may fight next; all are done when it is beyond the last one. */
  private get frontier() {
    return this.standing?.maxMission || (this.missions[0]?.id ?? 0)
  }

  private findStart() {
    const index = this.missions.findIndex(({ id }) => id === this.frontier)
    const start = index < 0 ? this.missions.length - 1 : index
    return Math.max(0, isOpenTo(this.missions[start]) ? start : start - 1)
  }

  // ---- missions

  private setPage(page: number) {
    const next = Math.min(Math.max(page, 0), this.lastPage)
    if (next === this.page || next < 0) return
    this.page = next
    this.dots.setPage(next)
    this.showPage()
    const onPage = this.missions.slice(next * PLACES, (next + 1) * PLACES)
    this.setSelected(
      Math.max(
        0,
        onPage.findLastIndex(mission => this.canFight(mission)),
      ),
    )
  }

  private showPage() {
    this.items.forEach((item, i) => {
      const mission = this.missions[this.page * PLACES + i]
      item.setMission(mission, !this.canFight(mission))
      item.setStarCount(this.run.missionStarList.get(mission?.id ?? 0))
    })
  }

  private canFight(mission: CopyMissionTemplateInfo | undefined) {
    return mission !== undefined && mission.id <= this.frontier && isOpenTo(mission)
  }

  private get mission() {
    return this.missions[this.page * PLACES + this.selected]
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
    showItems(this, 'cellLayer', awards, CELLS)
    this.updateButtons()
  }

  /** Level and rank are judged when he enters. */
  private updateButtons() {
    const { id = 0 } = this.mission ?? {}
    this.enable(id > 0 && id <= this.frontier, 'fightBtn')
    this.enable(this.run.missionStarList.get(id) === ALL_STARS, 'sweepBtn')
  }

  private fight() {
    enterCopy(this, this.copyId, this.page * PLACES + this.selected, 'fightBtn')
  }

  private guide() {
    if (this.find('fightBtn', QVImageView).isTouchEnabled()) this.fight()
  }

  private sweep() {
    const { mission } = this
    const index = this.page * PLACES + this.selected
    if (!mission || !this.standing || this.standing.maxMission < mission.id) {
      facade.tipsManager.quickTip.show('只能扫荡已通关关卡')
    } else if (facade.copyTester.checkCopy(this.copyId, index)) {
      // Refused, it is answered with the entries.
      const send = () => facade.copyTester.sweepCopy(this.copyId, index)
      sendOnce(this, {
        what: `sweep ${this.copyId}`,
        send,
        button: 'sweepBtn',
      })
    }
  }

  // ---- entries, which come back one by one

  private updateInfo() {
    const { dayTimes = 0 } = this.copy ?? {}
    const { currentEnterCount = 0, lastRevertTime = 0 } = this.standing ?? {}
    this.setTexts({ timeLabel: getText('CopyPanel.text1', dayTimes - currentEnterCount) })
    const wait = currentEnterCount > 0 ? lastRevertTime - gameData.serverTime.getSystemTimeSec() : 0
    this.returning = this.drop(this.returning)
    this.setTexts({ resetLabel: '' })
    if (wait > 0)
      this.returning = this.countDown('resetLabel', wait, { form: TimeForm.minutes, text: 'CopyPanel.text2' })
  }

  // ---- stars, and the boxes for them

  private updateStars(copyId: number) {
    if (copyId !== this.copyId) return
    this.claimed.clear()
    this.updateBox()
    this.updateInfo()
    this.showPage()
    this.updateButtons()
  }

  private get nextBox() {
    const boxes = gameData.allTemplates.awardTemplateList.getTypeList(STAR_BOXES) ?? []
    const { awardStarList } = this.run
    return boxes.find(({ id }) => !awardStarList.has(id) && !this.claimed.has(id))
  }

  private updateBox() {
    const { nextBox, run } = this
    const need = nextBox ? Number(nextBox.condition) : this.missions.length * ALL_STARS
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
      what: `star award ${id}`,
      send: () => {
        facade.copyMessageSender.sendStarAward(this.copyId, id)
        this.claimed.add(id)
        this.updateBox()
      },
    })
  }
}

function isOpenTo(mission: CopyMissionTemplateInfo | undefined) {
  const { needLevel = 0, needXianwei = 0 } = mission ?? {}
  return needLevel <= (gameData.selfPlayerInfo?.level ?? 0) && needXianwei <= getOwnRank()
}
