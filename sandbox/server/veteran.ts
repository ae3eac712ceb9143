import type { World } from './World'

const ACCOUNT = '老友'
const SERVER_ID = 301

const ROLES: readonly (readonly [nick: string, career: number, level: number])[] = [
  ['云中鹤', 1, 50],
  ['听雪楼主', 2, 30],
]

/** Somebody who has played before, for whoever wants to see more than a beginner does. */
export function addVeteran(world: World) {
  for (const [nick, career, level] of ROLES) {
    world.addRole(ACCOUNT, SERVER_ID, nick, career, level)
  }
}
