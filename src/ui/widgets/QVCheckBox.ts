import { facade } from '../../core/roots'
import { QVButton } from './QVButton'
import type { QVLabel } from './QVLabel'

const FONT_SIZE = 20
/** Between the box and its text. */
const GAP = 6

/** A box to tick, with a text at its right that belongs to it. */
export class QVCheckBox extends QVButton {
  private selected = false
  private selectPath = ''
  private unselectPath = ''
  private label: QVLabel | null = null
  private imgSize = 40
  private clickTarget: unknown = null
  private stateCB: ((box: this) => unknown) | null = null

  constructor() {
    super()
    this.addListener(this, this.clickCB)
  }

  initUI(selectPath: string, unselectPath: string, defaultSelect = false) {
    this.selectPath = selectPath
    this.unselectPath = unselectPath
    this.selected = defaultSelect
    this.updateImg()
    this.imgSize = this.width
    this.label = facade.displayFactory.newQVLabel(FONT_SIZE)
    this.label.setAnchorPoint(0, 0)
    this.label.setPosition(this.imgSize + GAP, (this.imgSize - FONT_SIZE) / 2 - 3)
    this.addChild(this.label)
  }

  /** The text answers touches like the box. */
  override getMouseRect() {
    const width = (this.label?.width ?? 0) + this.imgSize + GAP
    return { x: this.x, y: this.y, width, height: this.imgSize }
  }

  setString(text: string) {
    if (this.label) this.label.text = text
  }

  /** Tells nobody: only the player's own choice is reported. */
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

  /** Called with the box after each change by the player. */
  setStateCB(target: unknown, callback: (box: this) => unknown) {
    this.clickTarget = target
    this.stateCB = callback
  }

  clickCB() {
    this.setSelected(!this.selected)
    this.stateCB?.call(this.clickTarget, this)
  }

  override dispose() {
    this.label?.dispose()
    this.label = null
    this.stateCB = null
    this.clickTarget = null
    super.dispose()
  }
}
