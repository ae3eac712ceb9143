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

const STAR_RACE_FLAG = 'flag/ui_huoFlag.png'
const COMPANION_OF_TODAY_FLAG = 'flag/ui_liFlag.png'
/**
 * A star race (冲阶) gives rewards for the stars of one companion. This is the `showType` of the race for the first
 * companion. The numbers of the other races follow in the order of the tabs.
 */
const FIRST_RACE_TYPE = 3
/** The text for a player who has no companion yet, in the middle of the empty page. */
const NO_COMPANION_HINT = { size: 24, x: 560, y: 320 }

/** The upgrade window with a page for each companion, either the player's own or those of another player. */
export class AdvancePanel extends QVPanel {
  private readonly pages: TabPages
  private readonly isOtherPlayer: boolean
  private readonly noCompanionHint = this.addOwn(facade.displayFactory.newQVLabel(NO_COMPANION_HINT.size))

  constructor(_controller: unknown, index = 1, mode = 0) {
    super('waiGuanPanel.ExportJson')
    this.isOtherPlayer = mode === OTHER_PLAYER_MODE
    this.noCompanionHint.setPosition(NO_COMPANION_HINT.x, NO_COMPANION_HINT.y)
    this.reveal(!this.isOtherPlayer, 'moneyLayer')
    this.reveal(this.isOtherPlayer, 'addFriendBtn', 'addIcon', 'tipLabel')
    this.pages = this.makePages()
    if (this.isOtherPlayer) this.prepareForOtherPlayer()
    else this.prepareForOwnPlayer(index)
    this.pages.open(index)
  }

  private makePages() {
    const pages = advanceTabs.map((tab, i) => ({
      tab: i + 1,
      ...describeTab(tab, this.isOtherPlayer),
      reminders: this.isOtherPlayer ? [] : [tab.advance],
      make: () => this.makePage(tab.type),
    }))
    return new TabPages(this, pages, { pages: 'panelLayer' })
  }

  private prepareForOtherPlayer() {
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
  }

  private prepareForOwnPlayer(firstPage: number) {
    this.put('moneyLayer', new MoneyView())
    // Fired when the star races of a new day begin.
    this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.showFlags)
    this.showFlags()
    // A player without companions may win his first one while the window is open.
    this.follow(facade.dispatcher, EventNames.advance_infoUpdate, () => {
      if (!this.pages.getCurrent()) this.pages.open(firstPage)
    })
  }

  /** Returns null for a companion that the player does not have. The current page then stays open. */
  private makePage(type: number) {
    const { advanceItemList, lookInfo } = gameData
    const companions = this.isOtherPlayer ? lookInfo.advanceItemList : advanceItemList
    const companion = companions.getItemByType(type)
    this.noCompanionHint.text = ''
    if (companion) return new AdvanceShapePanel(companion, this.isOtherPlayer)
    if (!this.isOtherPlayer) this.explainMissingCompanion()
    return null
  }

  private explainMissingCompanion() {
    const text = getText('AdvancePanel.text1')
    const isPageOpen = this.pages.getCurrent() !== null
    if (isPageOpen) facade.tipsManager.quickTip.show(text)
    else this.noCompanionHint.text = text
  }

  /** Marks the companions that have a star race today. If there is none, it marks the companion of the weekday. */
  private showFlags() {
    const { typeList: runningEvents } = gameData.allTemplates.openActivityTemplateList
    const today = gameData.serverTime.getWeekDay()
    const tabs = advanceTabs.map((_, i) => i + 1)
    const racingTabs = tabs.filter(tab => runningEvents.includes(FIRST_RACE_TYPE + tab - 1))
    const findFlag = (tab: number) => {
      if (racingTabs.length === 0) return tab === today ? COMPANION_OF_TODAY_FLAG : null
      return racingTabs.includes(tab) ? STAR_RACE_FLAG : null
    }
    for (const tab of tabs) this.pages.setFlag(tab, findFlag(tab), FlagKind.upright)
  }
}
