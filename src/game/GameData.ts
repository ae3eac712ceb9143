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

/** The longest message that a signed 16-bit length allows, plus the two bytes of that length. */
const OUTGOING_BUFFER_SIZE = 32769

/** The client's data (`gameData`): configuration, tables, the player's character, and the state of each feature. */
export class GameData {
  readonly protocolVersion = 46

  // Maps are divided into regions of this size. Objects that are some regions away from the player are removed.
  readonly BROAD_WIDTH = 500
  readonly BROAD_HEIGHT = 300
  /** The size of a cell in the grid that is used to find paths. */
  readonly GRID_SIZE = 40
  readonly MAP_TILE_SIZE = 512
  /** Milliseconds of cooldown that skills share after one of them is used. */
  readonly commonCD = 800
  /** Frames until a dead monster is removed. */
  readonly monsterDeadRemoveCount = 60
  /** The server sends speeds in pixels per frame, multiplied by this. */
  readonly speedOffset = 20
  /** How close a pet follows its owner. */
  readonly petFollowDistance = 130
  /** The distance from its owner at which a pet starts to follow. */
  readonly petFollowMaxDistance = 180
  /** The player can pick up items within this distance without walking. */
  readonly pickupRadius = 1000
  /** Automatic fighting attacks monsters within this distance of its hunting ground. */
  readonly afkRadius = 400
  readonly defaultFontName = 'Microsoft YaHei'

  gameConfig!: GameConfig
  /** Folder of the pictures that differ between platforms, such as the logo. */
  sources = ''
  winWidth = 0
  winHeight = 0

  // Created by `init`, in this order.
  staticTypes!: StaticTypes
  allTemplates!: AllTemplates
  uiDataListII!: UIDataListII
  readonly eventNames = EventNames
  serverTime!: ServerTime
  particleInfoList!: ParticleInfoList
  accountInfo!: AccountInfo

  // Set once the template file is loaded.
  wordFiltersInfo?: WordFilters
  randomNameInfo?: RandomNameInfo

  /** The player's own character. Set when he first enters the world. */
  selfPlayerInfo?: SelfPlayerInfo

  /** Full names of character frames by their prefix, then by their suffix. Saves joining the two in every frame. */
  readonly frameNameCache = new Map<string, Map<string, string>>()
  /** The reason that the server gave for ending the connection, see `LogoutReason`. */
  logoutType: number | null = null
  /** Names of the resource packs that are downloaded during the game (扩展). Read from `plusList` by the main menu. */
  kuozhanList: string[] | null = null
  /** Whether all resource packs in `kuozhanList` are downloaded. */
  kuozhanIsComplate = false

  currentMapId = -1
  currentMapPath = ''
  currentMapDataPath = ''
  // The previous map
  preMapId = 0
  preMapPath = ''
  preMapDataPath = ''

  /** Whether the role that enters the world was created a moment ago. */
  createRole = false
  /** When the server opened, in seconds since 1970. */
  openServerTime = 0
  /** Direction in which the player pushes the virtual pad. */
  touchWalkValue = NO_DIRECTION
  /** The copy whose result window the tutorial skips; 99 stands for the next copy, whichever it is. */
  guideCopyId = 0
  /** Whether the chat panel is open. */
  chatPanelFlag = false
  /**
   * Whether system messages also appear as quick tips, and earned money as a flying icon. Panels that show gains
   * themselves turn this off.
   */
  isShowGetTip = true
  /** Whether the application can record voice messages. */
  isCanVoice = true

  // Login queue of the chosen server, see `ServerItem`.
  lowValue = 0
  selfRankPos = 0
  totalRank = 0

  /** When the player last invited others to his team (邀请), in seconds. */
  yaoqingTime = 0
  /** Whether an invitation to a team is on the screen. */
  isYaoqing = false

  /** The buffer in which outgoing messages are written, one at a time. */
  packageBuff = new ByteArray(OUTGOING_BUFFER_SIZE)
  /** Whether a message is being written into `packageBuff`. */
  packageBUffIsUse = false
  /** Whether the desktop build logs the codes of incoming messages. */
  showProtocolNum = false

  private readonly sessionState: Clearable[] = []

  /** Whether the player is pushing the virtual pad. */
  get isSteering() {
    return this.touchWalkValue !== NO_DIRECTION
  }

  /** Creates a new alert dialog on every call. */
  getAlert() {
    return new Alert()
  }

  /** Runs before `facade` exists, so nothing that is created here may use a manager. */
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

  /** Creates the state that a feature declares in its `model.ts`. The managers exist by then. */
  add({ sessionState = {}, keptAfterLogout = {} }: Model) {
    for (const [name, make] of Object.entries(sessionState))
      Object.assign(this, { [name]: this.addSessionState(make()) })
    for (const [name, make] of Object.entries(keptAfterLogout)) Object.assign(this, { [name]: make() })
  }

  /** Registers state that has to be cleared at logout. */
  addSessionState<T extends Clearable>(info: T) {
    this.sessionState.push(info)
    return info
  }

  /** Runs at logout and before every login. Configuration, tables, account and settings stay. */
  clearData() {
    this.logoutType = null
    for (const info of this.sessionState) info.clearData()
    this.guideCopyId = 0
    this.chatPanelFlag = false
    this.isShowGetTip = true
    this.selfPlayerInfo?.clearData()
    this.yaoqingTime = 0
    this.isYaoqing = false
  }

  /** Whether resource packs still have to be downloaded. */
  needLoadExtSource() {
    if (!this.gameConfig.plusList) return false
    if (!this.kuozhanList) return true
    return this.kuozhanList.length > 0 && !this.kuozhanIsComplate
  }

  /** Called when all template tables are loaded. */
  templateComplete() {
    this.skillItemList.templateComplete()
  }

  /** Whether an app store is still reviewing this version (审核). */
  isShenHe() {
    return this.gameConfig.shenHeBigVersion?.includes(this.gameConfig.bigVersion) ?? false
  }
}
