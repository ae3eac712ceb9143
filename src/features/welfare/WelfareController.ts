import { facade } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import type { RankAwardTemplateInfo } from '../../data/templates/RankAwardTemplateList'
import { AwardZhanChangPanel } from '../../ui/common/AwardZhanChangPanel'
import { TabController } from '../../ui/layers/TabController'
import { closeAtMidnight } from './closeAtMidnight'
import { HolidayPanel } from './holiday/HolidayPanel'
import { WelfarePanel } from './window/WelfarePanel'

const UPDATE_NOTICE_ID = 10060

/** Opens the welfare window (福利) and the holiday window. */
export class WelfareController extends TabController {
  protected readonly tabs = {
    [PanelTabType.welfare]: closeAtMidnight(page => new WelfarePanel(this, page)),
    [PanelTabType.holiday]: closeAtMidnight(page => new HolidayPanel(this, page)),
  }

  /** Lists the rewards for each rank of an event. `type` is one of `RankAwardType`. */
  showAwardZhanChangPanel(
    type: number,
    title: string,
    list: readonly RankAwardTemplateInfo[],
    callBack?: () => unknown,
    executor?: unknown,
  ) {
    return this.slots.show(AwardZhanChangPanel, this, type, title, list, callBack, executor)
  }

  hideAwardZhanChangPanel() {
    this.slots.close(AwardZhanChangPanel)
  }

  /** The text about the game's latest update. */
  getNotice() {
    return facade.descriptTable.getDescript(UPDATE_NOTICE_ID)
  }
}
