import { perOwner } from '../../perOwner'
import type { Hero } from '../../world/Hero'

/** What a hero is waiting for now: `end` removes him from the team or the queue. */
const currentWaitOf = perOwner((_hero: Hero) => ({ end() {} }))

/**
 * A player waits for one thing at a time, a team or a match. Before he waits for another one, the `end` of the former
 * is called.
 */
export function waitFor(hero: Hero, end: () => void) {
  const wait = currentWaitOf(hero)
  const endFormer = wait.end
  wait.end = end
  endFormer()
}

export function stopWaiting(hero: Hero) {
  waitFor(hero, () => {})
}
