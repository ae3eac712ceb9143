import type { QVNode } from '../widgets/QVNode'

/** How long the button stays disabled, in frames. */
const DISABLED_FRAMES = 24

/**
 * Disables a button for a moment. For panels that open by themselves: the player may be tapping something else, and
 * must not press a button with consequences by accident. Also for a button that does something else after a press.
 */
export function disableBriefly(owner: QVNode, button: string) {
  owner.enable(false, button)
  owner.afterFrames(DISABLED_FRAMES, () => owner.enable(true, button))
}
