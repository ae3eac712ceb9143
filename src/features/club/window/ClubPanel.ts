import { facade } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { type Page, TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { ClubBossView } from '../boss/ClubBossView'
import { ClubExpeditionView } from '../expedition/ClubExpeditionView'
import type { ClubController } from './ClubController'
import { ClubGodTreeView } from './ClubGodTreeView'
import { ClubInfoView } from './ClubInfoView'
import { ClubMemberView } from './ClubMemberView'
import { ClubXinFaView } from './ClubXinFaView'

const HELP_TEXT_ID = 10075

/** The window of the player's own club, with six pages. */
export class ClubPanel extends QVPanel {
  /** `page` counts from 1; 0 opens the first one. */
  constructor(controller: ClubController, page: number) {
    super('clubPanel.ExportJson')
    this.setTexts({ tipLabel: getText('ClubPanel.text7') })
    this.onPress({ tipBtn: this.showHelp })
    const pages: readonly Omit<Page, 'title' | 'icon'>[] = [
      { tab: 1, make: () => new ClubInfoView() },
      { tab: 2, make: () => new ClubMemberView(controller) },
      { tab: 3, reminders: ['clubXinfaNum'], make: () => new ClubXinFaView() },
      { tab: 4, reminders: ['clubExpeditionNum'], make: () => new ClubExpeditionView(controller) },
      { tab: 5, make: () => new ClubBossView(controller) },
      { tab: 6, reminders: ['clubTreeNum'], make: () => new ClubGodTreeView() },
    ]
    const pagesWithButtons = pages.map(each => ({
      ...each,
      title: getText(`ClubPanel.text${each.tab}`),
      icon: `icon/ui_leagueIcon${each.tab}.png`,
    }))
    new TabPages(this, pagesWithButtons, { pages: 'panelLayer' }).open(page)
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }
}
