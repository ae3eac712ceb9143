import { facade, gameData } from '../../src/core/roots'
import type { Answer, Question } from '../../src/host/HostPage'
import type { Game } from './Game'

/** The buttons of the platform's payment page. */
export const PlatformButton = { pay: 0, leave: 1 } as const

/**
 * Stands in for the platform's own pages. It answers the login page at once, and keeps the others open until the test
 * presses a button.
 */
export class FakePlatform {
  readonly questions: { text: string; answer: (answer: Answer) => void }[] = []

  readonly ask = ({ text, hint }: Question) =>
    hint
      ? Promise.resolve({ button: 0, typed: '老友' })
      : new Promise<Answer>(answer => this.questions.push({ text, answer }))

  /** Logs in and enters the world with this role of the platform's account. */
  async enter(game: Game, nick: string) {
    await game.see('老友')
    await game.press('enterBtn')
    await game.pressText(nick)
    await game.press('enterBtn')
    const player = await game.until('the world', () => game.world.activePlayers()[0])
    const isReady = () => gameData.currentMapId > 0 && facade.panelQuote.getLoadingPercent() === 0
    await game.until('the map', isReady)
    return player
  }

  /** Presses a button of the oldest open page, and returns what the page said. */
  async press(game: Game, button: number) {
    const question = await game.until('a page of the platform', () => this.questions.shift())
    question.answer({ button, typed: '' })
    await game.step(30)
    return question.text
  }
}
