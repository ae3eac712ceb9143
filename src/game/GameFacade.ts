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
import { CopyTester } from '../features/copy/CopyTester'
import type { PanelClasses } from '../features/Feature'
import { PlayerInfoTester } from '../features/hud/PlayerInfoTester'
import { GetItemEffectQueue } from '../features/player/GetItemEffectQueue'
import { ItemTester } from '../features/player/ItemTester'
import { PlayerDataReader } from '../features/player/PlayerDataReader'
import { PlayerNoticeManager } from '../features/social/PlayerNoticeManager'
import { TaskTester } from '../features/tasks/TaskTester'
import { TriggerManager } from '../features/tasks/TriggerManager'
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
import { models } from './models'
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
  yuyanbaoManager!: YuyanbaoManager
  noAlertUtils!: NoAlertUtils
  shaderCache!: ShaderCache
  /** Never shown; rich labels measure letters with it. */
  testRichText!: QVLabel
  commonTick!: GetItemEffectQueue
  firstPreLoad!: FirstPreLoad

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
    this.accountMessageSender = new AccountMessageSender()
    this.addModels()
    this.yuyanbaoManager = new YuyanbaoManager()
    this.noAlertUtils = new NoAlertUtils()
    this.shaderCache = new ShaderCache()
    this.testRichText = this.displayFactory.newQVLabel()
    gameData.serverTime.start()
    this.checkVoice()
    this.commonTick = gameData.keep(new GetItemEffectQueue())
    this.firstPreLoad = new FirstPreLoad()
  }

  /** Whether this is the desktop build, which guards its callbacks and stops at its first error. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }

  /** All features have their state before the first one hears of an answer: some read that of others at once. */
  private addModels() {
    for (const model of models) gameData.add(model)
    this.accountMessageSender.add()
    for (const { senders = {}, replies } of models) {
      for (const [name, make] of Object.entries(senders)) {
        const sender = make()
        Object.assign(this, { [name]: sender })
        sender.add()
      }
      replies?.()
    }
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

  /** The first builds of the application cannot record. */
  private checkVoice() {
    const [big, small] = this.sdk.getVerionCode().split('.')
    if (big === '1' && ['0', '1', '2'].includes(small ?? '')) gameData.isCanVoice = false
  }
}
