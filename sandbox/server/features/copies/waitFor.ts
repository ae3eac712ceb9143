import { perOwner } from '../../perOwner'
import type { Hero } from '../../world/Hero'

/** What ends the present wait of a hero. */
const waitOf = perOwner((_hero: Hero) => ({ end() {} }))

/** A player waits for one thing at a time, a team or a match: a new one ends the former. */
export function waitFor(hero: Hero, end: () => void) {
  const wait = waitOf(hero)
  const endFormer = wait.end
  wait.end = end
  endFormer()
}

export function stopWaiting(hero: Hero) {
  waitFor(hero, () => {})
}
