import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TaskInfo } from './TaskInfo'

/** The message has one signed byte for the count. */
const MAX_COUNT = 127

/** Checks the task objectives that the server leaves to the client, and reports how much of them is missing. */
export class TaskTester {
  // Kinds of objectives: to join a club, and to learn its arts (心法) up to a level
  readonly CLUBJOIN = 1001
  readonly CLUBXINFA = 1002
  /** The task that has each kind of objective. */
  readonly taskList = new Map<number, TaskInfo>()

  addCheck(taskId: number) {
    const task = gameData.taskList.getTask(taskId)
    const objective = getObjective(task)
    if (!task || !objective) return
    this.taskList.set(objective.kind, task)
    const { clubInfo } = gameData
    if (objective.kind === this.CLUBJOIN) {
      clubInfo.addEventListener(EventNames.club_info_update, this.updateClubHandler, this)
    }
    if (objective.kind === this.CLUBXINFA) {
      clubInfo.addEventListener(EventNames.club_xinfaInfo_update, this.updateXinfaHandler, this)
    }
    this.sendCheckCount(task)
  }

  removeCheck(task: TaskInfo) {
    const objective = getObjective(task)
    if (!objective) return
    const { clubInfo } = gameData
    if (objective.kind === this.CLUBJOIN) {
      clubInfo.removeEventListener(EventNames.club_info_update, this.updateClubHandler, this)
    }
    if (objective.kind === this.CLUBXINFA) {
      clubInfo.removeEventListener(EventNames.club_xinfaInfo_update, this.updateXinfaHandler, this)
    }
    this.taskList.delete(objective.kind)
  }

  /** How much of the task's objective the player has reached. */
  checkTask(task: TaskInfo) {
    const { id, xinFaLevel } = gameData.clubInfo
    const kind = getObjective(task)?.kind
    if (kind === this.CLUBJOIN) return id > 0 ? 1 : 0
    return kind === this.CLUBXINFA ? xinFaLevel : 0
  }

  sendCheckCount(task?: TaskInfo) {
    const objective = getObjective(task)
    if (!task || !objective) return
    const missing = Math.max(0, objective.target - this.checkTask(task))
    facade.selfDataMessageSender.sendTaskClientCount(task.taskId, Math.min(MAX_COUNT, missing))
  }

  private updateClubHandler() {
    this.sendCheckCount(this.taskList.get(this.CLUBJOIN))
  }

  private updateXinfaHandler() {
    this.sendCheckCount(this.taskList.get(this.CLUBXINFA))
  }
}

/** Of a task with several objectives only the first one is checked. */
function getObjective(task?: TaskInfo) {
  const [objective] = task?.getTemplate()?.termList ?? []
  return objective && { kind: objective[0] ?? 0, target: objective[1] ?? 0 }
}
