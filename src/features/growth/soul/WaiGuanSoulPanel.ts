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
import { TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { AdvanceItem } from '../AdvanceItem'
import { advanceTabs, describeTab } from '../advanceTabs'
import { Constellation } from './Constellation'

const LOOK_MODE = 1
const TABS = { kind: 1, y: 540 }
const PROPERTIES = [0, 1, 2, 3]
/** Without the price there is room below. */
const LOOK_PLACES = { propertyView: 30, combatView: 133 }
const NO_COUNT = -1

const GROWTH = { effect: 38, x: 555, y: 320, zOrder: 100 }
/** Of the window with the daily payments: the one that brings soul pills. */
const PILL_TIER = 2

/** The souls of mount, pet, wings and the others: each has its stars, its day of the week, and its pills. */
export class WaiGuanSoulPanel extends QVPanel {
  private readonly isLook: boolean
  private readonly stars: Constellation
  private type = 0
  /** Whether there is a pill for the next level. */
  private isReady = false

  constructor(_controller: unknown, index = 0, mode = 0) {
    super('waiGuanSoulPanel.ExportJson')
    this.isLook = mode === LOOK_MODE
    this.stars = new Constellation(this)
    this.reveal(!this.isLook, 'materialView', 'moneyLayer')
    this.reveal(this.isLook, 'addFriendBtn', 'addIcon', 'tipLabel')
    if (this.isLook) this.prepareLook()
    else this.prepareOwn()
    const tabs = this.addTabs()
    tabs.setTabIndex((index || gameData.serverTime.getWeekDay()) - 1)
  }

  private prepareLook() {
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    this.find('propertyView').y = LOOK_PLACES.propertyView
    this.find('combatView').y = LOOK_PLACES.combatView
  }

  private prepareOwn() {
    const { advanceItemList, itemInfoList } = gameData
    this.put('moneyLayer', new MoneyView())
    this.onPress({ 'materialView/upBtn': this.refine })
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showPill)
    this.follow(facade.dispatcher, EventNames.advance_infoUpdate, ({ type }: AdvanceItem) => {
      if (type === this.type) this.showPill()
    })
    this.follow(advanceItemList, EventNames.advance_soulUpdate, type => {
      if (type !== this.type) return
      this.update()
      showEffect(this, this, GROWTH.effect, GROWTH)
    })
  }

  private addTabs() {
    const rows = advanceTabs.map((tab, i): TabRow => {
      const { title, icon, hasButton, level } = describeTab(tab, this.isLook)
      return [i, title, icon, hasButton, level]
    })
    const tabs = this.put('tabLayer', new TabGroup(TABS.kind, rows, this.setTab, this))
    tabs.y = TABS.y
    if (this.isLook) return tabs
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
    this.update(true)
  }

  private get table() {
    return gameData.allTemplates.hunPoTemplateList
  }

  private get level() {
    const { advanceItemList, lookInfo } = gameData
    return (this.isLook ? lookInfo.advanceItemList : advanceItemList).getSoulLevelByType(this.type)
  }

  private isTop() {
    return this.level >= this.table.getMaxLevel(this.type)
  }

  private update(isNew = false) {
    if (!this.isLook) this.showPill()
    this.stars.show(this.type, this.level, this.isTop())
    this.showProperties(isNew)
  }

  private showProperties(isNew: boolean) {
    const { table, type, level } = this
    const values = table.getTotalPropertyByLevel(type, level)
    const raised = this.isLook || this.isTop() ? null : table.getTotalPropertyByLevel(type, level + 1)
    const ids = table.getProTypeList(type)
    for (const i of PROPERTIES) {
      const id = ids[i]
      const value = values.get(id ?? 0) ?? 0
      this.setTexts({
        [`propertyView/proName${i + 1}`]: id && `${PropertyType.getNameByType(id)}：`,
        [`propertyView/proValue${i + 1}`]: id && value,
        [`propertyView/proPlusValue${i + 1}`]: id && raised && `+${(raised.get(id) ?? 0) - value}`,
      })
    }
    this.roll('combatView/combatLabel', table.getFightByLevel(type, level), isNew)
  }

  // ---- refining

  private showPill() {
    const isTop = this.isTop()
    const [pill = 0] = this.table.getInfoByLevel(this.type, this.level + (isTop ? 0 : 1))?.needItem ?? []
    const owned = gameData.itemInfoList.getCountByTempId(pill)
    this.isReady = !isTop && owned > 0
    showItem(this, 'materialView/materialCell', pill, { count: NO_COUNT })
    this.setTexts({
      'materialView/materialLabel': gameData.allTemplates.itemTemplateList.getItem(pill)?.name,
      'materialView/countLabel': isTop ? '已提升到顶级' : `当前拥有：${owned}`,
    })
    if (!isTop) this.setTexts({ 'materialView/upBtn': owned > 0 ? '炼 魂' : '获 得' })
    this.enable(!isTop, 'materialView/upBtn')
    lightButton(this, 'materialView/upBtn', this.isReady)
  }

  private refine() {
    const { type } = this
    if (this.isReady) {
      const send = () => facade.fashionMessageSender.sendSoulLevelUp(type)
      sendOnce(this, {
        what: `soul ${type}`,
        send,
        button: 'materialView/upBtn',
      })
      return
    }
    const { serverTime } = gameData
    const isItsDay = advanceTabs[serverTime.getWeekDay() - 1]?.type === type
    if (isItsDay && serverTime.getOpenDayByCurrentTime() > 1) {
      ask(this, { text: '魂魄丹可通过每日首充获取，是否前往？', yes: this.openDailyFirstRecharge })
    } else facade.tipsManager.quickTip.show('魂魄丹可通过每日累充获得')
  }

  private openDailyFirstRecharge() {
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst, PILL_TIER)
    facade.layerManager.uiPanelContainer?.close()
  }
}
