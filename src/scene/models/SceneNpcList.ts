import { EventDispatcher } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { NpcTemplateInfo } from '../../data/templates/NpcTemplateList'
import type { Point } from '../../engine/geometry'
import type { TaskInfo } from '../../features/tasks/TaskInfo'
import type { SceneInfo } from '../SceneInfo'
import { NpcInfo, NpcTaskState } from './NpcInfo'
import { removeItem } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'

/** Waiting NPCs appear one by one, at this interval. */
const TICKS_PER_APPEARANCE = 2

/** The NPCs on the map, with the state of their tasks. Their places come from the NPC table. */
export class SceneNpcList extends EventDispatcher {
  private readonly npcList = new SceneObjectTable<NpcInfo>()
  /** NPCs that are not shown yet. */
  private readonly addQueue: NpcInfo[] = []
  private hasAddedNpcs = false
  private _frameCount = 0

  constructor(private readonly _sceneInfo: SceneInfo) {
    super()
    const { dispatcher, ticker } = facade
    _sceneInfo.sceneMapList.addEventListener(EventNames.sceneInfo_mapData, this.mapDataComplete, this)
    dispatcher.addEventListener(EventNames.common_taskSubmit, this.fleshNpcState, this)
    dispatcher.addEventListener(EventNames.common_taskStateUpdate, this.taskStateUpdate, this)
    ticker.addTick(this.tick, this)
  }

  mapDataComplete({ data: path }: GameEvent<string>) {
    if (this.hasAddedNpcs || path !== gameData.currentMapDataPath) return
    this.hasAddedNpcs = true
    const rows = gameData.allTemplates.npcTemplateList.getNpcByScene(gameData.currentMapId) ?? []
    for (const row of rows) this.addNpc(row)
    this.fleshNpcState()
  }

  addNpc(template: NpcTemplateInfo) {
    const npc = new NpcInfo(this._sceneInfo.sceneModule, template)
    npc.setPos({ x: template.sceneX, y: template.sceneY }, false)
    this.addQueue.push(npc)
    this.npcList.set(npc.getObjId(), npc)
  }

  removeNpc(id: number) {
    const npc = this.npcList.get(id)
    if (!npc) return
    removeItem(this.addQueue, npc)
    this.npcList.delete(id)
    this._sceneInfo.clearSelectObjWhenDead(npc)
    this.tell(EventNames.sceneInfo_removeNpc, npc)
    npc.dispose()
  }

  getNpcs(): ReadonlyMap<number, NpcInfo> {
    return this.npcList
  }

  getNearlyNpc(point: Readonly<Point>) {
    return this.npcList.getNearest(point)
  }

  /** NPCs wait for the local player, since only those near him are shown. */
  tick() {
    if (++this._frameCount < TICKS_PER_APPEARANCE) return
    this._frameCount = 0
    if (!this._sceneInfo.scenePlayerList.selfPlayer) return
    const npc = this.addQueue.shift()
    if (npc) this.tell(EventNames.sceneInfo_addNpc, npc)
  }

  taskStateUpdate({ data: task }: GameEvent<TaskInfo>) {
    const template = task?.getTemplate()
    if (!task || !template) return
    const isFinished = task.state === CommonStaticType.task_finishNotSubmit
    if (task.isNewAccept) this.npcStateChange(this.npcList.get(template.acceptNpc))
    if (task.isNewAccept || isFinished) this.npcStateChange(this.npcList.get(template.finishNpc))
  }

  /** Updates the icon over an NPC. */
  npcStateChange(npc: NpcInfo | undefined) {
    npc?.setTaskState(this.findTaskState(npc.getObjId()))
  }

  /** Updates the icons of all NPCs, since a completed task may unlock others. The event has the id of that task. */
  fleshNpcState(event?: GameEvent<number | undefined>) {
    if (event?.data && !hasNpc(event.data)) return
    for (const npc of this.npcList.values()) this.npcStateChange(npc)
  }

  /** A player who enters the same map again keeps its NPCs. */
  clear() {
    if (gameData.preMapId === gameData.currentMapId) return
    this.hasAddedNpcs = false
    this.addQueue.length = 0
    this.npcList.disposeAll()
  }

  /** Tasks that can be handed in come first, then those that can be accepted, then those in progress. */
  private findTaskState(npcId: number) {
    const { taskList } = gameData
    if (!taskList) return NpcTaskState.none
    const [finished, notFinished] = taskList.getNotSumbitByNpcId(npcId)
    if (finished.length > 0) return NpcTaskState.canSubmit
    if (taskList.getCanAcceptByNpcId(npcId).length > 0) return NpcTaskState.canAccept
    return notFinished.length > 0 ? NpcTaskState.notFinished : NpcTaskState.none
  }
}

/** Whether a completed task was accepted from an NPC, or handed in to one. */
function hasNpc(taskId: number) {
  const template = gameData.taskList.getCompleteTask(taskId)?.getTemplate()
  return Boolean(template?.acceptNpc || template?.finishNpc)
}
