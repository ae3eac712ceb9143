import type { NativeObject } from './NativeObject'
import { PendingAnswer } from './PendingAnswer'

interface Transfer {
  values: readonly unknown[]
  answer?: (isDone: boolean, value: string | undefined) => unknown
}

/** Runs uploads or downloads one after the other, since an answer does not say to which of them it belongs. */
export class TransferQueue {
  private readonly waiting: Transfer[] = []
  private readonly pending: PendingAnswer
  private isRunning = false

  constructor(
    private readonly jsc: NativeObject,
    private readonly callCode: number,
    answerCode: number,
  ) {
    this.pending = new PendingAnswer(jsc, [answerCode])
  }

  add(values: readonly unknown[], answer?: Transfer['answer']) {
    this.waiting.push({ values, answer })
    if (!this.isRunning) this.startNext()
  }

  private startNext() {
    const transfer = this.waiting.shift()
    this.isRunning = transfer !== undefined
    if (!transfer) return
    this.pending.wait((_code, text) => {
      const [outcome, value] = text.split(',')
      try {
        transfer.answer?.(outcome === '0', value)
      } finally {
        this.startNext()
      }
    })
    this.jsc.jsCall([this.callCode, ...transfer.values])
  }
}
