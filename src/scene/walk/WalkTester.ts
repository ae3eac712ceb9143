import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import type { CollectInfo } from '../models/CollectInfo'
import type { DropInfo } from '../models/DropInfo'
import { NOT_YET } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

type Arrival = (() => void) | null

/** Nearer than this is there. */
const ARRIVED = 2
/** So far away it is worth mounting. */
const RIDE_DISTANCE = 600
const COLLECT_DISTANCE = 60
const AFK_DISTANCE = 60
/** In a way over several maps, in the place of a gate: the player flies. */
const FLIGHT = 0

/** Starts every walk of the self player: finds the way, tells the server, mounts for long ways. */
export class WalkTester {
  /** The first tap on the ground does not end this walk. */
  doubleClickCancel = false
  /** Of the taps on the ground during such a walk. */
  clickCount = 0
  /** The last walk, if it led to something and was no mere step aside. */
  private errand: Arrival = null
  /** Where he goes as soon as he stands on the ground, or has his feet free. */
  private postponed: Arrival = null

  constructor(private readonly sceneModule: SceneModule) {}

  setDoubleClickCancel(value: boolean) {
    this.doubleClickCancel = value
    this.clickCount = 0
  }

  canWalk() {
    return this.sceneModule.mapEntry.isReady && this.selfPlayer!.isCanMove()
  }

  // ---- walks to somewhere

  /** What the player orders: it ends his fighting. */
  walkToPoint(
    mapId: number,
    point: Readonly<Point> | null,
    stopAtDistance = 0,
    callback: Arrival = null,
    doubleClickCancel = false,
    useAstar = true,
  ) {
    this.sceneModule.attackTester.stopAFK()
    this.setDoubleClickCancel(doubleClickCancel)
    const isErrand = callback !== null || doubleClickCancel || mapId !== gameData.currentMapId
    const walk = () => this.doWalk(mapId, point, stopAtDistance, callback, useAstar, isErrand ? walk : null)
    if (this.fixToNearlyCanwalk()) walk()
    else this.postponed = walk
    if (this.isHeld) this.holdUp()
  }

  /** The server has put him back onto the ground, or a spell has ended: now he goes where he was told to. */
  goOn() {
    // On a slow line he is put back while the spell lasts, since he had walked on before he heard of it.
    if (this.isHeld) return
    const walk = this.postponed
    this.postponed = null
    walk?.()
  }

  /**
   * A spell holds his feet, or the server puts him back. With `goOn` he turns to his errand again, unless he fights or is
   * on another map by then.
   */
  holdUp() {
    const { selfPlayer: self, errand } = this
    const isFree = () => self === this.selfPlayer && self?.stateInfo.getAttackCommon()
    if (!errand || !isFree()) return
    // What he works on would call him to the next one.
    self?.setCollectId(-1)
    this.postponed = () => {
      if (isFree()) errand()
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

  /** Things are picked up from afar. */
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
    this.walkToPoint(gameData.currentMapId, collect.getPos(), COLLECT_DISTANCE, () => {
      if (this.sceneModule.sceneInfo.sceneCollectList.getCollect(id)) this.selfPlayer?.setCollectId(id, kind)
      else this.collectNext(kind)
    })
  }

  /** To where such things grow, and to work on the nearest of them. Who does so already goes on. */
  walkToCollectByTemplateId(templateId: number) {
    const template = gameData.allTemplates.collectTemplateList.getCollect(templateId)
    if (!template?.pos || !this.selfPlayer || this.selfPlayer.collectKind === templateId) return
    this.walkToPoint(template.mapId || gameData.currentMapId, template.pos, 0, () =>
      this.collectNext(templateId),
    )
  }

  /** Where others were faster he waits until something grows, if he gathers by himself. */
  collectNext(templateId: number) {
    const self = this.selfPlayer
    if (!self) return
    const { sceneCollectList } = this.sceneModule.sceneInfo
    const next = sceneCollectList.getNearlyCollectByTemplateId(self.getPos(), templateId)
    const template = gameData.allTemplates.collectTemplateList.getCollect(templateId)
    if (next) this.walkToCollect(next)
    else if (template?.canAFK) self.setCollectId(NOT_YET, templateId)
  }

  /** To fight by itself there, as long as it takes. */
  walkToAFK(mapId: number, point: Readonly<Point>) {
    if (!this.selfPlayer) return
    this.walkToPoint(mapId, point, AFK_DISTANCE, () => this.sceneModule.attackTester.startAFK(true))
  }

  walkStop() {
    this.forgetPostponed()
    this.selfPlayer?.stand()
  }

  /** He wants something else by now. */
  forgetPostponed() {
    this.postponed = null
  }

  // ---- the walk itself

  /**
   * A walk to another map goes on there. Where no way leads to, nothing starts and the callback is never called;
   * without a target the player has arrived. The errand is what he begins anew when a spell has held him up.
   */
  doWalk(
    mapId: number,
    target: Readonly<Point> | null,
    stopAtDistance = 0,
    callback: Arrival = null,
    useAstar = true,
    errand: Arrival = null,
  ) {
    this.forgetPostponed()
    this.errand = errand
    const self = this.selfPlayer
    if (!self || !this.canWalk()) return
    self.setCollectId(-1)
    if (mapId !== gameData.currentMapId) {
      if (!this.sceneModule.flyTester.doFly(mapId)) return
      const place = target && { ...target }
      gameData.selfPlayerInfo?.setScenePath([FLIGHT], place, callback, stopAtDistance, mapId)
      return
    }
    this.forgetFlight()
    const { x, y } = self.getPos()
    const here = { x, y }
    const path = this.findWay(here, target, stopAtDistance, useAstar)
    const end = path.at(-1)
    if (!end) return
    const distance = facade.stringUtils.getDistance(here, end)
    if (distance < ARRIVED) {
      self.setPath([here], callback)
      return
    }
    if (distance > RIDE_DISTANCE) this.doRider(true, false)
    this.sceneModule.sceneMessageSender.sendWalk(path)
    self.setPath(path, callback)
  }

  /** The server may have refused it: what he wanted there must not call him on the next map that he enters. */
  private forgetFlight() {
    const { selfPlayerInfo } = gameData
    if (selfPlayerInfo?.scenePath?.[0] === FLIGHT) selfPlayerInfo.setScenePath(null)
  }

  private findWay(
    here: Point,
    target: Readonly<Point> | null,
    stopAtDistance: number,
    useAstar: boolean,
  ): Point[] {
    if (!target || facade.stringUtils.getDistance(here, target) < ARRIVED) return [here]
    if (useAstar) return this.getAStarPath(here, target, stopAtDistance)
    return [here, { x: target.x, y: target.y }]
  }

  getAStarPath(from: Readonly<Point>, to: Readonly<Point>, stopAtDistance = 0): Point[] {
    const { stringUtils } = facade
    if (stopAtDistance > 0 && stringUtils.getDistance(from, to) <= stopAtDistance) return [{ ...from }]
    return this.cutPathEnd(stringUtils.astar.findPath(from, to) ?? [], stopAtDistance)
  }

  /** Ends the path that much earlier, unless there is no ground there. It changes the list that it is given. */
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
    if (mapEntry.ground && !mapEntry.isBlocked({ x, y })) {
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
    const refusal = value ? this.findRefusal() : null
    if (!refusal) this.sceneModule.sceneMessageSender.sendRiderUp(value)
    else if (tip) facade.tipsManager.quickTip.show(refusal)
  }

  /** A player who stands where nobody can stand asks to be put back, and does not walk before that. */
  fixToNearlyCanwalk() {
    const self = this.selfPlayer
    if (!self || !this.canWalk() || self.isWalking || self.isOnGround) return true
    const { x, y } = self.getPos()
    const ground = facade.stringUtils.astar.getAroundNotEmpty(x, y)
    if (ground) this.sceneModule.sceneMessageSender.sendFixPlayerPos(ground.x, ground.y)
    return false
  }

  /** By a spell. */
  private get isHeld() {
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

  /** Why the player may not mount now. */
  private findRefusal() {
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
