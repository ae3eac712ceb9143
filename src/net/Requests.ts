import { facade } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'

/**
 * A request that changes nothing and that the server always answers. The server never sends this message unasked, so
 * each one that arrives is the answer to a probe.
 */
export const PROBE = ProtocolCodes.FRIEND_RECOMMEND_COUNT

interface Request {
  name: string
  onEnd(): unknown
}

/**
 * The requests that the server has not handled yet. After each request the client sends a probe (see `PROBE`). The
 * server handles messages in order, so the answer to the probe means that the request was granted or refused.
 *
 * The list belongs to the connection, because the window that sent a request may be closed or reopened meanwhile.
 */
export class Requests {
  private readonly pending: Request[] = []

  /** `sendProbe` returns whether the probe could be sent. */
  constructor(private readonly sendProbe: () => boolean) {}

  isPending(name: string) {
    return this.pending.some(request => request.name === name)
  }

  /** Adds a request that was just sent. `onEnd` runs when the server has handled it or the connection is lost. */
  add(name: string, onEnd: () => unknown) {
    if (this.sendProbe()) this.pending.push({ name, onEnd })
    else onEnd()
  }

  /** Called with the answer to a probe: the server has handled the oldest request. */
  finishOldest() {
    const request = this.pending.shift()
    if (request) endRequest(request)
  }

  /** Ends all requests, because their answers cannot arrive over a new connection. */
  finishAll() {
    for (const request of this.pending.splice(0)) endRequest(request)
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
