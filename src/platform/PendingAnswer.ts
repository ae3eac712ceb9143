import type { NativeObject, ReportHandler } from './NativeObject'

/** Waits for the answer to one kind of request. A new request takes the place of one that still waits. */
export class PendingAnswer {
  private handlers: [code: number, handler: ReportHandler][] = []

  /** The first report of one of the codes is the answer. */
  constructor(
    private readonly jsc: NativeObject,
    private readonly codes: readonly number[],
  ) {}

  wait(answer: (code: number, value: string) => void) {
    this.forget()
    this.handlers = this.codes.map(code => [
      code,
      value => {
        this.forget()
        answer(code, value)
      },
    ])
    for (const [code, handler] of this.handlers) this.jsc.addCallback(code, handler)
  }

  private forget() {
    for (const [code, handler] of this.handlers) this.jsc.removeCallback(code, handler)
    this.handlers = []
  }
}
