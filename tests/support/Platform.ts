import { facade, gameData } from '../../src/core/roots'
import type { Answer, Question } from '../../src/host/HostPage'
import type { Game } from './Game'

/** The buttons of the page on which somebody pays. */
export const PlatformButton = { pay: 0, leave: 1 } as const

/** The platform's pages, which wait for the player as long as he likes. */
export class Platform {
  readonly questions: { text: string; answer: (answer: Answer) => void }[] = []

  readonly ask = ({ text, hint }: Question) =>
    hint
      ? Promise.resolve({ button: 0, typed: '老友' })
      : new Promise<Answer>(answer => this.questions.push({ text, answer }))

  /** As one of the roles of the platform's account. */
  async enter(game: Game, nick: string) {
    await game.see('老友')
    await game.press('enterBtn')
    await game.pressText(nick)
    await game.press('enterBtn')
    const player = await game.until('the world', () => game.world.playing()[0])
    const isReady = () => gameData.currentMapId > 0 && facade.panelQuote.getLoadingPercent() === 0
    await game.until('the map', isReady)
    return player
  }

  /** On the page that the platform shows. */
  async press(game: Game, button: number) {
    const question = await game.until('a page of the platform', () => this.questions.shift())
    question.answer({ button, typed: '' })
    await game.step(30)
    return question.text
  }
}
