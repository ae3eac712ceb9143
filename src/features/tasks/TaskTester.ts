import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TaskInfo } from './TaskInfo'

/** The message has one signed byte for the count. */
const MAX_REPORTED_COUNT = 127

/** Checks the task objectives that the server leaves to the client, and reports how much of them is missing. */
export class TaskTester {
  /** The kind of objective that is reached by joining a club. */
  readonly CLUBJOIN = 1001
  /** The kind of objective that is reached when the club's arts (心法) have a certain level. */
  readonly CLUBXINFA = 1002
  /** The accepted task for each kind of objective that the client checks. */
  readonly taskList = new Map<number, TaskInfo>()

  /** Tells the server how much of a task's objective is missing, now and after each change. */
  addCheck(taskId: number) {
    const task = gameData.taskList.getTask(taskId)
    const objective = getObjective(task)
    if (!task || !objective) return
    this.taskList.set(objective.kind, task)
    this.addListener(objective.kind)
    this.sendCheckCount(task)
  }

  removeCheck(task: TaskInfo) {
    const objective = getObjective(task)
    if (!objective) return
    this.removeListener(objective.kind)
    this.taskList.delete(objective.kind)
  }

  /** How much of the task's objective the player has reached. */
  checkTask(task: TaskInfo) {
    const { id: clubId, xinFaLevel } = gameData.clubInfo
    const kind = getObjective(task)?.kind
    if (kind === this.CLUBJOIN) return clubId > 0 ? 1 : 0
    return kind === this.CLUBXINFA ? xinFaLevel : 0
  }

  sendCheckCount(task?: TaskInfo) {
    const objective = getObjective(task)
    if (!task || !objective) return
    const missing = Math.max(0, objective.target - this.checkTask(task))
    facade.selfDataMessageSender.sendTaskClientCount(task.taskId, Math.min(MAX_REPORTED_COUNT, missing))
  }

  private addListener(kind: number) {
    const { clubInfo } = gameData
    const { club_info_update, club_xinfaInfo_update } = EventNames
    if (kind === this.CLUBJOIN) clubInfo.addEventListener(club_info_update, this.updateClubHandler, this)
    if (kind === this.CLUBXINFA)
      clubInfo.addEventListener(club_xinfaInfo_update, this.updateXinfaHandler, this)
  }

  private removeListener(kind: number) {
    const { clubInfo } = gameData
    const { club_info_update, club_xinfaInfo_update } = EventNames
    if (kind === this.CLUBJOIN) clubInfo.removeEventListener(club_info_update, this.updateClubHandler, this)
    if (kind === this.CLUBXINFA)
      clubInfo.removeEventListener(club_xinfaInfo_update, this.updateXinfaHandler, this)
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
