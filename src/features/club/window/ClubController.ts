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

const { sheJiao_club: CLUB_TAB } = PanelTabType

/** Creates the club tab: the player's own club, or the list of clubs to join. Also opens the windows above it. */
export class ClubController extends TabController {
  protected override readonly tabs = {
    [CLUB_TAB]: (page: number) => {
      const panel = isInClub() ? new ClubPanel(this, page) : new ClubRequtePanel(this)
      // The windows above the tab close together with it.
      panel.own({ dispose: () => this.slots.closeAll() })
      return panel
    },
  }

  constructor() {
    super()
    // This listener is never removed, because the player can be accepted into a club at any time.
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
   * Called when the player's club or his job in it has changed. Opens the club tab, so that he sees at once which club
   * has accepted him, or after leaving a club which others he can join. It does not interrupt him in another window or
   * in a copy.
   */
  private updateClubInfo() {
    const { layerManager } = facade
    const panel = this.getPanel(CLUB_TAB)
    const isClubTabShown = panel && layerManager.uiPanelContainer?.getCurrentPanel() === panel
    const canOpenTab = !layerManager.hasWindow && gameData.copyInfo.currentId <= 0
    // Players with and without a club have different panels.
    const isForClubMembers = panel instanceof ClubPanel
    if (isForClubMembers !== isInClub()) panel?.dispose()
    if (isClubTabShown || canOpenTab) this.openTab(CLUB_TAB)
  }
}

function isInClub() {
  return gameData.selfPlayerInfo!.clubId > 0
}
