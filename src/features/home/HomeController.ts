import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'
import type { QVPanel } from '../../ui/widgets/QVPanel'
import { HomeLianDanRewardView } from './alchemy/HomeLianDanRewardView'
import { HomeLianDanView } from './alchemy/HomeLianDanView'
import { HomePanel } from './garden/HomePanel'
import type { HomeModule } from './HomeModule'
import { HomeHuntView } from './pet/HomeHuntView'
import { HomeSeedView } from './seeds/HomeSeedView'
import { HomeDescView } from './soil/HomeDescView'
import { HomeJinjieView } from './soil/HomeJinjieView'

/** The class for each panel of `HomeModule`. */
const views = {
  homePanel: HomePanel,
  homeSeedView: HomeSeedView,
  homeLianDanView: HomeLianDanView,
  homeJinjieView: HomeJinjieView,
  homeDescView: HomeDescView,
  homeLianDanRewardView: HomeLianDanRewardView,
  homeHuntView: HomeHuntView,
} satisfies Partial<Record<keyof HomeModule, new (controller: HomeController) => QVPanel>>

type PanelName = keyof typeof views

/** Opens the panels of the garden. Each panel is open only once at a time. */
export class HomeController {
  constructor(private readonly homeModule: HomeModule) {
    facade.dispatcher.addEventListener(
      EventNames.global_panelClose,
      ({ data }) => this.panelClose(data),
      this,
    )
  }

  showHomePanel(type?: unknown) {
    this.show('homePanel')
    if (type === PanelTabType.homeLianDan) this.showHomeLianDanView()
  }

  showHomeSeedView() {
    this.show('homeSeedView')
  }

  showHomeLianDanView() {
    this.show('homeLianDanView')
  }

  showHomeJinjieView() {
    this.show('homeJinjieView')
  }

  showHomeDescView() {
    this.show('homeDescView')
  }

  showHomeHuntView() {
    this.show('homeHuntView')
  }

  showHomeLianDanRewardView() {
    this.show('homeLianDanRewardView')
  }

  private show(name: PanelName) {
    const view = this.homeModule[name] ?? new views[name](this)
    this.homeModule[name] = view
    facade.layerManager.showPanel(view)
  }

  private panelClose(panel: unknown) {
    const closedName = (Object.keys(views) as PanelName[]).find(name => this.homeModule[name] === panel)
    if (closedName) this.homeModule[closedName] = null
  }
}
