import { facade } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'

/**
 * A request that changes nothing and is always answered. The server sends this message only as an answer, so each one
 * belongs to a question.
 */
export const QUESTION = ProtocolCodes.FRIEND_RECOMMEND_COUNT

interface Request {
  name: string
  onEnd(): unknown
}

/**
 * The requests that the server has not handled yet. After each request the client sends a question (see `QUESTION`).
 * The server handles messages in order, so the answer to the question means that the request was granted or refused.
 *
 * The list belongs to the connection, because the window that sent a request may be closed or reopened meanwhile.
 */
export class Requests {
  private readonly open: Request[] = []

  /** `sendQuestion` answers whether the question could be sent. */
  constructor(private readonly sendQuestion: () => boolean) {}

  isOpen(name: string) {
    return this.open.some(request => request.name === name)
  }

  /** Adds a request that was just sent. `onEnd` runs when the server has handled it or the connection is lost. */
  add(name: string, onEnd: () => unknown) {
    if (this.sendQuestion()) this.open.push({ name, onEnd })
    else onEnd()
  }

  /** Called with the answer to a question: the oldest request is handled. */
  answered() {
    const request = this.open.shift()
    if (request) endRequest(request)
  }

  /** Ends all requests, because their answers cannot arrive over a new connection. */
  clear() {
    for (const request of this.open.splice(0)) endRequest(request)
  }
}

/** Catches the errors of a callback, so that the remaining requests still end with their own answers. */
function endRequest(request: Request) {
  try {
    request.onEnd()
  } catch (error) {
    facade.doPrintError(error)
  }
}
