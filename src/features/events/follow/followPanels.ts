import { QmzfFollowPanel } from './QmzfFollowPanel'
import { WarOfKingsFollowPanel } from './WarOfKingsFollowPanel'
import { ZhuoyaoFollowPanel } from './ZhuoyaoFollowPanel'

/** What the events show in place of the task track. */
export const followPanels = { QmzfFollowPanel, WarOfKingsFollowPanel, ZhuoyaoFollowPanel }
