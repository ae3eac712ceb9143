import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { ProtocolCodes } from '../data/ProtocolCodes'
import type { Point } from '../engine/geometry'
import type { ByteArray } from '../net/ByteArray'
import type { PacketHandler } from '../net/MessageTransport'
import { CombatMessages } from './messages/CombatMessages'
import { GroundMessages } from './messages/GroundMessages'
import { MonsterMessages } from './messages/MonsterMessages'
import { PlayerMessages } from './messages/PlayerMessages'
import type { SceneModule } from './SceneModule'

type AttackRequest = [
  targetServerId: number,
  targetType: number,
  skillId: number,
  x: number,
  y: number,
  targetId: number,
]

/** Sends the requests about movement, fights and drops, and assigns the handlers of the server's messages. */
export class SceneMessageSender {
  private lastStepX = -1
  private lastStepY = -1

  constructor(private readonly sceneModule: SceneModule) {
    this.addHandlers()
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.global_socketClose, this.socketCloseHandler, this)
  }

  // ---- maps

  /** A map was requested, and the server has not answered yet. */
  get mapEnterPending() {
    return this.sceneModule.mapEntry.isRequestPending
  }

  /**
   * Enters a map through a gate, or with -1 the map that the server has stored for the player. Does nothing while a
   * request is pending.
   */
  sendMapEnter(gateId: number) {
    if (this.mapEnterPending) return
    this.sceneModule.mapEntry.isRequestPending = true
    this.sceneModule.mapEntryTimeout.start()
    facade.messageManager.write(ProtocolCodes.MAP_ENTER, out => out.writeInt(gateId))
  }

  /** Asks for all objects around the player. */
  sendRoundInfo() {
    facade.messageManager.sendCode(ProtocolCodes.MAP_ROUND_INFO)
  }

  sendFlyToMap(mapId: number) {
    console.log('#发送地图传送', mapId)
    facade.messageManager.write(ProtocolCodes.MAP_FLY, out => out.writeInt(mapId))
  }

  // ---- movement

  /** The whole path, from the player's position on. */
  sendWalk(path: readonly Readonly<Point>[]) {
    facade.messageManager.write(ProtocolCodes.PLAYER_MOVE, out => {
      out.writeNumber(gameData.selfPlayerInfo?.userId ?? 0)
      out.writeShort(path.length)
      for (const { x, y } of path) {
        out.writeShort(x)
        out.writeShort(y)
      }
    })
  }

  /** Reports where the player is on his path. `index` is that of the last point that he has reached. */
  sendWalkStep(x: number, y: number, index: number) {
    if (this.lastStepX === x && this.lastStepY === y) return
    this.lastStepX = x
    this.lastStepY = y
    facade.messageManager.write(ProtocolCodes.PLAYER_MOVE_STEP, out => {
      out.writeShort(Math.ceil(x))
      out.writeShort(Math.ceil(y))
      out.writeShort(index)
    })
  }

  sendFixPlayerPos(x: number, y: number) {
    console.log('发送修正玩家位置')
    facade.messageManager.write(ProtocolCodes.PLAYER_FIX_POS, out => {
      out.writeShort(x)
      out.writeShort(y)
    })
  }

  /** Mounts or dismounts. */
  sendRiderUp(value: boolean) {
    facade.messageManager.write(ProtocolCodes.HORSE_UP, out => out.writeBoolean(value))
  }

  /** Asks for all data of a monster that moves but is unknown to the client. */
  sendMonsterMove(monsterId: number) {
    const id = this.sceneModule.sceneInfo.sceneMonsterList.changeMonsterId(monsterId)
    facade.messageManager.write(ProtocolCodes.MAP_MONSTER_MOVE, out => out.writeInt(id))
  }

  // ---- fights

  sendPlayerAttack(...attack: AttackRequest) {
    sendAttack(ProtocolCodes.PLAYER_ATTACK, attack)
  }

  sendPetAttack(...attack: AttackRequest) {
    sendAttack(ProtocolCodes.PET_ATTACK, attack)
  }

  /** 1 revives in a safe place, 2 where the player died. */
  sendPlayerRelive(type: number) {
    console.log('#发送复活', type)
    facade.messageManager.write(ProtocolCodes.PLAYER_RELIVE, out => out.writeByte(type))
  }

  // ---- things on the ground

  sendPickup(dropId: number) {
    facade.messageManager.write(ProtocolCodes.PLAYER_GET_DROP, out => out.writeInt(dropId))
  }

  /** Without arguments: the player has stopped gathering. */
  sendCollectStart(id = 0, templateId = 0) {
    facade.messageManager.write(ProtocolCodes.COLLECT_START, out => {
      out.writeInt(id)
      out.writeInt(templateId)
    })
  }

  /** Sent when the gathering time is over. */
  sendPlayerCollect() {
    facade.messageManager.sendCode(ProtocolCodes.PLAYER_COLLECT)
  }

  /** The player worships the king of the city (膜拜). */
  sendCitykingMobai() {
    facade.messageManager.sendCode(ProtocolCodes.CITYKING_MOBAI)
  }

  /** A request on a closed connection will never be answered. */
  socketCloseHandler() {
    this.sceneModule.mapEntry.isRequestPending = false
  }

  private addHandlers() {
    const players = new PlayerMessages(this.sceneModule)
    const monsters = new MonsterMessages(this.sceneModule, this)
    const combat = new CombatMessages(this.sceneModule)
    const ground = new GroundMessages(this.sceneModule)
    const handlers: readonly (readonly [code: number, handler: PacketHandler, target: unknown])[] = [
      [ProtocolCodes.MAP_ENTER, this.mapEnterReturn, this],
      [ProtocolCodes.MAP_USER_ADD, players.mapUserAddReturn, players],
      [ProtocolCodes.MAP_USER_REMOVE, players.mapUserRemoveReturn, players],
      [ProtocolCodes.MAP_MONSTER_UPDATE, monsters.monsterUpdateReturn, monsters],
      [ProtocolCodes.MAP_MONSTER_MOVE, monsters.monsterMoveReturn, monsters],
      [ProtocolCodes.MAP_MONSTER_REMOVE, monsters.monsterRemoveReturn, monsters],
      [ProtocolCodes.PLAYER_MOVE, players.playerMoveReturn, players],
      [ProtocolCodes.COLLECT_UPDATE, ground.collectUpdateReturn, ground],
      [ProtocolCodes.TARGET_ATTACK, combat.targetAttackReturn, combat],
      [ProtocolCodes.TARGET_UPDATE_BLOOD, combat.targetUpdateBloodReturn, combat],
      [ProtocolCodes.PLAYER_UPGRADE, players.playerUpgradeReturn, players],
      [ProtocolCodes.DROPITEM_ADD, ground.dropItemAddReturn, ground],
      [ProtocolCodes.DROPITEM_REMOVE, ground.dropItemRemoveReturn, ground],
      [ProtocolCodes.DROPITEM_UPDATE, ground.dropItemUpdateReturn, ground],
      [ProtocolCodes.SERVERSTATE_UPDATE, combat.serverStateReturn, combat],
      [ProtocolCodes.PLAYER_STYLE_UPDATE, players.playerStyleReturn, players],
      [ProtocolCodes.PLAYER_NAME_CHANGE, players.playerNameChangeReturn, players],
      [ProtocolCodes.PLAYER_MAP_TITLE, players.playerTitleReturn, players],
      [ProtocolCodes.PLAYER_CLUB_UPDATE, players.playerClubUpdateReturn, players],
      [ProtocolCodes.HORSE_UP, players.playerHorseUpReturn, players],
      [ProtocolCodes.PLAYER_RELIVE, players.playerReliveReturn, players],
      [ProtocolCodes.PLAYER_JUMP, combat.playerJumpReturn, combat],
      [ProtocolCodes.SCENE_WORD_SHOW, combat.sceneWordReturn, combat],
      [ProtocolCodes.BUFF_STATE_UPDATE, combat.buffStateUpdateReturn, combat],
      [ProtocolCodes.COLLECT_STATE, ground.collectStateReturn, ground],
      [ProtocolCodes.LIANZHAN, combat.lianZhanReturn, combat],
      [ProtocolCodes.CITYKING_INFO, players.cityKingReturn, players],
      [ProtocolCodes.CITYKING_MOBAI, this.cityKingMobaiReturn, this],
      [ProtocolCodes.PLAYER_FIX_POS, players.playerFixPosReturn, players],
    ]
    for (const [code, handler, target] of handlers) {
      facade.messageManager.addSocketHandler(code, handler, target)
    }
  }

  /** How often the player has worshipped the king today. */
  private cityKingMobaiReturn(bytes: ByteArray) {
    gameData.statInfo.mobaiCount = bytes.readByte()
  }

  /** The server lets the player into a map, requested or not. */
  private mapEnterReturn(bytes: ByteArray) {
    const mapId = bytes.readInt()
    const x = bytes.readInt()
    const y = bytes.readInt()
    this.sceneModule.mapEntry.enterMap(mapId)
    this.sceneModule.intoMap(x, y)
  }
}

function sendAttack(code: number, [targetServerId, targetType, skillId, x, y, targetId]: AttackRequest) {
  facade.messageManager.write(code, out => {
    out.writeNumber(targetServerId)
    out.writeByte(targetType)
    out.writeInt(skillId)
    out.writeInt(x)
    out.writeInt(y)
    out.writeInt(targetId)
  })
}
