import { EventDispatcher } from '../../core/EventDispatcher'

/** The holidays. */
export class HolidayInfo extends EventDispatcher {
  getDoubleIsShow() {
    return false
  }

  clearData() {}
}
