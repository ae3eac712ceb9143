import type { GameData } from '../game/GameData'
import type { GameFacade } from '../game/GameFacade'

/** What the client knows. Read it when code runs, never while a file is loading. */
export let gameData: GameData

/** Every manager, transport, sender and checker. Read it when code runs, never while a file is loading. */
export let facade: GameFacade

export function setGameData(root: GameData) {
  gameData = root
}

export function setFacade(root: GameFacade) {
  facade = root
}
