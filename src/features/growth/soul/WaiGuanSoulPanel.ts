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
import { NO_COUNT, showItem } from '../../../ui/common/showItem'
import { TALL_BUTTONS, TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { AdvanceItem } from '../AdvanceItem'
import { advanceTabs, describeTab } from '../advanceTabs'
import { Constellation } from './Constellation'

/** The panel shows another player's companions, read-only. */
const OTHER_PLAYER_MODE = 1
const TABS_TOP = 540
const PROPERTY_ROWS = [1, 2, 3, 4]
/** Other players' souls are shown without a price, and these parts fill its place. */
const OTHER_PLAYER_LAYOUT_Y = { propertyView: 30, combatView: 133 }

const UPGRADE_BUTTON = 'materialView/upBtn'
const LEVEL_UP_EFFECT = { id: 38, x: 555, y: 320, zOrder: 100 }
/** The tier of the daily recharge gifts that holds soul pills. */
const SOUL_PILL_TIER = 2

/** The souls (魂魄) of the companions, a page each. Soul pills upgrade them. */
export class WaiGuanSoulPanel extends QVPanel {
  private readonly isOtherPlayer: boolean
  private readonly constellation: Constellation
  /** The companion whose page is shown. */
  private type = 0
  /** True if there is a next level and the player has a pill for it. */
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
    // By default the panel opens with the companion of the weekday.
    const firstTab = index || gameData.serverTime.getWeekDay()
    tabs.setTabIndex(firstTab - 1)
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
    this.onPress({ [UPGRADE_BUTTON]: this.upgrade })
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

  private get soulTable() {
    return gameData.allTemplates.hunPoTemplateList
  }

  private get level() {
    const { advanceItemList, lookInfo } = gameData
    return (this.isOtherPlayer ? lookInfo.advanceItemList : advanceItemList).getSoulLevelByType(this.type)
  }

  private isMaxLevel() {
    return this.level >= this.soulTable.getMaxLevel(this.type)
  }

  private update({ isOtherType } = { isOtherType: false }) {
    if (!this.isOtherPlayer) this.showPill()
    this.constellation.show(this.type, this.level, this.isMaxLevel())
    this.showProperties()
    // The number rolls to its new value after an upgrade, but not from one companion to another.
    const fight = this.soulTable.getFightByLevel(this.type, this.level)
    this.countUp('combatView/combatLabel', fight, { jumps: isOtherType })
  }

  private showProperties() {
    const { soulTable, type, level } = this
    const propertyIds = soulTable.getProTypeList(type)
    const values = soulTable.getTotalPropertyByLevel(type, level)
    const showsGains = !this.isOtherPlayer && !this.isMaxLevel()
    const nextValues = showsGains ? soulTable.getTotalPropertyByLevel(type, level + 1) : null
    PROPERTY_ROWS.forEach((row, i) => {
      const id = propertyIds[i]
      if (!id) {
        this.writeProperty(row, { name: '', value: '', gain: '' })
        return
      }
      const value = values.get(id) ?? 0
      const gain = nextValues ? `+${(nextValues.get(id) ?? 0) - value}` : ''
      this.writeProperty(row, { name: `${PropertyType.getNameByType(id)}：`, value, gain })
    })
  }

  private writeProperty(row: number, texts: { name: string; value: string | number; gain: string }) {
    this.setTexts({
      [`propertyView/proName${row}`]: texts.name,
      [`propertyView/proValue${row}`]: texts.value,
      [`propertyView/proPlusValue${row}`]: texts.gain,
    })
  }

  // ---- upgrading

  private showPill() {
    const isMaxLevel = this.isMaxLevel()
    // At the highest level the pill of the last upgrade is shown.
    const pricedLevel = isMaxLevel ? this.level : this.level + 1
    const [pillId = 0] = this.soulTable.getInfoByLevel(this.type, pricedLevel)?.needItem ?? []
    const owned = gameData.itemInfoList.getCountByTempId(pillId)
    this.hasPill = !isMaxLevel && owned > 0
    showItem(this, 'materialView/materialCell', pillId, NO_COUNT)
    this.setTexts({
      'materialView/materialLabel': gameData.allTemplates.itemTemplateList.getItem(pillId)?.name,
      'materialView/countLabel': isMaxLevel ? '已提升到顶级' : `当前拥有：${owned}`,
    })
    if (!isMaxLevel) this.setTexts({ [UPGRADE_BUTTON]: this.hasPill ? '炼 魂' : '获 得' })
    this.enable(!isMaxLevel, UPGRADE_BUTTON)
    lightButton(this, UPGRADE_BUTTON, this.hasPill)
  }

  private upgrade() {
    if (!this.hasPill) {
      this.explainSource()
      return
    }
    const { type } = this
    const send = () => facade.fashionMessageSender.sendSoulLevelUp(type)
    sendOnce(this, { requestId: `soul ${type}`, send, button: UPGRADE_BUTTON })
  }

  /**
   * Tells the player where to get soul pills. For the companion of the weekday he can go to the daily recharge gifts,
   * except on the server's first day.
   */
  private explainSource() {
    const { serverTime } = gameData
    const isCompanionOfToday = advanceTabs[serverTime.getWeekDay() - 1]?.type === this.type
    const isFirstServerDay = serverTime.getOpenDayByCurrentTime() <= 1
    if (isCompanionOfToday && !isFirstServerDay) {
      ask(this, { text: '魂魄丹可通过每日首充获取，是否前往？', yes: this.openDailyFirstRecharge })
    } else facade.tipsManager.quickTip.show('魂魄丹可通过每日累充获得')
  }

  private openDailyFirstRecharge() {
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst, SOUL_PILL_TIER)
    facade.layerManager.uiPanelContainer?.close()
  }
}
