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

const HELP = 10075

/** The player's own club. */
export class ClubPanel extends QVPanel {
  /** The page counts from 1; without one, or with 0, the first. */
  constructor(controller: ClubController, page: number) {
    super('clubPanel.ExportJson')
    this.setTexts({ tipLabel: getText('ClubPanel.text7') })
    this.onPress({ tipBtn: this.explain })
    const pages: Omit<Page, 'title' | 'icon'>[] = [
      { tab: 1, make: () => new ClubInfoView() },
      { tab: 2, make: () => new ClubMemberView(controller) },
      { tab: 3, reminders: ['clubXinfaNum'], make: () => new ClubXinFaView() },
      { tab: 4, reminders: ['clubExpeditionNum'], make: () => new ClubExpeditionView(controller) },
      { tab: 5, make: () => new ClubBossView(controller) },
      { tab: 6, reminders: ['clubTreeNum'], make: () => new ClubGodTreeView() },
    ]
    const withLooks = pages.map(({ tab, ...rest }) => ({
      ...rest,
      tab,
      title: getText(`ClubPanel.text${tab}`),
      icon: `icon/ui_leagueIcon${tab}.png`,
    }))
    new TabPages(this, withLooks, { pages: 'panelLayer' }).open(page)
  }

  private explain() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP))
  }
}
