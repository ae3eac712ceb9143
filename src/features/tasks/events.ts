import type { TaskInfo } from './TaskInfo'

declare module '../../data/EventData' {
  interface EventData {
    common_taskDelete: number
    /** Starts the next group of triggers, if the action is the one for which they wait. */
    global_triggerNext: number
    common_taskStateUpdate: TaskInfo
    common_taskAccept: TaskInfo
    /** The task that was handed in; undefined after a login or when a new day begins. */
    common_taskSubmit: number | undefined
    /** The day's last ring or club task is done: the type of the tasks, and the rewards with their counts. */
    common_taskClubAndDailyUpdate: readonly [
      type: number,
      awards: readonly (readonly [id: number, count: number])[],
    ]
  }
}
