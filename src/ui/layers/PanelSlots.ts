import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { PanelClasses } from '../../features/Feature'
import type { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { LiveViews } from './LiveViews'

type ViewClass<Args extends unknown[], View extends QVNode> = new (...args: Args) => View

/** Those that other features hand over, by their names. */
export type ViewName = {
  [Name in keyof PanelClasses]: InstanceType<PanelClasses[Name]> extends QVNode ? Name : never
}[keyof PanelClasses]

/** Where a view stands that is not in the middle of the window. */
export interface ViewPlace {
  x: number
  y: number
  /** Instead of the stack of panels; what stands there is no panel for the mask and for who closes all panels. */
  layer?: Node
}

/** Opens what floats over the game, one of a kind: a second request leaves the open one as it is. */
export class PanelSlots {
  private readonly views = new LiveViews<unknown>()

  /** By its class, or by its name where another feature builds it. Nothing for a name that nobody hands over. */
  show<Args extends unknown[], View extends QVPanel>(kind: ViewClass<Args, View>, ...args: Args): View | null
  show<Name extends ViewName>(
    kind: Name,
    ...args: ConstructorParameters<PanelClasses[Name]>
  ): InstanceType<PanelClasses[Name]> | null
  show(kind: unknown, ...args: unknown[]) {
    return this.open(null, kind, args)
  }

  showAt<Args extends unknown[], View extends QVNode>(
    place: Readonly<ViewPlace>,
    kind: ViewClass<Args, View>,
    ...args: Args
  ): View | null
  showAt<Name extends ViewName>(
    place: Readonly<ViewPlace>,
    kind: Name,
    ...args: ConstructorParameters<PanelClasses[Name]>
  ): InstanceType<PanelClasses[Name]> | null
  showAt(place: Readonly<ViewPlace>, kind: unknown, ...args: unknown[]) {
    return this.open(place, kind, args)
  }

  /** The open one. */
  get<View extends QVNode>(kind: abstract new (...args: never[]) => View): View | null
  get<Name extends ViewName>(kind: Name): InstanceType<PanelClasses[Name]> | null
  get(kind: unknown) {
    return this.views.get(kind)
  }

  close(kind: ViewName | (abstract new (...args: never[]) => QVNode)) {
    this.views.get(kind)?.dispose()
  }

  closeAll() {
    this.views.closeAll()
  }

  private open(place: Readonly<ViewPlace> | null, kind: unknown, args: readonly unknown[]) {
    const known = this.views.get(kind)
    const view = known ?? this.views.add(kind, make(kind, args))
    if (!view) return null
    if (!known && place) view.setPosition(place.x, place.y)
    if (place?.layer) {
      if (view.parent !== place.layer) place.layer.addChild(view)
    } else if (view instanceof QVPanel) facade.layerManager.showPanel(view, !place)
    return view
  }
}

function make(kind: unknown, args: readonly unknown[]) {
  if (typeof kind !== 'string') return new (kind as ViewClass<unknown[], QVNode>)(...args)
  return facade.panels.make(kind as ViewName, ...(args as never)) as QVNode | undefined
}
