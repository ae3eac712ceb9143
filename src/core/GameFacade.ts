import type { GameScene } from '../host/GameScene'
import { StringUtils } from '../host/StringUtils'
import { MessageManager } from '../net/MessageManager'
import type { MessageTransport } from '../net/MessageTransport'
import type {
  AccountMessageSender,
  DescriptTable,
  FirstPreLoad,
  GetItemEffectQueue,
  GuideClickContainer,
  LayerManager,
  MessageSender,
  PlayerDataReader,
  PlayerNoticeManager,
  SdkBridge,
  SelfDataMessageSender,
  TemplateLoader,
  TipsManager,
  TriggerManager,
  YuyanbaoManager,
} from './awaited'
import { DisplayFactory } from './DisplayFactory'
import { EventDispatcher } from './EventDispatcher'
import { FrameTicker } from './FrameTicker'
import { ModuleManager } from './ModuleManager'
import { PanelQuote } from './PanelQuote'
import { ResourceManager } from './ResourceManager'
import { ResPath } from './ResPath'
import { gameData } from './roots'

/** The one object through which everything reaches the managers, the transport and the message senders. */
export class GameFacade {
  // In the order in which they are made; see 'init'.
  gameScene!: GameScene
  sdk?: SdkBridge
  dispatcher!: EventDispatcher
  resPath!: ResPath
  displayFactory!: DisplayFactory
  widgetCreator?: unknown
  uiCreator?: unknown
  playerDataReader?: PlayerDataReader
  moduleManager!: ModuleManager
  ticker!: FrameTicker
  panelQuote!: PanelQuote
  descriptTable?: DescriptTable
  effectManager?: unknown
  soundManager?: unknown
  messageManager!: MessageTransport
  layerManager?: LayerManager
  stringUtils!: StringUtils
  triggerManager?: TriggerManager
  resourceManager!: ResourceManager
  templateLoader?: TemplateLoader
  tipsManager?: TipsManager
  playerNoticeManager?: PlayerNoticeManager
  itemTester?: unknown
  copyTester?: unknown
  taskTester?: unknown
  accountMessageSender?: AccountMessageSender
  selfDataMessageSender?: SelfDataMessageSender
  statMessageSender?: MessageSender
  clubMessageSender?: MessageSender
  fashionMessageSender?: MessageSender
  copyMessageSender?: MessageSender
  weaponMessageSender?: MessageSender
  welfareMessageSender?: MessageSender
  rankMessageSender?: MessageSender
  playerNoticeMessageSender?: MessageSender
  luckyTreasureMessageSender?: MessageSender
  marryOathMessageSender?: MessageSender
  yuyanbaoManager?: YuyanbaoManager
  noAlertUtils?: unknown
  shaderCache?: unknown
  testRichText?: unknown
  commonTick?: GetItemEffectQueue
  firstPreLoad?: FirstPreLoad
  homeMessageSender?: MessageSender
  familyTreasuresMessageSender?: MessageSender

  // Made on first use.
  guideClickContainer?: GuideClickContainer
  playerInfoTester?: unknown

  /**
   * The order is binding: later members use earlier ones while they are made. A new one gets its line at the
   * place that its declaration above has.
   */
  init(gameScene: GameScene) {
    this.gameScene = gameScene
    this.dispatcher = new EventDispatcher()
    this.resPath = new ResPath()
    this.displayFactory = new DisplayFactory()
    this.moduleManager = new ModuleManager()
    this.ticker = new FrameTicker(gameScene)
    this.panelQuote = new PanelQuote()
    this.messageManager = new MessageManager()
    this.stringUtils = new StringUtils()
    this.resourceManager = new ResourceManager()
    this.startGameData()
  }

  /** Whether this is the desktop build, which guards its callbacks and stops at its first error. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }

  /** What of the game data needs the managers, which did not exist when it was made. */
  private startGameData() {
    gameData.itemInfoList.initTick()
    gameData.rankInfo?.init()
  }
}
