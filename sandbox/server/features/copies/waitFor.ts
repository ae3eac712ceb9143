import { keep } from '../../keep'
import type { Hero } from '../../world/Hero'

const waitOf = keep((_hero: Hero) => ({ end() {} }))

/** A player waits for one thing at a time, his team or strangers: what he waited for before ends. */
export function waitFor(hero: Hero, end: () => void) {
  const wait = waitOf(hero)
  const endFormer = wait.end
  wait.end = end
  endFormer()
}

export function stopWaiting(hero: Hero) {
  waitFor(hero, () => {})
}
