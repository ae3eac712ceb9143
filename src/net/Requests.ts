/** In frames: eight seconds. An answer that takes longer is not coming. */
const PATIENCE = 480

interface Request {
  what: string
  answer: number
  /** Where the code of the answer says other things, too: whether this one was meant. */
  isAnswered?: () => boolean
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
   * What was asked for until now may be refused without an answer of its own. Says whether anything was: then the server
   * is to be asked for `answer` now, behind which nothing comes for those before it.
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
