import { perOwner } from '../../perOwner'
import type { Hero } from '../../world/Hero'

/** `cancel` takes the hero out of the team or the queue in which he is waiting now. */
const currentWaitOf = perOwner((_hero: Hero) => ({ cancel() {} }))

/**
 * Called when a player begins to wait in a team or in a match queue. `cancel` takes him out of it. It is called when
 * he begins to wait in another one.
 */
export function startWaiting(hero: Hero, cancel: () => void) {
  const wait = currentWaitOf(hero)
  const cancelFormer = wait.cancel
  wait.cancel = cancel
  cancelFormer()
}

export function stopWaiting(hero: Hero) {
  startWaiting(hero, () => {})
}
