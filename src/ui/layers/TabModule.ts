import { ModuleBase } from '../../core/ModuleBase'
import type { TabController } from './TabController'

/** The module of a feature with tabs in the window with tabs. Opening the module opens one of its tabs. */
export class TabModule<Controller extends TabController = TabController> extends ModuleBase {
  constructor(readonly controller: Controller) {
    super()
  }

  override setup(data: unknown) {
    this.reenter(data)
  }

  override reenter(data: unknown) {
    if (!Array.isArray(data)) return
    const [tab, value] = data as [tab: number, value?: unknown]
    this.controller.openTab(tab, value)
  }
}
