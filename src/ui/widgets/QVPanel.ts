import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from './QVNode'

export interface PanelOptions {
  /** Opacity of the black mask below the panel, which keeps touches off the rest; -1 for none. */
  mask?: number
  /** Another map, and whoever closes all panels, closes this one, too. */
  closesWithMap?: boolean
  /** So does a logout, or a line that breaks: on the top layer it would cover the login, and the question about that. */
  closesWithSession?: boolean
  /** A touch on the mask closes it. */
  closesBeside?: boolean
  /** The world is not drawn as long as one such panel lives. */
  hidesWorld?: boolean
}

/** A window of the game, which the layer tree stacks. */
export class QVPanel extends QVNode {
  modeValue: number
  /** It waits for the player's choice; of such panels only the last is seen. */
  readonly isQuestion: boolean = false
  private readonly closesBeside: boolean

  constructor(
    layoutName?: string,
    {
      mask = 0,
      closesWithMap = false,
      closesWithSession = false,
      closesBeside = false,
      hidesWorld = false,
    }: PanelOptions = {},
  ) {
    super(layoutName)
    this.modeValue = mask
    this.closesBeside = closesBeside
    if (closesWithMap) this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.dispose)
    if (closesWithSession) {
      this.follow(facade.dispatcher, EventNames.common_clearAllData, this.dispose)
      this.follow(facade.dispatcher, EventNames.global_socketClose, this.dispose)
    }
    if (!hidesWorld) return
    facade.layerManager.hideBack(this)
    this.own({ dispose: () => facade.layerManager.showBack(this) })
  }

  /** The player touched the mask beside the panel. */
  hideFormContainer() {
    if (this.closesBeside) this.dispose()
  }

  /** Who hears of it still sees the panel whole. */
  override dispose() {
    facade.layerManager.hidePanel(this)
    facade.dispatcher.tell(EventNames.global_panelClose, this)
    super.dispose()
  }
}
