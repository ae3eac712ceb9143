import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Reminder } from '../../data/ReminderType'
import { LiveViews } from '../layers/LiveViews'
import { QVListView } from '../widgets/QVListView'
import type { QVNode } from '../widgets/QVNode'
import { followReminders } from './followReminders'
import { ListTabGroup } from './ListTabGroup'
import { TabGroup, type TabRow } from './TabGroup'

export interface Page {
  /** By this number the panel and its callers name it. */
  tab: number
  title: string
  icon: string
  /** The icon is a picture file instead of a frame. */
  isPicture?: boolean
  /** A page without a button can still be opened by its number. */
  hasButton?: boolean
  /** Below it the button only says when it opens. */
  level?: number
  /** The counters that light its red dot. */
  reminders?: readonly Reminder[]
  /** The frame of a flag over the button's corner. */
  flag?: string
  make: () => QVNode | null
}

interface Places {
  /** The column of buttons; a list scrolls them. */
  tabs?: string
  /** Where the page stands; without it, in the panel itself. */
  pages?: string
}

const TALL_BUTTONS = 1
/** In the place of the column, whose buttons hang from here. */
const TOP = 540
/** Between the buttons of a list. */
const MARGIN = 5

/** Pages inside a panel, with their column of buttons: each is made when it is first chosen, and stays until the end. */
export class TabPages {
  private readonly group: TabGroup
  private readonly views = new LiveViews<number>()
  private current: QVNode | null = null

  constructor(
    private readonly owner: QVNode,
    private readonly pages: readonly Page[],
    private readonly places: Places = {},
  ) {
    this.group = this.makeGroup(places.tabs ?? 'tabLayer')
    for (const { tab, reminders, flag } of pages) {
      if (flag) this.group.setBtnFlagImg(tab, flag)
      if (reminders) followReminders(owner, reminders, isWaiting => this.group.setShowPop(tab, isWaiting))
    }
    // The guide turns to a page of whatever window is open.
    owner.follow(facade.dispatcher, EventNames.common_changeTabIndex, index => {
      if (owner.parent) this.open(index + 1)
    })
  }

  /** By the place among the pages, from 1 on; without one the first. What is not there opens nothing. */
  open(place = 1) {
    const page = this.pages[(place || 1) - 1]
    if (page) this.select(page.tab)
  }

  select(tab: number) {
    // A page without a button is chosen by nobody but its callers.
    if (!this.group.selectTab(tab)) this.turnTo(tab)
  }

  getCurrent() {
    return this.current
  }

  getCurrentTab() {
    return this.group.getCurrentTab()
  }

  /** Where the menu has no counter for it. */
  showDot(tab: number, isWaiting: boolean) {
    this.group.setShowPop(tab, isWaiting)
  }

  setFlag(tab: number, frame: string | null, kind?: number) {
    this.group.setBtnFlagImg(tab, frame, kind)
  }

  private makeGroup(name: string) {
    const { owner } = this
    const rows = this.pages.map(
      ({ tab, title, icon, hasButton = true, level = 1, isPicture }): TabRow => [
        tab,
        title,
        icon,
        hasButton,
        level,
        isPicture,
      ],
    )
    const place = owner.find(name)
    if (place instanceof QVListView) {
      place.setItemsMargin(MARGIN)
      return owner.own(new ListTabGroup(TALL_BUTTONS, rows, this.turnTo, place, this))
    }
    const group = owner.put(name, new TabGroup(TALL_BUTTONS, rows, this.turnTo, this))
    group.y = TOP
    return group
  }

  /** Where there is nothing to show, the former page stays. */
  private turnTo(tab: number) {
    const view = this.views.get(tab) ?? this.make(tab)
    if (!view || view === this.current) return
    this.current?.removeFromParent(false)
    this.current = view
    const place = this.places.pages ? this.owner.find(this.places.pages) : this.owner
    place.addChild(view)
  }

  private make(tab: number) {
    const view = this.pages.find(page => page.tab === tab)?.make()
    return this.views.add(tab, view && this.owner.own(view))
  }
}
