import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32 } from '../../net/wire'

const task = { taskId: i32 }

export const acceptRequest = message(ProtocolCodes.TASK_ACCEPT, task)
export const cancelRequest = message(ProtocolCodes.TASK_CANCEL, task)
export const submitRequest = message(ProtocolCodes.TASK_SUBMIT, task)
/** Finishing the day's remaining tasks of a type at once costs this many diamonds for each of them. */
export const QUICK_PRICE = 2
export const quickFinishRequest = message(ProtocolCodes.TASK_QUICKFINISH, task)
/** How much is missing of an objective that the client checks. */
export const clientCountRequest = message(ProtocolCodes.TASK_CLIENT, { taskId: i32, missing: i8 })

/** The flag in an update about a task: whether the task was accepted or handed in just now. */
export const TaskNews = { none: 0, accepted: 1, submitted: 2 } as const
