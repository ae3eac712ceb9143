import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'

const BACKGROUND_SCALE = 0.8
/** The scale at which the bar's picture fills the background. */
const FULL_SCALE = 3.536
/** From the middle of the bar to its left end. */
const HALF_WIDTH = 30

/** The small HP bar over a fighter. */
export class SceneHpBar {
  showing = true
  private readonly _bg = facade.displayFactory.newQVSprite()
  private readonly progressBar = facade.displayFactory.newQVSprite()

  constructor(
    private readonly _info: FighterObjectInfo,
    private readonly _container: Node,
  ) {
    this._bg.setFrame('bar/ui_sceneHpBg.png')
    this._bg.scaleX = BACKGROUND_SCALE
    this.progressBar.setFrame('bar/ui_sceneHpBar.jpg')
    this.progressBar.setAnchorPoint(0, 0.5)
    _container.addChild(this._bg)
    _container.addChild(this.progressBar)
    _info.addEventListener(EventNames.playerInfo_hpUpdate, this.hpUpdateHandler, this)
    this.hpUpdateHandler()
  }

  hpUpdateHandler() {
    const maxHp = this._info.getMaxHp()
    if (maxHp === 0) console.log('+++++++++++++最大生命值为0！+++++++++++++')
    else this.progressBar.scaleX = (this._info.getHp() / maxHp) * FULL_SCALE
  }

  /** `x` and `y` are the middle of the bar. */
  move(x: number, y: number) {
    this._bg.setPosition(x, y)
    this.progressBar.setPosition(x - HALF_WIDTH, y)
  }

  show() {
    if (this.showing) return
    this.showing = true
    this._container.addChild(this._bg)
    this._container.addChild(this.progressBar)
  }

  hide() {
    if (!this.showing) return
    this.showing = false
    this._bg.removeFromParent()
    this.progressBar.removeFromParent()
  }

  dispose() {
    this._info.removeEventListener(EventNames.playerInfo_hpUpdate, this.hpUpdateHandler, this)
    this._bg.dispose()
    this.progressBar.dispose()
  }
}
