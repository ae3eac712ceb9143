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

/** The position of the dialogue panel of an NPC. */
export const NPC_PANEL_PLACE: Readonly<Point> = { x: 5, y: 35 }
/** The z-order above all layers. */
const TEST_BUTTON_Z_ORDER = 8

/** Owns all layers of the screen, from the map to the topmost tips, and the stack of open panels. */
export class LayerManager {
  // The layers of the world, from bottom to top. They move with the camera.
  readonly mapLayer = createLayer()
  readonly mapEffContainer = createLayer() // below players and monsters: shadows, footprints and so on
  readonly sceneObjLayer = createLayer()
  readonly effectLayer = createLayer()
  readonly effect3DContainer = createLayer()

  // The layers of the interface, from bottom to top
  readonly mainMenuLayer = createLayer()
  readonly fixPanelContainer = createLayer()
  readonly panelLayer = createLayer()
  readonly topLayer = createLayer()

  readonly mainMenuBgContainer = addContainer(this.mainMenuLayer, 0)
  readonly mainMenuContainer = addContainer(this.mainMenuLayer, 1)
  readonly mainmenuClickContainer = addContainer(this.mainMenuLayer, 2)

  readonly shadowContainer = addContainer(this.mapEffContainer, 2)
  readonly footContainer = addContainer(this.mapEffContainer, 3) // footprints
  readonly characterContainer = addContainer(this.mapEffContainer, 4)
  readonly nameContainer = addContainer(this.mapEffContainer, 5)
  readonly zhengLingContainer = addContainer(this.mapEffContainer, 1) // spirits: circles on the ground

  readonly shenJianContainer = addContainer(this.effectLayer, 0) // divine swords
  readonly weaponContainer = addContainer(this.effectLayer, 0)
  readonly behitEffectContainer = addContainer(this.effectLayer, 0) // hits
  readonly sceneBloodNode = addContainer(this.effectLayer, 3) // damage numbers

  /** The full-screen window with tabs. It is created while the login screen is shown. */
  uiPanelContainer?: UIPanelContainer

  private readonly worldLayers: readonly Node[] = [
    this.mapLayer,
    this.mapEffContainer,
    this.sceneObjLayer,
    this.effectLayer,
    this.effect3DContainer,
  ]
  private readonly cameraOffset: Point = { x: 0, y: 0 }
  private readonly shakeOffset: Point = { x: 0, y: 0 }
  /** The parents of effects, by the type in `getBatchNodeByType`. Unknown types use the one for footprints. */
  private readonly effectContainers: Readonly<Record<number, Node>> = {
    1: this.footContainer,
    2: this.zhengLingContainer,
    3: this.shenJianContainer,
    4: this.weaponContainer,
    5: this.behitEffectContainer,
  }

  /** Open windows that cover the world completely. */
  private readonly coveringWindows = new Set<object>()
  /** The open panels from bottom to top. */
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

  /** Returns the parent for all effects with the same picture, so that they are drawn in one batch. */
  getBatchNodeByType(filePath: string, type: number) {
    const container = this.effectContainers[type] ?? this.footContainer
    const existing = container.getChildByName(filePath)
    if (existing) return existing
    const group = addContainer(container, 0)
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

  /** Moves the world with the camera. */
  setPos({ x, y }: Readonly<Point>) {
    this.cameraOffset.x = x
    this.cameraOffset.y = y
    this.updateWorldPosition()
  }

  /** Moves the world away from the camera position, for the shaking of the screen. */
  setShake(x: number, y: number) {
    this.shakeOffset.x = x
    this.shakeOffset.y = y
    this.updateWorldPosition()
  }

  /** Hides the world behind a full-screen window, which saves drawing it. */
  hideBack(window: object = this) {
    this.coveringWindows.add(window)
    this.setWorldVisible(false)
  }

  /** Shows the world again, unless another full-screen window is still open. */
  showBack(window: object = this) {
    this.coveringWindows.delete(window)
    this.setWorldVisible(this.coveringWindows.size === 0)
  }

  /** Whether a panel or the window with tabs is open, which a new window would cover. */
  get hasWindow() {
    return this.panelList.length > 0 || Boolean(this.uiPanelContainer?.parent)
  }

  // ---- the stack of panels

  /** Puts the panel on top of all others, and centres it unless `toCenter` is off. */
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

  /** Removes the panel from the stack. The caller removes it from the screen. */
  hidePanel(panel: QVPanel) {
    const index = this.panelList.indexOf(panel)
    if (index < 0) return
    this.panelList.splice(index, 1)
    this.updatePanelToPos()
  }

  isOnTop(panel: QVPanel) {
    return this.panelList.at(-1) === panel
  }

  /** The open panels except questions. */
  get windows(): readonly QVPanel[] {
    return this.panelList.filter(panel => !panel.isQuestion)
  }

  /** Whether a question is open. Nothing may cover it. */
  get hasQuestion() {
    return this.panelList.some(panel => panel.isQuestion)
  }

  /** Whether a modal panel or the window with tabs is open. An NPC dialogue would cover it. */
  get hasModalWindow() {
    return this.modalPanel !== null || Boolean(this.uiPanelContainer?.parent)
  }

  /** The rectangles on the screen that are covered by panels. */
  getPanelBoxes() {
    const panels: Node[] = [...this.panelList]
    if (this.npcPanel?.parent) panels.push(this.npcPanel)
    return panels.map(panel => panel.getSceneBox())
  }

  /**
   * Updates the z-order of all panels. The mask is placed below the topmost modal panel. If several questions are open,
   * only the last one is visible.
   */
  updatePanelToPos() {
    // The mask gets the z-order `modalIndex`, and the panels above it move up by one.
    const modalIndex = this.panelList.findLastIndex(panel => panel.modeValue > -1)
    const question = this.panelList.findLast(panel => panel.isQuestion)
    this.panelList.forEach((panel, i) => {
      if (!panel.parent) this.panelLayer.addChild(panel)
      panel.zOrder = i < modalIndex ? i : i + 1
      if (panel.isQuestion) panel.visible = panel === question
    })
    const modalPanel = this.panelList[modalIndex] ?? null
    // Each panel has a mask of its own: new widgets ignore the second tap of the double tap that opened the panel.
    if (modalPanel !== this.modalPanel) this.removeMask()
    this.modalPanel = modalPanel
    if (modalPanel) this.placeMask(modalIndex, modalPanel.modeValue)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** A touch on the mask closes the topmost modal panel, if the panel allows it. */
  maskTouchHandler(_sender: Node, eventType: TouchPhase) {
    if (eventType === TouchPhase.ended) this.modalPanel?.hideFormContainer()
  }

  /** Does not iterate over the list, because closing a panel may close others. */
  closeAllPanels() {
    while (this.panelList.length > 0) {
      const panel = this.panelList[0]!
      this.hidePanel(panel)
      panel.dispose()
    }
  }

  // ---- the window with tabs and the NPC panel

  /** Creates the window with tabs, and the test buttons of the desktop build. */
  setupUIPanel() {
    if (this.uiPanelContainer) return
    this.uiPanelContainer = new UIPanelContainer()
    if (!gameData.gameConfig.isWin) return
    this.addTestButton(20, this.testBtn1ClickHandler)
    this.addTestButton(40, this.testBtn2ClickHandler)
  }

  /** Closes everything that belongs to the previous map. */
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

  /** Ends the NPC dialogue, for example because another window opens. */
  hideNpcPanel() {
    if (this.npcPanel?.parent) this.npcPanel.hide()
  }

  clearData() {
    this.uiPanelContainer?.close()
  }

  // ---- test buttons of the desktop build

  testBtn1ClickHandler() {
    facade.ticker.resetShowMemory(!facade.ticker.showMemory)
  }

  testBtn2ClickHandler() {
    console.log('#coutchild', this.countChild(), facade.messageManager.getNodeCount())
  }

  /** Counts all descendants of a node. */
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
    this.gameScene.addChild(button, TEST_BUTTON_Z_ORDER)
  }

  private updateWorldPosition() {
    const { cameraOffset, shakeOffset } = this
    for (const layer of this.worldLayers) {
      layer.setPosition(cameraOffset.x + shakeOffset.x, cameraOffset.y + shakeOffset.y)
    }
  }

  private setWorldVisible(visible: boolean) {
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

/** Each layer is drawn separately, so that a change in one of them does not cost a traversal of the others. */
function createLayer() {
  const layer = facade.displayFactory.newQVNode()
  layer.enableRenderGroup()
  return layer
}

function addContainer(parent: Node, zOrder: number) {
  const container = facade.displayFactory.newQVNode()
  parent.addChild(container, zOrder)
  return container
}
