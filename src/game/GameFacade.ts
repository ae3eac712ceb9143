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

/** A rectangle of the screen whose touches go to a callback. Its edges are part of it. */
export interface ClickZone {
  left: number
  right: number
  bottom: number
  top: number
  callback: () => unknown
}

/** The object (`facade`) through which all code reaches the managers, the connection and the message senders. */
export class GameFacade {
  // Created by `init`, in this order.
  gameScene!: GameScene
  sdk!: SdkBridge
  dispatcher!: EventDispatcher
  resPath!: ResPath
  displayFactory!: DisplayFactory
  /** Creates panels that belong to other features. */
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
  /** Never shown. Rich labels measure the size of letters with it. */
  testRichText!: QVLabel
  commonTick!: GetItemEffectQueue
  firstPreLoad!: FirstPreLoad

  /** Click zones by their type. If two overlap, the one with the lower type gets the touch. */
  readonly clickZoneList: Record<number, ClickZone> = {}

  // Created on first use.
  guideClickContainer?: InstanceType<PanelClasses['GuideClickContainer']>
  playerInfoTester?: InstanceType<PanelClasses['PlayerInfoTester']>

  /**
   * The order matters: the constructors use members that were created before them. Keep it the same as the order of
   * the declarations above.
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
    this.commonTick = gameData.addSessionState(new GetItemEffectQueue())
    this.firstPreLoad = new FirstPreLoad()
  }

  /** Whether this is the desktop build. It reports failed assertions, and an error in a tick stops its frame loop. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }

  /** Creates the state of all features before any message handler, since handlers also read other features' state. */
  private addModels() {
    for (const model of models) gameData.add(model)
    this.accountMessageSender.add()
    for (const { senders = {}, addReplyHandlers } of models) {
      for (const [name, make] of Object.entries(senders)) {
        const sender = make()
        Object.assign(this, { [name]: sender })
        sender.add()
      }
      addReplyHandlers?.()
    }
  }

  // ---- tutorial and characters

  /** Shows a step of the tutorial. */
  guideShow(guideId: number) {
    this.guideClickContainer ??= this.panels.make('GuideClickContainer')
    this.guideClickContainer?.showTip(guideId)
  }

  /** Called when the player's own character exists. */
  selfPlayerInit() {
    this.playerInfoTester ??= this.panels.make('PlayerInfoTester')
  }

  /** Describes how to draw a character. Without a style list it shows the figure alone, with no weapon or wings. */
  getCharacterInfo(figureId: number, anima: Anima, styleList?: StyleList) {
    const kind =
      gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getType() ?? CommonStaticType.style_player
    const info = new CharacterInfo(kind, anima)
    info.updateStyle(styleList ?? { [kind]: figureId })
    return info
  }

  // ---- click zones

  /** Adds a zone with its centre at (x, y), unless there is already one of that type. */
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

  /** Runs at logout and before every login. Listeners of `common_clearAllData` can still read the old data. */
  clearAll() {
    this.panelQuote.clearData()
    this.selfDataMessageSender.clearData()
    this.layerManager.closeAllPanels()
    this.layerManager.clearData()
    this.dispatcher.tell(EventNames.common_clearAllData)
    gameData.clearData()
  }

  /** Application versions before 1.3 cannot record voice messages. */
  private checkVoice() {
    const [major, minor = ''] = this.sdk.getVerionCode().split('.')
    const isBefore13 = major === '1' && ['0', '1', '2'].includes(minor)
    if (isBefore13) gameData.isCanVoice = false
  }
}
