import { facade } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import { AwardZhanChangPanel } from '../../ui/common/AwardZhanChangPanel'
import { TabController } from '../../ui/layers/TabController'
import { closeAtMidnight } from './closeAtMidnight'
import { HolidayPanel } from './holiday/HolidayPanel'
import { WelfarePanel } from './window/WelfarePanel'

const UPDATE_NOTICE_ID = 10060

type RankAwards =
  ConstructorParameters<typeof AwardZhanChangPanel> extends [unknown, ...infer Rest] ? Rest : never

/** Opens the welfare window (福利) and the holiday window. */
export class WelfareController extends TabController {
  protected readonly tabs = {
    [PanelTabType.welfare]: closeAtMidnight(page => new WelfarePanel(this, page)),
    [PanelTabType.holiday]: closeAtMidnight(page => new HolidayPanel(this, page)),
  }

  showAwardZhanChangPanel(...awards: RankAwards) {
    return this.slots.show(AwardZhanChangPanel, this, ...awards)
  }

  hideAwardZhanChangPanel() {
    this.slots.close(AwardZhanChangPanel)
  }

  /** The text about the game's latest update. */
  getNotice() {
    return facade.descriptTable.getDescript(UPDATE_NOTICE_ID)
  }
}
