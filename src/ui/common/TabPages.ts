import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Reminder } from '../../data/ReminderType'
import { LiveViews } from '../layers/LiveViews'
import { QVListView } from '../widgets/QVListView'
import type { QVNode } from '../widgets/QVNode'
import { followReminders } from './followReminders'
import { ListTabGroup } from './ListTabGroup'
import { TALL_BUTTONS, TabGroup, type TabRow } from './TabGroup'

export interface Page {
  /** The number by which the panel and its callers select the page. */
  tab: number
  title: string
  icon: string
  /** The icon is a picture file, not a frame of the interface atlas. */
  isPicture?: boolean
  /** Pages without a button can still be selected by their number. */
  hasButton?: boolean
  /** The required level. Below it the button only shows the level. */
  level?: number
  /** The counters behind the button's red dot. */
  reminders?: readonly Reminder[]
  /** The picture of a flag in the button's corner. */
  flag?: string
  make: () => QVNode | null
}

/** The layout names of the nodes for the buttons and the page. */
interface Places {
  /** The node for the column of buttons. If it is a list, the buttons can be scrolled. */
  tabs?: string
  /** The node for the page. By default it is the panel itself. */
  pages?: string
}

/** The y position of the upper end of the column of buttons. */
const FIRST_BUTTON_Y = 540
/** The gap between buttons in a list. */
const LIST_MARGIN = 5

/** The pages of a panel with their column of buttons. Each page is created when it is first selected, and then kept. */
export class TabPages {
  private readonly group: TabGroup
  private readonly views = new LiveViews<number>()
  private currentView: QVNode | null = null

  constructor(
    private readonly owner: QVNode,
    private readonly pages: readonly Page[],
    private readonly places: Places = {},
  ) {
    this.group = this.makeButtons(places.tabs ?? 'tabLayer')
    for (const { tab, reminders, flag } of pages) {
      if (flag) this.group.setBtnFlagImg(tab, flag)
      if (reminders) followReminders(owner, reminders, isWaiting => this.group.setShowPop(tab, isWaiting))
    }
    // The tutorial uses this event to select a page in the open window.
    owner.follow(facade.dispatcher, EventNames.common_changeTabIndex, index => {
      if (owner.parent) this.open(index + 1)
    })
  }

  /** Opens a page by its position, from 1 on; 0 also opens the first. Does nothing if there is no such page. */
  open(position = 1) {
    const index = position === 0 ? 0 : position - 1
    const page = this.pages[index]
    if (page) this.select(page.tab)
  }

  select(tab: number) {
    // The page may have no button.
    if (!this.group.selectTab(tab)) this.showPage(tab)
  }

  getCurrent() {
    return this.currentView
  }

  getCurrentTab() {
    return this.group.getCurrentTab()
  }

  /** For pages without `reminders`, whose red dot the panel controls itself. */
  showDot(tab: number, isWaiting: boolean) {
    this.group.setShowPop(tab, isWaiting)
  }

  setFlag(tab: number, frame: string | null, kind?: number) {
    this.group.setBtnFlagImg(tab, frame, kind)
  }

  private makeButtons(name: string) {
    const { owner } = this
    const rows = this.pages.map(toTabRow)
    const place = owner.find(name)
    if (place instanceof QVListView) {
      place.setItemsMargin(LIST_MARGIN)
      return owner.own(new ListTabGroup(TALL_BUTTONS, rows, this.showPage, place, this))
    }
    const group = owner.put(name, new TabGroup(TALL_BUTTONS, rows, this.showPage, this))
    group.y = FIRST_BUTTON_Y
    return group
  }

  /** If the page cannot be created, the current one stays. */
  private showPage(tab: number) {
    const view = this.views.get(tab) ?? this.makePage(tab)
    if (!view || view === this.currentView) return
    this.currentView?.removeFromParent(false)
    this.currentView = view
    const place = this.places.pages ? this.owner.find(this.places.pages) : this.owner
    place.addChild(view)
  }

  private makePage(tab: number) {
    const view = this.pages.find(page => page.tab === tab)?.make()
    return this.views.add(tab, view && this.owner.own(view))
  }
}

function toTabRow({ tab, title, icon, hasButton = true, level = 1, isPicture }: Page): TabRow {
  return [tab, title, icon, hasButton, level, isPicture]
}
