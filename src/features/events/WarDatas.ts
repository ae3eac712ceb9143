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

/** The state of all timed events. */
export class WarDatas extends EventDispatcher {
  readonly daLuanDouInfo = new DaLuanDouInfo() // the melee of three camps
  readonly wuShenInfo = new WuShenInfo() // the war of gods
  readonly luanDou2Info = new LuanDou2Info() // the melee
  readonly jiazuWarInfo = new JiazuWarInfo() // the club war
  readonly douShenInfo = new DouShenInfo() // duels
  readonly cifuInfo = new CifuInfo() // blessings
  readonly zhuoyaoInfo = new ZhuoYaoInfo() // the imp hunt
  readonly xunbaoInfo = new XunBaoInfo() // the treasure hunt
  readonly tghjInfo = new TGHJInfo() // the palace of illusions
  readonly clubBossInfo = new ClubBossInfo() // the club trial
  readonly tgpsInfo = new TGPSInfo() // the merchant run
  readonly lieMoInfo = new LieMoInfo() // the demon hunt
  readonly qmzfInfo = new QmzfInfo() // the people's boss

  /** The club war needs the players and crystals on the map. */
  setSceneInfo(sceneInfo: SceneInfo) {
    this.jiazuWarInfo.setSceneInfo(sceneInfo)
  }

  /** Called when the player has entered a copy. Prepares the club war or the imp hunt if the copy belongs to it. */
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
