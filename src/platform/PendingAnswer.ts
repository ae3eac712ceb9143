import type { NativeObject, ReportHandler } from './NativeObject'

/** Waits for the application's answer to one kind of request. A new request replaces one that is still waiting. */
export class PendingAnswer {
  private handlers: [code: number, handler: ReportHandler][] = []

  /** The first report with one of these codes counts as the answer. */
  constructor(
    private readonly jsc: NativeObject,
    private readonly codes: readonly number[],
  ) {}

  wait(answer: (code: number, value: string) => void) {
    this.stopListening()
    this.handlers = this.codes.map(code => [
      code,
      value => {
        this.stopListening()
        answer(code, value)
      },
    ])
    for (const [code, handler] of this.handlers) this.jsc.addCallback(code, handler)
  }

  private stopListening() {
    for (const [code, handler] of this.handlers) this.jsc.removeCallback(code, handler)
    this.handlers = []
  }
}
