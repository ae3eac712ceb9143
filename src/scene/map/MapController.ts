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

/** In the middle of the window the player walks without moving the picture. */
const STILL_AREA = { width: 100, height: 80 }
/** The camera looks at the body, not at the feet. */
const BODY_HEIGHT = 60
/** A finger that moved farther up or down than this mounts or dismounts. */
const SWIPE = 100

// Percent of the loading panel
const ALL_KNOWN = 15
const PRELOAD_AFTER = 24
const DONE_AFTER = 95
/** How much faster the bar fills when there is nothing to wait for. */
const HASTE = 4

/** So many frames the old ground stays after a leap while the new one is brought; then the player sees what there is. */
const GROUND_PATIENCE = 60

/** So many frames the full bar waits for the own figure on a slow line: twenty seconds. */
const SELF_PATIENCE = 1200

/** Walking frames from one look at what is near to the next. */
const FRAMES_PER_LOOK = 5

const NO_REGION: Readonly<Point> = { x: -1, y: -1 }

/** Shows the part of the map around the player, and turns fingers on it into steps. */
export class MapController {
  private readonly sceneInfo: SceneInfo
  private readonly mapLayer = facade.layerManager.mapLayer
  private readonly tileLayer: MapTileLayer
  private readonly camera: Camera
  private readonly objectLayer = new SceneObjectLayer(facade.layerManager.sceneObjLayer)

  private focusChanged = false
  // Both change with every step that the player makes.
  private readonly focus: Point = { x: 0, y: 0 }
  private readonly picturePlace: Point = { x: 0, y: 0 }
  /** While he walks or leaps, the map moves under a finger: it means what lay there when it came down. */
  private readonly pictureAtStart = new WeakMap<Touch, Readonly<Point>>()
  /** How long the picture has not followed him. */
  private framesBehind = 0
  private _frameCount = 0
  /** Where the player was when what is far was forgotten last; see `GameData.BROAD_WIDTH`. */
  private region = NO_REGION

  private _percentAdd = 1
  private _hadCallPreLoadMap = false
  /** For the own figure, with the ground there. */
  private framesWaited = 0

  constructor(private readonly sceneModule: SceneModule) {
    this.sceneInfo = sceneModule.sceneInfo
    this.tileLayer = new MapTileLayer(this.mapLayer, this.sceneInfo)
    const window = { width: gameData.winWidth, height: gameData.winHeight }
    this.camera = new Camera({ width: 0, height: 0 }, { x: 0, y: 0 }, STILL_AREA, window)
    facade.ticker.addTick(this.tick, this)
    engine.touches.listen(this.mapLayer, {
      swallow: true,
      began: touch => {
        this.pictureAtStart.set(touch, this.mapLayer.getPosition())
        return true
      },
      ended: touch => this.touchEnded(touch),
    })
    const { sceneMapList, scenePlayerList } = this.sceneInfo
    sceneMapList.addEventListener(EventNames.sceneInfo_mapData, this.mapDataComplete, this)
    scenePlayerList.addEventListener(EventNames.sceneInfo_selfInfo, this.setSelfComplete, this)
  }

  /** Where the views of people and things stand. */
  getSoController() {
    return this.objectLayer
  }

  // ---- into a map

  /** Another map, or the same one anew. */
  resetScene() {
    this.clear()
    this.region = NO_REGION
    this._percentAdd = 1
    this._hadCallPreLoadMap = false
    this.framesWaited = 0
    this.loadData()
  }

  loadData() {
    if (gameData.currentMapId !== -1) this.sceneInfo.sceneMapList.loadData(gameData.currentMapId)
  }

  clear() {
    this.tileLayer.clear()
    this.objectLayer.clear()
  }

  /** Once a map: its data may be announced again while the player is on it. */
  mapDataComplete({ data: path }: GameEvent<string>) {
    const { mapEntry, sceneMessageSender } = this.sceneModule
    if (path !== gameData.currentMapDataPath || mapEntry.ground) return
    const map = this.sceneInfo.sceneMapList.getMap(gameData.currentMapId)
    if (!map) return
    mapEntry.ground = map
    this.camera.setMapRect({ x: 0, y: 0, width: map.width, height: map.height })
    // He may have been there before the map.
    this.findSelf()
    sceneMessageSender.sendRoundInfo()
    this.checkSelfAndMapComplete()
    facade.soundManager.updateBackgroundMusic()
  }

  setSelfComplete() {
    if (!this.selfPlayer) return
    this.findSelf()
    this.checkSelfAndMapComplete()
  }

  /** The still area lies where the last map left it; only from the second time on it is around the player. */
  private findSelf() {
    this.setFocus()
    this.setFocus()
    this.lookAnew()
  }

  /** Looks at the player: on each of his steps. */
  setFocus() {
    const self = this.selfPlayer
    if (!self) return
    const { x, y } = self.getPos()
    this.focus.x = x
    this.focus.y = y - BODY_HEIGHT
    this.camera.setFocusPoint(this.focus)
    this.focusChanged = true
  }

  /** He stands somewhere else without a walk: what is near is seen with the next frame. */
  lookAnew() {
    this.focusChanged = true
    this._frameCount = FRAMES_PER_LOOK
  }

  private checkSelfAndMapComplete() {
    if (this.sceneModule.mapEntry.isReady) facade.panelQuote.setLoadingPercent(ALL_KNOWN)
  }

  // ---- each frame

  tick() {
    if (!this.sceneModule.mapEntry.isReady) return
    this.goOnLoading()
    this.objectLayer.update()
    if (!this.focusChanged) return
    this.focusChanged = !this.canFollow()
    if (!this.focusChanged) this.update()
    if (++this._frameCount >= FRAMES_PER_LOOK) {
      this._frameCount = 0
      this.lookAround()
    }
  }

  private canFollow() {
    const isReady = this.tileLayer.isReadyFor(this.camera.getMapRect(), this.camera.getViewRect())
    this.framesBehind = isReady ? 0 : this.framesBehind + 1
    return isReady || this.framesBehind > GROUND_PATIENCE
  }

  /** Moves the picture to where the camera looks. */
  update() {
    const view = this.camera.getViewRect()
    this.tileLayer.updateMaps(this.camera.getMapRect(), view)
    this.picturePlace.x = Math.floor(-view.x + 0.5)
    this.picturePlace.y = Math.floor(view.y + 0.5) + gameData.winHeight
    facade.layerManager.setPos(this.picturePlace)
  }

  /** Fills the bar of the loading panel, and opens the map at its end. */
  private goOnLoading() {
    const { panelQuote, firstPreLoad } = facade
    const { mapEntry, mapTester } = this.sceneModule
    const percent = panelQuote.getLoadingPercent()
    if (mapEntry.isSeen || percent <= 0) return
    if (percent > PRELOAD_AFTER && !this._hadCallPreLoadMap) {
      this._hadCallPreLoadMap = true
      this.tileLayer.preLoad()
      // While the first fight's files load, they move the bar.
      this._percentAdd = firstPreLoad.isComplete() ? 1 : 0
    }
    const isThere = this.tileLayer.isWhole() && this.isSelfThere()
    const next = percent + this._percentAdd * (isThere ? HASTE : 1)
    if (next > DONE_AFTER && !isThere) return
    panelQuote.setLoadingPercent(Math.ceil(next))
    if (next <= DONE_AFTER) return
    panelQuote.setLoadingPercent(0)
    panelQuote.hideLoadingPanel()
    mapEntry.isSeen = true
    mapTester.enterMapComplate()
  }

  /** Nobody wants to see the map without himself; after a while a shape has to do. */
  private isSelfThere() {
    const character = this.sceneModule.scenePlayerController.selfPlayer?.character
    return !character || character.isThere || ++this.framesWaited > SELF_PATIENCE
  }

  /** People and gates far away are hidden; what the server no longer tells of is forgotten. */
  private lookAround() {
    const self = this.selfPlayer
    if (!self || self.stateInfo.jumping) return
    const pos = self.getPos()
    this.sceneModule.sceneNpcController.updateVisibleByPos(pos)
    this.sceneModule.sceneGateController.updateVisibleByPos(pos)
    if (!gameData.allTemplates.copyTemplateList.isAllBrost(gameData.copyInfo.currentId)) this.forget(pos)
  }

  /** The server hears his place rounded up, and tells nothing anew of what was in his sight for it. */
  private forget(pos: Readonly<Point>) {
    const x = Math.floor(Math.ceil(pos.x) / gameData.BROAD_WIDTH)
    const y = Math.floor(Math.ceil(pos.y) / gameData.BROAD_HEIGHT)
    const { ground } = this.sceneModule.mapEntry
    if (!ground || (x === this.region.x && y === this.region.y)) return
    this.region = { x, y }
    const { maxBroadCountX, maxBroadCountY } = ground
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

  // ---- fingers

  /** Up mounts, down dismounts, anything else is a tap. Who lies there dead does neither. */
  private touchEnded(touch: Touch) {
    if (this.selfPlayer?.stateInfo.getIsDead()) return
    const { start, point } = touch
    const way = point.y - start.y
    if (way > SWIPE) this.sceneModule.walkTester.doRider(true, true)
    else if (way < -SWIPE) this.sceneModule.walkTester.doRider(false, false)
    else {
      const { x, y } = this.pictureAtStart.get(touch)!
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
