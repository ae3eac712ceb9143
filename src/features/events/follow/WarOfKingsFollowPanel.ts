import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** In seconds. */
const [OPENING, FIGHT] = [5, 180]

/** Shows nothing of its own: it counts down to the first blow and to the end of the fight. */
export class WarOfKingsFollowPanel extends QVPanel {
  constructor(controller: ScenePanelController) {
    super(undefined, { mask: -1 })
    controller.warMessageSender.sendWarOfKingsGetLianZhan()
    controller.showOverCountDownView(OPENING, '', null, null)
    facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, FIGHT)
  }
}
