import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { ActivityIconInfo } from './ActivityIconInfo'
import { activityIconsReply, timingIconReply } from './activityIconMessages'

/** The offers and timed events that the server has announced, each with an icon in the menu. */
export class ActivityIconList extends EventDispatcher {
  /** Offers by type, including those that are over. */
  readonly activityIcons = new Map<number, ActivityIconInfo>()
  /** Announced and open events, by type. */
  readonly timingIcons = new Map<number, ActivityIconInfo>()

  constructor() {
    super()
    // Event times are in seconds since midnight, so yesterday's events would seem to start again today.
    facade.dispatcher.addEventListener(EventNames.global_dayUpdate, this.removeAllEvents, this)
  }

  initActivityIcon(input: ByteArray) {
    for (const icon of activityIconsReply.read(input).icons) {
      this.activityIcons.set(icon.type, new ActivityIconInfo(icon))
    }
    this.tell(EventNames.mainmenu_actIconUpdate)
  }

  initTimingIcon(input: ByteArray) {
    const icon = new ActivityIconInfo(timingIconReply.read(input))
    this.timingIcons.set(icon.type, icon)
    this.tell(EventNames.mainmenu_timeIconUpdate, icon.type)
  }

  removeTimingIcon(type: number) {
    this.timingIcons.delete(type)
    this.tell(EventNames.mainmenu_timeIconRemove, type)
  }

  private removeAllEvents() {
    for (const type of [...this.timingIcons.keys()]) this.removeTimingIcon(type)
  }

  clearData() {
    this.activityIcons.clear()
    this.timingIcons.clear()
  }
}
