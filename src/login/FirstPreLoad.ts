import { LoadPriority } from '../core/LoadPriority'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'

/** Where the loading bar begins. Each file that is requested moves it on by its share of `PRELOADED_FILES_PERCENT`. */
const START_PERCENT = 30
/** The part of the loading bar that all preloaded files share. */
const PRELOADED_FILES_PERCENT = 60
/** Where the loading bar is set after the last file was requested. */
const END_PERCENT = 98
const PERCENT_PER_FRAME = 0.1
const MIN_FRAMES_PER_FILE = 10

/** Preloads the files of the first fight while the player chooses his role, and moves the loading bar. */
export class FirstPreLoad {
  private _paths: string[] | null = null
  /** The number of files. */
  private _totalPath = 0
  /** How far each file moves the bar, in percent. */
  private _addProgress = 0
  /** Where the bar is, in percent. */
  private _startProgress = START_PERCENT
  /** Where the bar stops until the next file is requested, in percent. */
  private _heightProgress = 0
  private _tickCount = 0
  /** Whether the last requested file has been loaded, or has failed. */
  private _itemComplete = true

  loadStart() {
    if (!this._paths) {
      this._paths = listPaths()
      this._totalPath = this._paths.length
      this._addProgress = PRELOADED_FILES_PERCENT / this._totalPath
    }
    if (this.isComplete()) return
    facade.ticker.addTick(this.tick, this)
    this.loadNext()
  }

  /** Whether all files were requested. The last one may still be loading. */
  isComplete() {
    return this._paths?.length === 0
  }

  loadNext() {
    const path = this._paths?.shift()
    if (!path) return
    this._tickCount = MIN_FRAMES_PER_FILE
    this._itemComplete = false
    const requestedCount = this._totalPath - this._paths!.length
    this._startProgress = requestedCount * this._addProgress + START_PERCENT
    this._heightProgress = this._startProgress + this._addProgress
    console.log('#firstPreLoad', path)
    facade.resourceManager.loadPlist(
      path,
      this.loadItemComplate,
      this,
      CommonStaticType.source_neverClear,
      LoadPriority.later,
    )
  }

  loadItemComplate() {
    this._itemComplete = true
  }

  tick() {
    if (--this._tickCount > 0) return
    if (this._startProgress < this._heightProgress) {
      this._startProgress += PERCENT_PER_FRAME
      this.setLoadingProgress(this._startProgress)
    }
    if (this.isComplete()) this.loadFinish()
    else if (this._itemComplete) this.loadNext()
  }

  loadFinish() {
    this.setLoadingProgress(END_PERCENT)
    facade.ticker.removeTick(this.tick, this)
  }

  setLoadingProgress(value: number) {
    facade.panelQuote.setLoadingPercent(value)
  }
}

/** Lists the files of the first fight, so far only the atlas with the glow of weapons. */
function listPaths() {
  const { effectTemplateList } = gameData.allTemplates
  const glow = effectTemplateList.getEffect(effectTemplateList.WEAPON_TOP_EFFECT)
  return glow ? [glow.getLoadPath()] : []
}
