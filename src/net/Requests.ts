import { facade } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'

/** It changes nothing, is always answered, and the server never says it unasked. */
export const QUESTION = ProtocolCodes.FRIEND_RECOMMEND_COUNT

interface Request {
  what: string
  end(): unknown
}

/**
 * What the server was asked for and has not answered yet. It belongs to the connection: the window that asked may be
 * gone, or open anew. The server answers in the order in which it was asked, so behind each request goes a question, and
 * its answer ends the wait, whether the request was granted or refused.
 */
export class Requests {
  private readonly open: Request[] = []

  /** Sends the question, and says whether it could be written. */
  constructor(private readonly ask: () => boolean) {}

  isOpen(what: string) {
    return this.open.some(request => request.what === what)
  }

  /** What has just been sent. */
  add(what: string, end: () => unknown) {
    if (this.ask()) this.open.push({ what, end })
    else end()
  }

  /** Each question belongs to one request. */
  answered() {
    const request = this.open.shift()
    if (request) finish(request)
  }

  /** The line that would have brought the answers is gone. */
  clear() {
    for (const request of this.open.splice(0)) finish(request)
  }
}

/** A window that fails here must not cost the others an answer: all later waits would end too late. */
function finish(request: Request) {
  try {
    request.end()
  } catch (error) {
    facade.doPrintError(error)
  }
}
