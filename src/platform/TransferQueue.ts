import type { NativeObject } from './NativeObject'
import { PendingAnswer } from './PendingAnswer'

/** The first part of an answer, if the transfer has succeeded. */
const SUCCESS = '0'

interface Transfer {
  /** The values that follow the code in the call to the application. */
  values: readonly unknown[]
  onEnd?: (isDone: boolean, value: string | undefined) => unknown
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

  add(values: readonly unknown[], onEnd?: Transfer['onEnd']) {
    this.waiting.push({ values, onEnd })
    if (!this.isRunning) this.startNext()
  }

  private startNext() {
    const transfer = this.waiting.shift()
    this.isRunning = transfer !== undefined
    if (!transfer) return
    this.pending.wait((_code, text) => {
      const [outcome, value] = text.split(',')
      try {
        transfer.onEnd?.(outcome === SUCCESS, value)
      } finally {
        this.startNext()
      }
    })
    this.jsc.jsCall([this.callCode, ...transfer.values])
  }
}
