import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { Touch } from '../../engine/touch'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'
import { Camera } from './Camera'
import { MapLoadingBar } from './MapLoadingBar'
import { MapTileLayer } from './MapTileLayer'
import { SceneObjectLayer } from './SceneObjectLayer'

/** The area in the middle of the window that the player must leave before the camera follows him. */
const CAMERA_DEAD_ZONE = { width: 100, height: 80 }
/** The camera looks at the body, not at the feet. */
const BODY_HEIGHT = 60
/** Swiping up or down farther than this mounts or dismounts. */
const MIN_SWIPE_DISTANCE = 100

/** How many frames the view waits for new map tiles after a teleport. Then it moves, even if some are missing. */
const MAX_FRAMES_BEHIND = 60

/** The visible objects are updated after this many frames in which the player has moved. */
const FRAMES_PER_VISIBILITY_UPDATE = 5

const UNKNOWN_REGION: Readonly<Point> = { x: -1, y: -1 }

/** Shows the part of the map around the player, and handles taps and swipes on it. */
export class MapController {
  private readonly sceneInfo: SceneInfo
  private readonly mapLayer = facade.layerManager.mapLayer
  private readonly tileLayer: MapTileLayer
  private readonly camera: Camera
  private readonly objectLayer = new SceneObjectLayer(facade.layerManager.sceneObjLayer)
  private readonly loadingBar: MapLoadingBar

  /** Whether the player has moved or was teleported since the view was last updated. */
  private focusChanged = false
  // These objects are reused, since their values change with every step of the player.
  private readonly focus: Point = { x: 0, y: 0 }
  private readonly mapLayerPos: Point = { x: 0, y: 0 }
  /** Where the map layer was when a touch began. */
  private readonly mapLayerPosByTouch = new WeakMap<Touch, Readonly<Point>>()
  /** For how many frames the view has been waiting for map tiles. */
  private framesBehind = 0
  private _frameCount = 0
  /** The region in which the player was when far objects were last removed; see `GameData.BROAD_WIDTH`. */
  private region = UNKNOWN_REGION

  constructor(private readonly sceneModule: SceneModule) {
    this.sceneInfo = sceneModule.sceneInfo
    this.tileLayer = new MapTileLayer(this.mapLayer, this.sceneInfo)
    this.loadingBar = new MapLoadingBar(sceneModule, this.tileLayer)
    const window = { width: gameData.winWidth, height: gameData.winHeight }
    this.camera = new Camera({ width: 0, height: 0 }, { x: 0, y: 0 }, CAMERA_DEAD_ZONE, window)
    facade.ticker.addTick(this.tick, this)
    engine.touches.listen(this.mapLayer, {
      swallow: true,
      began: touch => {
        this.mapLayerPosByTouch.set(touch, this.mapLayer.getPosition())
        return true
      },
      ended: touch => this.touchEnded(touch),
    })
    const { sceneMapList, scenePlayerList } = this.sceneInfo
    sceneMapList.addEventListener(EventNames.sceneInfo_mapData, this.mapDataComplete, this)
    scenePlayerList.addEventListener(EventNames.sceneInfo_selfInfo, this.setSelfComplete, this)
  }

  /** The layer in which the views of all scene objects stand. */
  getSoController() {
    return this.objectLayer
  }

  // ---- entering a map

  /** Called for each map that the player enters, also when it is the same one again. */
  resetScene() {
    this.clear()
    this.region = UNKNOWN_REGION
    this.loadingBar.reset()
    this.loadData()
  }

  loadData() {
    if (gameData.currentMapId !== -1) this.sceneInfo.sceneMapList.loadData(gameData.currentMapId)
  }

  clear() {
    this.tileLayer.clear()
    this.objectLayer.clear()
  }

  /** Only the first event for a map counts: it may be sent again while the player is there. */
  mapDataComplete({ data: path }: GameEvent<string>) {
    const { mapEntry, sceneMessageSender } = this.sceneModule
    if (path !== gameData.currentMapDataPath || mapEntry.mapData) return
    const map = this.sceneInfo.sceneMapList.getMap(gameData.currentMapId)
    if (!map) return
    mapEntry.mapData = map
    this.camera.setMapRect({ x: 0, y: 0, width: map.width, height: map.height })
    // If the local player arrived before the map's data, the camera has not been centred on him yet.
    this.centerOnSelf()
    sceneMessageSender.sendRoundInfo()
    this.checkSelfAndMapComplete()
    facade.soundManager.updateBackgroundMusic()
  }

  setSelfComplete() {
    if (!this.selfPlayer) return
    this.centerOnSelf()
    this.checkSelfAndMapComplete()
  }

  /**
   * Sets the focus twice, because the dead zone of a new camera lies in a corner of the view. The first call moves the
   * dead zone to the middle, and only the second one can centre the view.
   */
  private centerOnSelf() {
    this.setFocus()
    this.setFocus()
    this.updateVisibilityNow()
  }

  /** Points the camera at the player. Called on each of his steps. */
  setFocus() {
    const self = this.selfPlayer
    if (!self) return
    const { x, y } = self.getPos()
    this.focus.x = x
    this.focus.y = y - BODY_HEIGHT
    this.camera.setFocusPoint(this.focus)
    this.focusChanged = true
  }

  /** Called after a teleport: updates with the next frame which objects are visible. */
  updateVisibilityNow() {
    this.focusChanged = true
    this._frameCount = FRAMES_PER_VISIBILITY_UPDATE
  }

  private checkSelfAndMapComplete() {
    if (this.sceneModule.mapEntry.isReady) this.loadingBar.begin()
  }

  // ---- each frame

  tick() {
    if (!this.sceneModule.mapEntry.isReady) return
    this.loadingBar.advance()
    this.objectLayer.update()
    const isViewUpToDate = !this.focusChanged
    if (isViewUpToDate) return
    this.moveViewWhenReady()
    this.updateVisibilityEveryFewFrames()
  }

  private updateVisibilityEveryFewFrames() {
    this._frameCount++
    if (this._frameCount < FRAMES_PER_VISIBILITY_UPDATE) return
    this._frameCount = 0
    this.updateVisibility()
  }

  /** Moves the view as soon as its tiles are ready, or when it has waited too long for them. */
  private moveViewWhenReady() {
    const areTilesReady = this.tileLayer.prepareView(this.camera.getMapRect(), this.camera.getViewRect())
    this.framesBehind = areTilesReady ? 0 : this.framesBehind + 1
    if (!areTilesReady && this.framesBehind <= MAX_FRAMES_BEHIND) return
    this.focusChanged = false
    this.update()
  }

  /** Moves the map layer to where the camera looks. */
  update() {
    const view = this.camera.getViewRect()
    this.tileLayer.updateMaps(this.camera.getMapRect(), view)
    this.mapLayerPos.x = Math.floor(-view.x + 0.5)
    this.mapLayerPos.y = Math.floor(view.y + 0.5) + gameData.winHeight
    facade.layerManager.setPos(this.mapLayerPos)
  }

  /** Hides distant NPCs and gates, and removes distant objects that the server does not report any more. */
  private updateVisibility() {
    const self = this.selfPlayer
    if (!self || self.stateInfo.jumping) return
    const pos = self.getPos()
    this.sceneModule.sceneNpcController.updateVisibleByPos(pos)
    this.sceneModule.sceneGateController.updateVisibleByPos(pos)
    const isWholeMapSent = gameData.allTemplates.copyTemplateList.isAllBrost(gameData.copyInfo.currentId)
    if (!isWholeMapSent) this.removeFarObjects(pos)
  }

  /**
   * Keeps only the objects in the player's region and those around it. The server knows his position rounded up, so it
   * is rounded here, too: objects that the server believes to be in range would not be sent again.
   */
  private removeFarObjects(pos: Readonly<Point>) {
    const x = Math.floor(Math.ceil(pos.x) / gameData.BROAD_WIDTH)
    const y = Math.floor(Math.ceil(pos.y) / gameData.BROAD_HEIGHT)
    const isInSameRegion = x === this.region.x && y === this.region.y
    const { mapData } = this.sceneModule.mapEntry
    if (!mapData || isInSameRegion) return
    this.region = { x, y }
    const startX = Math.max(x - 1, 0)
    const endX = Math.min(x + 1, mapData.maxBroadCountX)
    const startY = Math.max(y - 1, 0)
    const endY = Math.min(y + 1, mapData.maxBroadCountY)
    const { sceneMonsterList, sceneCollectList, sceneDropList } = this.sceneInfo
    for (const list of [sceneMonsterList, sceneCollectList, sceneDropList]) {
      list.removeOutBrost(startX, endX, startY, endY)
    }
  }

  // ---- touches

  /** Swiping up mounts, swiping down dismounts, anything else is a tap. Dead players can do none of these. */
  private touchEnded(touch: Touch) {
    if (this.selfPlayer?.stateInfo.getIsDead()) return
    const distanceUp = touch.point.y - touch.start.y
    if (distanceUp > MIN_SWIPE_DISTANCE) this.setRiding(true)
    else if (distanceUp < -MIN_SWIPE_DISTANCE) this.setRiding(false)
    else this.tap(touch)
  }

  private setRiding(isRiding: boolean) {
    // Only mounting can be refused, and then a tip says why.
    const showsTip = isRiding
    this.sceneModule.walkTester.doRider(isRiding, showsTip)
  }

  /** Even if the map has moved since the touch began, the player means what was under his finger then. */
  private tap(touch: Touch) {
    const mapLayerPos = this.mapLayerPosByTouch.get(touch)!
    const movedX = this.mapLayer.x - mapLayerPos.x
    const movedY = this.mapLayer.y - mapLayerPos.y
    this.stageClick(Math.ceil(touch.point.x + movedX), Math.ceil(touch.point.y + movedY))
  }

  /** A tap at a point of the window. */
  stageClick(x: number, y: number) {
    if (!this.sceneModule.mapEntry.isReady) return
    const point = { x: x - this.mapLayer.x, y: this.mapLayer.y - y }
    const view = this.objectLayer.hitTest(point)
    if (view) view.doMouseClick()
    else this.tapGround(point)
  }

  /** Walks to the point. Some walks, such as those for tasks, are only cancelled by a second tap. */
  private tapGround(point: Readonly<Point>) {
    const { stageClick } = gameData.allTemplates.effectTemplateList
    const mark = facade.effectManager.make(stageClick, { isOnMap: true, place: point })
    mark?.addTo(facade.layerManager.effectLayer).play()
    const { walkTester } = this.sceneModule
    const isFirstTap = walkTester.clickCount === 0
    const needsSecondTap = this.selfPlayer?.isWalking && walkTester.doubleClickCancel && isFirstTap
    if (needsSecondTap) walkTester.clickCount = 1
    else walkTester.walkToPoint(gameData.currentMapId, point)
  }

  private get selfPlayer() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }
}
