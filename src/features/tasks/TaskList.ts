import { EventDispatcher } from '../../core/EventDispatcher'
import type { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'
import type { TaskCompleteInfo } from './TaskCompleteInfo'
import type { TaskInfo } from './TaskInfo'

/** What the player has to do, and what he has done. */
export class TaskList extends EventDispatcher {
  addTask(_task: TaskInfo) {}

  getTask(_taskId: number): TaskInfo | undefined {
    return undefined
  }

  /** Of that kind, the one that he is about. */
  getTaskByType(_type: number): TaskInfo | undefined {
    return undefined
  }

  /** Of that kind, the one that he handed in last. */
  getComplateTaskByType(_type: number): TaskCompleteInfo | undefined {
    return undefined
  }

  removeTaskByGroupId(_groupId: number) {}
  addCompleteTask(_task: TaskCompleteInfo) {}

  getCompleteTask(_taskId: number): TaskCompleteInfo | undefined {
    return undefined
  }

  removeCompleteTaskByGroupId(_groupId: number) {}

  /** What is handed in there: what is done, and what is still to be done. */
  getNotSumbitByNpcId(_npcId: number): readonly [readonly TaskInfo[], readonly TaskInfo[]] {
    return [[], []]
  }

  getCanAcceptByNpcId(_npcId: number): readonly TaskTemplateInfo[] {
    return []
  }

  checkAutoAccept() {}
  clearData() {}
}
