import type { LoadOrder } from '../../core/LoadOrder'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade, gameData } from '../../core/roots'
import type { Button } from '../../core/StringUtils'
import { grey } from '../../engine/ColorProgram'
import type { Color } from '../../engine/geometry'
import { Node } from '../../engine/Node'
import { PictureNode } from '../../engine/PictureNode'
import { AddNumberUtils } from '../common/AddNumberUtils'
import { type Clickable, onClick } from '../common/onClick'
import { asWidget } from './asWidget'
import type { CountDownOptions, Disposable, TimeLabel } from './Belongings'

type NodeKind<T> = abstract new (...args: never[]) => T

type Content = string | number | null | undefined
/** What a label shows, and its colour where that changes. Nothing empties it. */
export type Text = Content | readonly [content: Content, color: Readonly<Color>]

/** The base of panels, views, cells and rows: a node that a layout may fill. */
export class QVNode extends asWidget(Node) {
  /** What the layout's builder made, parents before their children. */
  ___uiClearList: (Node & Disposable)[] | null = null
  private rolling: Map<string, AddNumberUtils> | null = null

  /** With the name of a layout, such as "alertPanel.ExportJson", the node is filled with its widgets. */
  constructor(readonly layoutName?: string) {
    super()
    if (!layoutName) return
    const layout = gameData.uiDataListII.getUIData(layoutName)
    if (!layout) throw new Error(`There is no layout "${layoutName}": "npm run content" builds them`)
    facade.uiCreator.create(layout, this)
  }

  /** A child that the layout must have, of the kind that the code counts on. "board/icon" is the icon in the board. */
  find(name: string): Node
  find<T extends Node>(name: string, kind: NodeKind<T>, parent?: Node): T
  find(name: string, kind: NodeKind<Node> = Node, parent: Node = this) {
    const child = name
      .split('/')
      .reduce<Node | null>((node, part) => node?.getChildByName(part) ?? null, parent)
    if (child instanceof kind) return child
    throw new Error(`${this.layoutName ?? this.name}: "${name}" is ${child ? 'of another kind' : 'missing'}`)
  }

  // ---- what the layout made, by its names

  /** `{ nameLabel: '青云', countLabel: 5, costLabel: [50, ColorType.red] }`. A button's text is its caption. */
  setTexts(texts: Readonly<Record<string, Text>>) {
    for (const [name, text] of Object.entries(texts)) {
      const label = this.findLabel(name)
      const [content, color] = isColoured(text) ? text : [text]
      label.text = String(content ?? '')
      if (color) label.color = color
    }
  }

  /** A number that rolls up to each new value. The first one, and one of something new, shows at once. */
  roll(name: string, value: number, isNew = false) {
    this.rolling ??= new Map()
    const former = this.rolling.get(name)
    if (former && !isNew) {
      former.setValue(value)
      return
    }
    this.drop(former)
    this.rolling.set(name, this.own(new AddNumberUtils(this.findLabel(name), value)))
  }

  /** Something that the panel makes, in the place that the layout has for it. */
  put<T extends Node & Disposable>(name: string, widget: T, zOrder?: number) {
    this.find(name).addChild(widget, zOrder)
    return this.own(widget)
  }

  reveal(isShown: boolean, ...names: readonly string[]) {
    for (const name of names) this.find(name).visible = isShown
  }

  /** A button that is switched off is grey. */
  enable(isEnabled: boolean, ...names: readonly string[]) {
    for (const name of names) {
      const button = this.find(name)
      if (!isButton(button)) throw new Error(`${this.layoutName}: "${name}" is no button`)
      facade.stringUtils.setQVBtnEnabled(button, isEnabled)
    }
  }

  /** Pictures of what is not there yet, or no longer. They can be pressed as before. */
  grey(isGrey: boolean, ...names: readonly string[]) {
    for (const name of names) this.find(name, PictureNode).setProgram(isGrey ? grey : null)
  }

  /** `{ closeBtn: this.dispose, buyBtn: this.buy }`: each press sounds, and is answered on the panel. */
  onPress(answers: Readonly<Record<string, () => unknown>>, isInList = false) {
    for (const [name, answer] of Object.entries(answers)) {
      const button = this.find(name)
      if (!canListen(button)) throw new Error(`${this.layoutName}: "${name}" cannot be pressed`)
      onClick(button, answer, this, isInList)
    }
  }

  /** A picture file in an image; what lies in "outPic/" needs no longer path. */
  override showPicture(
    image: PictureHolder | string,
    path: string,
    callback?: () => unknown,
    order?: LoadOrder,
  ) {
    super.showPicture(typeof image === 'string' ? this.findHolder(image) : image, path, callback, order)
  }

  override countDown(label: TimeLabel | string | null, seconds: number, options?: CountDownOptions) {
    return super.countDown(typeof label === 'string' ? this.findLabel(label) : label, seconds, options)
  }

  /** A label, drawn digits, or the caption of a button. */
  protected findLabel(name: string) {
    const found = this.find(name)
    const label = isLabel(found) ? found : found.children.find(isLabel)
    if (label) return label
    throw new Error(`${this.layoutName}: "${name}" shows no text`)
  }

  private findHolder(name: string) {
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

function canListen(node: Node): node is Node & Clickable {
  return 'addListener' in node
}

/** Every picture can be one. */
function isButton(node: Node): node is Node & Button {
  return 'setTouchEnabled' in node && 'setProgram' in node
}

function isColoured(text: Text): text is readonly [content: Content, color: Readonly<Color>] {
  return Array.isArray(text)
}
