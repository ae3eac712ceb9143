import { facade } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { type Page, TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { Daluandou2Panel } from './Daluandou2Panel'
import { DoushendianPanel } from './DoushendianPanel'
import { FamilyFightPanel } from './FamilyFightPanel'
import { WarOfKingsPanel } from './WarOfKingsPanel'
import { WushenzhengbaPanel } from './WushenzhengbaPanel'

const HELP_TEXT_ID = 10073

/** The battlefield window, with a page for each event in which players fight players. */
export class WarPlacePanel extends QVPanel {
  /** `page` is the position of a button, from 1. With 0 the first page opens. */
  constructor(controller: ScenePanelController, page = 0) {
    super('fightPlaceBasePanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyHonour))
    this.onPress({ tipBtn: this.showHelp })
    new TabPages(this, listPages(controller), { pages: 'panelLayer' }).open(page)
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }
}

/** The pages in the order of their buttons. `tab` is also the number of the button's icon. */
function listPages(controller: ScenePanelController): Page[] {
  const pages: Omit<Page, 'icon'>[] = [
    {
      tab: 1,
      title: getText('WarPlacePanel.text1'),
      level: 5,
      reminders: ['doushentanNum'],
      make: () => new DoushendianPanel(controller),
    },
    {
      tab: 4,
      title: getText('WarPlacePanel.text4'),
      level: 20,
      make: () => new WushenzhengbaPanel(controller),
    },
    {
      tab: 2,
      title: getText('WarPlacePanel.text2'),
      level: 10,
      make: () => new FamilyFightPanel(controller),
    },
    { tab: 5, title: '王者之战', level: 45, make: () => new WarOfKingsPanel(controller) },
    {
      tab: 3,
      title: getText('WarPlacePanel.text3'),
      level: 15,
      make: () => new Daluandou2Panel(controller),
    },
  ]
  return pages.map(page => ({ ...page, icon: `icon/ui_warIcon${page.tab}.png` }))
}
