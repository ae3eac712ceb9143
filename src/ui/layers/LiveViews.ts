import type { QVNode } from '../widgets/QVNode'

/** Keeps one view for each key for as long as it lives; one that is just closing is none any more. */
export class LiveViews<Key> {
  private readonly views = new Map<Key, QVNode>()

  get(key: Key) {
    const view = this.views.get(key)
    return view && !view.isDisposed ? view : null
  }

  /** A view may find that it has nothing to show, and end before it is seen. */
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
