import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import type { SceneInfo } from '../../scene/SceneInfo'
import { CifuInfo } from './CifuInfo'
import { ClubBossInfo } from './ClubBossInfo'
import { DaLuanDouInfo } from './DaLuanDouInfo'
import { DouShenInfo } from './DouShenInfo'
import { JiazuWarInfo, SignType } from './JiazuWarInfo'
import { LieMoInfo } from './LieMoInfo'
import { LuanDou2Info } from './LuanDou2Info'
import { QmzfInfo } from './QmzfInfo'
import { TGHJInfo } from './TGHJInfo'
import { TGPSInfo } from './TGPSInfo'
import { WuShenInfo } from './WuShenInfo'
import { XunBaoInfo } from './XunBaoInfo'
import { ZhuoYaoInfo } from './ZhuoYaoInfo'

/** The state of all timed events. `TimedEvent` explains their pinyin names. */
export class WarDatas extends EventDispatcher {
  readonly daLuanDouInfo = new DaLuanDouInfo()
  readonly wuShenInfo = new WuShenInfo()
  readonly luanDou2Info = new LuanDou2Info()
  readonly jiazuWarInfo = new JiazuWarInfo()
  readonly douShenInfo = new DouShenInfo()
  readonly cifuInfo = new CifuInfo()
  readonly zhuoyaoInfo = new ZhuoYaoInfo()
  readonly xunbaoInfo = new XunBaoInfo()
  readonly tghjInfo = new TGHJInfo()
  readonly clubBossInfo = new ClubBossInfo()
  readonly tgpsInfo = new TGPSInfo()
  readonly lieMoInfo = new LieMoInfo()
  readonly qmzfInfo = new QmzfInfo()

  /** The club war needs the players and crystals on the map. */
  setSceneInfo(sceneInfo: SceneInfo) {
    this.jiazuWarInfo.setSceneInfo(sceneInfo)
  }

  /** Called when the player has entered a copy. */
  setCopyIdComplete() {
    const { JIAZUWAR_COPYID, ZUOYAO_COPYID } = gameData.allTemplates.copyTemplateList
    const { currentId } = gameData.copyInfo
    if (currentId === JIAZUWAR_COPYID) this.jiazuWarInfo.init()
    if (currentId === ZUOYAO_COPYID) this.zhuoyaoInfo.init()
  }

  /** Called when the player has left a copy. */
  clearCopyId() {
    this.jiazuWarInfo.clear()
    this.daLuanDouInfo.clear()
    this.wuShenInfo.clear()
    this.douShenInfo.clear()
    this.zhuoyaoInfo.clear()
    this.xunbaoInfo.clear()
    this.tghjInfo.clear()
    this.clubBossInfo.clear()
    this.tgpsInfo.clear()
    this.lieMoInfo.clear()
    this.qmzfInfo.clear()
    this.luanDou2Info.clear()
  }

  clearData() {
    this.clearCopyId()
    this.jiazuWarInfo.signType = SignType.none
  }
}
