import { setFacade, setGameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { GameData } from '../../src/game/GameData'
import { GameFacade } from '../../src/game/GameFacade'
import { type GameConfig, makeGameConfig } from '../../src/host/GameConfig'
import { GameScene } from '../../src/host/GameScene'

/** Makes `gameData` and `facade`, as the client does at its start, with a scene that `engine.step()` updates. */
export function makeRoots(config: Partial<GameConfig> = {}) {
  const build = makeGameConfig(new URLSearchParams(), 'http://localhost')
  const scene = new GameScene(Object.assign(build, config))
  engine.scene = scene
  const gameData = new GameData()
  setGameData(gameData)
  gameData.init(scene.gameConfig)
  const facade = new GameFacade()
  setFacade(facade)
  facade.init(scene)
  return { scene, gameData, facade }
}
