/** What a build of the game is told about itself and its services. */
export interface GameConfig {
  /** The desktop build: test buttons, guarded callbacks, stops at its first error. */
  isWin: boolean
  /** Talks to the game server over a web socket. */
  isRuntime: boolean
  /** Has skeletal animation. */
  isNative: boolean
  /** No platform login: the player types a name. */
  isNoSdkOrTestSdk: boolean
  sdkId: number
  agentId: number
  setAgentId(id: number): void
  /** Pictures shown one after the other before the game starts. */
  flashes: string[]
  plusList?: string[]
  bigVersion: string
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
