export interface Question {
  text: string
  /** The placeholder of the text field. Without it the question has no text field. */
  hint?: string
  /** The first button means yes. */
  buttons: readonly string[]
}

export interface Answer {
  /** Index of the pressed button. */
  button: number
  typed: string
}

/** The page around the game. It can ask the player something even if the game itself cannot run. */
export interface HostPage {
  /** Removes the cover that hides the game while it loads. */
  showGame(): void
  ask(question: Question): Promise<Answer>
  /** Leaves the game; the player can come back. */
  exit(): void
  /** Reloads the game as soon as its page can be reached. */
  reload(): void
}

/** For a game that runs without a page, as in tests: it answers every question with the last button. */
export const noPage: HostPage = {
  showGame() {},
  ask: async ({ buttons }) => ({ button: buttons.length - 1, typed: '' }),
  exit() {},
  reload() {},
}
