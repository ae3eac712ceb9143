import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const SECONDS_BEFORE_FIGHT = 5
const FIGHT_SECONDS = 180

/** Shown in the war of kings. It has no content of its own, but starts two countdowns: to the fight, and to its end. */
export class WarOfKingsFollowPanel extends QVPanel {
  constructor(controller: ScenePanelController) {
    super(undefined, { mask: -1 })
    controller.warMessageSender.sendWarOfKingsGetLianZhan()
    controller.showOverCountDownView(SECONDS_BEFORE_FIGHT)
    // The exit button shows how long the fight still lasts.
    facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, FIGHT_SECONDS)
  }
}
