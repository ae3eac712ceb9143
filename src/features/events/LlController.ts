import { PanelTabType } from '../../data/PanelTabType'
import { TabController } from '../../ui/layers/TabController'
import { ActivePanel } from './calendar/ActivePanel'
import { LilianPanel } from './deeds/LilianPanel'

/** The window of the day: what earns points, and which events run when. */
export class LlController extends TabController {
  protected override readonly tabs = {
    [PanelTabType.ll]: () => new LilianPanel(),
    [PanelTabType.active]: () => new ActivePanel(),
  }
}
