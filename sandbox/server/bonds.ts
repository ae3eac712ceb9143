import { perOwner } from './perOwner'
import type { Role } from './Role'

/** The ring of a marriage or the token of an oath. The partners share it, and each keeps it when the bond ends. */
export interface Pledge {
  /** The grade of the ring or token. 0 if the role has never had one. */
  grade: number
  level: number
  /** The partners, the proposer first. Empty when there is no bond. */
  readonly members: readonly Role[]
}

export const pledgesOf = perOwner((_role: Role) => ({ marriage: makePledge(), oath: makePledge() }))

export type BondKind = keyof ReturnType<typeof pledgesOf>

export function makePledge(grade = 0, level = 0, members: readonly Role[] = []): Pledge {
  return { grade, level, members }
}

export function hasBond(role: Role, kind: BondKind) {
  return pledgesOf(role)[kind].members.length > 0
}

export function isSpouse(one: Role, other: Role) {
  return pledgesOf(one).marriage.members.includes(other)
}

/** The other partners of a bond. */
export function partnersOf(role: Role, kind: BondKind) {
  return pledgesOf(role)[kind].members.filter(member => member !== role)
}

/** The icons of marriage and oath beside a character's name. */
export function bondIconsOf(role: Role) {
  const { marriage, oath } = pledgesOf(role)
  const [spouse] = partnersOf(role, 'marriage')
  const isSworn = oath.members.length > 0
  return {
    marriage: spouse?.id ?? 0,
    marryType: spouse ? marriage.grade : 0,
    isOath: Number(isSworn),
    oathType: isSworn ? oath.grade : 0,
  }
}
