import { LoadOrder } from '../core/LoadOrder'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'

/** The loading bar belongs to the map up to here; what is loaded ahead shares the rest. */
const START = 30
const SHARE = 60
const END = 98
const STEP = 0.1
const FRAMES_PER_FILE = 10

/** Loads what the first fight needs while the first map loads, and moves the loading bar on meanwhile. */
export class FirstPreLoad {
  private _paths: string[] | null = null
  private _totalPath = 0
  private _addProgress = 0
  private _startProgress = START
  private _heightProgress = 0
  private _tickCount = 0
  private _itemComplete = true

  loadStart() {
    if (!this._paths) {
      const { effectTemplateList } = gameData.allTemplates
      const glow = effectTemplateList.getEffect(effectTemplateList.WEAPON_TOP_EFFECT)
      this._paths = glow ? [glow.getLoadPath()] : []
      this._totalPath = this._paths.length
      this._addProgress = SHARE / this._totalPath
    }
    if (this.isComplete()) return
    facade.ticker.addTick(this.tick, this)
    this.loadNext()
  }

  /** Whether everything was asked for; it may still be on its way. */
  isComplete() {
    return this._paths?.length === 0
  }

  loadNext() {
    const path = this._paths?.shift()
    if (!path) return
    this._tickCount = FRAMES_PER_FILE
    this._itemComplete = false
    const taken = this._totalPath - this._paths!.length
    this._startProgress = taken * this._addProgress + START
    this._heightProgress = this._startProgress + this._addProgress
    console.log('#firstPreLoad', path)
    facade.resourceManager.loadPlist(
      path,
      this.loadItemComplate,
      this,
      CommonStaticType.source_neverClear,
      LoadOrder.later,
    )
  }

  loadItemComplate() {
    this._itemComplete = true
  }

  tick() {
    if (--this._tickCount > 0) return
    if (this._startProgress < this._heightProgress) {
      this._startProgress += STEP
      this.setLoadingProgress(this._startProgress)
    }
    if (this.isComplete()) this.loadFinish()
    else if (this._itemComplete) this.loadNext()
  }

  loadFinish() {
    this.setLoadingProgress(END)
    facade.ticker.removeTick(this.tick, this)
  }

  setLoadingProgress(value: number) {
    facade.panelQuote.setLoadingPercent(value)
  }
}
