import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { TitleTemplateInfo } from '../../../data/templates/TitleTemplateList'
import { MoneyView } from '../../../ui/common/MoneyView'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { TabSheetButton, TabSheetStyle } from '../../../ui/common/TabSheetButton'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import { TitleItemView } from './TitleItemView'

/** The tabs. `kind` is the `type` of their titles in the title table. */
const TABS = [
  { text: 'TitleTypeTab.text1', kind: 7 },
  { text: 'TitleTypeTab.text2', kind: 4 },
  { text: 'TitleTypeTab.text4', kind: 8 },
  { text: 'TitleTypeTab.text5', kind: 9 },
] as const
/** Stands in place of a title's validity in seconds if the title never expires. */
const PERMANENT = 0
const TAB_SIZE = { width: 275, height: 96 }
const TAB_GAP = 5
/** The vertical padding is half a button's height, because buttons are positioned by their middle. */
const TAB_PADDING = { x: 2, y: 48 }

/** Lists all titles of the game. The player can wear the ones he owns. */
export class TitlePanel extends QVPanel {
  private readonly tabs = TABS.map((tab, i) => this.makeTab(tab.text, i))
  private readonly rows = new RowList(this, 'titleLayer__1', {
    make: (title: TitleTemplateInfo) => this.makeRow(title),
    id: title => title.id,
    size: [316, 366],
    gap: [0, 12],
  })
  private tab = -1
  private chosenTitle: TitleTemplateInfo | null = null
  /** Shows the time that is left for the chosen title. */
  private chosenCountdown: Disposable | null = null
  /** Runs until the next owned title expires. */
  private expiryTimer: Disposable | null = null

  constructor() {
    super('titlePanel.ExportJson')
    this.put('moneyLayer', new MoneyView())
    this.layOutTabs()
    this.onPress({ Btn_get: this.toggleWorn })
    const { titleList } = gameData
    this.follow(titleList, EventNames.playerInfo_addTitle, () => this.update())
    this.follow(titleList, EventNames.playerInfo_removeTitle, () => this.update())
    this.follow(titleList, EventNames.playerInfo_updateTitle, () => this.update())
    this.chooseTab(0)
  }

  // ---- tabs

  private makeTab(text: string, index: number) {
    const button = this.own(new TabSheetButton(TabSheetStyle.withCount))
    button.setLabel(getText(text))
    onClickInList(button, () => this.chooseTab(index), this)
    return button
  }

  private layOutTabs() {
    const list = this.find('btn_ScrollView__1', QVTileContainer)
    const getTab = (index: number) => this.tabs[index] ?? null
    const getTabId = (index: number) => index
    list.setCallbacks(getTab, getTabId, this)
    list.setPadding(TAB_PADDING.x, TAB_PADDING.y)
    list.setFormat(1, TABS.length, TAB_SIZE, TAB_GAP, TAB_GAP)
  }

  private chooseTab(index: number) {
    if (index === this.tab) return
    this.tab = index
    this.chosenTitle = null
    for (const [i, button] of this.tabs.entries()) button.setSelected(i === index)
    this.update({ isOtherTab: true })
  }

  // ---- titles of the selected tab

  private makeRow(title: TitleTemplateInfo) {
    const row = new TitleItemView(title)
    onClickInList(row, () => this.chooseTitle(title), this)
    row.setSelect(title === this.chosenTitle)
    return row
  }

  private chooseTitle(title: TitleTemplateInfo) {
    if (title === this.chosenTitle) return
    if (this.chosenTitle) this.rows.getRow(this.chosenTitle.id)?.setSelect(false)
    this.chosenTitle = title
    this.rows.getRow(title.id)?.setSelect(true)
    this.showChosenTitle(title)
  }

  /** After a change of the tab, the list is scrolled to its top. */
  private update({ isOtherTab } = { isOtherTab: false }) {
    const { titleTemplateList } = gameData.allTemplates
    this.removeExpired()
    this.showCounts()
    const titles = titleTemplateList.getTitlesByType(TABS[this.tab]!.kind) ?? []
    this.chosenTitle ??= titles[0] ?? null
    this.rows.show(titles, { fromStart: isOtherTab })
    if (this.chosenTitle) this.showChosenTitle(this.chosenTitle)
  }

  /** Shows on each tab how many of its titles the player owns. */
  private showCounts() {
    const { titleTemplateList } = gameData.allTemplates
    TABS.forEach(({ kind }, i) => {
      const owned = gameData.titleList.getTitleCount(kind)
      const all = titleTemplateList.getTitlesByType(kind)?.length ?? 0
      this.tabs[i]!.setLabel2(`${owned}/${all}`)
    })
  }

  /** The client removes expired titles itself, because the server sends no message about them. */
  private removeExpired() {
    const secondsToNext = gameData.titleList.removeExpired()
    this.expiryTimer = this.drop(this.expiryTimer)
    if (secondsToNext === null) return
    this.expiryTimer = this.countDown(null, secondsToNext, { onEnd: () => this.update() })
  }

  private showChosenTitle(title: TitleTemplateInfo) {
    const { titleList } = gameData
    const isOwned = titleList.getTitle(title.id) !== undefined
    const isWorn = title.id === titleList.currentTitleId
    this.setTexts({
      infoLabel: title.descript,
      Btn_get: getText(isWorn ? 'TitlePanel.text2' : 'TitlePanel.text1'),
    })
    this.reveal(!isOwned, 'noGetIcon')
    this.reveal(isOwned, 'Btn_get')
    this.showTime(title)
  }

  /** Shows how long the player still owns the title, or how long he would own it. */
  private showTime({ id, time }: TitleTemplateInfo) {
    const { titleList, serverTime } = gameData
    const owned = titleList.getTitle(id)
    const isLimited = owned !== undefined && owned.endTime > 0
    // Stops the countdown of the previous title, which would overwrite the label.
    this.chosenCountdown = this.drop(this.chosenCountdown)
    if (isLimited) {
      const secondsLeft = owned.endTime - serverTime.getSystemTimeSec()
      this.chosenCountdown = this.countDown('timeLabel', secondsLeft)
    } else {
      this.setTexts({ timeLabel: formatDuration(owned ? PERMANENT : time) })
    }
  }

  /** Puts the chosen title on or takes it off. */
  private toggleWorn() {
    if (!this.chosenTitle) return
    const { id, type } = this.chosenTitle
    const isWorn = id === gameData.titleList.currentTitleId
    const send = () => facade.selfDataMessageSender.sendTitleChange(type, isWorn ? 0 : id)
    sendOnce(this, { requestId: 'title', send, button: 'Btn_get', ignoresDoubleTap: true })
  }
}

/** How long a title is valid after it was won. */
function formatDuration(seconds: number) {
  const { serverTime } = gameData
  if (seconds === PERMANENT) return getText('TitlePanel.text3')
  if (seconds < serverTime.secondsOfDay) return serverTime.secondsToDateString(seconds)
  return `${Math.floor(seconds / serverTime.secondsOfDay)}${getText('TitlePanel.text4')}`
}
