import type { Answer, HostPage, Question } from './HostPage'

/** In milliseconds: between two looks for the page, and how long each may take. */
const LOOK_AGAIN = 1000
const LONGEST_LOOK = 10000
/** In milliseconds. What was touched before somebody can have read it was meant for what lay there before. */
const READING_TIME = 400

/** What lies over the game: the cover until the first picture stands, and whatever the application has to say. */
export class BootPage implements HostPage {
  private readonly cover = find('cover')
  private readonly text = find('text')
  private readonly field = find('field') as HTMLInputElement
  private readonly buttons = find('buttons')
  private last: Promise<unknown> = Promise.resolve()

  open() {
    this.cover.hidden = true
  }

  /** One question after the other. */
  ask(question: Question): Promise<Answer> {
    const answer = this.last.then(() => this.showQuestion(question))
    this.last = answer
    return answer
  }

  /** To where the player came from, past the steps that `watchPage` took. Where that is nowhere, he can come back. */
  async exit() {
    history.go(-history.state - 1)
    await this.ask({ text: '已退出游戏', buttons: ['重新进入'] })
    this.reload()
  }

  /**
   * A phone that wakes has its net back a little later, and until then the browser would show an error in place of the
   * page. The player waits before the cover, as while the game was loading.
   */
  async reload() {
    this.cover.className = 'waiting'
    this.cover.hidden = false
    this.text.textContent = '正在加载…'
    this.field.hidden = true
    this.buttons.replaceChildren()
    while (!(await canReach(location.href))) await new Promise(resolve => setTimeout(resolve, LOOK_AGAIN))
    location.reload()
  }

  private showQuestion({ text, hint, buttons }: Question) {
    const covered = !this.cover.hidden
    this.cover.className = covered ? '' : 'over'
    this.cover.hidden = false
    this.text.textContent = text
    this.field.hidden = hint === undefined
    this.field.placeholder = hint ?? ''
    this.field.value = ''
    const shownAt = performance.now()
    return new Promise<Answer>(resolve => {
      const press = (button: number, { timeStamp }: Event) => {
        // A busy phone tells of a touch later.
        if (timeStamp - shownAt < READING_TIME) return
        this.buttons.replaceChildren()
        this.field.hidden = true
        this.cover.hidden = !covered
        resolve({ button, typed: this.field.value })
      }
      this.buttons.replaceChildren(...buttons.map((name, i) => makeButton(name, event => press(i, event))))
    })
  }
}

function canReach(page: string) {
  return fetch(page, { cache: 'no-store', signal: AbortSignal.timeout(LONGEST_LOOK) }).then(
    ({ ok }) => ok,
    () => false,
  )
}

function makeButton(name: string, press: (event: Event) => void) {
  const button = document.createElement('button')
  button.textContent = name
  button.onclick = press
  return button
}

function find(id: string) {
  const element = document.getElementById(id)
  if (!element) throw new Error(`The page has no "${id}"`)
  return element
}
