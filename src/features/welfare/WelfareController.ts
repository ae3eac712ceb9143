import { facade } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import { AwardZhanChangPanel } from '../../ui/common/AwardZhanChangPanel'
import { TabController } from '../../ui/layers/TabController'
import { forToday } from './forToday'
import { HolidayPanel } from './holiday/HolidayPanel'
import { WelfarePanel } from './window/WelfarePanel'

const NOTICE = 10060

type RankAwards =
  ConstructorParameters<typeof AwardZhanChangPanel> extends [unknown, ...infer Rest] ? Rest : never

/** Opens the windows of welfare and holiday. */
export class WelfareController extends TabController {
  protected readonly tabs = {
    [PanelTabType.welfare]: forToday(page => new WelfarePanel(this, page)),
    [PanelTabType.holiday]: forToday(page => new HolidayPanel(this, page)),
  }

  showAwardZhanChangPanel(...awards: RankAwards) {
    return this.slots.show(AwardZhanChangPanel, this, ...awards)
  }

  hideAwardZhanChangPanel() {
    this.slots.close(AwardZhanChangPanel)
  }

  /** What is new in the game. */
  getNotice() {
    return facade.descriptTable.getDescript(NOTICE)
  }
}
