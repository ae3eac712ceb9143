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

/** Today's events, and the way to the chosen one. */
export class ActivePanel extends QVPanel {
  private readonly events: readonly TimingActivityTemplateInfo[]
  private readonly rows: RowList<TimingActivityTemplateInfo, ActiveItemView>
  private chosen: TimingActivityTemplateInfo | undefined

  constructor() {
    super('activityPanel.ExportJson')
    const { timingActivityTemplateList: calendar } = gameData.allTemplates
    calendar.updateList()
    this.events = calendar.todayList
    const now = gameData.serverTime.getZeroPassTime()
    this.chosen = this.events.find(({ endTime }) => endTime >= now) ?? this.events[0]
    this.rows = new RowList(this, 'listView__1', {
      make: info => this.makeRow(info),
      id: ({ templateId }) => templateId,
      gap: GAP,
    })
    this.rows.show(this.events)
    this.onPress({ sendBtn_Copy0: this.go })
    this.follow(facade.dispatcher, EventNames.timing_active_jumpTo, this.jumpTo)
    if (!this.chosen) return
    this.select(this.chosen)
    const percent = (this.events.indexOf(this.chosen) / this.events.length) * 100
    this.find('listView__1', QVTileContainer).jumpToPercent(percent)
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
