import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from './QVNode'

export interface PanelOptions {
  /** The opacity of the black mask below the panel, which blocks touches outside of it; -1 for no mask. */
  mask?: number
  /** Closes the panel when the map changes, and whenever all panels are closed. */
  closesWithMap?: boolean
  /**
   * Closes the panel after a logout or a lost connection. For panels in the top layer, which would cover the login
   * screen and the question whether to connect again.
   */
  closesWithSession?: boolean
  /** Closes the panel with a touch on the mask. */
  closesOnTouchOutside?: boolean
  /** Hides the world while the panel exists, which saves drawing it. For panels that cover the whole screen. */
  hidesWorld?: boolean
}

/** The base of all panels that `LayerManager.showPanel` can open. */
export class QVPanel extends QVNode {
  /** The opacity of the mask below the panel; -1 for no mask. */
  modeValue: number
  /** The panel waits for an answer of the player. If several such panels are open, only the last one is visible. */
  readonly isQuestion: boolean = false
  private readonly closesOnTouchOutside: boolean

  constructor(
    layoutName?: string,
    {
      mask = 0,
      closesWithMap = false,
      closesWithSession = false,
      closesOnTouchOutside = false,
      hidesWorld = false,
    }: PanelOptions = {},
  ) {
    super(layoutName)
    this.modeValue = mask
    this.closesOnTouchOutside = closesOnTouchOutside
    // A touch on the panel itself must not reach the mask, which would close it.
    if (closesOnTouchOutside) this.blockTouches()
    if (closesWithMap) this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.dispose)
    if (closesWithSession) {
      this.follow(facade.dispatcher, EventNames.common_clearAllData, this.dispose)
      this.follow(facade.dispatcher, EventNames.global_socketClose, this.dispose)
    }
    if (!hidesWorld) return
    facade.layerManager.hideBack(this)
    this.own({ dispose: () => facade.layerManager.showBack(this) })
  }

  /** Called when the player touches the mask. */
  hideFormContainer() {
    if (this.closesOnTouchOutside) this.dispose()
  }

  /** Sends the event before the disposal, so that its listeners can still use the panel. */
  override dispose() {
    facade.layerManager.hidePanel(this)
    facade.dispatcher.tell(EventNames.global_panelClose, this)
    super.dispose()
  }
}
