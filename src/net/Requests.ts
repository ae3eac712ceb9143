/** In frames: eight seconds. An answer that takes longer is not coming. */
export const PATIENCE = 480

export interface Asked {
  /**
   * What becomes of what, in a word or two: "soil", "look 2003". Until it is answered, no window asks for it again, nor
   * for anything else of that name.
   */
  what: string
  /** The code of the server's answer. */
  answer: number
  /** Where that code says other things, too: whether this one was meant. */
  isAnswered?: () => boolean
}

interface Request extends Asked {
  framesLeft: number
  end(): unknown
}

/**
 * What the server was asked for and has not answered yet, in the order of the requests. It belongs to the connection:
 * the window that asked may be gone, or open anew.
 */
export class Requests {
  private readonly open: Request[] = []

  isOpen(what: string) {
    return this.open.some(request => request.what === what)
  }

  /** Its end is called when it is answered, or will not be. */
  add(request: Omit<Request, 'framesLeft'>) {
    this.open.push({ ...request, framesLeft: PATIENCE })
  }

  /** The server answers in the order in which it was asked. */
  answered(code: number) {
    const request = this.open.find(({ answer, isAnswered }) => answer === code && (isAnswered?.() ?? true))
    if (request) this.end(request)
  }

  /**
   * The server has said something that may refuse any open request, which then has no answer of its own. Where this says
   * that one is open, the caller asks for `answer`: whatever is still open when that comes was refused, since the server
   * answers in order.
   */
  doubt(answer: number) {
    const earlier = [...this.open]
    if (earlier.length === 0) return false
    const end = () => {
      for (const request of earlier) this.end(request)
    }
    this.add({ what: 'refusals', answer, end })
    return true
  }

  tick() {
    for (const request of [...this.open]) if (--request.framesLeft <= 0) this.end(request)
  }

  /** The line that would have brought the answers is gone. */
  clear() {
    for (const request of [...this.open]) this.end(request)
  }

  private end(request: Request) {
    const index = this.open.indexOf(request)
    if (index < 0) return
    this.open.splice(index, 1)
    request.end()
  }
}
