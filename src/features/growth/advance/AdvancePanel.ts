import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { advanceTabs, describeTab } from '../advanceTabs'
import { AdvanceShapePanel } from './AdvanceShapePanel'

const LOOK_MODE = 1

const RACE_FLAG = 'flag/ui_huoFlag.png'
const GIFT_FLAG = 'flag/ui_liFlag.png'
const STRAIGHT = 2
/** The kinds of the races for stars follow the tabs, the first of which is 1. */
const FIRST_RACE = 3
/** What a newcomer reads who has none of them. */
const HINT = { size: 24, x: 560, y: 320 }

/** Mount, pet, wings and the others, each on a page: the own player's, or those of whom he looks at. */
export class AdvancePanel extends QVPanel {
  private readonly pages: TabPages
  private readonly isLook: boolean
  private readonly hint = this.addOwn(facade.displayFactory.newQVLabel(HINT.size))

  constructor(_controller: unknown, index = 1, mode = 0) {
    super('waiGuanPanel.ExportJson')
    this.isLook = mode === LOOK_MODE
    this.reveal(!this.isLook, 'moneyLayer')
    this.reveal(this.isLook, 'addFriendBtn', 'addIcon', 'tipLabel')
    const pages = advanceTabs.map((tab, i) => ({
      tab: i + 1,
      ...describeTab(tab, this.isLook),
      reminders: this.isLook ? [] : [tab.advance],
      make: () => this.makePage(tab.type),
    }))
    this.pages = new TabPages(this, pages, { pages: 'panelLayer' })
    this.hint.setPosition(HINT.x, HINT.y)
    if (this.isLook) {
      this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
      this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    } else {
      this.put('moneyLayer', new MoneyView())
      // It comes once the races of the new day are known.
      this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.showFlags)
      this.showFlags()
      // His first one comes.
      this.follow(facade.dispatcher, EventNames.advance_infoUpdate, () => {
        if (!this.pages.getCurrent()) this.pages.open(index)
      })
    }
    this.pages.open(index)
  }

  private makePage(type: number) {
    const { advanceItemList, lookInfo } = gameData
    const item = (this.isLook ? lookInfo.advanceItemList : advanceItemList).getItemByType(type)
    this.hint.text = ''
    if (item) return new AdvanceShapePanel(item, this.isLook)
    if (this.isLook) return null
    const text = getText('AdvancePanel.text1')
    if (this.pages.getCurrent()) facade.tipsManager.quickTip.show(text)
    else this.hint.text = text
    return null
  }

  /** On the types that race today, or else on the one to which the weekday belongs. */
  private showFlags() {
    const { typeList } = gameData.allTemplates.openActivityTemplateList
    const tabs = advanceTabs.map((_, i) => i + 1)
    const racing = tabs.filter(tab => typeList.includes(FIRST_RACE + tab - 1))
    const today = gameData.serverTime.getWeekDay()
    for (const tab of tabs) {
      const gift = racing.length === 0 && tab === today ? GIFT_FLAG : null
      this.pages.setFlag(tab, racing.includes(tab) ? RACE_FLAG : gift, STRAIGHT)
    }
  }
}
