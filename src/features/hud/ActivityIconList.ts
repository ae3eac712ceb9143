import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { ActivityIconInfo } from './ActivityIconInfo'
import { activityIconsReply, timingIconReply } from './activityIconMessages'

/** The offers and events of these days. */
export class ActivityIconList extends EventDispatcher {
  /** Offers, also those that are over. */
  readonly activityIcons = new Map<number, ActivityIconInfo>()
  /** Events that are near or under way. */
  readonly timingIcons = new Map<number, ActivityIconInfo>()

  constructor() {
    super()
    // Their times are those of a day: yesterday's would begin again.
    facade.dispatcher.addEventListener(EventNames.global_dayUpdate, this.endEvents, this)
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

  /** The event is over. */
  removeTimingIcon(type: number) {
    this.timingIcons.delete(type)
    this.tell(EventNames.mainmenu_timeIconRemove, type)
  }

  private endEvents() {
    for (const type of [...this.timingIcons.keys()]) this.removeTimingIcon(type)
  }

  clearData() {
    this.activityIcons.clear()
    this.timingIcons.clear()
  }
}
