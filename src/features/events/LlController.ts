import { PanelTabType } from '../../data/PanelTabType'
import { TabController } from '../../ui/layers/TabController'
import { ActivePanel } from './calendar/ActivePanel'
import { LilianPanel } from './dailyActivities/LilianPanel'

/** The tabs of the daily window: the daily activities, and the calendar of timed events. */
export class LlController extends TabController {
  protected override readonly tabs = {
    [PanelTabType.ll]: () => new LilianPanel(),
    [PanelTabType.active]: () => new ActivePanel(),
  }
}
