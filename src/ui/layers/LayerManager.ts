import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { PanelClasses } from '../../features/Feature'
import type { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { TouchPhase } from '../widgets/TouchPhase'
import { makeMask } from './mask'
import { UIPanelContainer } from './UIPanelContainer'

/** Where the panel of a person in the world stands. */
const NPC_PANEL_PLACE: Readonly<Point> = { x: 5, y: 35 }
/** Above all layers. */
const TEST_BUTTON_ORDER = 8

/** Everything reaches the screen through here: the layers of the picture and the stack of open panels. */
export class LayerManager {
  // The world, bottom-most first; it moves with the camera.
  readonly mapLayer = newLayer()
  readonly mapEffContainer = newLayer()
  readonly sceneObjLayer = newLayer()
  readonly effectLayer = newLayer()
  readonly effect3DContainer = newLayer()

  // What stands still before it.
  readonly mainMenuLayer = newLayer()
  readonly fixPanelContainer = newLayer()
  readonly panelLayer = newLayer()
  readonly topLayer = newLayer()

  readonly mainMenuBgContainer = addTo(this.mainMenuLayer, 0)
  readonly mainMenuContainer = addTo(this.mainMenuLayer, 1)
  readonly mainmenuClickContainer = addTo(this.mainMenuLayer, 2)

  readonly shadowContainer = addTo(this.mapEffContainer, 2)
  readonly footContainer = addTo(this.mapEffContainer, 3)
  readonly characterContainer = addTo(this.mapEffContainer, 4)
  readonly nameContainer = addTo(this.mapEffContainer, 5)
  readonly zhengLingContainer = addTo(this.mapEffContainer, 1)

  readonly shenJianContainer = addTo(this.effectLayer, 0)
  readonly weaponContainer = addTo(this.effectLayer, 0)
  readonly behitEffectContainer = addTo(this.effectLayer, 0)
  readonly sceneBloodNode = addTo(this.effectLayer, 3)

  /** The full-screen window with tabs; there from the login screen on. */
  uiPanelContainer?: UIPanelContainer

  private readonly worldLayers: readonly Node[] = [
    this.mapLayer,
    this.mapEffContainer,
    this.sceneObjLayer,
    this.effectLayer,
    this.effect3DContainer,
  ]
  private readonly worldPlace: Point = { x: 0, y: 0 }
  private readonly worldShake: Point = { x: 0, y: 0 }
  /** By the number that effects give their kind; any other counts as a foot print. */
  private readonly batchContainers: Readonly<Record<number, Node>> = {
    1: this.footContainer,
    2: this.zhengLingContainer,
    3: this.shenJianContainer,
    4: this.weaponContainer,
    5: this.behitEffectContainer,
  }

  /** Windows that hide the world. */
  private readonly covering = new Set<object>()
  /** Open panels, the newest last. */
  private readonly panelList: QVPanel[] = []
  private modalMask: QVImageView | null = null
  private modalPanel: QVPanel | null = null
  private npcPanel?: InstanceType<PanelClasses['NpcPanel']>

  constructor(private readonly gameScene: Node) {
    const { mainMenuLayer, fixPanelContainer, panelLayer, topLayer } = this
    const layers = [...this.worldLayers, mainMenuLayer, fixPanelContainer, panelLayer, topLayer]
    layers.forEach((layer, zOrder) => {
      gameScene.addChild(layer, zOrder)
    })
  }

  // ---- the world

  /** Effects that share a picture stand together, so that they are drawn together. */
  getBatchNodeByType(filePath: string, type: number) {
    const container = this.batchContainers[type] ?? this.footContainer
    const known = container.getChildByName(filePath)
    if (known) return known
    const group = addTo(container, 0)
    group.name = filePath
    return group
  }

  addMapEffect(node: Node) {
    this.mapEffContainer.addChild(node, 0)
  }

  addSceneEffect(node: Node) {
    this.effect3DContainer.addChild(node, 0)
  }

  addEffect(node: Node) {
    this.effectLayer.addChild(node, 0)
  }

  /** Follows the camera. */
  setPos({ x, y }: Readonly<Point>) {
    this.worldPlace.x = x
    this.worldPlace.y = y
    this.placeWorld()
  }

  /** For a moment the picture stands beside where the camera has it. */
  setShake(x: number, y: number) {
    this.worldShake.x = x
    this.worldShake.y = y
    this.placeWorld()
  }

  /** A window that covers everything spares the drawing of the world behind it. */
  hideBack(window: object = this) {
    this.covering.add(window)
    this.setBackVisible(false)
  }

  /** The world is seen again when the last of those windows is gone. */
  showBack(window: object = this) {
    this.covering.delete(window)
    this.setBackVisible(this.covering.size === 0)
  }

  /** The player is at something that another window would cover. */
  get hasWindow() {
    return this.panelList.length > 0 || Boolean(this.uiPanelContainer?.parent)
  }

  // ---- the stack of panels

  /** On top of all others, in the middle of the window unless the panel places itself. */
  showPanel(panel: QVPanel, toCenter = true) {
    if (!(panel instanceof QVPanel)) {
      console.log('+++++++添加了非面板元素+++++++')
      return
    }
    if (panel.isDisposed || panel.parent || this.panelList.includes(panel)) return
    if (panel.modeValue > -1) this.hideNpcPanel()
    this.panelList.push(panel)
    if (toCenter) {
      panel.setPosition(
        Math.floor((gameData.winWidth - panel.width) / 2),
        Math.floor((gameData.winHeight - panel.height) / 2),
      )
    }
    this.updatePanelToPos()
  }

  /** The panel leaves the stack; whoever calls takes it off the screen. */
  hidePanel(panel: QVPanel) {
    const index = this.panelList.indexOf(panel)
    if (index < 0) return
    this.panelList.splice(index, 1)
    this.updatePanelToPos()
  }

  /** No other panel stands over it. */
  isOnTop(panel: QVPanel) {
    return this.panelList.at(-1) === panel
  }

  /** The open panels, without questions. */
  get windows(): readonly QVPanel[] {
    return this.panelList.filter(panel => !panel.isQuestion)
  }

  /** A question waits for the player, and nothing may lie on it. */
  get isAsking() {
    return this.panelList.some(panel => panel.isQuestion)
  }

  /** Nothing beside it can be touched, and a talk would lie over it. */
  get hasModalWindow() {
    return this.modalPanel !== null || Boolean(this.uiPanelContainer?.parent)
  }

  /** Where panels lie on the screen. */
  getPanelBoxes() {
    const panels: Node[] = [...this.panelList]
    if (this.npcPanel?.parent) panels.push(this.npcPanel)
    return panels.map(panel => panel.getSceneBox())
  }

  /**
   * Each panel above the one before it, and the mask right below the topmost that asks for one. Of questions only the
   * last is seen.
   */
  updatePanelToPos() {
    const modalIndex = this.panelList.findLastIndex(panel => panel.modeValue > -1)
    const question = this.panelList.findLast(panel => panel.isQuestion)
    this.panelList.forEach((panel, i) => {
      if (!panel.parent) this.panelLayer.addChild(panel)
      panel.zOrder = i < modalIndex ? i : i + 1
      if (panel.isQuestion) panel.visible = panel === question
    })
    this.modalPanel = this.panelList[modalIndex] ?? null
    if (this.modalPanel) this.placeMask(modalIndex, this.modalPanel.modeValue)
    else this.removeMask()
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** A touch beside the topmost modal panel. */
  maskTouchHandler(_sender: Node, eventType: TouchPhase) {
    if (eventType === TouchPhase.ended) this.modalPanel?.hideFormContainer()
  }

  /** A closing panel may close others. */
  closeAllPanels() {
    while (this.panelList.length > 0) {
      const panel = this.panelList[0]!
      this.hidePanel(panel)
      panel.dispose()
    }
  }

  // ---- windows that are there once

  setupUIPanel() {
    if (this.uiPanelContainer) return
    this.uiPanelContainer = new UIPanelContainer()
    if (!gameData.gameConfig.isWin) return
    this.addTestButton(20, this.testBtn1ClickHandler)
    this.addTestButton(40, this.testBtn2ClickHandler)
  }

  /** Another map: what belongs to the old one closes. */
  onSceneChange() {
    this.uiPanelContainer?.close()
    facade.dispatcher.tell(EventNames.common_closeOtherPanel)
  }

  showNpcPanel(npcId: number) {
    if (!this.npcPanel) {
      this.npcPanel = facade.panels.make('NpcPanel')
      this.npcPanel?.setPosition(NPC_PANEL_PLACE.x, NPC_PANEL_PLACE.y)
    }
    if (!this.npcPanel) return
    if (!this.npcPanel.parent) this.topLayer.addChild(this.npcPanel, 0)
    this.npcPanel.setNpcId(npcId)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** Who turns to a window ends the talk. */
  hideNpcPanel() {
    if (this.npcPanel?.parent) this.npcPanel.hide()
  }

  clearData() {
    this.uiPanelContainer?.close()
  }

  // ---- the desktop build's buttons

  testBtn1ClickHandler() {
    facade.ticker.resetShowMemory(!facade.ticker.showMemory)
  }

  testBtn2ClickHandler() {
    console.log('#coutchild', this.countChild(), facade.messageManager.getNodeCount())
  }

  /** All nodes below one. */
  countChild(parent: Node | null = this.gameScene): number {
    if (!parent) return 0
    return parent.children.reduce((count, child) => count + 1 + this.countChild(child), 0)
  }

  private addTestButton(fromTop: number, handler: () => void) {
    const button = new QVSprite()
    button.setFrame('btn/ui_btn2.png')
    button.setScale(0.3)
    button.setPosition(40, gameData.winHeight - fromTop)
    button.addListener(this, handler)
    this.gameScene.addChild(button, TEST_BUTTON_ORDER)
  }

  private placeWorld() {
    const { worldPlace, worldShake } = this
    for (const layer of this.worldLayers) {
      layer.setPosition(worldPlace.x + worldShake.x, worldPlace.y + worldShake.y)
    }
  }

  private setBackVisible(visible: boolean) {
    for (const layer of this.worldLayers) layer.visible = visible
    this.mainMenuLayer.visible = visible
  }

  private placeMask(zOrder: number, opacity: number) {
    if (!this.modalMask) {
      this.modalMask = makeMask(opacity)
      this.modalMask.addListener(this, this.maskTouchHandler)
      this.panelLayer.addChild(this.modalMask)
    }
    this.modalMask.zOrder = zOrder
    this.modalMask.opacity = opacity
  }

  private removeMask() {
    this.modalMask?.dispose()
    this.modalMask = null
  }
}

/** What changes in one layer does not make the renderer go through the others. */
function newLayer() {
  const layer = facade.displayFactory.newQVNode()
  layer.drawApart()
  return layer
}

function addTo(parent: Node, zOrder: number) {
  const node = facade.displayFactory.newQVNode()
  parent.addChild(node, zOrder)
  return node
}
