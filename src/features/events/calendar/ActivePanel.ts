import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import { ActiveItemView } from './ActiveItemView'
import { getEventState } from './getEventState'

const MAX_SHOWN_AWARDS = 8
const ROW_GAP = 7
const FRAMES_PER_SECOND = 60

/** The calendar of today's events, with a button that leads to the selected one. */
export class ActivePanel extends QVPanel {
  /** Today's events in the order of their beginning. */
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
    this.follow(dispatcher, EventNames.timing_active_jumpTo, this.selectById)
    this.follow(dispatcher, EventNames.global_dayUpdate, this.showDay)
    this.showDay()
    this.updateStates()
  }

  private showDay() {
    const { timingActivityTemplateList: calendar } = gameData.allTemplates
    calendar.updateList()
    this.events = calendar.todayList
    this.rows.show(this.events)
    this.selectCurrentEvent()
  }

  /** Selects the event that is open or comes next. When all events of the day are over, it selects the first one. */
  private selectCurrentEvent() {
    const now = gameData.serverTime.getZeroPassTime()
    const current = this.events.find(({ endTime }) => endTime >= now) ?? this.events[0]
    if (!current) return
    this.select(current)
    this.scrollTo(current)
  }

  private scrollTo(info: TimingActivityTemplateInfo) {
    const lastIndex = Math.max(1, this.events.length - 1)
    const percent = (this.events.indexOf(info) / lastIndex) * 100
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
    showItems(this, 'cellLayer', info.award, { max: MAX_SHOWN_AWARDS })
  }

  /** Selects an event by its id, or the first one if it is not among today's. */
  private selectById(templateId: number) {
    const info = this.events.find(each => each.templateId === templateId) ?? this.events[0]
    if (info) this.select(info)
  }

  /** Leads the player to the selected event, or says why he can't join it. */
  private goToEvent() {
    if (!this.selected) return
    const { level, triggers } = this.selected
    const { quickTip } = facade.tipsManager
    // The event may have begun or ended after the last update of its row.
    const state = getEventState(this.selected)
    if (state === 'levelTooLow') quickTip.show(`${level}级可参与`)
    if (state === 'notYetOpen') quickTip.show('未开启')
    if (state === 'over') quickTip.show('该活动已结束')
    if (state === 'open' && triggers.length > 0) facade.triggerManager.handlerList(triggers)
  }
}
