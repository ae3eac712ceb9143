import { facade, gameData } from '../../core/roots'
import { Node } from '../../engine/Node'
import { asWidget } from './asWidget'

type NodeKind<T> = abstract new (...args: never[]) => T

/** The base of panels, views, cells and rows: a node that a layout may fill. */
export class QVNode extends asWidget(Node) {
  /** What the layout's builder and `own` put in here, parents before their children. */
  ___uiClearList: (Node & { dispose?(): void })[] | null = null

  /** With the name of a layout, such as "alertPanel.ExportJson", the node is filled with its widgets. */
  constructor(readonly layoutName?: string) {
    super()
    if (!layoutName) return
    const layout = gameData.uiDataListII.getUIData(layoutName)
    if (!layout) throw new Error(`There is no layout "${layoutName}"`)
    facade.uiCreator.create(layout, this)
  }

  /** Lets a widget that this node made end with it, wherever it stands. */
  protected own<T extends Node & { dispose(): void }>(widget: T) {
    this.___uiClearList ??= []
    this.___uiClearList.push(widget)
    return widget
  }

  protected addOwn<T extends Node & { dispose(): void }>(widget: T, zOrder?: number) {
    this.addChild(widget, zOrder)
    return this.own(widget)
  }

  protected override disposeOwn() {
    const made = this.___uiClearList ?? []
    this.___uiClearList = null
    for (let i = made.length - 1; i >= 0; i--) made[i]!.dispose?.()
  }

  /** A child that the layout must have, of the kind that the code counts on; one level down from its parent. */
  find(name: string): Node
  find<T extends Node>(name: string, kind: NodeKind<T>, parent?: Node): T
  find(name: string, kind: NodeKind<Node> = Node, parent: Node = this) {
    const child = parent.getChildByName(name)
    if (child instanceof kind) return child
    throw new Error(`${this.layoutName ?? this.name}: "${name}" is ${child ? 'of another kind' : 'missing'}`)
  }
}
