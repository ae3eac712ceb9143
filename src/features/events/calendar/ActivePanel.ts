import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import { ActiveItemView } from './ActiveItemView'
import { findHindrance } from './findHindrance'

const CELLS = 8
const GAP = 7
/** In frames. */
const SECOND = 60

/** Today's events, and the way to the chosen one. */
export class ActivePanel extends QVPanel {
  private events: readonly TimingActivityTemplateInfo[] = []
  private readonly rows: RowList<TimingActivityTemplateInfo, ActiveItemView>
  private chosen: TimingActivityTemplateInfo | undefined

  constructor() {
    super('activityPanel.ExportJson')
    this.rows = new RowList(this, 'listView__1', {
      make: info => this.makeRow(info),
      id: ({ templateId }) => templateId,
      fill: row => row.update(),
      gap: GAP,
    })
    this.onPress({ sendBtn_Copy0: this.go })
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.timing_active_jumpTo, this.jumpTo)
    this.follow(dispatcher, EventNames.global_dayUpdate, this.showDay)
    this.showDay()
    this.showStates()
  }

  /** Begins with what is under way or comes next. */
  private showDay() {
    const { timingActivityTemplateList: calendar } = gameData.allTemplates
    calendar.updateList()
    this.events = calendar.todayList
    this.rows.show(this.events)
    const now = gameData.serverTime.getZeroPassTime()
    const next = this.events.find(({ endTime }) => endTime >= now) ?? this.events[0]
    if (!next) return
    this.select(next)
    const percent = (this.events.indexOf(next) / Math.max(1, this.events.length - 1)) * 100
    this.find('listView__1', QVTileContainer).jumpToPercent(percent)
  }

  /** Events begin and end by the clock, whatever the line brings. */
  private showStates() {
    for (const row of this.rows.getRows()) row.update()
    this.afterFrames(SECOND, this.showStates)
  }

  private makeRow(info: TimingActivityTemplateInfo) {
    const row = new ActiveItemView(info)
    row.setSelect(info === this.chosen)
    onClick(row, () => this.select(info), this, true)
    return row
  }

  private select(info: TimingActivityTemplateInfo) {
    if (this.chosen) this.rows.getRow(this.chosen.templateId)?.setSelect(false)
    this.chosen = info
    this.rows.getRow(info.templateId)?.setSelect(true)
    this.setTexts({ contentLabel: info.dec })
    showItems(this, 'cellLayer', info.award, { most: CELLS })
  }

  private jumpTo(templateId: number) {
    const info = this.events.find(each => each.templateId === templateId) ?? this.events[0]
    if (info) this.select(info)
  }

  /** It may have begun or ended since the rows were drawn. */
  private go() {
    if (!this.chosen) return
    const { quickTip } = facade.tipsManager
    const { kind, level } = findHindrance(this.chosen)
    if (kind === 'level') quickTip.show(`${level}级可参与`)
    else if (kind === 'early') quickTip.show('未开启')
    else if (kind === 'late') quickTip.show('该活动已结束')
    else if (this.chosen.triggers.length > 0) facade.triggerManager.handlerList(this.chosen.triggers)
  }
}
