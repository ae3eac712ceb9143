import { ModuleBase } from '../../core/ModuleBase'
import type { QVPanel } from '../../ui/widgets/QVPanel'
import { HomeController } from './HomeController'

/** The garden with its panels, which are null while they are closed. */
export class HomeModule extends ModuleBase {
  readonly homeController = new HomeController(this)
  homePanel: QVPanel | null = null
  homeSeedView: QVPanel | null = null
  homeLianDanView: QVPanel | null = null
  homeJinjieView: QVPanel | null = null
  homeDescView: QVPanel | null = null
  homeLianDanRewardView: QVPanel | null = null
  homeHuntView: QVPanel | null = null

  override setup(data: unknown) {
    this.reenter(data)
  }

  /** Opened with the tab `homeLianDan`, the garden also shows the alchemy panel. */
  override reenter(data: unknown) {
    this.homeController.showHomePanel(data)
  }
}
