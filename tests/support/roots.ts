import { setFacade, setGameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { GameData } from '../../src/game/GameData'
import { GameFacade } from '../../src/game/GameFacade'
import { type GameConfig, makeGameConfig } from '../../src/host/GameConfig'
import { GameScene } from '../../src/host/GameScene'

/** Both roots as the client makes them at its start, on a scene that `engine.step()` runs. */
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
