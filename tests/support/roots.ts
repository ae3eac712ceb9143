import { GameData } from '../../src/core/GameData'
import { GameFacade } from '../../src/core/GameFacade'
import { setFacade, setGameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import type { GameConfig } from '../../src/host/GameConfig'
import { GameScene } from '../../src/host/GameScene'

const PHONE: GameConfig = {
  isWin: false,
  isRuntime: true,
  isNative: false,
  isNoSdkOrTestSdk: true,
  sdkId: 101,
  agentId: 0,
  setAgentId(id) {
    this.agentId = id
  },
  flashes: [],
  bigVersion: '1',
  resVersion: '1',
  loginUrl: '',
  serverUrl: '',
  lastServerUrl: '',
  verUrl: '',
  payUrl: '',
  billUrl: '',
  uploadVoiceUrl: '',
  downloadVoiceUrl: '',
  getServerUrl: () => '',
}

/** Both roots as the client makes them at its start, on a scene that `engine.step()` runs. */
export function makeRoots(config: Partial<GameConfig> = {}) {
  const scene = new GameScene({ ...PHONE, ...config })
  engine.scene = scene
  const gameData = new GameData()
  setGameData(gameData)
  gameData.init(scene.gameConfig)
  const facade = new GameFacade()
  setFacade(facade)
  facade.init(scene)
  return { scene, gameData, facade }
}
