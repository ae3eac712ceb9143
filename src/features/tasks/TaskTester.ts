import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TaskInfo } from './TaskInfo'

/** The count of a report is one signed byte. */
const MOST = 127

/** Counts the terms of tasks that only the client sees, and reports what is missing. */
export class TaskTester {
  readonly CLUBJOIN = 1001
  readonly CLUBXINFA = 1002
  /** What is counted for each kind of term. */
  readonly taskList = new Map<number, TaskInfo>()

  addCheck(taskId: number) {
    const task = gameData.taskList.getTask(taskId)
    const term = getTerm(task)
    if (!task || !term) return
    this.taskList.set(term.kind, task)
    const { clubInfo } = gameData
    if (term.kind === this.CLUBJOIN) {
      clubInfo.addEventListener(EventNames.club_info_update, this.updateClubHandler, this)
    }
    if (term.kind === this.CLUBXINFA) {
      clubInfo.addEventListener(EventNames.club_xinfaInfo_update, this.updateXinfaHandler, this)
    }
    this.sendCheckCount(task)
  }

  removeCheck(task: TaskInfo) {
    const term = getTerm(task)
    if (!term) return
    const { clubInfo } = gameData
    if (term.kind === this.CLUBJOIN) {
      clubInfo.removeEventListener(EventNames.club_info_update, this.updateClubHandler, this)
    }
    if (term.kind === this.CLUBXINFA) {
      clubInfo.removeEventListener(EventNames.club_xinfaInfo_update, this.updateXinfaHandler, this)
    }
    this.taskList.delete(term.kind)
  }

  /** How far the player is. */
  checkTask(task: TaskInfo) {
    const { id, xinFaLevel } = gameData.clubInfo
    const kind = getTerm(task)?.kind
    if (kind === this.CLUBJOIN) return id > 0 ? 1 : 0
    return kind === this.CLUBXINFA ? xinFaLevel : 0
  }

  sendCheckCount(task?: TaskInfo) {
    const term = getTerm(task)
    if (!task || !term) return
    const missing = Math.max(0, term.target - this.checkTask(task))
    facade.selfDataMessageSender.sendTaskClientCount(task.taskId, Math.min(MOST, missing))
  }

  private updateClubHandler() {
    this.sendCheckCount(this.taskList.get(this.CLUBJOIN))
  }

  private updateXinfaHandler() {
    this.sendCheckCount(this.taskList.get(this.CLUBXINFA))
  }
}

/** Only the first one counts. */
function getTerm(task?: TaskInfo) {
  const [term] = task?.getTemplate()?.termList ?? []
  return term && { kind: term[0] ?? 0, target: term[1] ?? 0 }
}
