import { ServerTime } from '../core/ServerTime'
import { AllTemplates } from '../data/AllTemplates'
import { NO_DIRECTION } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import type { RandomNameInfo } from '../data/RandomNameInfo'
import { StaticTypes } from '../data/StaticTypes'
import type { WordFilters } from '../data/WordFilters'
import { engine } from '../engine/engine'
import type { Clearable, Model } from '../features/Model'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { GameConfig } from '../host/GameConfig'
import { AccountInfo } from '../login/AccountInfo'
import { ByteArray } from '../net/ByteArray'
import { ParticleInfoList } from '../render/particles/ParticleInfoList'
import { Alert } from '../ui/layers/Alert'
import { UIDataListII } from '../ui/layout/UIDataListII'

/** Room for the longest message that a 16-bit length can state, and its length field. */
const OUTGOING_BUFFER_SIZE = 32769

/** What the client knows: configuration, tables, the own player, and every feature's state under its own name. */
export class GameData {
  readonly protocolVersion = 46
  readonly BROAD_WIDTH = 500
  readonly BROAD_HEIGHT = 300
  readonly GRID_SIZE = 40
  readonly MAP_TILE_SIZE = 512
  readonly commonCD = 800
  readonly monsterDeadRemoveCount = 60
  readonly speedOffset = 20
  readonly petFollowDistance = 130
  readonly petFollowMaxDistance = 180
  readonly pickupRadius = 1000
  readonly afkRadius = 400
  readonly defaultFontName = 'Microsoft YaHei'

  gameConfig!: GameConfig
  /** Folder of the platform's own pictures. */
  sources = ''
  winWidth = 0
  winHeight = 0

  // In the order in which 'init' makes them.
  staticTypes!: StaticTypes
  allTemplates!: AllTemplates
  uiDataListII!: UIDataListII
  readonly eventNames = EventNames
  serverTime!: ServerTime
  particleInfoList!: ParticleInfoList
  accountInfo!: AccountInfo

  // Come with the template file.
  wordFiltersInfo?: WordFilters
  randomNameInfo?: RandomNameInfo

  /** The own player, from the login reply on. */
  selfPlayerInfo?: SelfPlayerInfo

  /** Names of figures' frames by what stands for kind, picture and action, and then by their endings. */
  readonly frameNameCache = new Map<string, Map<string, string>>()
  /** Why the server ended the connection, when it said so. */
  logoutType: number | null = null
  /** Names of the extension files, once they are taken from the configuration. */
  kuozhanList: string[] | null = null
  kuozhanIsComplate = false

  currentMapId = -1
  currentMapPath = ''
  currentMapDataPath = ''
  preMapId = 0
  preMapPath = ''
  preMapDataPath = ''

  /** A role was just created. */
  createRole = false
  /** In seconds. */
  openServerTime = 0
  /** Direction chosen on the virtual pad. */
  touchWalkValue = NO_DIRECTION
  /** The copy that the guide waits for; 99 means any. */
  guideCopyId = 0
  chatPanelFlag = false
  isShowGetTip = true
  isCanVoice = true

  // The queue in front of the chosen server.
  lowValue = 0
  selfRankPos = 0
  totalRank = 0

  /** When the last invitation went out, and whether the notice of one is waiting. */
  yaoqingTime = 0
  isYaoqing = false

  packageBuff = new ByteArray(OUTGOING_BUFFER_SIZE)
  packageBUffIsUse = false
  showProtocolNum = false

  private readonly kept: Clearable[] = []

  /** Somebody pushes the virtual pad. */
  get isSteering() {
    return this.touchWalkValue !== NO_DIRECTION
  }

  /** A new modal question on every call. */
  getAlert() {
    return new Alert()
  }

  /** Runs before the managers exist: nothing made here may reach for one. */
  init(gameConfig: GameConfig) {
    this.gameConfig = gameConfig
    this.staticTypes = new StaticTypes()
    this.allTemplates = new AllTemplates()
    this.uiDataListII = new UIDataListII()
    this.serverTime = new ServerTime()
    this.particleInfoList = new ParticleInfoList()
    this.winWidth = engine.windowSize.width
    this.winHeight = engine.windowSize.height
    this.accountInfo = new AccountInfo()
  }

  /** What a feature knows, once the managers are there: see its `model.ts`. */
  add({ state = {}, lasting = {} }: Model) {
    for (const [name, make] of Object.entries(state)) Object.assign(this, { [name]: this.keep(make()) })
    for (const [name, make] of Object.entries(lasting)) Object.assign(this, { [name]: make() })
  }

  /** What a player's session fills is emptied with it. */
  keep<T extends Clearable>(info: T) {
    this.kept.push(info)
    return info
  }

  /** The reset on logout and before every login. Configuration, tables, account and settings stay. */
  clearData() {
    this.logoutType = null
    for (const info of this.kept) info.clearData()
    this.guideCopyId = 0
    this.chatPanelFlag = false
    this.isShowGetTip = true
    this.selfPlayerInfo?.clearData()
    this.yaoqingTime = 0
    this.isYaoqing = false
  }

  /** Whether extension files still have to be loaded. */
  needLoadExtSource() {
    if (!this.gameConfig.plusList) return false
    if (!this.kuozhanList) return true
    return this.kuozhanList.length > 0 && !this.kuozhanIsComplate
  }

  /** All template tables are in memory. */
  templateComplete() {
    this.skillItemList.templateComplete()
  }

  /** Whether this build is shown to a shop's reviewers. */
  isShenHe() {
    return this.gameConfig.shenHeBigVersion?.includes(this.gameConfig.bigVersion) ?? false
  }
}
