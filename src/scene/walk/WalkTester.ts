import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import type { CollectInfo } from '../models/CollectInfo'
import type { DropInfo } from '../models/DropInfo'
import { WAITING_FOR_REGROWTH } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

type WalkCallback = (() => void) | null

const ARRIVED_DISTANCE = 2
/** The player mounts for longer walks than this, in pixels. */
const MIN_RIDE_DISTANCE = 600
const GATHERING_DISTANCE = 60
const AUTO_FIGHT_DISTANCE = 60
/** Stands for a flight in `scenePath`, where all other numbers are ids of gates. */
const FLIGHT_STEP = 0

/** Starts every walk of the own player: finds the path, tells the server, and mounts for long distances. */
export class WalkTester {
  /** Only the second tap on the ground cancels this walk. */
  doubleClickCancel = false
  /** Taps on the ground during such a walk. */
  clickCount = 0
  /** Starts the present walk again after an interruption. Null for a plain walk to a tapped spot. */
  private restartWalk: WalkCallback = null
  /** Starts when the player can walk again: when a root effect has ended, or the server has corrected his position. */
  private postponedWalk: WalkCallback = null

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
    const isResumable = callback !== null || doubleClickCancel || mapId !== gameData.currentMapId
    const walk = () =>
      this.doWalk(mapId, point, stopAtDistance, callback, useAstar, isResumable ? walk : null)
    if (this.fixToNearlyCanwalk()) walk()
    else this.postpone(walk)
    if (this.isRooted) this.postponeCurrentWalk()
  }

  /** Called when a root effect has ended, or the server has corrected the player's position. */
  startPostponedWalk() {
    // With a high latency the player walks on for a moment after he is rooted, and the server corrects his position.
    if (this.isRooted) return
    const walk = this.postponedWalk
    this.postponedWalk = null
    walk?.()
  }

  /** The player was rooted, or the server corrected his position. `startPostponedWalk` resumes the walk. */
  postponeCurrentWalk() {
    const { selfPlayer: self, restartWalk } = this
    if (!restartWalk || !self?.stateInfo.getAttackCommon()) return
    // Otherwise the gathering would lead the player to the next collect point.
    self.setCollectId(-1)
    this.postpone(restartWalk)
  }

  /** The walk is dropped if the player fights or is on another map by then. */
  private postpone(walk: () => void) {
    const { selfPlayer: self } = this
    this.postponedWalk = () => {
      if (self === this.selfPlayer && self?.stateInfo.getAttackCommon()) walk()
    }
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
    const [id, kind] = [collect.getObjId(), collect.templateId]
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

  /** If none is left, the player waits for the next one, provided that this kind allows automatic gathering. */
  collectNearest(templateId: number) {
    const self = this.selfPlayer
    if (!self) return
    const { sceneCollectList } = this.sceneModule.sceneInfo
    const next = sceneCollectList.getNearlyCollectByTemplateId(self.getPos(), templateId)
    const template = gameData.allTemplates.collectTemplateList.getCollect(templateId)
    if (next) this.walkToCollect(next)
    else if (template?.canAFK) self.setCollectId(WAITING_FOR_REGROWTH, templateId)
  }

  /** Walks there, fights automatically and waits for respawns. */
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
   * A walk to another map continues there. Without a path nothing starts and the callback is never called; without a
   * target it is called at once. `restart` starts the walk again after an interruption.
   */
  doWalk(
    mapId: number,
    target: Readonly<Point> | null,
    stopAtDistance = 0,
    callback: WalkCallback = null,
    useAstar = true,
    restart: WalkCallback = null,
  ) {
    this.cancelPostponedWalk()
    this.restartWalk = restart
    const self = this.selfPlayer
    if (!self || !this.canWalk()) return
    self.setCollectId(-1)
    if (mapId !== gameData.currentMapId) {
      if (!this.sceneModule.flyTester.doFly(mapId)) return
      const place = target && { ...target }
      gameData.selfPlayerInfo?.setScenePath([FLIGHT_STEP], place, callback, stopAtDistance, mapId)
      return
    }
    this.cancelFlight()
    const { x, y } = self.getPos()
    const here = { x, y }
    const path = this.findPathTo(here, target, stopAtDistance, useAstar)
    const end = path.at(-1)
    if (!end) return
    const distance = facade.stringUtils.getDistance(here, end)
    if (distance < ARRIVED_DISTANCE) {
      self.setPath([here], callback)
      return
    }
    if (distance > MIN_RIDE_DISTANCE) this.doRider(true, false)
    this.sceneModule.sceneMessageSender.sendWalk(path)
    self.setPath(path, callback)
  }

  /** The server may have refused the flight. Its goal must not start a walk when the player enters that map later. */
  private cancelFlight() {
    const { selfPlayerInfo } = gameData
    if (selfPlayerInfo?.scenePath?.[0] === FLIGHT_STEP) selfPlayerInfo.setScenePath(null)
  }

  private findPathTo(
    here: Point,
    target: Readonly<Point> | null,
    stopAtDistance: number,
    useAstar: boolean,
  ): Point[] {
    if (!target || facade.stringUtils.getDistance(here, target) < ARRIVED_DISTANCE) return [here]
    if (useAstar) return this.getAStarPath(here, target, stopAtDistance)
    return [here, { x: target.x, y: target.y }]
  }

  getAStarPath(from: Readonly<Point>, to: Readonly<Point>, stopAtDistance = 0): Point[] {
    const { stringUtils } = facade
    if (stopAtDistance > 0 && stringUtils.getDistance(from, to) <= stopAtDistance) return [{ ...from }]
    return this.cutPathEnd(stringUtils.astar.findPath(from, to) ?? [], stopAtDistance)
  }

  /** Shortens the path by that distance, unless its new end would be blocked. Changes the given list. */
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
    const x = end.x + ((before.x - end.x) * distance) / length
    const y = end.y + ((before.y - end.y) * distance) / length
    if (mapEntry.mapData && !mapEntry.isBlocked({ x, y })) {
      end.x = x
      end.y = y
    }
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
    if (!self || !this.canWalk() || self.isWalking || self.isOnWalkableCell) return true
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
    return level < riderLevel && !characterInfo.hasHorse()
      ? `坐骑${getText('common.tabGroupTips1', riderLevel)}`
      : null
  }
}
