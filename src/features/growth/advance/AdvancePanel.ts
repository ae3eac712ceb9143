import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { FlagKind } from '../../../ui/common/TabButton'
import { TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { advanceTabs, describeTab } from '../advanceTabs'
import { AdvanceShapePanel } from './AdvanceShapePanel'

/** The window shows another player's companions, read-only. */
const OTHER_PLAYER_MODE = 1

const RACE_FLAG = 'flag/ui_huoFlag.png'
const GIFT_FLAG = 'flag/ui_liFlag.png'
/** The activity type of the first companion's star race. The others follow in the order of the tabs. */
const FIRST_RACE_TYPE = 3
/** The text for a player who has no companion yet. */
const HINT = { size: 24, x: 560, y: 320 }

/** The upgrade window with a page for each companion, either the player's own or those of another player. */
export class AdvancePanel extends QVPanel {
  private readonly pages: TabPages
  private readonly isOtherPlayer: boolean
  private readonly hint = this.addOwn(facade.displayFactory.newQVLabel(HINT.size))

  constructor(_controller: unknown, index = 1, mode = 0) {
    super('waiGuanPanel.ExportJson')
    this.isOtherPlayer = mode === OTHER_PLAYER_MODE
    this.reveal(!this.isOtherPlayer, 'moneyLayer')
    this.reveal(this.isOtherPlayer, 'addFriendBtn', 'addIcon', 'tipLabel')
    const pages = advanceTabs.map((tab, i) => ({
      tab: i + 1,
      ...describeTab(tab, this.isOtherPlayer),
      reminders: this.isOtherPlayer ? [] : [tab.advance],
      make: () => this.makePage(tab.type),
    }))
    this.pages = new TabPages(this, pages, { pages: 'panelLayer' })
    this.hint.setPosition(HINT.x, HINT.y)
    if (this.isOtherPlayer) {
      this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
      this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    } else {
      this.put('moneyLayer', new MoneyView())
      // Fired when the list of today's races has changed.
      this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.showFlags)
      this.showFlags()
      // The player may have just won his first companion.
      this.follow(facade.dispatcher, EventNames.advance_infoUpdate, () => {
        if (!this.pages.getCurrent()) this.pages.open(index)
      })
    }
    this.pages.open(index)
  }

  private makePage(type: number) {
    const { advanceItemList, lookInfo } = gameData
    const item = (this.isOtherPlayer ? lookInfo.advanceItemList : advanceItemList).getItemByType(type)
    this.hint.text = ''
    if (item) return new AdvanceShapePanel(item, this.isOtherPlayer)
    if (this.isOtherPlayer) return null
    const text = getText('AdvancePanel.text1')
    if (this.pages.getCurrent()) facade.tipsManager.quickTip.show(text)
    else this.hint.text = text
    return null
  }

  /** Marks the companions that have a star race today. If there is none, it marks the companion of the weekday. */
  private showFlags() {
    const { typeList } = gameData.allTemplates.openActivityTemplateList
    const tabs = advanceTabs.map((_, i) => i + 1)
    const racing = tabs.filter(tab => typeList.includes(FIRST_RACE_TYPE + tab - 1))
    const today = gameData.serverTime.getWeekDay()
    for (const tab of tabs) {
      const giftFlag = racing.length === 0 && tab === today ? GIFT_FLAG : null
      this.pages.setFlag(tab, racing.includes(tab) ? RACE_FLAG : giftFlag, FlagKind.upright)
    }
  }
}
