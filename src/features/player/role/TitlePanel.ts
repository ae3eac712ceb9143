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

/** The kinds of titles, in the order of their tabs. */
const TABS = [
  { text: 'TitleTypeTab.text1', kind: 7 },
  { text: 'TitleTypeTab.text2', kind: 4 },
  { text: 'TitleTypeTab.text4', kind: 8 },
  { text: 'TitleTypeTab.text5', kind: 9 },
] as const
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
  private chosen: TitleTemplateInfo | null = null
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
    this.follow(titleList, EventNames.playerInfo_addTitle, this.update)
    this.follow(titleList, EventNames.playerInfo_removeTitle, this.update)
    this.follow(titleList, EventNames.playerInfo_updateTitle, this.update)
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
    list.setCallbacks(
      index => this.tabs[index] ?? null,
      index => index,
      this,
    )
    list.setPadding(TAB_PADDING.x, TAB_PADDING.y)
    list.setFormat(1, TABS.length, TAB_SIZE, TAB_GAP, TAB_GAP)
  }

  private chooseTab(index: number) {
    if (index === this.tab) return
    this.tab = index
    this.chosen = null
    for (const [i, button] of this.tabs.entries()) button.setSelected(i === index)
    this.update(true)
  }

  // ---- titles of the selected tab

  private makeRow(title: TitleTemplateInfo) {
    const row = new TitleItemView(title)
    onClickInList(row, () => this.choose(title), this)
    row.setSelect(title === this.chosen)
    return row
  }

  private choose(title: TitleTemplateInfo) {
    if (title === this.chosen) return
    if (this.chosen) this.rows.getRow(this.chosen.id)?.setSelect(false)
    this.chosen = title
    this.rows.getRow(title.id)?.setSelect(true)
    this.showChosen()
  }

  /**
   * Called after another tab was selected, with `true` to scroll the list to its top. Also called by events about owned
   * titles, which pass their data instead.
   */
  private update(isOtherTab: unknown = false) {
    const { titleTemplateList } = gameData.allTemplates
    this.removeExpired()
    TABS.forEach(({ kind }, i) => {
      const all = titleTemplateList.getTitlesByType(kind)?.length ?? 0
      this.tabs[i]!.setLabel2(`${gameData.titleList.getTitleCount(kind)}/${all}`)
    })
    const titles = titleTemplateList.getTitlesByType(TABS[this.tab]!.kind) ?? []
    this.chosen ??= titles[0] ?? null
    this.rows.show(titles, { fromStart: isOtherTab === true })
    if (this.chosen) this.showChosen()
  }

  /** The client removes expired titles itself, because the server sends no message about them. */
  private removeExpired() {
    const secondsToNext = gameData.titleList.removeExpired()
    this.expiryTimer = this.drop(this.expiryTimer)
    if (secondsToNext === null) return
    this.expiryTimer = this.countDown(null, secondsToNext, { onEnd: () => this.update() })
  }

  private showChosen() {
    const { id, descript, time } = this.chosen!
    const { titleList, serverTime } = gameData
    const owned = titleList.getTitle(id)
    // A countdown that is just ending would overwrite the label.
    this.chosenCountdown = this.drop(this.chosenCountdown)
    this.setTexts({ infoLabel: descript })
    if (owned && owned.endTime > 0) {
      const left = owned.endTime - serverTime.getSystemTimeSec()
      this.chosenCountdown = this.countDown('timeLabel', left)
    } else this.setTexts({ timeLabel: formatDuration(owned ? 0 : time) })
    this.reveal(!owned, 'noGetIcon')
    this.reveal(owned !== undefined, 'Btn_get')
    const isWorn = id === titleList.currentTitleId
    this.setTexts({ Btn_get: getText(isWorn ? 'TitlePanel.text2' : 'TitlePanel.text1') })
  }

  /** Puts the chosen title on or takes it off. */
  private toggleWorn() {
    if (!this.chosen) return
    const { id, type } = this.chosen
    const isWorn = id === gameData.titleList.currentTitleId
    const send = () => facade.selfDataMessageSender.sendTitleChange(type, isWorn ? 0 : id)
    sendOnce(this, { requestId: 'title', send, button: 'Btn_get' })
  }
}

/** How long a title is valid after it was won; 0 seconds stands for permanent titles. */
function formatDuration(seconds: number) {
  const { serverTime } = gameData
  if (seconds === 0) return getText('TitlePanel.text3')
  if (seconds < serverTime.secondsOfDay) return serverTime.secondsToDateString(seconds)
  return `${Math.floor(seconds / serverTime.secondsOfDay)}${getText('TitlePanel.text4')}`
}
