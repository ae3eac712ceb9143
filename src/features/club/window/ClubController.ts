import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { Belongings } from '../../../ui/widgets/Belongings'
import { ClubBossRankView } from '../boss/ClubBossRankView'
import { ClubExpeditionRestView } from '../expedition/ClubExpeditionRestView'
import { ClubCreationView } from './ClubCreationView'
import { ClubPanel } from './ClubPanel'
import { ClubRequteInfoView } from './ClubRequteInfoView'
import { ClubRequtePanel } from './ClubRequtePanel'

const { sheJiao_club: TAB } = PanelTabType

/** Fills the club's tab: with the clubs to choose from, or with the player's own. */
export class ClubController extends TabController {
  protected override readonly tabs = {
    [TAB]: (page: number) => {
      const panel = isMember() ? new ClubPanel(this, page) : new ClubRequtePanel(this)
      // Another map closes the page, and nothing of it may stay over the world.
      panel.own({ dispose: () => this.slots.closeAll() })
      return panel
    },
  }

  constructor() {
    super()
    // As long as the game runs: whoever is let in hears of it wherever he is.
    new Belongings(this).follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.updateClubInfo)
  }

  showCreationView() {
    this.slots.show(ClubCreationView, this)
  }

  hideCreationView() {
    this.slots.close(ClubCreationView)
  }

  showRequteInfoView() {
    this.slots.show(ClubRequteInfoView)
  }

  showClubExpeditionRestView(copyId: number) {
    this.slots.show(ClubExpeditionRestView, this, copyId)
  }

  hideClubExpeditionRestView() {
    this.slots.close(ClubExpeditionRestView)
  }

  showClubBossRankView() {
    this.slots.show(ClubBossRankView, this)
  }

  hideClubBossRankView() {
    this.slots.close(ClubBossRankView)
  }

  /** Also when only his office is another one. Whoever is busy reads of it, and sees the menu's dot. */
  private updateClubInfo() {
    const { layerManager } = facade
    const panel = this.getPanel(TAB)
    const isShown = panel && layerManager.uiPanelContainer?.getCurrentPanel() === panel
    const isBusy = layerManager.hasWindow || gameData.copyInfo.currentId > 0
    if (panel && panel instanceof ClubPanel !== isMember()) panel.dispose()
    if (isShown || !isBusy) this.openTab(TAB)
  }
}

const isMember = () => gameData.selfPlayerInfo!.clubId > 0
