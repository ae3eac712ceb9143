import { assert } from '../core/assert'
import { EventDispatcher } from '../core/EventDispatcher'
import { FrameTicker } from '../core/FrameTicker'
import { ModuleManager } from '../core/ModuleManager'
import { ResourceManager } from '../core/ResourceManager'
import { ResPath } from '../core/ResPath'
import { gameData } from '../core/roots'
import { StringUtils } from '../core/StringUtils'
import type { Anima } from '../data/AnimaTypeTable'
import { CommonStaticType } from '../data/CommonStaticType'
import { DescriptTable } from '../data/DescriptTable'
import { EventNames } from '../data/EventNames'
import { TemplateLoader } from '../data/TemplateLoader'
import { YuyanbaoManager } from '../data/YuyanbaoManager'
import { setReporter } from '../engine/report'
import { ClubMessageSender } from '../features/club/ClubMessageSender'
import { FamilyTreasuresMessageSender } from '../features/club/FamilyTreasuresMessageSender'
import { CopyMessageSender } from '../features/copy/CopyMessageSender'
import { CopyTester } from '../features/copy/CopyTester'
import type { PanelClasses } from '../features/Feature'
import { FashionMessageSender } from '../features/growth/FashionMessageSender'
import { HomeMessageSender } from '../features/home/HomeMessageSender'
import { GameSetting } from '../features/hud/GameSetting'
import { PlayerInfoTester } from '../features/hud/PlayerInfoTester'
import { GetItemEffectQueue } from '../features/player/GetItemEffectQueue'
import { ItemTester } from '../features/player/ItemTester'
import { PlayerDataReader } from '../features/player/PlayerDataReader'
import { SelfDataMessageSender } from '../features/player/SelfDataMessageSender'
import { WeaponMessageSender } from '../features/player/WeaponMessageSender'
import { RankMessageSender } from '../features/shop/RankMessageSender'
import { StatMessageSender } from '../features/shop/StatMessageSender'
import { ChatInfo } from '../features/social/ChatInfo'
import { FaceInfo } from '../features/social/FaceInfo'
import { MarryOathMessageSender } from '../features/social/MarryOathMessageSender'
import { PlayerNoticeManager } from '../features/social/PlayerNoticeManager'
import { PlayerNoticeMessageSender } from '../features/social/PlayerNoticeMessageSender'
import { TaskTester } from '../features/tasks/TaskTester'
import { TriggerManager } from '../features/tasks/TriggerManager'
import { LuckyTreasureMessageSender } from '../features/welfare/LuckyTreasureMessageSender'
import { OpenInfo } from '../features/welfare/OpenInfo'
import { WelfareInfo } from '../features/welfare/WelfareInfo'
import { WelfareMessageSender } from '../features/welfare/WelfareMessageSender'
import type { GameScene } from '../host/GameScene'
import { AccountMessageSender } from '../login/AccountMessageSender'
import { FirstPreLoad } from '../login/FirstPreLoad'
import { MessageManager } from '../net/MessageManager'
import { MessageManagerNative } from '../net/MessageManagerNative'
import type { MessageTransport } from '../net/MessageTransport'
import { SocketMessageManager } from '../net/SocketMessageManager'
import { SdkBridge } from '../platform/SdkBridge'
import { SoundManager } from '../platform/SoundManager'
import { CharacterInfo, type StyleList } from '../render/CharacterInfo'
import { EffectManager } from '../render/EffectManager'
import { ShaderCache } from '../render/ShaderCache'
import { LayerManager } from '../ui/layers/LayerManager'
import { NoAlertUtils } from '../ui/layers/NoAlertUtils'
import { PanelQuote } from '../ui/layers/PanelQuote'
import { UICreator } from '../ui/layout/UICreator'
import { TipsManager } from '../ui/tips/TipsManager'
import { DisplayFactory } from '../ui/widgets/DisplayFactory'
import type { QVLabel } from '../ui/widgets/QVLabel'
import { Panels } from './Panels'

/** A part of the screen whose touches go to a callback; its edges belong to it. */
export interface ClickZone {
  left: number
  right: number
  bottom: number
  top: number
  callback: () => unknown
}

/** The one object through which everything reaches the managers, the transport and the message senders. */
export class GameFacade {
  // In the order in which they are made; see 'init'.
  gameScene!: GameScene
  sdk!: SdkBridge
  dispatcher!: EventDispatcher
  resPath!: ResPath
  displayFactory!: DisplayFactory
  /** What the features hand over for each other. */
  panels!: Panels
  uiCreator!: UICreator
  playerDataReader!: PlayerDataReader
  moduleManager!: ModuleManager
  ticker!: FrameTicker
  panelQuote!: PanelQuote
  descriptTable!: DescriptTable
  effectManager!: EffectManager
  soundManager!: SoundManager
  messageManager!: MessageTransport
  layerManager!: LayerManager
  stringUtils!: StringUtils
  triggerManager!: TriggerManager
  resourceManager!: ResourceManager
  templateLoader!: TemplateLoader
  tipsManager!: TipsManager
  playerNoticeManager!: PlayerNoticeManager
  itemTester!: ItemTester
  copyTester!: CopyTester
  taskTester!: TaskTester
  accountMessageSender!: AccountMessageSender
  selfDataMessageSender!: SelfDataMessageSender
  statMessageSender!: StatMessageSender
  clubMessageSender!: ClubMessageSender
  fashionMessageSender!: FashionMessageSender
  copyMessageSender!: CopyMessageSender
  weaponMessageSender!: WeaponMessageSender
  welfareMessageSender!: WelfareMessageSender
  rankMessageSender!: RankMessageSender
  playerNoticeMessageSender!: PlayerNoticeMessageSender
  luckyTreasureMessageSender!: LuckyTreasureMessageSender
  marryOathMessageSender!: MarryOathMessageSender
  yuyanbaoManager!: YuyanbaoManager
  noAlertUtils!: NoAlertUtils
  shaderCache!: ShaderCache
  /** Never shown; rich labels measure letters with it. */
  testRichText!: QVLabel
  commonTick!: GetItemEffectQueue
  firstPreLoad!: FirstPreLoad
  homeMessageSender!: HomeMessageSender
  familyTreasuresMessageSender!: FamilyTreasuresMessageSender

  /** By their type; a touch is tested against them in the order of the types. */
  readonly clickZoneList: Record<number, ClickZone> = {}

  // Made on first use.
  guideClickContainer?: InstanceType<PanelClasses['GuideClickContainer']>
  playerInfoTester?: PlayerInfoTester

  /**
   * The order is binding: later members use earlier ones while they are made. A new one gets its line at the
   * place that its declaration above has.
   */
  init(gameScene: GameScene) {
    this.gameScene = gameScene
    setReporter(message => assert(false, message))
    this.sdk = new SdkBridge(gameScene.jsc)
    this.dispatcher = new EventDispatcher()
    this.resPath = new ResPath()
    this.displayFactory = new DisplayFactory()
    this.panels = new Panels()
    this.uiCreator = new UICreator()
    this.playerDataReader = new PlayerDataReader()
    this.moduleManager = new ModuleManager()
    this.ticker = new FrameTicker(gameScene)
    this.panelQuote = new PanelQuote()
    this.descriptTable = new DescriptTable()
    this.effectManager = new EffectManager()
    this.soundManager = new SoundManager()
    this.messageManager = gameData.gameConfig.isRuntime
      ? new MessageManager()
      : new MessageManagerNative(new SocketMessageManager())
    this.layerManager = new LayerManager(gameScene)
    this.stringUtils = new StringUtils()
    this.triggerManager = new TriggerManager()
    this.resourceManager = new ResourceManager()
    this.templateLoader = new TemplateLoader()
    this.tipsManager = new TipsManager()
    this.playerNoticeManager = new PlayerNoticeManager()
    this.itemTester = new ItemTester()
    this.copyTester = new CopyTester()
    this.taskTester = new TaskTester()
    this.accountMessageSender = this.added(new AccountMessageSender())
    this.selfDataMessageSender = this.added(new SelfDataMessageSender())
    this.statMessageSender = this.added(new StatMessageSender())
    this.clubMessageSender = this.added(new ClubMessageSender())
    this.fashionMessageSender = this.added(new FashionMessageSender())
    this.copyMessageSender = this.added(new CopyMessageSender())
    this.weaponMessageSender = this.added(new WeaponMessageSender())
    this.welfareMessageSender = this.added(new WelfareMessageSender())
    this.rankMessageSender = this.added(new RankMessageSender())
    this.playerNoticeMessageSender = this.added(new PlayerNoticeMessageSender())
    this.luckyTreasureMessageSender = this.added(new LuckyTreasureMessageSender())
    this.marryOathMessageSender = this.added(new MarryOathMessageSender())
    this.yuyanbaoManager = new YuyanbaoManager()
    this.noAlertUtils = new NoAlertUtils()
    this.shaderCache = new ShaderCache()
    this.testRichText = this.displayFactory.newQVLabel()
    this.startGameData()
    this.checkVoice()
    this.commonTick = gameData.keep(new GetItemEffectQueue())
    this.firstPreLoad = new FirstPreLoad()
    this.homeMessageSender = this.added(new HomeMessageSender())
    this.familyTreasuresMessageSender = this.added(new FamilyTreasuresMessageSender())
  }

  /** Whether this is the desktop build, which guards its callbacks and stops at its first error. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }

  /** A sender listens to its answers from its first moment on. */
  private added<T extends { add(): void }>(sender: T) {
    sender.add()
    return sender
  }

  // ---- steps of the guide, and what the own player brings along

  guideShow(guideId: number) {
    this.guideClickContainer ??= this.panels.make('GuideClickContainer')
    this.guideClickContainer?.showTip(guideId)
  }

  /** Called when the login reply has made the own player; what watches him is made here. */
  selfPlayerInit() {
    this.playerInfoTester ??= new PlayerInfoTester()
  }

  /** What a figure needs to show somebody of that template; without a style list he wears nothing else. */
  getCharacterInfo(figureId: number, anima: Anima, styleList?: StyleList) {
    const kind =
      gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getType() ?? CommonStaticType.style_player
    const info = new CharacterInfo(kind, anima)
    info.updateStyle(styleList ?? { [kind]: figureId })
    return info
  }

  // ---- places of the main menu that the guide or a feature takes over

  /** A zone around (x, y). One that is there stays. */
  setClickZone(type: number, x: number, y: number, width: number, height: number, callback: () => unknown) {
    this.clickZoneList[type] ??= {
      left: x - width / 2,
      right: x + width / 2,
      bottom: y - height / 2,
      top: y + height / 2,
      callback,
    }
  }

  clearClickZone(type: number) {
    delete this.clickZoneList[type]
  }

  /** The reset before every login and on logout. Who hears of it still sees the old data. */
  clearAll() {
    this.panelQuote.clearData()
    this.selfDataMessageSender.clearData()
    this.layerManager.closeAllPanels()
    this.layerManager.clearData()
    this.dispatcher.tell(EventNames.common_clearAllData)
    gameData.clearData()
  }

  /** What of the game data needs the managers, which did not exist when it was made. */
  private startGameData() {
    gameData.serverTime.start()
    gameData.itemInfoList.initTick()
    gameData.rankInfo.init()
    gameData.faceInfo = new FaceInfo()
    gameData.welfareInfo = gameData.keep(new WelfareInfo())
    gameData.openInfo = gameData.keep(new OpenInfo())
    gameData.gameSetting = new GameSetting()
    gameData.chatInfo = gameData.keep(new ChatInfo())
  }

  /** The first builds of the application cannot record. */
  private checkVoice() {
    const [big, small] = this.sdk.getVerionCode().split('.')
    if (big === '1' && ['0', '1', '2'].includes(small ?? '')) gameData.isCanVoice = false
  }
}
