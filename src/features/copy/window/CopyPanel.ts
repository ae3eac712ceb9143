import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { TimedEvent } from '../../../data/TimedEvent'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { type Page, TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { CopyCaiLiaoView } from './CopyCaiLiaoView'
import type { CopyController } from './CopyController'
import { CopyShouHuView } from './CopyShouHuView'
import { CopyTongTianView } from './CopyTongTianView'
import { CopyWaiGuanView } from './CopyWaiGuanView'
import { CopyXianJieView } from './CopyXianJieView'
import { CopyXiuXianView } from './CopyXiuXianView'
import { CopyYaoTaView } from './CopyYaoTaView'

const HELP_TEXT_ID = 10020
/** The pages of the demon tower and of the guard copy, by the numbers of their tabs. */
const DOUBLE_REWARD_TABS = [4, 6]

/** The window of the everyday copies, with a page for each. */
export class CopyPanel extends QVPanel {
  private readonly pages: TabPages

  constructor(controller: CopyController, page: number) {
    super('copyPanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyDiamonds))
    this.onPress({ tipBtn: this.showHelp })
    this.pages = new TabPages(this, listPages(controller), { pages: 'panelLayer' })
    this.follow(gameData.activityIconList, EventNames.mainmenu_actIconUpdate, this.doubleFlagImg)
    this.doubleFlagImg()
    this.pages.open(page)
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }

  /** At the weekend, some copies give double rewards. */
  private doubleFlagImg() {
    const isDouble = gameData.activityIconList.activityIcons.get(TimedEvent.doubleCopies)?.isShow
    for (const tab of DOUBLE_REWARD_TABS) {
      this.pages.setFlag(tab, isDouble ? 'flag/ui_doubleFlag.png' : null)
    }
  }
}

/** The pages in the order of their tabs. */
function listPages(controller: CopyController): Page[] {
  const pages: Omit<Page, 'tab' | 'icon'>[] = [
    {
      title: '修仙之路',
      level: LevelType.xiuxianCopyLevel,
      reminders: ['copyXiuxianNum'],
      make: () => new CopyXiuXianView(),
    },
    {
      title: '外观装备',
      level: LevelType.waiguanCopyLevel,
      reminders: ['copyWaiguanNum'],
      make: () => new CopyWaiGuanView(),
    },
    {
      title: '外观进阶',
      level: LevelType.cailiaoCopyLevel,
      reminders: ['copyCailiaoNum'],
      make: () => new CopyCaiLiaoView(),
    },
    {
      title: '赚取铜币',
      level: LevelType.yaotaCopyLevel,
      reminders: ['copyYaotaNum'],
      make: () => new CopyYaoTaView(),
    },
    {
      title: '强化材料',
      level: LevelType.tongtianLevel,
      reminders: ['copyTongtianNum'],
      make: () => new CopyTongTianView(controller),
    },
    {
      title: '守护仙子',
      level: LevelType.shouhuLevel,
      reminders: ['copyShouhuNum'],
      make: () => new CopyShouHuView(controller),
    },
    {
      title: '仙缘结义',
      level: LevelType.xianjieLevel,
      reminders: ['copyXianJieNum'],
      hasButton: false,
      make: () => new CopyXianJieView(),
    },
  ]
  return pages.map((page, i) => ({ ...page, tab: i + 1, icon: `icon/ui_copyIcon${i + 1}.png` }))
}
