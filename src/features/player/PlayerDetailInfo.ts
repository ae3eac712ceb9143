import { FigurePlayerInfo } from './FigurePlayerInfo'

/** How strong a player is. */
export class PlayerDetailInfo extends FigurePlayerInfo {
  maxHP = 0
  currentHp = 0
  attack = 0
  defense = 0
  /** Ten values, in the order in which they are sent. */
  propertys: number[] = []

  override clearData() {
    this.propertys = []
    super.clearData()
  }
}
