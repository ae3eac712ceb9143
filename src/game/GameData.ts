import { ServerTime } from '../core/ServerTime'
import { AllTemplates } from '../data/AllTemplates'
import { EventNames } from '../data/EventNames'
import type { RandomNameInfo } from '../data/RandomNameInfo'
import { StaticTypes } from '../data/StaticTypes'
import type { WordFilters } from '../data/WordFilters'
import { engine } from '../engine/engine'
import { CopyInfo } from '../features/copy/CopyInfo'
import { ActivityInfo } from '../features/events/ActivityInfo'
import { AdvanceItemList } from '../features/growth/AdvanceItemList'
import { ItemInfoList } from '../features/player/ItemInfoList'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { SkillItemList } from '../features/player/SkillItemList'
import { StatInfo } from '../features/player/StatInfo'
import { TitleList } from '../features/player/TitleList'
import type { FaceInfo } from '../features/social/FaceInfo'
import { FeiXianInfo } from '../features/welfare/FeiXianInfo'
import type { GameConfig } from '../host/GameConfig'
import { AccountInfo } from '../login/AccountInfo'
import { ByteArray } from '../net/ByteArray'
import { ParticleInfoList } from '../render/particles/ParticleInfoList'
import { Alert } from '../ui/layers/Alert'
import { UIDataListII } from '../ui/layout/UIDataListII'
import type {
  ActivityIconList,
  ChatInfo,
  Clearable,
  ClubInfo,
  DailyFirstRechargeInfo,
  FamilyTreasuresInfo,
  FashionInfo,
  FriendList,
  GameSetting,
  HolidayInfo,
  HomeInfo,
  LookInfo,
  MailList,
  MarryOathInfo,
  OpenInfo,
  RankInfo,
  TaskList,
  WarDatas,
  WelfareInfo,
} from './awaited'

/** Room for the longest message that a 16-bit length can state, and its length field. */
const OUTGOING_BUFFER_SIZE = 32769

/** No direction is chosen on the virtual pad. */
const NO_DIRECTION = 1000

/** What the client knows: configuration, tables, every feature's state, the own player. */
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
  statInfo!: StatInfo
  copyInfo!: CopyInfo
  warDatas?: WarDatas
  rankInfo?: RankInfo
  clubInfo?: ClubInfo
  clubItemList?: Clearable
  skillItemList!: SkillItemList
  taskList?: TaskList
  itemInfoList!: ItemInfoList
  titleList!: TitleList
  mailItemList?: MailList
  friendList?: FriendList
  activityInfo!: ActivityInfo
  activityIconList?: ActivityIconList
  fashionInfo?: FashionInfo
  advanceItemList!: AdvanceItemList
  bossItemList?: Clearable
  furnaceInfo?: Clearable
  familyTreasuresInfo?: FamilyTreasuresInfo
  feiXianInfo!: FeiXianInfo
  marryOathInfo?: MarryOathInfo
  particleInfoList!: ParticleInfoList
  homeInfo?: HomeInfo
  accountInfo!: AccountInfo
  dailyFirstRechargeInfo?: DailyFirstRechargeInfo
  holidayInfo?: HolidayInfo

  // Made by the facade, since they need its managers.
  faceInfo!: FaceInfo
  welfareInfo?: WelfareInfo
  openInfo?: OpenInfo
  gameSetting?: GameSetting
  chatInfo?: ChatInfo

  // Come with the template file.
  wordFiltersInfo?: WordFilters
  randomNameInfo?: RandomNameInfo

  /** The own player, from the login reply on. */
  selfPlayerInfo?: SelfPlayerInfo
  /** Another player who is being looked at. */
  lookInfo?: LookInfo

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
  /** A logout is under way: the closing connection leads back to the login instead of to an alert. */
  isLogout = false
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
    this.statInfo = new StatInfo()
    this.copyInfo = new CopyInfo()
    this.skillItemList = new SkillItemList()
    this.itemInfoList = new ItemInfoList()
    this.titleList = new TitleList()
    this.activityInfo = new ActivityInfo()
    this.advanceItemList = new AdvanceItemList()
    this.feiXianInfo = new FeiXianInfo()
    this.particleInfoList = new ParticleInfoList()
    this.winWidth = engine.windowSize.width
    this.winHeight = engine.windowSize.height
    this.accountInfo = new AccountInfo()
  }

  /** The reset on logout and before every login. Configuration, tables, account and settings stay. */
  clearData() {
    this.logoutType = null
    for (const info of this.listClearedInfos()) info?.clearData()
    this.guideCopyId = 0
    this.chatPanelFlag = false
    this.isShowGetTip = true
    this.selfPlayerInfo?.clearData()
    this.lookInfo?.clearData()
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

  private listClearedInfos(): (Clearable | undefined)[] {
    return [
      this.statInfo,
      this.copyInfo,
      this.warDatas,
      this.rankInfo,
      this.clubInfo,
      this.clubItemList,
      this.skillItemList,
      this.taskList,
      this.itemInfoList,
      this.titleList,
      this.mailItemList,
      this.friendList,
      this.chatInfo,
      this.activityInfo,
      this.activityIconList,
      this.bossItemList,
      this.fashionInfo,
      this.advanceItemList,
      this.furnaceInfo,
      this.welfareInfo,
      this.familyTreasuresInfo,
      this.feiXianInfo,
      this.marryOathInfo,
      this.homeInfo,
      this.openInfo,
      this.dailyFirstRechargeInfo,
      this.holidayInfo,
    ]
  }
}
