import type { TaskInfo } from './TaskInfo'

declare module '../../data/EventData' {
  interface EventData {
    common_taskDelete: number
    /** The action with which a group of steps waits for the next one. */
    global_triggerNext: number
    common_taskStateUpdate: TaskInfo
    common_taskAccept: TaskInfo
    /** The task that was handed in; nothing after a login or a new day. */
    common_taskSubmit: number | undefined
    /** The kind of tasks, and the things that the last one of the day brought with their counts. */
    common_taskClubAndDailyUpdate: readonly [
      type: number,
      awards: readonly (readonly [id: number, count: number])[],
    ]
  }
}
