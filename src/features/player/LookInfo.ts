import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'
import { FigurePlayerInfo } from './FigurePlayerInfo'

/** Another player who is being looked at. */
export class LookInfo extends EventDispatcher {
  readonly playerInfo = new FigurePlayerInfo()
  /** 1 when the answer is to open the comparison. */
  lookType = 0
  /** From which list of players the look was started; 0 for none. */
  panelType = 0
  initDataFinish1 = false
  initDataFinish2 = false
  initDataFinish3 = false

  openLastPanel() {}
  initData(_input: ByteArray) {}
  advanceFashionInitData(_input: ByteArray) {}
  compareInitData(_input: ByteArray) {}
  clearData() {}
}
