import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { message } from '../../net/message'
import { bool, i8, i32, list, record, struct, wireRecord } from '../../net/wire'

const taskFields = { taskId: i32 }

export const acceptRequest = message(ProtocolCodes.TASK_ACCEPT, taskFields)
export const cancelRequest = message(ProtocolCodes.TASK_CANCEL, taskFields)
export const submitRequest = message(ProtocolCodes.TASK_SUBMIT, taskFields)
/** The price of finishing the day's remaining ring or club tasks at once, in diamonds for each task. */
export const QUICK_FINISH_PRICE = 2
export const quickFinishRequest = message(ProtocolCodes.TASK_QUICKFINISH, taskFields)
/** How much is missing of an objective that the client checks. */
export const missingCountRequest = message(ProtocolCodes.TASK_CLIENT, { taskId: i32, missing: i8 })

/** Whether a task was accepted or handed in just now. */
export const TaskChange = { none: 0, accepted: 1, submitted: 2 } as const

/** The state of a task. After the common fields, accepted tasks contain other data than those that are handed in. */
export class TaskUpdate extends wireRecord({
  /** The client uses the group in the task's table row instead, because this one may be wrong. */
  groupId: i32,
  taskId: i32,
  isSubmitted: bool,
  /** One of `TaskChange`. */
  change: i8,
}) {
  /** When the task was handed in, in seconds of the server's clock. */
  finishDate = 0
  /** How much is missing of each objective of an accepted task, separated by commas. */
  missing = ''

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (this.isSubmitted) this.finishDate = bytes.readInt()
    else this.missing = bytes.readString()
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (this.isSubmitted) bytes.writeInt(this.finishDate)
    else bytes.writeString(this.missing)
  }
}
/** The tasks that have changed. The first message after a login lists all accepted and finished tasks. */
export const tasksReply = message(ProtocolCodes.TASK_UPDATE, { tasks: list(i32, record(TaskUpdate)) })

/** The chains of tasks that begin anew, each as the `groupId` of its tasks. */
export const resetChainsReply = message(ProtocolCodes.TASK_RESET, {
  chains: list(i32, struct({ groupId: i32, unused: i32 })),
})
