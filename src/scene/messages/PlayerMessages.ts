import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Point } from '../../engine/geometry'
import { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import type { ByteArray } from '../../net/ByteArray'
import { PetInfo } from '../models/PetInfo'
import { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { SelfPetInfo } from '../models/SelfPetInfo'
import { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'
import { leadsSomewhere } from './paths'
import {
  CityKingRecord,
  PlayerMoveRecord,
  PlayerNameRecord,
  PlayerStyleRecord,
  ScenePlayerRecord,
} from './sceneRecords'

/** A player who walks farther than this ends the attack animation that is still running. */
const MAX_DISTANCE_DURING_ATTACK = 100

/** Handles the server's messages about players, their pets and the city's king. */
export class PlayerMessages {
  constructor(private readonly sceneModule: SceneModule) {}

  // ---- arrival, departure, movement

  mapUserAddReturn(bytes: ByteArray) {
    for (let left = bytes.readShort(); left > 0; left--) {
      const record = new ScenePlayerRecord().readFrom(bytes)
      // The local player always comes first. Players who are sent before him are still on the previous map.
      if (!this.playerList.selfPlayer && record.userId !== gameData.selfPlayerInfo?.userId) return
      this.updatePlayer(record)
    }
  }

  mapUserRemoveReturn(bytes: ByteArray) {
    for (let left = bytes.readShort(); left > 0; left--) {
      const userId = bytes.readNumber()
      if (userId === gameData.selfPlayerInfo?.userId) continue
      this.playerList.removePlayer(userId)
      this.petList.removePet(userId)
    }
  }

  /** Ignored for the local player, who has already started to walk. */
  playerMoveReturn(bytes: ByteArray) {
    const { userId, path, pathIndex } = new PlayerMoveRecord().readFrom(bytes)
    const player = this.playerList.getPlayer(userId)
    if (!player || player === this.playerList.selfPlayer) return
    const remainingPath = cutReachedPoints(path, pathIndex)
    const end = remainingPath.at(-1)
    const distance = end ? facade.stringUtils.getDistance(player.getPos(), end) : 0
    const isLeaving = distance > MAX_DISTANCE_DURING_ATTACK || (end && player.isWalking)
    if (isLeaving) this.sceneModule.scenePlayerController.getPlayer(userId)?.stopAttack()
    player.setPath(remainingPath)
  }

  /** The server corrects a player's position. */
  playerFixPosReturn(bytes: ByteArray) {
    const userId = bytes.readNumber()
    const place = { x: bytes.readShort(), y: bytes.readShort() }
    const player = this.playerList.getPlayer(userId)
    if (!player) return
    const { walkTester } = this.sceneModule
    const isSelf = player === this.playerList.selfPlayer
    if (isSelf && player.isWalking) walkTester.postponeCurrentWalk()
    player.teleport(place)
    if (isSelf) walkTester.startPostponedWalk()
  }

  playerReliveReturn(bytes: ByteArray) {
    const userId = bytes.readNumber()
    const place = { x: bytes.readInt(), y: bytes.readInt() }
    const hp = bytes.readNumber()
    const player = this.playerList.getPlayer(userId)
    if (!player) return
    const isFar = facade.stringUtils.getDistance(player.getPos(), place) > gameData.afkRadius
    player.setHP(hp, player.getMaxHp())
    player.teleport(place)
    player.stateInfo.setServerCommon()
    if (player === this.playerList.selfPlayer) this.continueAfterRevival(isFar)
  }

  private continueAfterRevival(isFar: boolean) {
    this.sceneModule.scenePanelController.hideRelivePanel()
    if (isFar) this.sceneModule.sceneInfo.restartAFKPath()
    const copyId = gameData.copyInfo.currentId
    const isAutoFightCopy = copyId > 0 && gameData.allTemplates.copyTemplateList.isAutoAFK(copyId)
    if (isAutoFightCopy) this.sceneModule.attackTester.startAFK()
  }

  // ---- looks, names, levels

  playerStyleReturn(bytes: ByteArray) {
    const { userId, warState, styles, speed } = new PlayerStyleRecord().readFrom(bytes)
    const player = this.playerList.getPlayer(userId)
    if (!player) return
    player.warState = warState
    facade.playerDataReader.fillStyle(player.figureInfo, styles, warState)
    player.speed = speed / gameData.speedOffset
    this.setPet(player)
  }

  /** A player has mounted or dismounted. */
  playerHorseUpReturn(bytes: ByteArray) {
    const userId = bytes.readNumber()
    const isRiding = bytes.readBoolean()
    const speed = bytes.readUByte()
    const player = this.playerList.getPlayer(userId)
    if (!player) return
    player.figureInfo.setIsHorse(isRiding)
    player.speed = speed / gameData.speedOffset
    const pet = this.petList.getPet(player.getObjId())
    if (pet) pet.speed = player.speed
  }

  playerNameChangeReturn(bytes: ByteArray) {
    const record = new PlayerNameRecord().readFrom(bytes)
    gameData.chatInfo.renameSpeaker(record.userId, record.nick)
    const figureInfo = this.playerList.getPlayer(record.userId)?.figureInfo
    if (!figureInfo) return
    setBonds(figureInfo, record)
    // The name is set last, because its event makes the view redraw everything over the player's head.
    figureInfo.setNick(record.nick)
  }

  playerTitleReturn(bytes: ByteArray) {
    this.playerList.getPlayer(bytes.readNumber())?.setCurrentTitle(bytes.readUInt())
  }

  playerClubUpdateReturn(bytes: ByteArray) {
    this.playerList.getPlayer(bytes.readNumber())?.figureInfo.initClub(bytes)
  }

  /** HP and the time of the level-up matter only for the local player. */
  playerUpgradeReturn(bytes: ByteArray) {
    const userId = bytes.readNumber()
    const level = bytes.readShort()
    const maxHp = bytes.readNumber()
    const hp = bytes.readNumber()
    const levelUpSeconds = bytes.readInt()
    const player = this.playerList.getPlayer(userId)
    const { selfPlayerInfo } = gameData
    if (player && player === this.playerList.selfPlayer && selfPlayerInfo) {
      selfPlayerInfo.levelUpTime = levelUpSeconds * 1000
      player.setHP(hp, maxHp)
    }
    player?.figureInfo.setLevel(level)
  }

  // ---- the city's king

  cityKingReturn(bytes: ByteArray) {
    const record = new CityKingRecord().readFrom(bytes)
    const cityKing =
      this.playerList.chenZhuPlayer ?? new ScenePlayerInfo(new FigurePlayerInfo(), this.sceneModule)
    const { styles, titleId, ...values } = record
    const { figureInfo } = cityKing
    Object.assign(figureInfo, values)
    figureInfo.isMarry = record.marryType > 0 ? 1 : 0
    figureInfo.isOath = record.oathType > 0 ? 1 : 0
    facade.playerDataReader.fillStyle(figureInfo, styles)
    cityKing.setObjId(record.userId)
    cityKing.currentTitleId = titleId
    this.playerList.setChenZhuPlayer(cityKing)
  }

  private get playerList() {
    return this.sceneModule.sceneInfo.scenePlayerList
  }

  private get petList() {
    return this.sceneModule.sceneInfo.scenePetList
  }

  /** A player who is already on the map keeps his position: his client and this one move him along the same path. */
  private updatePlayer(record: ScenePlayerRecord) {
    const known = this.playerList.getPlayer(record.userId)
    const player = known ?? this.makePlayer(record.userId)
    const { figureInfo } = player
    player.warState = record.warState
    player.setHP(record.hp, record.maxHp)
    facade.playerDataReader.fillFigure(figureInfo, record.figure, record.warState)
    player.speed = record.speed / gameData.speedOffset
    setBonds(figureInfo, record)
    player.setCurrentTitle(record.titleId)
    if (!known) {
      player.setPos(record)
      this.playerList.addPlayer(player)
    }
    player.setServerState(record.serverState)
    player.buffInfo.replaceBuffStates(record.buffStates)
    if (player !== this.playerList.selfPlayer && leadsSomewhere(record, record.path)) {
      player.setPath(cutReachedPoints(record.path, record.pathIndex))
    }
    this.setPet(player)
  }

  private makePlayer(userId: number) {
    const { selfPlayerInfo } = gameData
    if (selfPlayerInfo && userId === selfPlayerInfo.userId) {
      const self = new SelfScenePlayerInfo(selfPlayerInfo, this.sceneModule)
      self.setObjId(userId)
      return self
    }
    const figureInfo = new FigurePlayerInfo()
    figureInfo.userId = userId
    const player = new ScenePlayerInfo(figureInfo, this.sceneModule)
    player.setObjId(userId)
    return player
  }

  /** Adds, changes or removes the owner's pet, as his styles say. */
  private setPet(owner: ScenePlayerInfo) {
    const ownerId = owner.getObjId()
    const { characterInfo } = owner.figureInfo
    if (!characterInfo.hasPet()) {
      this.petList.removePet(ownerId)
      return
    }
    const known = this.petList.getPet(ownerId)
    const pet = known ?? this.makePet(owner)
    const styles = characterInfo.getStyleList() ?? {}
    pet.initTemplate(
      Number(styles[CommonStaticType.style_Pet] ?? 0),
      Number(styles[CommonStaticType.style_fashion_pet] ?? 0),
    )
    pet.ownerId = ownerId
    pet.speed = owner.speed
    pet.setObjId(ownerId)
    pet.setFollower(owner)
    if (known) return
    pet.placeNearOwner()
    this.petList.addPet(pet)
  }

  private makePet(owner: ScenePlayerInfo) {
    const isOwn = owner === this.playerList.selfPlayer
    return isOwn ? new SelfPetInfo(this.sceneModule) : new PetInfo(this.sceneModule)
  }
}

/** Marriage and sworn friendship, which are shown beside the name. */
function setBonds(figureInfo: FigurePlayerInfo, record: PlayerNameRecord | ScenePlayerRecord) {
  figureInfo.isMarry = record.marriage > 0 ? 1 : 0
  figureInfo.marryType = record.marryType
  figureInfo.isOath = record.isOath
  figureInfo.oathType = record.oathType
}

/** The points of a path that have not been reached yet. */
function cutReachedPoints(path: readonly Point[], reachedIndex: number) {
  return path.slice(Math.max(0, reachedIndex + 1))
}
