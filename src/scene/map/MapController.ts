import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { Touch } from '../../engine/touch'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'
import { Camera } from './Camera'
import { MapTileLayer } from './MapTileLayer'
import { SceneObjectLayer } from './SceneObjectLayer'

/** In the middle of the window the player can move this far before the camera follows. */
const CAMERA_DEAD_ZONE = { width: 100, height: 80 }
/** The camera looks at the body, not at the feet. */
const BODY_HEIGHT = 60
/** Swiping up or down farther than this mounts or dismounts. */
const MIN_SWIPE_DISTANCE = 100

// Percent of the loading bar
const PERCENT_WHEN_READY = 15
const PRELOAD_PERCENT = 24
const FULL_PERCENT = 95
/** How much faster the bar fills when there is nothing left to wait for. */
const FAST_FILL_FACTOR = 4

/** How many frames the view waits for new map tiles after a teleport. Then it moves, even if some are missing. */
const MAX_FRAMES_BEHIND = 60

/** 20 seconds in frames: how long the full loading bar waits for the pictures of the own figure. */
const MAX_FRAMES_FOR_FIGURE = 1200

/** Only frames in which the player moved count. */
const FRAMES_PER_VISIBILITY_UPDATE = 5

const NO_REGION: Readonly<Point> = { x: -1, y: -1 }

/** Shows the part of the map around the player, and handles taps and swipes on it. */
export class MapController {
  private readonly sceneInfo: SceneInfo
  private readonly mapLayer = facade.layerManager.mapLayer
  private readonly tileLayer: MapTileLayer
  private readonly camera: Camera
  private readonly objectLayer = new SceneObjectLayer(facade.layerManager.sceneObjLayer)

  private focusChanged = false
  // Changed in place, since both change with every step of the player.
  private readonly focus: Point = { x: 0, y: 0 }
  private readonly mapLayerPos: Point = { x: 0, y: 0 }
  /**
   * Where the map layer was when a touch began. Even if the map has moved since, a tap means what was under it then.
   */
  private readonly mapLayerPosByTouch = new WeakMap<Touch, Readonly<Point>>()
  /** For how many frames the view has been waiting for map tiles. */
  private framesBehind = 0
  private _frameCount = 0
  /** The region in which the player was when far objects were last removed; see `GameData.BROAD_WIDTH`. */
  private region = NO_REGION

  private _percentAdd = 1
  private _hadCallPreLoadMap = false
  private framesWaitedForFigure = 0

  constructor(private readonly sceneModule: SceneModule) {
    this.sceneInfo = sceneModule.sceneInfo
    this.tileLayer = new MapTileLayer(this.mapLayer, this.sceneInfo)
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
    this.region = NO_REGION
    this._percentAdd = 1
    this._hadCallPreLoadMap = false
    this.framesWaitedForFigure = 0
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
    // The own player may have arrived before the map's data.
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

  /** The dead zone is still where the last map left it, so only the second call centers it on the player. */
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
    if (this.sceneModule.mapEntry.isReady) facade.panelQuote.setLoadingPercent(PERCENT_WHEN_READY)
  }

  // ---- each frame

  tick() {
    if (!this.sceneModule.mapEntry.isReady) return
    this.advanceLoading()
    this.objectLayer.update()
    if (!this.focusChanged) return
    this.focusChanged = !this.canMoveView()
    if (!this.focusChanged) this.update()
    if (++this._frameCount >= FRAMES_PER_VISIBILITY_UPDATE) {
      this._frameCount = 0
      this.updateVisibility()
    }
  }

  private canMoveView() {
    const isReady = this.tileLayer.isReadyFor(this.camera.getMapRect(), this.camera.getViewRect())
    this.framesBehind = isReady ? 0 : this.framesBehind + 1
    return isReady || this.framesBehind > MAX_FRAMES_BEHIND
  }

  /** Moves the map layer to where the camera looks. */
  update() {
    const view = this.camera.getViewRect()
    this.tileLayer.updateMaps(this.camera.getMapRect(), view)
    this.mapLayerPos.x = Math.floor(-view.x + 0.5)
    this.mapLayerPos.y = Math.floor(view.y + 0.5) + gameData.winHeight
    facade.layerManager.setPos(this.mapLayerPos)
  }

  /** Fills the loading bar, and shows the map when it is full. */
  private advanceLoading() {
    const { panelQuote, firstPreLoad } = facade
    const { mapEntry, mapTester } = this.sceneModule
    const percent = panelQuote.getLoadingPercent()
    if (mapEntry.isShown || percent <= 0) return
    if (percent > PRELOAD_PERCENT && !this._hadCallPreLoadMap) {
      this._hadCallPreLoadMap = true
      this.tileLayer.preLoad()
      // While the files of the first fight are loading, they move the bar.
      this._percentAdd = firstPreLoad.isComplete() ? 1 : 0
    }
    const isMapReady = this.tileLayer.isViewLoaded() && this.isSelfFigureReady()
    const next = percent + this._percentAdd * (isMapReady ? FAST_FILL_FACTOR : 1)
    if (next > FULL_PERCENT && !isMapReady) return
    panelQuote.setLoadingPercent(Math.ceil(next))
    if (next <= FULL_PERCENT) return
    panelQuote.setLoadingPercent(0)
    panelQuote.hideLoadingPanel()
    mapEntry.isShown = true
    mapTester.enterMapComplate()
  }

  /** Whether the own figure has its pictures, or has taken too long to load them. */
  private isSelfFigureReady() {
    const character = this.sceneModule.scenePlayerController.selfPlayer?.character
    return !character || character.hasPicture || ++this.framesWaitedForFigure > MAX_FRAMES_FOR_FIGURE
  }

  /** Hides NPCs and gates that are far away, and removes objects of which the server sends no more news. */
  private updateVisibility() {
    const self = this.selfPlayer
    if (!self || self.stateInfo.jumping) return
    const pos = self.getPos()
    this.sceneModule.sceneNpcController.updateVisibleByPos(pos)
    this.sceneModule.sceneGateController.updateVisibleByPos(pos)
    if (!gameData.allTemplates.copyTemplateList.isAllBrost(gameData.copyInfo.currentId))
      this.removeFarObjects(pos)
  }

  /**
   * The server knows the player's position rounded up. Here it must be rounded, too: the server does not send again
   * what is still in range for it.
   */
  private removeFarObjects(pos: Readonly<Point>) {
    const x = Math.floor(Math.ceil(pos.x) / gameData.BROAD_WIDTH)
    const y = Math.floor(Math.ceil(pos.y) / gameData.BROAD_HEIGHT)
    const { mapData } = this.sceneModule.mapEntry
    if (!mapData || (x === this.region.x && y === this.region.y)) return
    this.region = { x, y }
    const { maxBroadCountX, maxBroadCountY } = mapData
    const { sceneMonsterList, sceneCollectList, sceneDropList } = this.sceneInfo
    for (const list of [sceneMonsterList, sceneCollectList, sceneDropList]) {
      list.removeOutBrost(
        Math.max(x - 1, 0),
        Math.min(x + 1, maxBroadCountX),
        Math.max(y - 1, 0),
        Math.min(y + 1, maxBroadCountY),
      )
    }
  }

  // ---- touches

  /** Swiping up mounts, swiping down dismounts, anything else is a tap. Dead players can do neither. */
  private touchEnded(touch: Touch) {
    if (this.selfPlayer?.stateInfo.getIsDead()) return
    const { start, point } = touch
    const swipeDistance = point.y - start.y
    if (swipeDistance > MIN_SWIPE_DISTANCE) this.sceneModule.walkTester.doRider(true, true)
    else if (swipeDistance < -MIN_SWIPE_DISTANCE) this.sceneModule.walkTester.doRider(false, false)
    else {
      const { x, y } = this.mapLayerPosByTouch.get(touch)!
      this.stageClick(Math.ceil(point.x + this.mapLayer.x - x), Math.ceil(point.y + this.mapLayer.y - y))
    }
  }

  /** A tap at a point of the window. */
  stageClick(x: number, y: number) {
    if (!this.sceneModule.mapEntry.isReady) return
    const point = { x: x - this.mapLayer.x, y: this.mapLayer.y - y }
    const view = this.objectLayer.hitTest(point)
    if (view) {
      view.doMouseClick()
      return
    }
    const self = this.selfPlayer
    if (!self) return
    const { stageClick } = gameData.allTemplates.effectTemplateList
    facade.effectManager.setEffect(stageClick, true, point, null, true)
    const { walkTester } = this.sceneModule
    if (self.isWalking && walkTester.doubleClickCancel && walkTester.clickCount === 0) {
      walkTester.clickCount = 1
    } else walkTester.walkToPoint(gameData.currentMapId, point)
  }

  private get selfPlayer() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }
}
