import { facade, gameData, setFacade, setGameData } from '../core/roots'
import { ModuleIds } from '../data/ModuleIds'
import type { GameScene } from '../host/GameScene'
import { GameData } from './GameData'
import { GameFacade } from './GameFacade'

/** The platform whose builds are told no web addresses. */
const SDK_WITH_FIXED_URLS = 103
const LOGIN_HOST = 'http://login.platform.example'
/** Each game server has its own; its id comes into the braces. */
const VOICE_HOST = 'http://voice{0}.platform.example'

/** Begins the game on the scene that the application has prepared: both roots, then the login. */
export class GameStart {
  constructor(gameScene: GameScene) {
    setGameData(new GameData())
    gameData.init(gameScene.gameConfig)
    setFacade(new GameFacade())
    facade.init(gameScene)
    gameData.sources = 'default'
    if (gameData.gameConfig.sdkId === SDK_WITH_FIXED_URLS) this.setPlatformServerUrl()
    this.loginComplete()
  }

  setPlatformServerUrl() {
    Object.assign(gameData.gameConfig, {
      loginUrl: `${LOGIN_HOST}/game/login_`,
      serverUrl: `${LOGIN_HOST}/game/api/get_server.php?agent_id={0}&user_name={1}`,
      lastServerUrl: `${LOGIN_HOST}/game/api/last_login_server.php?user_name={0}&server_id={1}&area_id={2}`,
      verUrl: `${LOGIN_HOST}/urlconfig/`,
      payUrl: `${LOGIN_HOST}/game/api/pay_`,
      billUrl: `${LOGIN_HOST}/game/api/o.php`,
      uploadVoiceUrl: `${VOICE_HOST}/api/upload3gp.php`,
      downloadVoiceUrl: `${VOICE_HOST}/api/download3gp.php?3gp_name={1}`,
    })
  }

  loginComplete() {
    facade.moduleManager.openModule(ModuleIds.startLib)
  }
}
