import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameText } from '../../net/nameText'
import { PlayerCharacterInfo } from '../../render/PlayerCharacterInfo'
import { BasePlayerInfo } from './BasePlayerInfo'

/** What the others see of a player in the world. */
export class FigurePlayerInfo extends BasePlayerInfo {
  /** 0 or less: no club. */
  clubId = 0
  clubName = ''
  clubJob = 0
  clubLevel = 0
  pvpMode = 0
  combat = 0
  teamId = 0
  isMarry = 0
  marryType = 0
  marryName = ''
  isOath = 0
  oathType = 0
  /** The immortal rank. */
  xianwei = 0
  characterInfo = this.makeCharacterInfo()

  setXianwei(value: number) {
    if (this.xianwei === value) return
    const isRise = this.xianwei !== 0 && value > this.xianwei
    if (isRise && this.userId === gameData.selfPlayerInfo?.userId) {
      const { dispatcher } = facade
      dispatcher.tell(EventNames.open_xianWeiUpLevelPanel, value)
    }
    this.xianwei = value
    this.tell(EventNames.playerInfo_xianweiUpdate)
  }

  setIsHorse(value: boolean) {
    this.characterInfo.setIsHorse(value)
  }

  getHorseFigure() {
    return this.characterInfo.getHorseFigure()
  }

  /** Each career has its own body. */
  override setCareer(value: number) {
    if (this.career === value) return
    super.setCareer(value)
    this.characterInfo.reflesh()
  }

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

  /** The player joined, left or changed his job. */
  initClub(bytes: ByteArray) {
    this.clubId = bytes.readNumber()
    this.clubName = nameText.read(bytes)
    this.clubJob = bytes.readUByte()
    this.tell(EventNames.playerInfo_club)
  }

  /** Leaves those behind who listened to the former figure. */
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
