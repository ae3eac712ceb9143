import { format } from './format'

/** The configuration of a build: its version, its platform and the addresses of its services. */
export interface GameConfig {
  /** The desktop build, which shows test buttons and stops at the first error. */
  isWin: boolean
  /** Reaches the game server through a WebSocket instead of the application's own socket. */
  isRuntime: boolean
  /** Supports skeletal animation. */
  isNative: boolean
  /** Logs the number of nodes and tick handlers every second. */
  showMemory?: boolean
  /** No platform login: the player types a name. */
  isNoSdkOrTestSdk: boolean
  /** The platform for which the game was built. */
  sdkId: number
  /** The sales channel of the account. The login service assigns it at the login. */
  agentId: number
  setAgentId(id: number): void
  /** Splash pictures, shown one after the other before the game starts. */
  flashes: string[]
  /** Names of the resource packs that are downloaded during the game. One text can hold several, with commas between. */
  plusList?: string[]
  /** The address of a resource pack, with `{0}` for its name. */
  packUrl: string
  bigVersion: string
  /** Versions that an app store is still reviewing (审核). They hide some features. */
  shenHeBigVersion?: string[]
  resVersion: string
  loginUrl: string
  serverUrl: string
  lastServerUrl: string
  verUrl: string
  payUrl: string
  /** Receives a report of each payment that the player begins. */
  billUrl: string
  uploadVoiceUrl: string
  downloadVoiceUrl: string
  feedbackUrl?: string
  getServerUrl(userName: string): string
}

const GAME_VERSION = '1.3.0'

/** Changes to the default configuration, by the name with which `?build=…` in the page's address selects them. */
const BUILDS: Record<string, Partial<GameConfig>> = {
  desktop: { isWin: true },
  platform: { isNoSdkOrTestSdk: false },
  socket: { isRuntime: false },
  memory: { showMemory: true },
  packs: { plusList: ['heroes.pk,hills.pk,sounds.pk'] },
}

/** The services are expected at `origin`, unless the page's address names another server with `?server=…`. */
export function makeGameConfig(query: URLSearchParams, origin: string): GameConfig {
  const services = (query.get('server') ?? origin).replace(/\/+$/, '')
  const builds = query.getAll('build').map(name => BUILDS[name])
  return Object.assign(
    {
      isWin: false,
      isRuntime: true,
      isNative: false,
      isNoSdkOrTestSdk: true,
      sdkId: 101,
      agentId: 0,
      setAgentId(this: GameConfig, id: number) {
        this.agentId = id
      },
      flashes: [],
      bigVersion: GAME_VERSION,
      resVersion: GAME_VERSION,
      loginUrl: `${services}/game/login_`,
      serverUrl: `${services}/game/api/get_server.php?agent_id={0}&user_name={1}`,
      lastServerUrl: `${services}/game/api/last_login_server.php?user_name={0}&server_id={1}&area_id={2}`,
      verUrl: `${services}/urlconfig/`,
      payUrl: `${services}/game/api/pay_`,
      billUrl: `${services}/game/api/o.php`,
      uploadVoiceUrl: `${services}/voice/{0}/upload3gp.php`,
      downloadVoiceUrl: `${services}/voice/{0}/download3gp.php?3gp_name={1}`,
      packUrl: `${services}/packs/{0}`,
      feedbackUrl: `${services}/game/api/feedback.php`,
      getServerUrl(this: GameConfig, userName: string) {
        return format(this.serverUrl, this.agentId, encodeURIComponent(userName))
      },
    },
    ...builds,
  )
}
