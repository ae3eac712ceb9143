import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TriggerInfo } from '../../data/TriggerInfo'
import type { Point } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { TreasureTab } from '../club/FamilyTreasuresInfo'
import { MoneyInfo } from './MoneyInfo'
import { PlayerDetailInfo } from './PlayerDetailInfo'

/** Smaller gains of experience are not written to the chat. */
const MIN_EXP_GAIN_IN_CHAT = 1000

/** The local player. There is one object for the whole session: a logout clears it, the next login fills it again. */
export class SelfPlayerInfo extends PlayerDetailInfo {
  account = ''
  /** The account name that is reported to the platform's SDK. */
  shortAccount = ''
  readonly moneyInfo = new MoneyInfo()
  /** The number of slots in each of the three bags. */
  baggageMaxCount = 0
  exp = 0
  /** When the player last changed his PvP mode. */
  pvpChangeDate = 0

  // A walk to a target on another map. `scenePath` lists the steps on the way: the id of a gate, or 0 for a teleport.
  // When the player enters a map, the step that has led there is removed.
  scenePath: number[] | null = null
  scenePathTarget: Point | null = null
  scenePathCallback: (() => void) | null = null
  scenePathStopAtDistance = 0
  /** The map on which the target lies; 0 for whichever map the last gate leads to. */
  scenePathMapId = 0

  /** Runs once, after the next map was entered. */
  flyCallback: (() => void) | null = null
  /** Runs once, after the player left a copy. */
  outCopyTrigger: TriggerInfo | null = null
  /** The player's position on the current map. */
  scenePos: Point | null = null

  // Server times in milliseconds
  levelUpTime = 0
  createRoleTime = 0
  /** When this server was last merged with others (合服). */
  hefuTime = 0
  /**
   * The club for which tasks, reminders and club data were last updated. `clubId` itself may have changed since,
   * because every map that the player enters sends it again.
   */
  handledClubId = 0

  /** Copies the short account name from the login, for payments and the platform. */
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
    if (this.clubId === this.handledClubId) return
    this.handledClubId = this.clubId
    gameData.taskList.checkAutoAccept()
    for (const tab of Object.values(TreasureTab)) gameData.familyTreasuresInfo.updatePopState(tab)
    if (this.clubId <= 0) this.clearClubData()
  }

  setExp(value: number) {
    if (this.exp === value) return
    const gain = value - this.exp
    if (gain >= MIN_EXP_GAIN_IN_CHAT) gameData.chatInfo.appendSystemItem(`获得[0x9B0DB4]${gain}经验[-]`)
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

  /** Tells all views to redraw the local player, after a login has replaced his data. */
  changeInfo() {
    facade.dispatcher.tell(EventNames.playerInfo_selfInfo)
  }

  updateBagMaxCount(count: number) {
    this.baggageMaxCount = count
  }

  /** Name, career, club, combat power and figure stay until the next login overwrites them. */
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

  private clearClubData() {
    gameData.clubInfo.clearData()
    gameData.clubInfo.sendChangeBossState()
    gameData.homeInfo.clearClubFriendInfo()
  }
}
