import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32 } from '../../net/wire'

const task = { taskId: i32 }

export const acceptRequest = message(ProtocolCodes.TASK_ACCEPT, task)
export const cancelRequest = message(ProtocolCodes.TASK_CANCEL, task)
export const submitRequest = message(ProtocolCodes.TASK_SUBMIT, task)
/** All that the day still has of its kind, for so many diamonds each. */
export const QUICK_PRICE = 2
export const quickFinishRequest = message(ProtocolCodes.TASK_QUICKFINISH, task)
/** What is missing of a term that only the client sees. */
export const clientCountRequest = message(ProtocolCodes.TASK_CLIENT, { taskId: i32, missing: i8 })

/** How news of a task are flagged: it was accepted, or handed in, a moment ago. */
export const TaskNews = { none: 0, accepted: 1, submitted: 2 } as const
