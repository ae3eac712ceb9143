import type { QVNode } from '../widgets/QVNode'

/** In frames. */
const GLANCE = 24

/**
 * For a window that opens by itself, maybe under a finger that is busy with something else: he sees it before he can
 * press what costs him something.
 */
export function seeFirst(owner: QVNode, button: string) {
  owner.enable(false, button)
  owner.afterFrames(GLANCE, () => owner.enable(true, button))
}
