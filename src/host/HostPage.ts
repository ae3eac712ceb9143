export interface Question {
  text: string
  /** With a field to type into, which is empty but for this hint. */
  hint?: string
  /** The first is the one that agrees. */
  buttons: readonly string[]
}

export interface Answer {
  /** Index of the pressed button. */
  button: number
  typed: string
}

/** What the application shows around the game and says by itself. */
export interface HostPage {
  /** Takes the cover off the game. */
  open(): void
  ask(question: Question): Promise<Answer>
  /** Leaves the game; the player can come back. */
  exit(): void
  /** Begins anew, as soon as that is possible. */
  reload(): void
}

/** Nobody sees it: whoever is asked presses the last button. */
export const noPage: HostPage = {
  open() {},
  ask: async ({ buttons }) => ({ button: buttons.length - 1, typed: '' }),
  exit() {},
  reload() {},
}
