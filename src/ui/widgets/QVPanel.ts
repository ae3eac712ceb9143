import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from './QVNode'

/** A window of the game, which the layer tree stacks. */
export class QVPanel extends QVNode {
  /** Opacity of the black mask below the panel, which keeps touches off the rest; -1 for none. */
  modeValue = 0

  /** The player touched the mask beside the panel. */
  hideFormContainer() {}

  /** Who hears of it still sees the panel whole. */
  override dispose() {
    facade.layerManager.hidePanel(this)
    facade.dispatcher.tell(EventNames.global_panelClose, this)
    super.dispose()
  }
}
