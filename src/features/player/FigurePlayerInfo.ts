import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { PlayerCharacterInfo } from '../../render/PlayerCharacterInfo'
import { BasePlayerInfo } from './BasePlayerInfo'

/** A player as others see him in the world: his figure, club, team and partners. */
export class FigurePlayerInfo extends BasePlayerInfo {
  /** 0 or less without a club. */
  clubId = 0
  clubName = ''
  clubJob = 0
  clubLevel = 0
  pvpMode = 0
  /** The combat power: one number for the strength of all properties. */
  combat = 0
  teamId = 0
  /** 1 if the player is married. */
  isMarry = 0
  /** The grade of the ring; 0 without a spouse. */
  marryType = 0
  marryName = ''
  /** 1 if the player has sworn brothers. */
  isOath = 0
  /** The grade of the token; 0 without an oath. */
  oathType = 0
  /** The immortal rank (仙位), which requires a certain level and combat power; 0 until the server has sent it. */
  xianwei = 0
  characterInfo = this.makeCharacterInfo()

  setXianwei(value: number) {
    if (this.xianwei === value) return
    const isPromotion = this.xianwei !== 0 && value > this.xianwei
    const isOwnPlayer = this.userId === gameData.selfPlayerInfo?.userId
    if (isPromotion && isOwnPlayer) facade.dispatcher.tell(EventNames.open_xianWeiUpLevelPanel, value)
    this.xianwei = value
    this.tell(EventNames.playerInfo_xianweiUpdate)
  }

  /** Shows the player riding or on foot. */
  setIsHorse(isRiding: boolean) {
    this.characterInfo.setIsHorse(isRiding)
  }

  getHorseFigure() {
    return this.characterInfo.getHorseFigure()
  }

  /** The figure is drawn anew, because each career has its own body. */
  override setCareer(value: number) {
    if (this.career === value) return
    super.setCareer(value)
    this.characterInfo.reflesh()
  }

  /** Sets whom the player can attack (PK). */
  setPKmode(mode: number, isShowTip = false) {
    if (this.pvpMode === mode) return
    if (isShowTip) console.log('#setPKmode', mode)
    this.pvpMode = mode
    this.tell(EventNames.playerInfo_modeUpdate)
  }

  setCombat(value: number) {
    if (this.combat === value) return
    this.combat = value
    this.tell(EventNames.playerInfo_combatUpdate)
  }

  /** Called when the player joined or left a club, or has another job in it. */
  initClub(bytes: ByteArray) {
    this.clubId = bytes.readNumber()
    this.clubName = nameStr.read(bytes)
    this.clubJob = bytes.readUByte()
    this.tell(EventNames.playerInfo_club)
  }

  /** Makes a new figure, without the listeners of the old one. */
  resetCharacterInfo() {
    this.characterInfo.dispose()
    this.characterInfo = this.makeCharacterInfo()
  }

  override dispose() {
    this.characterInfo.dispose()
    super.dispose()
  }

  private makeCharacterInfo() {
    return new PlayerCharacterInfo(CommonStaticType.style_player, this)
  }
}
