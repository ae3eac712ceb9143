import { gameData } from '../../core/roots'
import type { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'

/** A task that the player has handed in. */
export class TaskCompleteInfo {
  taskId = 0
  /** In seconds of the server's clock. */
  finishDate = 0
  /** False for the tasks that the server lists at login. */
  isNewSubmit = false
  private template: TaskTemplateInfo | null = null

  setTaskId(taskId: number) {
    this.taskId = taskId
    this.template = gameData.allTemplates.taskTemplateList.getTask(taskId) ?? null
  }

  getTemplate() {
    return this.template
  }

  /** A task cannot be accepted twice. */
  getCanAccept() {
    return false
  }

  dispose() {
    this.template = null
  }
}
