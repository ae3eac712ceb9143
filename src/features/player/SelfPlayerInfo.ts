import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TriggerInfo } from '../../data/TriggerInfo'
import type { Point } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { MoneyInfo } from './MoneyInfo'
import { PlayerDetailInfo } from './PlayerDetailInfo'

/** A gain of experience from here on is worth a line in the chat. */
const TOLD_EXP_GAIN = 1000

/** The own player. One object for the whole run: a logout clears it, the next login fills it again. */
export class SelfPlayerInfo extends PlayerDetailInfo {
  account = ''
  /** As the platform knows it. */
  shortAccount = ''
  readonly moneyInfo = new MoneyInfo()
  /** Places in each of the three bags. */
  baggageMaxCount = 0
  exp = 0
  pvpChangeDate = 0

  // The plan of a walk across maps. The first step stands for the map being entered, the others name gates.
  scenePath: number[] | null = null
  scenePathTarget: Point | null = null
  scenePathCallback: (() => void) | null = null
  scenePathStopAtDistance = 0
  /** The map of the target; 0 is wherever the last gate leads. */
  scenePathMapId = 0

  /** Runs once after the next map was entered. */
  flyCallback: (() => void) | null = null
  /** Runs once after the player left a copy. */
  outCopyTrigger: TriggerInfo | null = null
  /** Where the player stands on the current map. */
  scenePos: Point | null = null

  // In milliseconds
  levelUpTime = 0
  createRoleTime = 0
  /** The last merge of servers. */
  hefuTime = 0
  /** Of which the login or the club has told. Each map's record of the player has the present one, without a word. */
  toldClubId = 0

  setShortAccount() {
    this.shortAccount = gameData.accountInfo.getShortAccount()
  }

  override setLevel(level: number) {
    const oldLevel = this.level
    super.setLevel(level)
    if (level === oldLevel) return
    gameData.taskList.checkAutoAccept()
    if (oldLevel !== 0) facade.sdk.levelUp()
  }

  override initClub(bytes: ByteArray) {
    super.initClub(bytes)
    if (this.clubId === this.toldClubId) return
    this.toldClubId = this.clubId
    gameData.taskList.checkAutoAccept()
    for (const treasure of [1, 2, 3]) gameData.familyTreasuresInfo.updatePopState(treasure)
    if (this.clubId <= 0) this.forgetClub()
  }

  setExp(value: number) {
    if (this.exp === value) return
    const gain = value - this.exp
    if (gain >= TOLD_EXP_GAIN) gameData.chatInfo.appendSystemItem(`获得[0x9B0DB4]${gain}经验[-]`)
    this.exp = value
    this.tell(EventNames.playerInfo_expUpdate)
  }

  setScenePath(
    path: number[] | null,
    target: Point | null = null,
    callback: (() => void) | null = null,
    stopAtDistance = 0,
    mapId = 0,
  ) {
    this.scenePath = path
    this.scenePathTarget = target
    this.scenePathCallback = callback
    this.scenePathStopAtDistance = stopAtDistance
    this.scenePathMapId = mapId
  }

  /** Everything about the own player is new. */
  changeInfo() {
    facade.dispatcher.tell(EventNames.playerInfo_selfInfo)
  }

  updateBagMaxCount(count: number) {
    this.baggageMaxCount = count
  }

  /** Club, name, career, combat and figure stay until the next login answer brings them. */
  override clearData() {
    this.account = ''
    this.shortAccount = ''
    this.moneyInfo.clearData()
    this.baggageMaxCount = 0
    this.setScenePath(null)
    this.exp = 0
    this.pvpChangeDate = 0
    this.flyCallback = null
    this.outCopyTrigger = null
    this.scenePos = null
    this.xianwei = 0
    this.teamId = 0
    this.isMarry = 0
    this.marryType = 0
    this.marryName = ''
    this.isOath = 0
    this.oathType = 0
    super.clearData()
  }

  private forgetClub() {
    gameData.clubInfo.clearData()
    gameData.clubInfo.sendChangeBossState()
    gameData.homeInfo.clearClubFriendInfo()
  }
}
