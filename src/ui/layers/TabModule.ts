import { ModuleBase } from '../../core/ModuleBase'
import type { TabController } from './TabController'

/** A feature of which the large window shows one or more tabs; it opens the module with the tab and its data. */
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
