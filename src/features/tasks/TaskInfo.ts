import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { type TaskTemplateInfo, TaskType } from '../../data/templates/TaskTemplateList'

/** A task that the player has accepted and not handed in yet. */
export class TaskInfo extends EventDispatcher {
  taskId = 0
  /** The task was accepted just now. False for the tasks that the server lists at login. */
  isNewAccept = false
  /** How much is still missing of each objective; null before the first update. */
  needCounts: number[] | null = null
  /** One of `CommonStaticType.task_…`; 0 before the first update. */
  state = 0
  private template: TaskTemplateInfo | null = null

  setTaskId(templateId: number) {
    this.taskId = templateId
    this.template = gameData.allTemplates.taskTemplateList.getTask(templateId) ?? null
  }

  getTemplate() {
    return this.template
  }

  /** The text contains how much is missing of each objective, separated by commas. */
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

  /** The first update after a login runs no triggers, except for a role that was just created. */
  updateState(isFirst: boolean) {
    const state = this.isCountComplete()
      ? CommonStaticType.task_finishNotSubmit
      : CommonStaticType.task_acceptNotFinish
    if (this.state === state) return
    this.state = state
    const isNewRole = (gameData.selfPlayerInfo?.level ?? 0) <= 1
    const runsTriggers = !isFirst || isNewRole
    if (state === CommonStaticType.task_finishNotSubmit) this.complete(runsTriggers)
    else if (runsTriggers && this.leadsPlayerAtOnce()) {
      gameData.allTemplates.taskTemplateList.handleNotFinishTrigger(this.taskId)
    }
    facade.dispatcher.tell(EventNames.common_taskStateUpdate, this)
  }

  override dispose() {
    this.needCounts = null
    this.template = null
    super.dispose()
  }

  /** Some tasks are handed in automatically. For others the triggers lead the player to the NPC. */
  private complete(runsTriggers: boolean) {
    if (this.template?.isAutoSubmit()) facade.selfDataMessageSender.sendTaskSubmit(this.taskId)
    else if (runsTriggers) gameData.allTemplates.taskTemplateList.handleFinishTrigger(this.taskId)
  }

  /**
   * Whether the player is led to his task as soon as it is accepted. Tutorial tasks wait until he touches them in the
   * task tracker. The same holds for an automatically accepted task that is the first of its chain.
   */
  private leadsPlayerAtOnce() {
    if (!this.isNewAccept || !this.template || this.template.type === TaskType.guide) return false
    if (!this.template.isAutoAccept()) return true
    const isFirstOfChain = this.template.preTaskIds.length === 0
    return !isFirstOfChain && gameData.taskList.mayLeadPlayerTo(this.template)
  }
}
