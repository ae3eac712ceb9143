import { EventDispatcher } from '../../core/EventDispatcher'

/** God weapons, weapon soul and furnace. */
export class FurnaceInfo extends EventDispatcher {
  /** -1 without one. */
  getUseGodWeaponType() {
    return -1
  }

  clearData() {}
}
