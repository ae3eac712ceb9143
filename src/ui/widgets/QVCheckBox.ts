import { facade } from '../../core/roots'
import { onClick } from '../common/onClick'
import { QVButton } from './QVButton'
import type { QVLabel } from './QVLabel'

const FONT_SIZE = 20
/** The gap between the box and its text. */
const GAP = 6
/** How much lower the text stands than the middle of the box. */
const TEXT_DROP = 3

/** A check box with a text on its right, which can also be pressed. */
export class QVCheckBox extends QVButton {
  private selected = false
  private selectPath = ''
  private unselectPath = ''
  private label: QVLabel | null = null
  private boxSize = 40
  private stateCallbackTarget: unknown = null
  private stateCB: ((box: this) => unknown) | null = null

  constructor() {
    super()
    onClick(this, this.clickCB, this)
  }

  initUI(selectPath: string, unselectPath: string, defaultSelect = false) {
    this.selectPath = selectPath
    this.unselectPath = unselectPath
    this.selected = defaultSelect
    this.updateImg()
    this.boxSize = this.width
    this.label = facade.displayFactory.newQVLabel(FONT_SIZE)
    this.label.setAnchorPoint(0, 0)
    this.label.setPosition(this.boxSize + GAP, (this.boxSize - FONT_SIZE) / 2 - TEXT_DROP)
    this.addChild(this.label)
  }

  /** The touch area includes the text beside the box. */
  override getMouseRect() {
    const width = (this.label?.width ?? 0) + this.boxSize + GAP
    return { x: this.x, y: this.y, width, height: this.boxSize }
  }

  setString(text: string) {
    if (this.label) this.label.text = text
  }

  /** Does not call the state callback, which is only for changes by the player. */
  setSelected(value: boolean) {
    if (value === this.selected) return
    this.selected = value
    this.updateImg()
  }

  getSelected() {
    return this.selected
  }

  updateImg() {
    this.setFrame(this.selected ? this.selectPath : this.unselectPath)
  }

  /** The callback runs after each change by the player, with the check box as its argument. */
  setStateCB(target: unknown, callback: (box: this) => unknown) {
    this.stateCallbackTarget = target
    this.stateCB = callback
  }

  clickCB() {
    this.setSelected(!this.selected)
    this.stateCB?.call(this.stateCallbackTarget, this)
  }

  override dispose() {
    this.label?.dispose()
    this.label = null
    this.stateCB = null
    this.stateCallbackTarget = null
    super.dispose()
  }
}
