import { facade, gameData } from '../../core/roots'
import type { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { bool, i8, i16, i32, mapped, str, wireRecord } from '../../net/wire'
import { itemList, numberList, textGroupList } from '../compactTexts'
import { getText } from '../getText'
import { type TriggerInfo, triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

export const TaskType = { main: 1, branch: 2, ring: 3, club: 4, guide: 5 } as const

export const ANY_CAREER = -1

/** Whether the player can accept a task. Main tasks are already shown while his level is too low (`waitsForLevel`). */
export const CanAccept = { no: 0, waitsForLevel: 1, yes: 2 } as const

/** An item in a task's reward. */
export class TaskAwardInfo {
  constructor(
    readonly templateId: number,
    readonly count: number,
    /** The strengthening level. Only for equipment, like `quality`. */
    readonly qhLevel = 0,
    readonly quality = 0,
    /** The career that gets the item; 0 stands for all. */
    readonly needCareer = 0,
  ) {}
}

const taskAwards = mapped(
  textGroupList,
  groups =>
    groups
      .filter(([id]) => id !== '')
      .map(([id, count, ...rest]) => new TaskAwardInfo(Number(id), Number(count), ...rest.map(Number))),
  awards =>
    awards.map(({ templateId, count, qhLevel, quality, needCareer }) =>
      [templateId, count, qhLevel, quality, needCareer].map(String),
    ),
)

/** A task: its requirements, NPCs, triggers and reward. */
export class TaskTemplateInfo extends wireRecord({
  id: i32,
  /** The chain to which the task belongs. A player has one task of a chain at a time. */
  groupId: i32,
  type: i8,
  title: str,
  /** 3 if the client counts the progress itself. */
  condition: i32,
  /** The objectives: a monster, an item or a kind of action, and how often it is needed. */
  termList: itemList,
  // The NPCs who give the task and take it back, and the ids of what they say
  acceptNpc: i32,
  acceptContentId: str,
  finishNpc: i32,
  finishContentId: str,
  // The task can be accepted between these times, in seconds
  beginDate: i32,
  endDate: i32,
  /** The immortal rank that the task requires; 0 stands for any. */
  xianwei: i16,
  maxLv: i16,
  minLv: i16,
  needCareer: i8,
  /** Whether `submitTriggers` run by themselves when the player has handed the task in. */
  isAuto: bool,
  /** Before this task the player must have finished one of these tasks. */
  preTaskIds: numberList,
  acceptTriggers: triggerList,
  notFinishTrigger: triggerList, // unused, see `handleNotFinishTrigger`
  finishTrigger: triggerList,
  submitTriggers: triggerList,
  awardList: taskAwards,
}) {
  private acceptContent = ''
  private finishContent = ''

  /** One of `CanAccept`. */
  getCanAccept() {
    const player = gameData.selfPlayerInfo
    if (!player || player.level > this.maxLv) return CanAccept.no
    if (!this.isFor(player) || !this.isInTime() || !this.hasFinishedPreTask()) return CanAccept.no
    if (player.level >= this.minLv) return CanAccept.yes
    return this.type === TaskType.main ? CanAccept.waitsForLevel : CanAccept.no
  }

  getTaskTypeName() {
    return getText(`SceneTaskPanel.typeName${this.type}`)
  }

  getAcceptContent() {
    this.acceptContent ||= facade.descriptTable.getDescript(this.acceptContentId)
    return this.acceptContent
  }

  getFinishContent() {
    this.finishContent ||= facade.descriptTable.getDescript(this.finishContentId)
    return this.finishContent
  }

  isAutoSubmit() {
    return this.type === TaskType.ring || this.type === TaskType.club
  }

  isAutoAccept() {
    return this.isAutoSubmit() || this.type === TaskType.guide
  }

  /** Whether the player has the right career and immortal rank, and a club for a club task. */
  private isFor({ clubId, career, xianwei }: SelfPlayerInfo) {
    if (this.type === TaskType.club && clubId === 0) return false
    if (this.needCareer !== ANY_CAREER && this.needCareer !== career) return false
    // A task that follows another one does not check the immortal rank again.
    const requiresRank = this.xianwei !== 0 && this.preTaskIds.length === 0
    return !requiresRank || this.xianwei === xianwei
  }

  private isInTime() {
    const now = gameData.serverTime.getSystemTimeSec()
    return now >= this.beginDate && now <= this.endDate
  }

  /** Whether the player has finished at least one of the tasks that must come before this one. */
  private hasFinishedPreTask() {
    if (this.preTaskIds.length === 0) return true
    return this.preTaskIds.some(id => id > 0 && gameData.taskList.getCompleteTask(id))
  }
}

export class TaskTemplateList extends TemplateList {
  readonly list = new Map<number, TaskTemplateInfo>()
  /** By the NPC that gives the task, then by task id. */
  readonly listByAcceptNpc = new Map<number, Map<number, TaskTemplateInfo>>()

  override getSliceSize() {
    return 300
  }

  override parseItem() {
    const info = new TaskTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    const tasksOfNpc = this.listByAcceptNpc.get(info.acceptNpc) ?? new Map<number, TaskTemplateInfo>()
    this.listByAcceptNpc.set(info.acceptNpc, tasksOfNpc.set(info.id, info))
  }

  getTask(id: number) {
    return this.list.get(id)
  }

  handleSubmitTrigger(id: number) {
    this.runTriggers(this.list.get(id)?.submitTriggers)
  }

  handleFinishTrigger(id: number) {
    this.runTriggers(this.list.get(id)?.finishTrigger)
  }

  /** Leads the player to the goal of an unfinished task again, with the triggers that ran when he accepted it. */
  handleNotFinishTrigger(id: number) {
    this.runTriggers(this.list.get(id)?.acceptTriggers)
  }

  private runTriggers(triggers?: TriggerInfo[]) {
    if (triggers) facade.triggerManager.handlerList(triggers)
  }
}
