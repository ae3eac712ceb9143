import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { type TaskTemplateInfo, TaskType } from '../../data/templates/TaskTemplateList'

/** A task that the player has accepted and not handed in yet. */
export class TaskInfo extends EventDispatcher {
  taskId = 0
  /** The server has just confirmed that it was accepted. */
  isNewAccept = false
  /** What is still missing of each of the task's terms; null before the first update. */
  needCounts: number[] | null = null
  /** One of the task states; 0 before the first update. */
  state = 0
  private template: TaskTemplateInfo | null = null

  setTaskId(templateId: number) {
    this.taskId = templateId
    this.template = gameData.allTemplates.taskTemplateList.getTask(templateId) ?? null
  }

  getTemplate() {
    return this.template
  }

  /** The counts as they are sent, between commas. */
  setNeedCounts(text: string, isDispatchEvent: boolean) {
    const counts = text === '' ? [] : text.split(',').map(Number)
    if (this.checkSame(this.needCounts, counts)) return
    this.needCounts = counts
    if (isDispatchEvent) this.tell(EventNames.common_taskCountUpdate)
  }

  getNeedCounts() {
    return this.needCounts
  }

  checkSame(one: readonly number[] | null, other: readonly number[] | null) {
    if (!one || !other) return one === other
    return one.length === other.length && one.every((count, i) => count === other[i])
  }

  isCountComplete() {
    return (this.needCounts ?? []).every(count => count <= 0)
  }

  /** With the first update after a login nothing starts by itself, except for a role that was just made. */
  updateState(isFirst: boolean) {
    const state = this.isCountComplete()
      ? CommonStaticType.task_finishNotSubmit
      : CommonStaticType.task_acceptNotFinish
    if (this.state === state) return
    this.state = state
    const isQuiet = isFirst && (gameData.selfPlayerInfo?.level ?? 0) > 1
    if (state === CommonStaticType.task_finishNotSubmit) this.finish(isQuiet)
    else if (!isQuiet && this.startsWithTriggers()) {
      gameData.allTemplates.taskTemplateList.handleNotFinishTrigger(this.taskId)
    }
    facade.dispatcher.tell(EventNames.common_taskStateUpdate, this)
  }

  override dispose() {
    this.needCounts = null
    this.template = null
    super.dispose()
  }

  private finish(isQuiet: boolean) {
    if (this.template?.isAutoSubmit()) facade.selfDataMessageSender.sendTaskSubmit(this.taskId)
    else if (!isQuiet) gameData.allTemplates.taskTemplateList.handleFinishTrigger(this.taskId)
  }

  /** Guides lead by themselves, and so does a chain's first task that came without being asked for. */
  private startsWithTriggers() {
    if (!this.isNewAccept || !this.template || this.template.type === TaskType.guide) return false
    if (!this.template.isAutoAccept()) return true
    return this.template.preTaskIds.length > 0 && gameData.taskList.mayCall(this.template)
  }
}
