import type { NativeObject, ReportHandler } from './NativeObject'

/** Waits for the application's answer to one kind of request. A new request replaces one that is still waiting. */
export class PendingAnswer {
  private readonly handlers = new Map<number, ReportHandler>()

  /** The first report with one of these codes counts as the answer. */
  constructor(
    private readonly jsc: NativeObject,
    private readonly codes: readonly number[],
  ) {}

  wait(onAnswer: (code: number, value: string) => void) {
    this.stopListening()
    for (const code of this.codes) {
      const handler = (value: string) => {
        this.stopListening()
        onAnswer(code, value)
      }
      this.handlers.set(code, handler)
      this.jsc.addCallback(code, handler)
    }
  }

  private stopListening() {
    for (const [code, handler] of this.handlers) this.jsc.removeCallback(code, handler)
    this.handlers.clear()
  }
}
