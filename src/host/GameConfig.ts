import { format } from './format'

/** What a build of the game is told about itself and its services. */
export interface GameConfig {
  /** The desktop build: test buttons, guarded callbacks, stops at its first error. */
  isWin: boolean
  /** Talks to the game server over a web socket, else over the application's own one. */
  isRuntime: boolean
  /** Has skeletal animation. */
  isNative: boolean
  /** Prints each second how many nodes and ticks there are. */
  showMemory?: boolean
  /** No platform login: the player types a name. */
  isNoSdkOrTestSdk: boolean
  sdkId: number
  agentId: number
  setAgentId(id: number): void
  /** Pictures shown one after the other before the game starts. */
  flashes: string[]
  /** Packs of further files that this build was shipped without, each text with some names between commas. */
  plusList?: string[]
  /** Where a pack comes from, by its name. */
  packUrl: string
  bigVersion: string
  /** Versions that are still being reviewed and show less. */
  shenHeBigVersion?: string[]
  resVersion: string
  loginUrl: string
  serverUrl: string
  lastServerUrl: string
  verUrl: string
  payUrl: string
  billUrl: string
  uploadVoiceUrl: string
  downloadVoiceUrl: string
  feedbackUrl?: string
  getServerUrl(userName: string): string
}

const VERSION = '1.3.0'

/** Another kind of build than the one that everybody gets, chosen with "?build=…" in the page's address. */
const BUILDS: Record<string, Partial<GameConfig>> = {
  desktop: { isWin: true },
  platform: { isNoSdkOrTestSdk: false },
  socket: { isRuntime: false },
  memory: { showMemory: true },
  packs: { plusList: ['heroes.pk,hills.pk,sounds.pk'] },
}

/** The services are where the page comes from, unless its address names another place with "?server=…". */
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
      bigVersion: VERSION,
      resVersion: VERSION,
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
