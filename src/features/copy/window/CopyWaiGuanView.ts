import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { showBoss } from '../../../ui/common/showBoss'
import { NO_COUNT, showItems } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { CELL_SPACING, describeMissingRank, enterCopy, showEntriesLeft } from './missions'

/** The numbers of a page's two halves in the layout. */
const PAGE_HALVES = [1, 2]
const AWARD_CELL_OPTIONS = { spacing: CELL_SPACING, max: 3, ...NO_COUNT }
/** Raised so that the feet and the shadow of the tallest boss stay inside the frame. */
const FIGURE_OPTIONS = { scale: 0.8, y: 18 }

/** The equipment copy (外观), with bosses that drop equipment for companions. Two bosses are shown on each page. */
export class CopyWaiGuanView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.WAIGUAN_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []
  private readonly lastPage = Math.ceil(this.missions.length / PAGE_HALVES.length) - 1
  private readonly pageDots: PageDotView
  private page = -1

  constructor() {
    super('copyWaiGuanView.ExportJson')
    for (const half of PAGE_HALVES) {
      this.showPicture(`bg${half}`, 'outPic/role_fasionBg.png')
      this.onPress({ [`fightBtn${half}`]: () => this.fight(half) })
    }
    this.pageDots = this.put('pageViewLayer', new PageDotView(this.lastPage + 1))
    onSwipe(this.find('clickLayer', QVImageView), way => this.setPage(this.page + way), this)
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.updateEntriesLeft)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.updateEntriesLeft)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showPage)
    this.setPage(this.findStartPage())
  }

  /** The page with the last mission that the player's immortal rank opens. */
  private findStartPage() {
    const firstClosed = this.missions.findIndex(({ needXianwei }) => needXianwei > getOwnRank())
    const lastOpen = firstClosed < 0 ? this.missions.length - 1 : Math.max(0, firstClosed - 1)
    return Math.floor(lastOpen / PAGE_HALVES.length)
  }

  private setPage(page: number) {
    const next = Math.min(Math.max(page, 0), this.lastPage)
    if (next === this.page || next < 0) return
    this.page = next
    this.pageDots.setPage(next)
    this.showPage()
  }

  private showPage() {
    for (const half of PAGE_HALVES) this.showMission(half)
    this.updateEntriesLeft()
  }

  private showMission(half: number) {
    const mission = this.missions[this.getMissionIndex(half)]
    const isOpen = mission !== undefined && mission.needXianwei <= getOwnRank()
    this.reveal(isOpen, `fightBtn${half}`, `btnLabel${half}`)
    this.setTexts({
      [`nameLabel${half}`]: mission?.name,
      [`limitLabel${half}`]: describeMissingRank(mission),
    })
    showItems(this, `itemLayer${half}`, mission?.awards[0], AWARD_CELL_OPTIONS)
    showBoss(this, `characterLayer${half}`, mission?.bossId, FIGURE_OPTIONS)
  }

  /** If the number of missions is odd, the last page repeats one, so that no half is empty. */
  private getMissionIndex(half: number) {
    const lastStart = Math.max(0, this.missions.length - PAGE_HALVES.length)
    return Math.min(this.page * PAGE_HALVES.length, lastStart) + half - 1
  }

  private updateEntriesLeft() {
    const left = showEntriesLeft(this, 'timeLabel', this.copyId)
    this.enable(left > 0, 'fightBtn1', 'fightBtn2')
  }

  private fight(half: number) {
    enterCopy(this, this.copyId, this.getMissionIndex(half), `fightBtn${half}`)
  }
}
