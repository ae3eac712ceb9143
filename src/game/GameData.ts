import { ServerTime } from '../core/ServerTime'
import { AllTemplates } from '../data/AllTemplates'
import { EventNames } from '../data/EventNames'
import type { RandomNameInfo } from '../data/RandomNameInfo'
import { StaticTypes } from '../data/StaticTypes'
import type { WordFilters } from '../data/WordFilters'
import { engine } from '../engine/engine'
import { ClubInfo } from '../features/club/ClubInfo'
import { ClubList } from '../features/club/ClubList'
import { FamilyTreasuresInfo } from '../features/club/FamilyTreasuresInfo'
import { BossItemList } from '../features/copy/BossItemList'
import { CopyInfo } from '../features/copy/CopyInfo'
import { ActivityInfo } from '../features/events/ActivityInfo'
import { WarDatas } from '../features/events/WarDatas'
import { AdvanceItemList } from '../features/growth/AdvanceItemList'
import { FashionInfo } from '../features/growth/FashionInfo'
import { HomeInfo } from '../features/home/HomeInfo'
import { ActivityIconList } from '../features/hud/ActivityIconList'
import type { GameSetting } from '../features/hud/GameSetting'
import { FurnaceInfo } from '../features/player/FurnaceInfo'
import { ItemInfoList } from '../features/player/ItemInfoList'
import { LookInfo } from '../features/player/LookInfo'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { SkillItemList } from '../features/player/SkillItemList'
import { StatInfo } from '../features/player/StatInfo'
import { TitleList } from '../features/player/TitleList'
import { RankInfo } from '../features/shop/RankInfo'
import type { ChatInfo } from '../features/social/ChatInfo'
import type { FaceInfo } from '../features/social/FaceInfo'
import { FriendList } from '../features/social/FriendList'
import { MailList } from '../features/social/MailList'
import { MarryOathInfo } from '../features/social/MarryOathInfo'
import { TaskList } from '../features/tasks/TaskList'
import { DailyFirstRechargeInfo } from '../features/welfare/DailyFirstRechargeInfo'
import { FeiXianInfo } from '../features/welfare/FeiXianInfo'
import { HolidayInfo } from '../features/welfare/HolidayInfo'
import type { OpenInfo } from '../features/welfare/OpenInfo'
import type { WelfareInfo } from '../features/welfare/WelfareInfo'
import type { GameConfig } from '../host/GameConfig'
import { AccountInfo } from '../login/AccountInfo'
import { ByteArray } from '../net/ByteArray'
import { ParticleInfoList } from '../render/particles/ParticleInfoList'
import { Alert } from '../ui/layers/Alert'
import { UIDataListII } from '../ui/layout/UIDataListII'

/** Room for the longest message that a 16-bit length can state, and its length field. */
const OUTGOING_BUFFER_SIZE = 32769

/** No direction is chosen on the virtual pad. */
const NO_DIRECTION = 1000

interface Clearable {
  clearData(): void
}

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
  warDatas!: WarDatas
  rankInfo!: RankInfo
  clubInfo!: ClubInfo
  clubItemList!: ClubList
  skillItemList!: SkillItemList
  taskList!: TaskList
  itemInfoList!: ItemInfoList
  titleList!: TitleList
  mailItemList!: MailList
  friendList!: FriendList
  activityInfo!: ActivityInfo
  activityIconList!: ActivityIconList
  fashionInfo!: FashionInfo
  advanceItemList!: AdvanceItemList
  bossItemList!: BossItemList
  furnaceInfo!: FurnaceInfo
  /** Another player who is being looked at. */
  lookInfo!: LookInfo
  familyTreasuresInfo!: FamilyTreasuresInfo
  feiXianInfo!: FeiXianInfo
  marryOathInfo!: MarryOathInfo
  particleInfoList!: ParticleInfoList
  homeInfo!: HomeInfo
  accountInfo!: AccountInfo
  dailyFirstRechargeInfo!: DailyFirstRechargeInfo
  holidayInfo!: HolidayInfo

  // Made by the facade, since they need its managers.
  faceInfo!: FaceInfo
  welfareInfo!: WelfareInfo
  openInfo!: OpenInfo
  gameSetting!: GameSetting
  chatInfo!: ChatInfo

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
    this.statInfo = this.keep(new StatInfo())
    this.copyInfo = this.keep(new CopyInfo())
    this.warDatas = this.keep(new WarDatas())
    this.rankInfo = this.keep(new RankInfo())
    this.clubInfo = this.keep(new ClubInfo())
    this.clubItemList = this.keep(new ClubList())
    this.skillItemList = this.keep(new SkillItemList())
    this.taskList = this.keep(new TaskList())
    this.itemInfoList = this.keep(new ItemInfoList())
    this.titleList = this.keep(new TitleList())
    this.mailItemList = this.keep(new MailList())
    this.friendList = this.keep(new FriendList())
    this.activityInfo = this.keep(new ActivityInfo())
    this.activityIconList = this.keep(new ActivityIconList())
    this.fashionInfo = this.keep(new FashionInfo())
    this.advanceItemList = this.keep(new AdvanceItemList())
    this.bossItemList = this.keep(new BossItemList())
    this.furnaceInfo = this.keep(new FurnaceInfo())
    this.lookInfo = this.keep(new LookInfo())
    this.familyTreasuresInfo = this.keep(new FamilyTreasuresInfo())
    this.feiXianInfo = this.keep(new FeiXianInfo())
    this.marryOathInfo = this.keep(new MarryOathInfo())
    this.particleInfoList = new ParticleInfoList()
    this.winWidth = engine.windowSize.width
    this.winHeight = engine.windowSize.height
    this.homeInfo = this.keep(new HomeInfo())
    this.accountInfo = new AccountInfo()
    this.dailyFirstRechargeInfo = this.keep(new DailyFirstRechargeInfo())
    this.holidayInfo = this.keep(new HolidayInfo())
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
