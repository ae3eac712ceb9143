import { gameData } from '../../core/roots'
import type { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'

/** A task that the player has done. */
export class TaskCompleteInfo {
  taskId = 0
  /** In seconds of the server's clock. */
  finishDate = 0
  /** It was handed in just now; the others came with the login. */
  isNewSubmit = false
  private template: TaskTemplateInfo | null = null

  setTaskId(taskId: number) {
    this.taskId = taskId
    this.template = gameData.allTemplates.taskTemplateList.getTask(taskId) ?? null
  }

  getTemplate() {
    return this.template
  }

  /** No task is given twice. */
  getCanAccept() {
    return false
  }

  dispose() {
    this.template = null
  }
}
