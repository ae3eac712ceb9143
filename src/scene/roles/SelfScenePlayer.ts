import type { GameEvent } from '../../core/GameEvent'
import { LoadPriority } from '../../core/LoadPriority'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import { AutoFightBehavior } from '../combat/AutoFightBehavior'
import { CollectBehavior } from '../combat/CollectBehavior'
import type { SceneController } from '../map/SceneController'
import { NOT_GATHERING, type SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { ScenePlayerView } from './ScenePlayerView'

const EFFECT_Z_ORDER = 10

const TICKS_PER_DROP_SEARCH = 2
const TICKS_PER_PAD_STEP = 7
/** How often the player looks for gates and targets around him. */
const TICKS_PER_LOOK_AROUND = 15

/** Frames between choosing a drop and asking the server for it. Meanwhile the player sees the drop on the ground. */
const PICKUP_DELAY = 30
/** The length of a step with the virtual pad, in cells of the map. */
const PAD_STEP_CELLS = 2

/**
 * The local player's view, with all that he does by himself: picking up drops, passing gates, following the pad,
 * selecting the nearest target.
 */
export class SelfScenePlayer extends ScenePlayerView<SelfScenePlayerInfo> {
  protected override readonly loadPriority = LoadPriority.now
  private _frameCount = 0
  private autoFight: AutoFightBehavior | null = null
  private collectBehavior: CollectBehavior | null = null
  /** Ids of effects to be shown, such as that of a level-up. */
  private readonly pendingEffects = new Set<number>()
  /** Whether words such as "任务完成" stand over the player. */
  private hasWordsOverHead = false
  /** Ids of drops that will be picked up, with the number of frames since they were chosen. */
  private readonly _pickupList = new Map<number, number>()
  /** Whether the player has stepped away from the gate at which he arrived. Only then can he pass one. */
  private _gateLeft = false
  /** Whether a gate has let the player pass. He is about to leave this map. */
  private _gateEntered = false

  override initView(info: SelfScenePlayerInfo, controller: SceneController) {
    super.initView(info, controller)
    this.autoFight = new AutoFightBehavior(info)
    this.collectBehavior = new CollectBehavior(info)
    this.saveScenePos()
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    this._frameCount++
    this.showPendingEffects()
    this.doDrop()
    if (this._frameCount % TICKS_PER_DROP_SEARCH === 0) this.chooseDropToPickUp()
    if (this._frameCount % TICKS_PER_PAD_STEP === 0) this.walkByPad()
    if (this._frameCount % TICKS_PER_LOOK_AROUND === 0) this.checkGateAndTarget()
  }

  private checkGateAndTarget() {
    this.passNearbyGate()
    if (!this._info.isWalking && !this._info.stateInfo.getAFK()) this.selectAtarget()
  }

  // ---- effects of level-ups and tasks

  private levelUpdateHandler() {
    this.pendingEffects.add(gameData.allTemplates.effectTemplateList.UPGRADE)
  }

  private taskAcceptHandler() {
    this.pendingEffects.add(gameData.allTemplates.effectTemplateList.TASK_ACCEPT)
  }

  /** Without a task id the event only says that the task list was reloaded. */
  private taskSubmitHandler({ data: taskId }: GameEvent<number | undefined>) {
    if (taskId) this.pendingEffects.add(gameData.allTemplates.effectTemplateList.TASK_SUBMIT)
  }

  /**
   * The words for finished and accepted tasks stand in the same place, so they are shown one after the other: most tasks
   * are followed by the next one at once.
   */
  private showPendingEffects() {
    for (const effectId of this.pendingEffects) {
      const isWords = effectId !== gameData.allTemplates.effectTemplateList.UPGRADE
      if (isWords && this.hasWordsOverHead) continue
      this.pendingEffects.delete(effectId)
      const effect = facade.effectManager.make(effectId)?.addTo(this, EFFECT_Z_ORDER)
      if (effect && isWords) {
        this.hasWordsOverHead = true
        effect.setCallback(this.wordsEndHandler, this)
      }
      effect?.play()
    }
  }

  private wordsEndHandler() {
    this.hasWordsOverHead = false
  }

  // ---- drops

  private chooseDropToPickUp() {
    if (this._info.stateInfo.getIsDead()) return
    const drop = this.getADrop()
    if (!drop) return
    drop.localPickEnable = false
    this._pickupList.set(drop.getObjId(), 0)
  }

  private getADrop() {
    return this._controller.sceneModule.pickupTester.findNextDrop(this._info.getPos())
  }

  /** Asks the server for the drops that were chosen a moment ago. */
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

  // ---- pad and gates

  /** While the player steers with the virtual pad, he walks one step after the other where it points. */
  private walkByPad() {
    if (!gameData.isSteering || this.isApproachingTarget) return
    const { walkTester } = this._controller.sceneModule
    walkTester.cancelPostponedWalk()
    if (!walkTester.canWalk() || !walkTester.fixToNearlyCanwalk()) return
    const { astar } = facade.stringUtils
    const goal = astar.getForeworkCanwalkPoint(this._info.getPos(), gameData.touchWalkValue, PAD_STEP_CELLS)
    if (!goal) return
    this.walkStraightTo(goal)
    // Called for each step, because the next one often replaces it before `walkCompleteHandler` is called.
    this.clearSelectTarget()
  }

  /** Whether the player walks to the target of a skill that was pressed while steering. This goes before the pad. */
  private get isApproachingTarget() {
    return this.autoFight?.hasPressedSkill === true && this._info.hasArrivalCallback
  }

  private walkStraightTo(goal: Readonly<Point>) {
    const { walkTester } = this._controller.sceneModule
    const { currentMapId } = gameData
    const stopAtDistance = 0
    const callback = null
    const doubleClickCancel = false
    const useAstar = false
    // While the pressed skill is on cooldown the player walks on, but `walkToPoint` would end his attack.
    if (this.autoFight?.hasPressedSkill) {
      walkTester.doWalk(currentMapId, goal, stopAtDistance, callback, useAstar)
    } else {
      walkTester.walkToPoint(currentMapId, goal, stopAtDistance, callback, doubleClickCancel, useAstar)
    }
  }

  private passNearbyGate() {
    const gate = this._controller.sceneInfo.sceneGateList.getNearlyGate(this._info.getPos())
    if (!gate) {
      this._gateLeft = true
      return
    }
    if (!this._gateLeft || this._gateEntered) return
    // A gate that refuses the player says why. He must step away before he is told again.
    this._gateLeft = false
    this._gateEntered = this._controller.gotoMap(gate.getObjId())
  }

  // ---- target selection

  private clearSelectTarget() {
    this._controller.sceneInfo.targeting.deselectOutOfReach()
  }

  private selectAtarget() {
    this._controller.sceneInfo.targeting.selectNearest()
  }

  // ---- what differs from other players

  override responseMouse() {
    return false
  }

  protected override moveHandler() {
    super.moveHandler()
    this._controller.sceneModule.mapController.setFocus()
    this.saveScenePos()
  }

  /** Panels read the player's position from `selfPlayerInfo`. */
  private saveScenePos() {
    if (gameData.selfPlayerInfo) gameData.selfPlayerInfo.scenePos = this._info.getPos()
  }

  /** Ends the attack animation; otherwise the player would slide along in his attack pose. */
  protected override walkStartHandler() {
    this.stopAttack()
    super.walkStartHandler()
  }

  protected override walkCompleteHandler() {
    // A rider finishes a step before `tick` looks at the pad again. If the next step did not start at once, his walk
    // animation would restart each time and never get past its first frame.
    if (facade.stringUtils.pointsEqual(this._info.getPos(), this._info.pathTarget)) this.walkByPad()
    super.walkCompleteHandler()
    this.clearSelectTarget()
  }

  protected override doDead() {
    super.doDead()
    this._info.setCollectId(NOT_GATHERING)
    const { attackTester, scenePanelController } = this._controller.sceneModule
    attackTester.stopAFK()
    scenePanelController.showRelivePanel()
  }

  private collectUpdateHandler() {
    this.collectBehavior?.init(this._info.getCollectId())
  }

  // ---- listeners and disposal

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
    this.collectBehavior?.dispose()
    this.collectBehavior = null
    super.dispose()
  }
}
