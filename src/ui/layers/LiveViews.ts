import type { QVNode } from '../widgets/QVNode'

/** Keeps one view per key, until the view is disposed. */
export class LiveViews<Key> {
  private readonly views = new Map<Key, QVNode>()

  get(key: Key) {
    const view = this.views.get(key)
    return view && !view.isDisposed ? view : null
  }

  /** Returns null if there is no view, or if it has disposed itself in its constructor. */
  add(key: Key, view: QVNode | null | undefined) {
    if (!view || view.isDisposed) return null
    this.views.set(key, view)
    view.own({ dispose: () => this.forget(key, view) })
    return view
  }

  closeAll() {
    for (const view of [...this.views.values()]) view.dispose()
  }

  private forget(key: Key, view: QVNode) {
    if (this.views.get(key) === view) this.views.delete(key)
  }
}
