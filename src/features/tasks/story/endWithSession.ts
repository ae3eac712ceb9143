import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { QVPanel } from '../../../ui/widgets/QVPanel'

/** What lies on the top layer, or ends by itself with something new, would cover the login or the question about a lost connection. */
export function endWithSession(view: QVPanel) {
  view.follow(facade.dispatcher, EventNames.common_clearAllData, view.dispose)
  view.follow(facade.dispatcher, EventNames.global_socketClose, view.dispose)
}
