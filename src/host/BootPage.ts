import type { Answer, HostPage, Question } from './HostPage'

/** The pause between two attempts to reach the page. */
const RETRY_DELAY_MS = 1000
/** The longest time for one attempt. */
const REACH_TIMEOUT_MS = 10000
/** New buttons ignore touches for this long, because the player may have meant what was there before them. */
const MIN_READING_TIME_MS = 400

/** The HTML elements above the game: a cover while it loads, and questions to the player. */
export class BootPage implements HostPage {
  private readonly cover = findElement('cover')
  private readonly text = findElement('text')
  private readonly inputField = findElement('field') as HTMLInputElement
  private readonly buttons = findElement('buttons')
  private lastQuestion: Promise<unknown> = Promise.resolve()

  showGame() {
    this.cover.hidden = true
  }

  /** Several questions are shown one after the other. */
  ask(question: Question): Promise<Answer> {
    const answer = this.lastQuestion.then(() => this.showQuestion(question))
    this.lastQuestion = answer
    return answer
  }

  /**
   * Goes back to the page that the player came from, past the history entries that `watchPage` has added. If there is no
   * such page, he can enter the game again.
   */
  async exit() {
    history.go(-history.state - 1)
    await this.ask({ text: '已退出游戏', buttons: ['重新进入'] })
    this.reload()
  }

  /** Waits until the page can be reached. A phone that has just woken up is offline, and would show an error page. */
  async reload() {
    this.cover.className = 'waiting'
    this.cover.hidden = false
    this.text.textContent = '正在加载…'
    this.inputField.hidden = true
    this.buttons.replaceChildren()
    await waitForPage()
    location.reload()
  }

  private async showQuestion({ text, hint, buttons }: Question): Promise<Answer> {
    const wasCovered = !this.cover.hidden
    this.cover.className = wasCovered ? '' : 'translucent'
    this.cover.hidden = false
    this.text.textContent = text
    this.inputField.hidden = hint === undefined
    this.inputField.placeholder = hint ?? ''
    this.inputField.value = ''
    const button = await this.waitForPress(buttons)
    this.buttons.replaceChildren()
    this.inputField.hidden = true
    this.cover.hidden = !wasCovered
    return { button, typed: this.inputField.value }
  }

  /** Shows buttons with these texts, and resolves with the index of the pressed one. */
  private waitForPress(texts: readonly string[]) {
    const shownAt = performance.now()
    return new Promise<number>(resolve => {
      const makeButton = (text: string, index: number) => {
        const button = document.createElement('button')
        button.textContent = text
        button.onclick = ({ timeStamp }) => {
          // `timeStamp` is the time of the touch itself. A busy phone delivers the event later.
          const isTooEarly = timeStamp - shownAt < MIN_READING_TIME_MS
          if (!isTooEarly) resolve(index)
        }
        return button
      }
      this.buttons.replaceChildren(...texts.map(makeButton))
    })
  }
}

async function waitForPage() {
  while (!(await canReachPage())) {
    await new Promise(resolve => setTimeout(resolve, RETRY_DELAY_MS))
  }
}

async function canReachPage() {
  const signal = AbortSignal.timeout(REACH_TIMEOUT_MS)
  try {
    const { ok } = await fetch(location.href, { cache: 'no-store', signal })
    return ok
  } catch {
    return false
  }
}

function findElement(id: string) {
  const element = document.getElementById(id)
  if (!element) throw new Error(`The page has no "${id}"`)
  return element
}
