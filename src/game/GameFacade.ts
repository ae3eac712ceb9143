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
import { CopyMessageSender } from '../features/copy/CopyMessageSender'
import { HomeMessageSender } from '../features/home/HomeMessageSender'
import { GetItemEffectQueue } from '../features/player/GetItemEffectQueue'
import { ItemTester } from '../features/player/ItemTester'
import { PlayerDataReader } from '../features/player/PlayerDataReader'
import { SelfDataMessageSender } from '../features/player/SelfDataMessageSender'
import { RankMessageSender } from '../features/shop/RankMessageSender'
import { FaceInfo } from '../features/social/FaceInfo'
import { MarryOathMessageSender } from '../features/social/MarryOathMessageSender'
import { PlayerNoticeManager } from '../features/social/PlayerNoticeManager'
import { PlayerNoticeMessageSender } from '../features/social/PlayerNoticeMessageSender'
import { LuckyTreasureMessageSender } from '../features/welfare/LuckyTreasureMessageSender'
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
import type {
  ClubMessageSender,
  GuideClickContainer,
  MessageSender,
  PlayerInfoTester,
  TriggerManager,
} from './awaited'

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
  triggerManager?: TriggerManager
  resourceManager!: ResourceManager
  templateLoader!: TemplateLoader
  tipsManager!: TipsManager
  playerNoticeManager!: PlayerNoticeManager
  itemTester!: ItemTester
  copyTester?: unknown
  taskTester?: unknown
  accountMessageSender!: AccountMessageSender
  selfDataMessageSender!: SelfDataMessageSender
  statMessageSender?: MessageSender
  clubMessageSender?: ClubMessageSender
  fashionMessageSender?: MessageSender
  copyMessageSender!: CopyMessageSender
  weaponMessageSender?: MessageSender
  welfareMessageSender?: MessageSender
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
  familyTreasuresMessageSender?: MessageSender

  /** By their type; a touch is tested against them in the order of the types. */
  readonly clickZoneList: Record<number, ClickZone> = {}

  // Made on first use.
  guideClickContainer?: GuideClickContainer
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
    this.resourceManager = new ResourceManager()
    this.templateLoader = new TemplateLoader()
    this.tipsManager = new TipsManager()
    this.playerNoticeManager = new PlayerNoticeManager()
    this.itemTester = new ItemTester()
    this.accountMessageSender = this.added(new AccountMessageSender())
    this.selfDataMessageSender = this.added(new SelfDataMessageSender())
    this.copyMessageSender = this.added(new CopyMessageSender())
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
    this.commonTick = new GetItemEffectQueue()
    this.firstPreLoad = new FirstPreLoad()
    this.homeMessageSender = this.added(new HomeMessageSender())
  }

  /** Whether this is the desktop build, which guards its callbacks and stops at its first error. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }

  /** A sender listens to its answers from its first moment on. */
  private added<T extends MessageSender>(sender: T) {
    sender.add()
    return sender
  }

  // ---- steps of the guide, and what the own player brings along

  guideShow(guideId: number) {
    this.guideClickContainer?.showTip(guideId)
  }

  /** Called when the login reply has made the own player; what watches him is made here. */
  selfPlayerInit() {}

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
    gameData.itemInfoList.initTick()
    gameData.rankInfo?.init()
    gameData.faceInfo = new FaceInfo()
  }

  /** The first builds of the application cannot record. */
  private checkVoice() {
    const [big, small] = this.sdk.getVerionCode().split('.')
    if (big === '1' && ['0', '1', '2'].includes(small ?? '')) gameData.isCanVoice = false
  }
}
