import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import type { CollectInfo } from '../models/CollectInfo'
import type { DropInfo } from '../models/DropInfo'
import { NOT_GATHERING, type SelfScenePlayerInfo, WAITING_FOR_REGROWTH } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

type WalkCallback = (() => void) | null

const ARRIVED_DISTANCE = 2
/** The player mounts for longer walks than this, in pixels. */
const MIN_RIDE_DISTANCE = 600
/** The player stops this far from a collect point, and gathers from there. */
const GATHERING_DISTANCE = 60
/** The player stops this far from the place where he is to fight automatically. */
const AUTO_FIGHT_DISTANCE = 60
/** Stands for a teleport in `scenePath`, where all other numbers are ids of gates. */
const TELEPORT_STEP = 0

/** What a walk was started with, so that it can start later or again. */
interface WalkOrder {
  mapId: number
  /** Null for a walk that is to end at once, with its callback. */
  target: Readonly<Point> | null
  stopAtDistance: number
  callback: WalkCallback
  /** False for a step with the pad, which goes straight ahead. */
  useAstar: boolean
  /** Whether the walk continues after an interruption. A plain walk to a tapped spot does not. */
  isResumable: boolean
  /** The local player. Each map has a new object for him, so it also tells for which map the walk was meant. */
  walker: SelfScenePlayerInfo | null
}

/** Starts every walk of the local player: finds the path, tells the server, and mounts for long distances. */
export class WalkTester {
  /** Whether the present walk is cancelled only by the second tap on the ground. */
  doubleClickCancel = false
  /** Taps on the ground since the present walk began. Counted only with `doubleClickCancel`. */
  clickCount = 0
  private lastWalk: WalkOrder | null = null
  /** Starts when the player can walk again: when a root effect has ended, or the server has corrected his position. */
  private postponedWalk: WalkOrder | null = null

  constructor(private readonly sceneModule: SceneModule) {}

  setDoubleClickCancel(value: boolean) {
    this.doubleClickCancel = value
    this.clickCount = 0
  }

  canWalk() {
    return this.sceneModule.mapEntry.isReady && this.selfPlayer!.isCanMove()
  }

  // ---- walks to somewhere

  /** A walk that the player ordered: it ends the fight. */
  walkToPoint(
    mapId: number,
    point: Readonly<Point> | null,
    stopAtDistance = 0,
    callback: WalkCallback = null,
    doubleClickCancel = false,
    useAstar = true,
  ) {
    this.sceneModule.attackTester.stopAFK()
    this.setDoubleClickCancel(doubleClickCancel)
    const walk: WalkOrder = {
      mapId,
      target: point,
      stopAtDistance,
      callback,
      useAstar,
      isResumable: callback !== null || doubleClickCancel || mapId !== gameData.currentMapId,
      walker: this.selfPlayer,
    }
    if (this.fixToNearlyCanwalk()) this.startWalk(walk)
    else this.postponedWalk = walk
    if (this.isRooted) this.postponeCurrentWalk()
  }

  /** Called when a root effect has ended, or the server has corrected the player's position. */
  startPostponedWalk() {
    // With a high latency the server may correct the position of a player who is still rooted.
    if (this.isRooted) return
    const walk = this.postponedWalk
    this.postponedWalk = null
    if (walk && this.isStillWanted(walk)) this.startWalk(walk)
  }

  /** Called when the player was rooted, or before the server corrects his position. */
  postponeCurrentWalk() {
    const { lastWalk } = this
    if (!lastWalk?.isResumable || !this.isStillWanted(lastWalk)) return
    // Ends the gathering, which would otherwise lead the player to the next collect point.
    this.selfPlayer?.setCollectId(NOT_GATHERING)
    this.postponedWalk = lastWalk
  }

  /** A walk is dropped if the player fights or is on another map by now. */
  private isStillWanted({ walker }: WalkOrder) {
    return walker !== null && walker === this.selfPlayer && walker.stateInfo.getAttackCommon()
  }

  walkToNPC(npcId: number) {
    const npc = gameData.allTemplates.npcTemplateList.getNpc(npcId)
    if (!npc) return
    const place = { x: npc.sceneX, y: npc.sceneY }
    const arrived = () => {
      this.sceneModule.scenePanelController.showNpcPanel(npcId)
      this.selfPlayer?.faceToPoint(place)
    }
    this.walkToPoint(npc.mapId, npc.rndPoints ?? place, 0, arrived, true)
  }

  walkToGate(gateId: number) {
    const gate = gameData.allTemplates.gateTemplateList.getGate(gateId)
    if (!gate) return
    this.walkToPoint(gate.mapId, gate.pos, 0, () => this.sceneModule.sceneController.gotoMap(gateId))
  }

  /** Drops within `pickupRadius` are picked up without walking. */
  walkToDrop(drop: DropInfo) {
    const self = this.selfPlayer
    if (!self || !this.sceneModule.pickupTester.canPickup(drop, true)) return
    const { pickupRadius, currentMapId } = gameData
    const pick = () => this.pickUp(drop)
    if (facade.stringUtils.getDistance(self.getPos(), drop.getPos()) <= pickupRadius) pick()
    else this.walkToPoint(currentMapId, drop.getPos(), pickupRadius, pick)
  }

  walkToCollect(collect: CollectInfo) {
    const self = this.selfPlayer
    if (!self || !collect.canCollect(self, true)) return
    const id = collect.getObjId()
    const kind = collect.templateId
    this.walkToPoint(gameData.currentMapId, collect.getPos(), GATHERING_DISTANCE, () => {
      if (this.sceneModule.sceneInfo.sceneCollectList.getCollect(id)) this.selfPlayer?.setCollectId(id, kind)
      else this.collectNearest(kind)
    })
  }

  /**
   * Walks to where this kind of collect point grows and gathers the nearest one. Does nothing if the player is already
   * gathering this kind.
   */
  walkToCollectByTemplateId(templateId: number) {
    const template = gameData.allTemplates.collectTemplateList.getCollect(templateId)
    if (!template?.pos || !this.selfPlayer || this.selfPlayer.collectedTemplateId === templateId) return
    this.walkToPoint(template.mapId || gameData.currentMapId, template.pos, 0, () =>
      this.collectNearest(templateId),
    )
  }

  /**
   * Gathers the nearest collect point of this kind. If there is none, the player waits until one has grown back. He
   * waits only if the kind allows automatic gathering.
   */
  collectNearest(templateId: number) {
    const self = this.selfPlayer
    if (!self) return
    const { sceneCollectList } = this.sceneModule.sceneInfo
    const next = sceneCollectList.getNearlyCollectByTemplateId(self.getPos(), templateId)
    const template = gameData.allTemplates.collectTemplateList.getCollect(templateId)
    if (next) this.walkToCollect(next)
    else if (template?.canAFK) self.setCollectId(WAITING_FOR_REGROWTH, templateId)
  }

  /** Walks to a point, fights automatically there and waits for respawns. */
  walkToAFK(mapId: number, point: Readonly<Point>) {
    if (!this.selfPlayer) return
    this.walkToPoint(mapId, point, AUTO_FIGHT_DISTANCE, () => this.sceneModule.attackTester.startAFK(true))
  }

  walkStop() {
    this.cancelPostponedWalk()
    this.selfPlayer?.stand()
  }

  cancelPostponedWalk() {
    this.postponedWalk = null
  }

  // ---- the walk itself

  /**
   * Unlike `walkToPoint` this does not end the fight. Returns whether the player is on his way, or already there. A walk
   * to another map continues there.
   */
  doWalk(
    mapId: number,
    target: Readonly<Point> | null,
    stopAtDistance = 0,
    callback: WalkCallback = null,
    useAstar = true,
  ) {
    const walker = this.selfPlayer
    return this.startWalk({ mapId, target, stopAtDistance, callback, useAstar, isResumable: false, walker })
  }

  private startWalk(walk: WalkOrder) {
    this.cancelPostponedWalk()
    this.lastWalk = walk
    const self = this.selfPlayer
    if (!self || !this.canWalk()) return false
    self.setCollectId(NOT_GATHERING)
    if (walk.mapId !== gameData.currentMapId) return this.teleportToOtherMap(walk)
    this.cancelTeleport()
    return this.walkOnThisMap(self, walk)
  }

  /** `MapTester` continues the walk on the other map. */
  private teleportToOtherMap({ mapId, target, stopAtDistance, callback }: WalkOrder) {
    if (!this.sceneModule.flyTester.doFly(mapId)) return false
    const place = target && { ...target }
    gameData.selfPlayerInfo?.setScenePath([TELEPORT_STEP], place, callback, stopAtDistance, mapId)
    return true
  }

  private walkOnThisMap(self: SelfScenePlayerInfo, walk: WalkOrder) {
    const here = { ...self.getPos() }
    const path = this.findPathTo(here, walk)
    const end = path.at(-1)
    if (!end) return false
    const distance = facade.stringUtils.getDistance(here, end)
    if (distance < ARRIVED_DISTANCE) {
      self.setPath([here], walk.callback)
      return true
    }
    const showsTip = false
    if (distance > MIN_RIDE_DISTANCE) this.doRider(true, showsTip)
    this.sceneModule.sceneMessageSender.sendWalk(path)
    self.setPath(path, walk.callback)
    return true
  }

  /** The server may have refused the teleport. Its goal must not start a walk when the player enters that map later. */
  private cancelTeleport() {
    const { selfPlayerInfo } = gameData
    if (selfPlayerInfo?.scenePath?.[0] === TELEPORT_STEP) selfPlayerInfo.setScenePath(null)
  }

  /** Returns an empty list if there is no path. */
  private findPathTo(here: Point, { target, stopAtDistance, useAstar }: WalkOrder): Point[] {
    if (!target || facade.stringUtils.getDistance(here, target) < ARRIVED_DISTANCE) return [here]
    return useAstar ? this.getAStarPath(here, target, stopAtDistance) : [here, { ...target }]
  }

  getAStarPath(from: Readonly<Point>, to: Readonly<Point>, stopAtDistance = 0): Point[] {
    const { stringUtils } = facade
    if (stopAtDistance > 0 && stringUtils.getDistance(from, to) <= stopAtDistance) return [{ ...from }]
    return this.cutPathEnd(stringUtils.astar.findPath(from, to) ?? [], stopAtDistance)
  }

  /** Shortens the path by `distance`, unless its new end would be blocked. Changes the given list. */
  cutPathEnd(path: Point[], distance: number) {
    const end = path.at(-1)
    const before = path.at(-2)
    if (distance <= 0 || !end || !before) return path
    const { mapEntry } = this.sceneModule
    const length = facade.stringUtils.getDistance(before, end)
    if (length <= distance) {
      path.pop()
      return path
    }
    const newEnd = {
      x: end.x + ((before.x - end.x) * distance) / length,
      y: end.y + ((before.y - end.y) * distance) / length,
    }
    if (mapEntry.mapData && !mapEntry.isBlocked(newEnd)) Object.assign(end, newEnd)
    return path
  }

  /** Mounts or dismounts. */
  doRider(value: boolean, tip = true) {
    const self = this.selfPlayer
    if (!self || !this.sceneModule.mapEntry.isReady) return
    if (self.figureInfo.characterInfo.getIsHorse() === value) return
    const refusal = value ? this.findReasonNotToMount() : null
    if (!refusal) this.sceneModule.sceneMessageSender.sendRiderUp(value)
    else if (tip) facade.tipsManager.quickTip.show(refusal)
  }

  /** If the player stands on a blocked cell, asks the server to move him to a free one, and returns false. */
  fixToNearlyCanwalk() {
    const self = this.selfPlayer
    const isStuck = self !== null && this.canWalk() && !self.isWalking && !self.isOnWalkableCell
    if (!isStuck) return true
    const { x, y } = self.getPos()
    const ground = facade.stringUtils.astar.getAroundNotEmpty(x, y)
    if (ground) this.sceneModule.sceneMessageSender.sendFixPlayerPos(ground.x, ground.y)
    return false
  }

  private get isRooted() {
    return this.selfPlayer?.buffInfo.getCanMove() === false
  }

  private get selfPlayer() {
    return this.sceneModule.sceneInfo.scenePlayerList.selfPlayer
  }

  private pickUp(drop: DropInfo) {
    const { pickupTester, sceneMessageSender } = this.sceneModule
    if (!pickupTester.canPickup(drop, true)) return
    drop.localPickEnable = false
    sceneMessageSender.sendPickup(drop.getObjId())
  }

  private findReasonNotToMount() {
    if (this.selfPlayer?.stateInfo.getIsFight()) return '战斗状态无法乘骑'
    const { copyTemplateList } = gameData.allTemplates
    if (!copyTemplateList.canRider(gameData.copyInfo.currentId)) return '当前场景无法乘骑'
    const { level, characterInfo } = this.selfPlayer!.figureInfo
    if (characterInfo.getIsBuffChange()) return '变身状态无法乘骑'
    const { riderLevel } = LevelType
    const isLevelTooLow = level < riderLevel && !characterInfo.hasHorse()
    return isLevelTooLow ? `坐骑${getText('common.tabGroupTips1', riderLevel)}` : null
  }
}
