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

const TICKS_PER_NPC = 2

/** Everybody to talk to on the map, as the tables place them, with what they have for the player. */
export class SceneNpcList extends EventDispatcher {
  private readonly npcList = new SceneObjectTable<NpcInfo>()
  /** Not shown yet. */
  private readonly addQueue: NpcInfo[] = []
  /** Those of this map were made. */
  private isBuilt = false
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
    if (this.isBuilt || path !== gameData.currentMapDataPath) return
    this.isBuilt = true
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
    return this.npcList.getNearly(point)
  }

  /** They wait for the own player, whose arrival decides who is near enough to be seen. */
  tick() {
    if (++this._frameCount < TICKS_PER_NPC) return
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

  /** What can be handed in comes before what can be accepted, and that before what is under way. */
  npcStateChange(npc: NpcInfo | undefined) {
    npc?.setTaskState(this.findTaskState(npc.getObjId()))
  }

  /** A task that was handed in may open others, unless it is one that nobody gives or takes. */
  fleshNpcState(event?: GameEvent<number | undefined>) {
    if (event?.data) {
      const template = gameData.taskList.getCompleteTask(event.data)?.getTemplate()
      if (!template?.acceptNpc && !template?.finishNpc) return
    }
    for (const npc of this.npcList.values()) this.npcStateChange(npc)
  }

  /** Who enters the same map again finds everybody where he left them. */
  clear() {
    if (gameData.preMapId === gameData.currentMapId) return
    this.isBuilt = false
    this.addQueue.length = 0
    this.npcList.disposeAll()
  }

  private findTaskState(npcId: number) {
    const { taskList } = gameData
    if (!taskList) return NpcTaskState.none
    const [finished, notFinished] = taskList.getNotSumbitByNpcId(npcId)
    if (finished.length > 0) return NpcTaskState.canSubmit
    if (taskList.getCanAcceptByNpcId(npcId).length > 0) return NpcTaskState.canAccept
    return notFinished.length > 0 ? NpcTaskState.notFinished : NpcTaskState.none
  }
}
