import { EventDispatcher } from '../../core/EventDispatcher'
import type { SceneInfo } from '../../scene/SceneInfo'
import { DouShenInfo } from './DouShenInfo'
import { TGPSInfo } from './TGPSInfo'
import { WuShenInfo } from './WuShenInfo'

/** The timed events and the copies that belong to them. */
export class WarDatas extends EventDispatcher {
  readonly douShenInfo = new DouShenInfo()
  readonly wuShenInfo = new WuShenInfo()
  readonly tgpsInfo = new TGPSInfo()

  /** The club war counts who and what is on the map. */
  setSceneInfo(_sceneInfo: SceneInfo) {}

  /** The player is in a copy. */
  setCopyIdComplete() {}

  clearCopyId() {}

  clearData() {
    this.clearCopyId()
  }
}
