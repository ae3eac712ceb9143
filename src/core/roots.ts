import type { GameData } from '../game/GameData'
import type { GameFacade } from '../game/GameFacade'

/** The state of the client. It is set at the start of the game, so read it inside functions, not at module level. */
export let gameData: GameData

/** All managers, message senders and other services. Read it inside functions, not at module level. */
export let facade: GameFacade

export function setGameData(root: GameData) {
  gameData = root
}

export function setFacade(root: GameFacade) {
  facade = root
}
