import { facade } from '../../core/roots'
import type { SceneModule } from '../SceneModule'
import type { MapTileLayer } from './MapTileLayer'

/** Where the loading bar stands when the map's data and the local player have arrived. */
const PERCENT_WHEN_READY = 15
/** Beyond this percentage the tiles outside the view are loaded, too. */
const PRELOAD_PERCENT = 24
/** Beyond this percentage the bar counts as full. */
const FULL_PERCENT = 95

/** How much faster the bar fills when there is nothing left to wait for. */
const FAST_FILL_FACTOR = 4

/** 20 seconds in frames: how long the full loading bar waits for the pictures of the local player. */
const MAX_FRAMES_FOR_FIGURE = 1200

/** Fills the loading bar while the player enters a map, and shows the map when the bar is full. */
export class MapLoadingBar {
  /** Percent by which the bar grows per frame. */
  private _percentAdd = 1
  /** Whether the tiles beyond the view are queued for loading. */
  private _hadCallPreLoadMap = false
  private framesWaitedForFigure = 0

  constructor(
    private readonly sceneModule: SceneModule,
    private readonly tileLayer: MapTileLayer,
  ) {}

  /** Called for each map that the player enters. */
  reset() {
    this._percentAdd = 1
    this._hadCallPreLoadMap = false
    this.framesWaitedForFigure = 0
  }

  /** Called when the map's data and the local player have arrived. */
  begin() {
    facade.panelQuote.setLoadingPercent(PERCENT_WHEN_READY)
  }

  /** Called in each frame after `begin`. */
  advance() {
    const { panelQuote } = facade
    const percent = panelQuote.getLoadingPercent()
    if (this.sceneModule.mapEntry.isShown || percent <= 0) return
    if (percent > PRELOAD_PERCENT) this.preload()
    const isMapReady = this.tileLayer.isViewLoaded() && this.isSelfFigureReady()
    const speed = isMapReady ? this._percentAdd * FAST_FILL_FACTOR : this._percentAdd
    const nextPercent = percent + speed
    if (nextPercent <= FULL_PERCENT) panelQuote.setLoadingPercent(Math.ceil(nextPercent))
    else if (isMapReady) this.showMap()
  }

  private preload() {
    if (this._hadCallPreLoadMap) return
    this._hadCallPreLoadMap = true
    this.tileLayer.preLoad()
    // While the files for the first fight are loading, their progress moves the bar.
    this._percentAdd = facade.firstPreLoad.isComplete() ? 1 : 0
  }

  /** Whether the local player's figure has its pictures, or has taken too long to load them. */
  private isSelfFigureReady() {
    const character = this.sceneModule.scenePlayerController.selfPlayer?.character
    if (!character || character.hasPicture) return true
    this.framesWaitedForFigure++
    return this.framesWaitedForFigure > MAX_FRAMES_FOR_FIGURE
  }

  private showMap() {
    facade.panelQuote.setLoadingPercent(0)
    facade.panelQuote.hideLoadingPanel()
    this.sceneModule.mapEntry.isShown = true
    this.sceneModule.mapTester.enterMapComplate()
  }
}
