import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import { ask } from '../../../ui/common/ask'
import { followReminders } from '../../../ui/common/followReminders'
import { lightButton } from '../../../ui/common/light'
import { MoneyView } from '../../../ui/common/MoneyView'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import { showItem } from '../../../ui/common/showItem'
import { TALL_BUTTONS, TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { AdvanceItem } from '../AdvanceItem'
import { advanceTabs, describeTab } from '../advanceTabs'
import { Constellation } from './Constellation'

/** The panel shows another player's companions, read-only. */
const OTHER_PLAYER_MODE = 1
const TABS_TOP = 540
const PROPERTIES = [0, 1, 2, 3]
/** The layout for another player's souls, where the price below is missing. */
const OTHER_PLAYER_LAYOUT_Y = { propertyView: 30, combatView: 133 }
const NO_COUNT = -1

const LEVEL_UP_EFFECT = { id: 38, x: 555, y: 320, zOrder: 100 }
/** The tier of the daily recharge gifts that holds soul pills. */
const SOUL_PILL_TIER = 2

/** The souls (魂魄) of the companions, a page each. Soul pills upgrade them. */
export class WaiGuanSoulPanel extends QVPanel {
  private readonly isOtherPlayer: boolean
  private readonly constellation: Constellation
  /** The companion whose page is shown. */
  private type = 0
  /** The player has a pill for the next level. */
  private hasPill = false

  constructor(_controller: unknown, index = 0, mode = 0) {
    super('waiGuanSoulPanel.ExportJson')
    this.isOtherPlayer = mode === OTHER_PLAYER_MODE
    this.constellation = new Constellation(this)
    this.reveal(!this.isOtherPlayer, 'materialView', 'moneyLayer')
    this.reveal(this.isOtherPlayer, 'addFriendBtn', 'addIcon', 'tipLabel')
    if (this.isOtherPlayer) this.prepareForOtherPlayer()
    else this.prepareForOwnPlayer()
    const tabs = this.addTabs()
    tabs.setTabIndex((index || gameData.serverTime.getWeekDay()) - 1)
  }

  private prepareForOtherPlayer() {
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    this.find('propertyView').y = OTHER_PLAYER_LAYOUT_Y.propertyView
    this.find('combatView').y = OTHER_PLAYER_LAYOUT_Y.combatView
  }

  private prepareForOwnPlayer() {
    const { advanceItemList, itemInfoList } = gameData
    this.put('moneyLayer', new MoneyView())
    this.onPress({ 'materialView/upBtn': this.upgrade })
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showPill)
    this.follow(facade.dispatcher, EventNames.advance_infoUpdate, ({ type }: AdvanceItem) => {
      if (type === this.type) this.showPill()
    })
    this.follow(advanceItemList, EventNames.advance_soulUpdate, type => {
      if (type !== this.type) return
      this.update()
      showEffect(this, this, LEVEL_UP_EFFECT.id, LEVEL_UP_EFFECT)
    })
  }

  private addTabs() {
    const rows = advanceTabs.map((tab, i): TabRow => {
      const { title, icon, hasButton, level } = describeTab(tab, this.isOtherPlayer)
      return [i, title, icon, hasButton, level]
    })
    const tabs = this.put('tabLayer', new TabGroup(TALL_BUTTONS, rows, this.setTab, this))
    tabs.y = TABS_TOP
    if (this.isOtherPlayer) return tabs
    advanceTabs.forEach(({ soul }, i) => {
      followReminders(this, [soul], isWaiting => tabs.setShowPop(i, isWaiting))
    })
    return tabs
  }

  private setTab(tab: number) {
    const type = advanceTabs[tab]?.type
    if (!type) return
    this.type = type
    this.showPicture('bg', `outPic/star_bg${type}.png`)
    this.update({ isOtherType: true })
  }

  private get table() {
    return gameData.allTemplates.hunPoTemplateList
  }

  private get level() {
    const { advanceItemList, lookInfo } = gameData
    return (this.isOtherPlayer ? lookInfo.advanceItemList : advanceItemList).getSoulLevelByType(this.type)
  }

  private isTop() {
    return this.level >= this.table.getMaxLevel(this.type)
  }

  private update({ isOtherType } = { isOtherType: false }) {
    if (!this.isOtherPlayer) this.showPill()
    this.constellation.show(this.type, this.level, this.isTop())
    this.showProperties()
    // The number rolls to its new value after an upgrade, but not from one companion to another.
    const fight = this.table.getFightByLevel(this.type, this.level)
    this.countUp('combatView/combatLabel', fight, { jumps: isOtherType })
  }

  private showProperties() {
    const { table, type, level } = this
    const values = table.getTotalPropertyByLevel(type, level)
    const nextValues =
      this.isOtherPlayer || this.isTop() ? null : table.getTotalPropertyByLevel(type, level + 1)
    const ids = table.getProTypeList(type)
    for (const i of PROPERTIES) {
      const id = ids[i]
      const value = values.get(id ?? 0) ?? 0
      this.setTexts({
        [`propertyView/proName${i + 1}`]: id && `${PropertyType.getNameByType(id)}：`,
        [`propertyView/proValue${i + 1}`]: id && value,
        [`propertyView/proPlusValue${i + 1}`]: id && nextValues && `+${(nextValues.get(id) ?? 0) - value}`,
      })
    }
  }

  // ---- upgrading

  private showPill() {
    const isTop = this.isTop()
    const [pill = 0] = this.table.getInfoByLevel(this.type, this.level + (isTop ? 0 : 1))?.needItem ?? []
    const owned = gameData.itemInfoList.getCountByTempId(pill)
    this.hasPill = !isTop && owned > 0
    showItem(this, 'materialView/materialCell', pill, { count: NO_COUNT })
    this.setTexts({
      'materialView/materialLabel': gameData.allTemplates.itemTemplateList.getItem(pill)?.name,
      'materialView/countLabel': isTop ? '已提升到顶级' : `当前拥有：${owned}`,
    })
    if (!isTop) this.setTexts({ 'materialView/upBtn': owned > 0 ? '炼 魂' : '获 得' })
    this.enable(!isTop, 'materialView/upBtn')
    lightButton(this, 'materialView/upBtn', this.hasPill)
  }

  /** Without a pill the player is told where to get one. */
  private upgrade() {
    const { type } = this
    if (this.hasPill) {
      const send = () => facade.fashionMessageSender.sendSoulLevelUp(type)
      sendOnce(this, { requestId: `soul ${type}`, send, button: 'materialView/upBtn' })
      return
    }
    const { serverTime } = gameData
    const isCompanionOfToday = advanceTabs[serverTime.getWeekDay() - 1]?.type === type
    if (isCompanionOfToday && serverTime.getOpenDayByCurrentTime() > 1) {
      ask(this, { text: '魂魄丹可通过每日首充获取，是否前往？', yes: this.openDailyFirstRecharge })
    } else facade.tipsManager.quickTip.show('魂魄丹可通过每日累充获得')
  }

  private openDailyFirstRecharge() {
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst, SOUL_PILL_TIER)
    facade.layerManager.uiPanelContainer?.close()
  }
}
