import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import { ActiveItemView } from './ActiveItemView'
import { findHindrance } from './findHindrance'

const MAX_AWARDS = 8
const ROW_GAP = 7
const FRAMES_PER_SECOND = 60

/** The calendar of today's events, with a button that leads to the selected one. */
export class ActivePanel extends QVPanel {
  private events: readonly TimingActivityTemplateInfo[] = []
  private readonly rows: RowList<TimingActivityTemplateInfo, ActiveItemView>
  private selected: TimingActivityTemplateInfo | undefined

  constructor() {
    super('activityPanel.ExportJson')
    this.rows = new RowList(this, 'listView__1', {
      make: info => this.makeRow(info),
      id: ({ templateId }) => templateId,
      fill: row => row.update(),
      gap: ROW_GAP,
    })
    this.onPress({ sendBtn_Copy0: this.goToEvent })
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.timing_active_jumpTo, this.jumpTo)
    this.follow(dispatcher, EventNames.global_dayUpdate, this.showDay)
    this.showDay()
    this.updateStates()
  }

  /** Selects the event that is open or comes next. */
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

  /** Runs each second: events begin and end by the clock, without a message from the server. */
  private updateStates() {
    for (const row of this.rows.getRows()) row.update()
    this.afterFrames(FRAMES_PER_SECOND, this.updateStates)
  }

  private makeRow(info: TimingActivityTemplateInfo) {
    const row = new ActiveItemView(info)
    row.setSelect(info === this.selected)
    onClickInList(row, () => this.select(info), this)
    return row
  }

  private select(info: TimingActivityTemplateInfo) {
    if (this.selected) this.rows.getRow(this.selected.templateId)?.setSelect(false)
    this.selected = info
    this.rows.getRow(info.templateId)?.setSelect(true)
    this.setTexts({ contentLabel: info.dec })
    showItems(this, 'cellLayer', info.award, { max: MAX_AWARDS })
  }

  private jumpTo(templateId: number) {
    const info = this.events.find(each => each.templateId === templateId) ?? this.events[0]
    if (info) this.select(info)
  }

  /** Checks again, since the event may have begun or ended after the last update. */
  private goToEvent() {
    if (!this.selected) return
    const { quickTip } = facade.tipsManager
    const { kind, level } = findHindrance(this.selected)
    if (kind === 'level') quickTip.show(`${level}级可参与`)
    else if (kind === 'early') quickTip.show('未开启')
    else if (kind === 'late') quickTip.show('该活动已结束')
    else if (this.selected.triggers.length > 0) facade.triggerManager.handlerList(this.selected.triggers)
  }
}
