import type { LoadPriority } from '../../core/LoadPriority'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade, gameData } from '../../core/roots'
import type { Button } from '../../core/StringUtils'
import { grey } from '../../engine/ColorProgram'
import type { Color } from '../../engine/geometry'
import { Node } from '../../engine/Node'
import { PictureNode } from '../../engine/PictureNode'
import { AddNumberUtils } from '../common/AddNumberUtils'
import { type Clickable, onClick, onClickInList } from '../common/onClick'
import { asWidget } from './asWidget'
import type { CountDownOptions, Disposable, TimeLabel } from './Belongings'
import type { TouchCallback } from './QVMouse'

type NodeKind<T> = abstract new (...args: never[]) => T

type TextContent = string | number | null | undefined
/** The text of a label, optionally with a new colour. Null or undefined makes the label empty. */
export type Text = TextContent | readonly [content: TextContent, color: Readonly<Color>]

/** Click handlers by the layout names of their buttons. */
type PressHandlers = Readonly<Record<string, TouchCallback>>

/** The base of panels, views, cells and rows. It can be filled with the widgets of a layout. */
export class QVNode extends asWidget(Node) {
  /** The widgets that were created for the layout, parents before their children. */
  ___uiClearList: (Node & Disposable)[] | null = null
  /** The animated numbers by the names of their labels. */
  private countingNumbers: Map<string, AddNumberUtils> | null = null

  /** The layout is optional, and given by its name, such as "alertPanel.ExportJson". */
  constructor(readonly layoutName?: string) {
    super()
    if (!layoutName) return
    const layout = gameData.uiDataListII.getUIData(layoutName)
    if (!layout) throw new Error(`There is no layout "${layoutName}": "npm run content" builds them`)
    facade.uiCreator.create(layout, this)
  }

  /**
   * Finds a widget of the layout, and throws an error if it is missing or of another class. "board/icon" is the
   * widget "icon" inside "board".
   */
  find(name: string): Node
  find<T extends Node>(name: string, kind: NodeKind<T>, parent?: Node): T
  find(name: string, kind: NodeKind<Node> = Node, parent: Node = this) {
    const child = name
      .split('/')
      .reduce<Node | null>((node, part) => node?.getChildByName(part) ?? null, parent)
    if (child instanceof kind) return child
    throw new Error(`${this.layoutName ?? this.name}: "${name}" is ${child ? 'of another kind' : 'missing'}`)
  }

  // ---- changes to widgets of the layout, by their names

  /**
   * Sets the texts of labels and buttons, some with a colour:
   * `{ nameLabel: '青云', countLabel: 5, costLabel: [50, ColorType.red] }`.
   */
  setTexts(texts: Readonly<Record<string, Text>>) {
    for (const [name, text] of Object.entries(texts)) {
      const label = this.findLabel(name)
      const content = isColored(text) ? text[0] : text
      label.text = String(content ?? '')
      if (isColored(text)) label.color = text[1]
    }
  }

  /**
   * Shows a number in a label. If it is higher than the previous one, the label counts up to it. With `jumps` it
   * appears at once, for example because it describes another item than before.
   */
  countUp(name: string, value: number, { jumps = false } = {}) {
    this.countingNumbers ??= new Map()
    const number = this.countingNumbers.get(name)
    if (number) number.setValue(value, !jumps)
    else this.countingNumbers.set(name, this.own(new AddNumberUtils(this.findLabel(name), value)))
  }

  /** Adds a widget to a node of the layout. The widget is disposed together with this one. */
  put<T extends Node & Disposable>(name: string, widget: T, zOrder?: number) {
    this.find(name).addChild(widget, zOrder)
    return this.own(widget)
  }

  /** Shows or hides widgets. */
  reveal(isShown: boolean, ...names: readonly string[]) {
    for (const name of names) this.find(name).visible = isShown
  }

  /** Enables or disables buttons. Disabled ones are grey. */
  enable(isEnabled: boolean, ...names: readonly string[]) {
    for (const name of names) {
      const button = this.find(name)
      if (!isButton(button)) throw new Error(`${this.layoutName}: "${name}" is no button`)
      facade.stringUtils.setQVBtnEnabled(button, isEnabled)
    }
  }

  /** Makes pictures grey, or coloured again. They can still be pressed. */
  grey(isGrey: boolean, ...names: readonly string[]) {
    for (const name of names) this.find(name, PictureNode).setProgram(isGrey ? grey : null)
  }

  /**
   * Sets the click handlers of buttons: `{ closeBtn: this.dispose, buyBtn: this.buy }`. They are called on this widget.
   */
  onPress(handlers: PressHandlers) {
    for (const [name, handler] of Object.entries(handlers)) onClick(this.findButton(name), handler, this)
  }

  /** Like `onPress`, for a row of a list: a finger that begins on a button can still scroll the list. */
  onPressInList(handlers: PressHandlers) {
    for (const [name, handler] of Object.entries(handlers)) {
      onClickInList(this.findButton(name), handler, this)
    }
  }

  /**
   * Loads a picture file into an image. Paths can be relative to the interface's folder if they begin with "outPic/".
   */
  override showPicture(
    image: PictureHolder | string,
    path: string,
    callback?: () => unknown,
    priority?: LoadPriority,
  ) {
    super.showPicture(typeof image === 'string' ? this.findImage(image) : image, path, callback, priority)
  }

  override countDown(label: TimeLabel | string | null, seconds: number, options?: CountDownOptions) {
    return super.countDown(typeof label === 'string' ? this.findLabel(label) : label, seconds, options)
  }

  /** Finds a label or `NumberView` by its name, or the label inside a button. */
  protected findLabel(name: string) {
    const found = this.find(name)
    const label = isLabel(found) ? found : found.children.find(isLabel)
    if (label) return label
    throw new Error(`${this.layoutName}: "${name}" shows no text`)
  }

  private findButton(name: string) {
    const found = this.find(name)
    if (canBePressed(found)) return found
    throw new Error(`${this.layoutName}: "${name}" cannot be pressed`)
  }

  private findImage(name: string) {
    const found = this.find(name)
    if ('setTexture' in found) return found as Node & PictureHolder
    throw new Error(`${this.layoutName}: "${name}" shows no picture`)
  }

  protected override disposeOwn() {
    const made = this.___uiClearList ?? []
    this.___uiClearList = null
    for (let i = made.length - 1; i >= 0; i--) made[i]!.dispose?.()
  }
}

function isLabel(node: Node): node is Node & TimeLabel {
  return 'text' in node
}

function canBePressed(node: Node): node is Node & Clickable {
  return 'addListener' in node
}

/** Any picture can be used as a button. */
function isButton(node: Node): node is Node & Button {
  return 'setTouchEnabled' in node && 'setProgram' in node
}

function isColored(text: Text): text is readonly [content: TextContent, color: Readonly<Color>] {
  return Array.isArray(text)
}
