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

/** Creates the club tab: the player's own club, or the list of clubs to join. */
export class ClubController extends TabController {
  protected override readonly tabs = {
    [TAB]: (page: number) => {
      const panel = isMember() ? new ClubPanel(this, page) : new ClubRequtePanel(this)
      // A map change closes the page, and the windows above it have to close as well.
      panel.own({ dispose: () => this.slots.closeAll() })
      return panel
    },
  }

  constructor() {
    super()
    // Never removed: the player can be accepted into a club at any time.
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

  /**
   * The player's club or his office has changed. The club tab opens, unless he is busy with a window or in a copy.
   */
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
