import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { TimedEvent } from '../../../data/TimedEvent'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { TreasureTab } from '../FamilyTreasuresInfo'
import { FamilyTreasuresOnePanel } from './FamilyTreasuresOnePanel'
import { FamilyTreasuresThreePanel } from './FamilyTreasuresThreePanel'
import { FamilyTreasuresTwoPanel } from './FamilyTreasuresTwoPanel'

const HELP_TEXT_ID = 10102

const PAGES = [
  { tab: TreasureTab.dig, level: 5, make: () => new FamilyTreasuresOnePanel() },
  { tab: TreasureTab.own, level: 10, make: () => new FamilyTreasuresTwoPanel() },
  { tab: TreasureTab.help, level: 15, make: () => new FamilyTreasuresThreePanel() },
]

/** The window of the club treasures (家族宝藏). It closes when the event ends. */
export class FamilyTreasuresPanel extends QVPanel {
  private readonly pages: TabPages

  /** `page` counts from 1; 0 opens the first page. */
  constructor(_controller?: unknown, page = 0) {
    super('familyTreasuresPanel.ExportJson', { closesWithMap: true, hidesWorld: true })
    this.showPicture('tips_image', 'outPic/familyTreasureLogo.png')
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyDiamonds))
    this.setTexts({
      titleLabel: getText('FamilyTreasuresPanel.text1'),
      tips_1: getText('FamilyTreasuresPanel.text2'),
    })
    this.onPress({ closeBtn: this.dispose, tipBtn: this.showHelp })
    this.pages = new TabPages(
      this,
      PAGES.map(each => ({
        ...each,
        title: getText(`FamilyTreasuresPanel.text${each.tab + 2}`),
        icon: `icon/ui_familyTreasures${each.tab}.png`,
      })),
      { pages: 'panelLayer' },
    )
    this.pages.open(page)
    const { activityIconList, familyTreasuresInfo } = gameData
    this.follow(familyTreasuresInfo, EventNames.familyTreasuresPopUpdate, this.popUpdate)
    for (const { tab } of PAGES) familyTreasuresInfo.updatePopState(tab)
    this.follow(facade.dispatcher, EventNames.closeFamilyTreasuresPanel, this.dispose)
    this.follow(activityIconList, EventNames.mainmenu_actIconUpdate, this.countDownToEnd)
    facade.familyTreasuresMessageSender.getBaseInfo()
    this.countDownToEnd()
  }

  /** Shows or hides the red dot of a tab. */
  private popUpdate([tab, hasRedDot]: readonly [tab: number, hasRedDot: boolean]) {
    this.pages.showDot(tab, hasRedDot)
  }

  /** Counts down to the end of the event. If it is already over, the window closes at once. */
  private countDownToEnd() {
    const event = gameData.activityIconList.activityIcons.get(TimedEvent.clubTreasures)
    const endTime = event?.isShow ? event.endTime : 0
    this.countDown('time', endTime - gameData.serverTime.getSystemTimeSec(), { onEnd: this.dispose })
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }
}
