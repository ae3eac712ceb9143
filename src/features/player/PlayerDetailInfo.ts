import { FigurePlayerInfo } from './FigurePlayerInfo'

/** A player with his health, attack, defence and other properties. */
export class PlayerDetailInfo extends FigurePlayerInfo {
  maxHP = 0
  currentHp = 0
  attack = 0
  defense = 0
  /**
   * Ten values: hit, dodge, critical hit, toughness, damage to players, damage to monsters, damage reduction,
   * experience rate, speed and health recovery.
   */
  propertys: number[] = []

  override clearData() {
    this.propertys = []
    super.clearData()
  }
}
