import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { PanelClasses } from '../../features/Feature'
import type { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { LiveViews } from './LiveViews'

type ViewClass<Args extends unknown[], View extends QVNode> = new (...args: Args) => View

/** The name of a view that another feature provides through `facade.panels`. */
export type ViewName = {
  [Name in keyof PanelClasses]: InstanceType<PanelClasses[Name]> extends QVNode ? Name : never
}[keyof PanelClasses]

/** The position of a view that is not centred. */
export interface ViewPlace {
  x: number
  y: number
  /**
   * Adds the view to this layer instead of the stack of panels. Then it has no mask, and `closeAllPanels` ignores it.
   */
  layer?: Node
}

/** Opens panels and other floating views, at most one of each class: opening it again has no effect. */
export class PanelSlots {
  private readonly views = new LiveViews<unknown>()

  /**
   * Opens a panel by its class, or by its name if another feature provides it. Returns null if no feature provides
   * it, or if it has nothing to show.
   */
  show<Args extends unknown[], View extends QVPanel>(kind: ViewClass<Args, View>, ...args: Args): View | null
  show<Name extends ViewName>(
    kind: Name,
    ...args: ConstructorParameters<PanelClasses[Name]>
  ): InstanceType<PanelClasses[Name]> | null
  show(kind: unknown, ...args: unknown[]) {
    return this.open(null, kind, args)
  }

  /** Like `show`, for a view with a position of its own. */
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

  /** The open view of this class, or null. */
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
    const view = this.views.get(kind) ?? this.create(place, kind, args)
    if (!view) return null
    if (place?.layer) {
      if (view.parent !== place.layer) place.layer.addChild(view)
    } else if (view instanceof QVPanel) {
      const isCentered = place === null
      facade.layerManager.showPanel(view, isCentered)
    }
    return view
  }

  private create(place: Readonly<ViewPlace> | null, kind: unknown, args: readonly unknown[]) {
    const view = this.views.add(kind, makeView(kind, args))
    if (place) view?.setPosition(place.x, place.y)
    return view
  }
}

function makeView(kind: unknown, args: readonly unknown[]) {
  if (typeof kind !== 'string') return new (kind as ViewClass<unknown[], QVNode>)(...args)
  return facade.panels.make(kind as ViewName, ...(args as never)) as QVNode | undefined
}
