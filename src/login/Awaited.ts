import { facade } from '../core/roots'

/** In frames; the busy mark stands as long. */
const LIMIT = 600

interface Question {
  mark: string
  /** Gets whether the player still looks at the mark: who is asked something does not. */
  unanswered(isWaiting: boolean): unknown
}

/**
 * The one answer that the way into the game waits for, under the busy mark. Whatever is asked next overtakes it, and so
 * does the way back: what comes then is of no interest any more.
 */
export class Awaited {
  private question: Question | null = null
  private framesLeft = 0

  /** Who has the answer asks the given function first: it says whether it still counts, and ends the waiting. */
  start(mark: string, unanswered: Question['unanswered']) {
    this.stop()
    const question: Question = { mark, unanswered }
    this.question = question
    this.framesLeft = LIMIT
    facade.panelQuote.showLoading(mark)
    facade.ticker.addTick(this.tick, this)
    return () => {
      if (this.question !== question) return false
      this.stop()
      return true
    }
  }

  isWaiting() {
    return this.question !== null
  }

  stop() {
    if (!this.question) return
    facade.panelQuote.hideLoading(this.question.mark)
    this.question = null
    facade.ticker.removeTick(this.tick, this)
  }

  private tick() {
    if (--this.framesLeft > 0 || !this.question) return
    const { mark, unanswered } = this.question
    const isWaiting = facade.panelQuote.isLoading(mark)
    this.stop()
    unanswered(isWaiting)
  }
}
