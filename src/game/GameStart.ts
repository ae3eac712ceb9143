import { facade, gameData, setFacade, setGameData } from '../core/roots'
import { ModuleIds } from '../data/ModuleIds'
import type { GameScene } from '../host/GameScene'
import { GameData } from './GameData'
import { GameFacade } from './GameFacade'

/** The platform whose configuration contains no service addresses, so that they are set here. */
const SDK_WITH_FIXED_URLS = 103
const LOGIN_HOST = 'http://login.platform.example'
/** `{0}` is replaced by the id of the game server, since each has a voice service of its own. */
const VOICE_HOST = 'http://voice{0}.platform.example'

/** Creates `gameData` and `facade` for a scene and opens the login. */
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

  /** Replaces the service addresses of the configuration. */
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

  /** Opens the login module. */
  loginComplete() {
    facade.moduleManager.openModule(ModuleIds.startLib)
  }
}
