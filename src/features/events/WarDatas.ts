import { EventDispatcher } from '../../core/EventDispatcher'
import type { SceneInfo } from '../../scene/SceneInfo'
import { ClubBossInfo } from './ClubBossInfo'
import { DouShenInfo } from './DouShenInfo'
import { TGPSInfo } from './TGPSInfo'
import { WuShenInfo } from './WuShenInfo'
import { XunBaoInfo } from './XunBaoInfo'

/** The timed events and the copies that belong to them. */
export class WarDatas extends EventDispatcher {
  readonly douShenInfo = new DouShenInfo()
  readonly wuShenInfo = new WuShenInfo()
  readonly xunbaoInfo = new XunBaoInfo()
  readonly clubBossInfo = new ClubBossInfo()
  readonly tgpsInfo = new TGPSInfo()

  /** The club war counts who and what is on the map. */
  setSceneInfo(_sceneInfo: SceneInfo) {}

  /** The player is in a copy. */
  setCopyIdComplete() {}

  clearCopyId() {
    this.xunbaoInfo.clearData()
    this.clubBossInfo.clearData()
  }

  clearData() {
    this.clearCopyId()
  }
}
