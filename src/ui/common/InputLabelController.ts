import { facade, gameData } from '../../core/roots'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { TopLayerOrder } from '../layers/TopLayerOrder'
import type { QVImageView } from '../widgets/QVImageView'
import type { QVTextField } from '../widgets/QVTextField'
import { makeBoard } from './board'

const FIELD_Z_ORDER = 9
const BAR_HEIGHT = 43
/** The width of the bar that the text field leaves free, in points. */
const FREE_BAR_WIDTH = 100

/** A text field that moves to the top of the screen during input, since the keyboard covers the lower half. */
export class InputLabelController {
  private readonly label: QVTextField
  private bar: QVImageView | null = null
  private attachCB: (() => unknown) | null = null
  private detachCB: (() => unknown) | null = null
  /** The `this` of both callbacks. */
  private executor: unknown = null

  constructor(
    private readonly pos: Readonly<Point>,
    private readonly size: Readonly<Size>,
    private readonly container: Node,
    maxLen = 20,
    fontSize = 20,
    defaultText?: string,
  ) {
    const { displayFactory } = facade
    this.label = displayFactory.newQVTextField(size, maxLen, fontSize, false, undefined, defaultText)
    this.label.onAttach = () => this.startInput()
    this.label.onDetach = () => this.endInput()
    this.returnToPanel()
  }

  /** The callbacks run when the keyboard opens and when it closes. */
  setCallBack(attachCB: (() => unknown) | null, detachCB: (() => unknown) | null, executor: unknown) {
    this.attachCB = attachCB
    this.detachCB = detachCB
    this.executor = executor
  }

  setString(text: string) {
    this.label.text = text
  }

  getString() {
    return this.label.text
  }

  setTouchEnabled(value: boolean) {
    this.label.setTouchEnabled(value)
  }

  setOpacity(value: number) {
    this.label.opacity = value
  }

  dispose() {
    this.label.onAttach = this.label.onDetach = null
    this.label.detach()
    this.label.dispose()
    this.removeBar()
    this.executor = this.attachCB = this.detachCB = null
  }

  private startInput() {
    const { topLayer } = facade.layerManager
    this.bar ??= this.createBar()
    topLayer.addChild(this.bar, TopLayerOrder.inputBar)
    topLayer.addChild(this.label, TopLayerOrder.inputField)
    this.label.setContentSize(gameData.winWidth - FREE_BAR_WIDTH, 36)
    this.label.setPosition(14, gameData.winHeight - 20)
    this.attachCB?.call(this.executor)
  }

  private endInput() {
    this.removeBar()
    this.returnToPanel()
    this.detachCB?.call(this.executor)
  }

  private returnToPanel() {
    this.container.addChild(this.label, FIELD_Z_ORDER)
    this.label.setContentSize(this.size.width, this.size.height)
    this.label.setPosition(this.pos.x, this.pos.y)
  }

  private createBar() {
    const bar = makeBoard('board/ui_board3.png', gameData.winWidth, BAR_HEIGHT)
    bar.setPosition(0, gameData.winHeight - BAR_HEIGHT)
    return bar
  }

  private removeBar() {
    this.bar?.dispose()
    this.bar = null
  }
}
