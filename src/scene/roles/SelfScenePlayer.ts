import type { GameEvent } from '../../core/GameEvent'
import { LoadOrder } from '../../core/LoadOrder'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { AutoFightBehavior } from '../combat/AutoFightBehavior'
import { CollectBehavior } from '../combat/CollectBehavior'
import type { SceneController } from '../map/SceneController'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { ScenePlayerView } from './ScenePlayerView'

const NEWS_ORDER = 10

const TICKS_PER_PICKUP = 2
const TICKS_PER_PAD_STEP = 7
const TICKS_PER_LOOK = 15

/** A drop lies there for a moment before the server is asked for it. */
const PICKUP_DELAY = 30
const PAD_CELLS = 2

/** Shows the own player, and does what he does by himself: picks up, passes gates, turns to whoever is near. */
export class SelfScenePlayer extends ScenePlayerView<SelfScenePlayerInfo> {
  protected override readonly loadOrder = LoadOrder.now
  private _frameCount = 0
  private autoFight: AutoFightBehavior | null = null
  private collecting: CollectBehavior | null = null
  /** Effects of what has just happened to him. */
  private readonly news = new Set<number>()
  /** Drops that he is about to pick up, and since how many frames. */
  private readonly _pickupList = new Map<number, number>()
  /** Who arrives at a gate must step away from it before it takes him anywhere. */
  private _gateLeft = false
  private _gateEntered = false

  override initView(info: SelfScenePlayerInfo, controller: SceneController) {
    super.initView(info, controller)
    this.autoFight = new AutoFightBehavior(info)
    this.collecting = new CollectBehavior(info)
    this.keepScenePos()
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    const count = ++this._frameCount
    this.showNews()
    this.doDrop()
    if (count % TICKS_PER_PICKUP === 0) this.chooseDrop()
    if (count % TICKS_PER_PAD_STEP === 0) this.followPad()
    if (count % TICKS_PER_LOOK !== 0) return
    this.checkGate()
    if (!this._info.isWalking && !this._info.stateInfo.getAFK()) this.selectAtarget()
  }

  // ---- what the player hears of himself

  private levelUpdateHandler() {
    this.news.add(gameData.allTemplates.effectTemplateList.UPGRADE)
  }

  private taskAcceptHandler() {
    this.news.add(gameData.allTemplates.effectTemplateList.TASK_ACCEPT)
  }

  /** Without a task the list has only begun anew. */
  private taskSubmitHandler({ data: taskId }: GameEvent<number | undefined>) {
    if (taskId) this.news.add(gameData.allTemplates.effectTemplateList.TASK_SUBMIT)
  }

  private showNews() {
    if (this.news.size === 0) return
    for (const effectId of this.news) {
      facade.effectManager.setEffect(effectId, false, null, this, true, null, false, undefined, NEWS_ORDER)
    }
    this.news.clear()
  }

  // ---- drops

  private chooseDrop() {
    if (this._info.stateInfo.getIsDead()) return
    const drop = this.getADrop()
    if (!drop) return
    drop.localPickEnable = false
    this._pickupList.set(drop.getObjId(), 0)
  }

  private getADrop() {
    return this._controller.sceneModule.pickupTester.findNext(this._info.getPos())
  }

  private doDrop() {
    for (const [id, frames] of this._pickupList) {
      if (frames < PICKUP_DELAY) {
        this._pickupList.set(id, frames + 1)
        continue
      }
      this._pickupList.delete(id)
      this._controller.sceneModule.sceneMessageSender.sendPickup(id)
    }
  }

  // ---- ways

  /** Whoever steers with one thumb and strikes with the other wants both: the blow first, then the way. */
  private followPad() {
    const { isSteering, touchWalkValue, currentMapId } = gameData
    const owesBlow = this.autoFight?.owesBlow
    const isComing = owesBlow && this._info.isExpected
    if (!isSteering || isComing) return
    const { walkTester } = this._controller.sceneModule
    walkTester.forgetPostponed()
    if (!walkTester.canWalk() || !walkTester.fixToNearlyCanwalk()) return
    const { astar } = facade.stringUtils
    const point = astar.getForeworkCanwalkPoint(this._info.getPos(), touchWalkValue, PAD_CELLS)
    if (!point) return
    // While he rests from the last blow he steps on, and this order stands.
    if (owesBlow) walkTester.doWalk(currentMapId, point, 0, null, false)
    else walkTester.walkToPoint(currentMapId, point, 0, null, false, false)
    // The next step begins before this one has ended.
    this.clearSelectTarget()
  }

  /** Each visit to a gate that refuses him tells the reason once. */
  private checkGate() {
    const gate = this._controller.sceneInfo.sceneGateList.getNearlyGate(this._info.getPos())
    if (!gate) this._gateLeft = true
    else if (this._gateLeft && !this._gateEntered) {
      this._gateLeft = false
      this._gateEntered = this._controller.gotoMap(gate.getObjId())
    }
  }

  // ---- whom he looks at

  private clearSelectTarget() {
    this._controller.sceneInfo.fightOrder.forgetFar()
  }

  private selectAtarget() {
    this._controller.sceneInfo.fightOrder.lookAround()
  }

  // ---- what differs from other players

  override responseMouse() {
    return false
  }

  protected override moveHandler() {
    super.moveHandler()
    this._controller.sceneModule.mapController.setFocus()
    this.keepScenePos()
  }

  /** Panels ask the own player's data where he is. */
  private keepScenePos() {
    if (gameData.selfPlayerInfo) gameData.selfPlayerInfo.scenePos = this._info.getPos()
  }

  /** He runs, and does not glide along in the pose of his last blow. */
  protected override walkStartHandler() {
    this.stopAttack()
    super.walkStartHandler()
  }

  protected override walkCompleteHandler() {
    // A rider ends a short step before the pad is looked at again, and would glide through each in its first picture.
    if (facade.stringUtils.pointsEqual(this._info.getPos(), this._info.pathTarget)) this.followPad()
    super.walkCompleteHandler()
    this.clearSelectTarget()
  }

  protected override doDead() {
    super.doDead()
    this._info.setCollectId(-1)
    const { attackTester, scenePanelController } = this._controller.sceneModule
    attackTester.stopAFK()
    scenePanelController.showRelivePanel()
  }

  private collectUpdateHandler() {
    this.collecting?.init(this._info.getCollectId())
  }

  // ---- from the first moment to the last

  protected override addListeners() {
    super.addListeners()
    const { dispatcher } = facade
    this._info.figureInfo.addEventListener(EventNames.playerInfo_levelUpdate, this.levelUpdateHandler, this)
    this._info.addEventListener(EventNames.playerInfo_collect, this.collectUpdateHandler, this)
    dispatcher.addEventListener(EventNames.common_taskSubmit, this.taskSubmitHandler, this)
    dispatcher.addEventListener(EventNames.common_taskAccept, this.taskAcceptHandler, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    const { dispatcher } = facade
    this._info.figureInfo.removeEventListener(
      EventNames.playerInfo_levelUpdate,
      this.levelUpdateHandler,
      this,
    )
    this._info.removeEventListener(EventNames.playerInfo_collect, this.collectUpdateHandler, this)
    dispatcher.removeEventListener(EventNames.common_taskSubmit, this.taskSubmitHandler, this)
    dispatcher.removeEventListener(EventNames.common_taskAccept, this.taskAcceptHandler, this)
  }

  override dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.autoFight?.dispose()
    this.autoFight = null
    this.collecting?.dispose()
    this.collecting = null
    super.dispose()
  }
}
