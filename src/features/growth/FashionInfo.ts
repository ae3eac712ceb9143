import { EventDispatcher } from '../../core/EventDispatcher'

/** The looks that the player owns and wears. */
export class FashionInfo extends EventDispatcher {
  /** The first list after a login has not come yet. */
  isFirstUpdate = true

  doDispatch(_type: number, _templateId: number) {}
  doHuaXingDispatch(_type: number, _currentHuaxing: number) {}
  clearData() {}
}
