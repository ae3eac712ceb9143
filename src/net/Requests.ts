/** In frames: eight seconds. An answer that takes longer is not coming. */
const PATIENCE = 480
/** What is granted is answered together with its tip; behind a tip alone nothing comes any more. */
const PATIENCE_AFTER_TIP = 30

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

  /** A quick tip may be all that a refusal says. */
  doubt() {
    const request = this.open.find(({ framesLeft }) => framesLeft > PATIENCE_AFTER_TIP)
    if (request) request.framesLeft = PATIENCE_AFTER_TIP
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
