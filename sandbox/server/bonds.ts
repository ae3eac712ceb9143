import { keep } from './keep'
import type { Role } from './Role'

/** A ring or a token. It belongs to all who are bound by it, and stays with each of them when the bond is broken. */
export interface Pledge {
  /** 0 for who has never had one. */
  grade: number
  level: number
  /** In their order, the first has asked the others; nobody where there is no bond. */
  readonly members: readonly Role[]
}

export const pledgesOf = keep((_role: Role) => ({ marriage: makePledge(), oath: makePledge() }))

export type BondKind = keyof ReturnType<typeof pledgesOf>

export function makePledge(grade = 0, level = 0, members: readonly Role[] = []): Pledge {
  return { grade, level, members }
}

export function isBound(role: Role, kind: BondKind) {
  return pledgesOf(role)[kind].members.length > 0
}

export function isSpouse(one: Role, other: Role) {
  return pledgesOf(one).marriage.members.includes(other)
}

/** The others who are bound by it. */
export function partnersOf(role: Role, kind: BondKind) {
  return pledgesOf(role)[kind].members.filter(member => member !== role)
}

/** What everybody sees beside his name. */
export function signsOf(role: Role) {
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
