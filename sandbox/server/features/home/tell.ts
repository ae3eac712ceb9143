import { homeReply, neighbourGoneReply, neighboursReply } from '../../../../src/features/home/homeMessages'
import { HomeFriendsRecord } from '../../../../src/features/home/homeRecords'
import { filled } from '../../../../src/net/wire'
import { areClubMates, clubOf } from '../../clubs'
import { areFriends, friendsOf } from '../../friends'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { gardenOf, hasGarden } from './Garden'

/** Friends and those of the same club visit each other. */
export function areNeighbours(one: Role, other: Role) {
  return (
    one !== other &&
    hasGarden(one) &&
    hasGarden(other) &&
    (areFriends(one, other) || areClubMates(one, other))
  )
}

/** His friends first. */
export function neighboursOf(role: Role) {
  const mates = clubOf(role)?.members.map(({ person }) => role.world.roles.get(person.id)) ?? []
  const others = new Set([...friendsOf(role), ...mates])
  return [...others].filter(other => other !== undefined).filter(other => areNeighbours(role, other))
}

// ---- to one player

export function tellHome(player: Playing) {
  if (hasGarden(player.role)) player.post(homeReply, gardenOf(player.role).describe())
}

export function tellNeighbours(player: Playing) {
  if (hasGarden(player.role)) tellGardens(player, neighboursOf(player.role))
}

function tellGardens(player: Playing, roles: readonly Role[]) {
  const homes = roles.map(role => gardenOf(role).describeToOthers())
  player.post(neighboursReply, filled(HomeFriendsRecord, { homes }))
}

// ---- to everybody whom it concerns

/** To all who have the garden in their drawer, but for one who hears of it anyway. */
export function showGarden(role: Role, informed?: Playing) {
  for (const player of role.world.playing()) {
    if (player !== informed && areNeighbours(player.role, role)) tellGardens(player, [role])
  }
}

/** Whether two of them visit each other has changed. */
export function tellNeighbourhood(one: Role, other: Role) {
  const areNow = areNeighbours(one, other)
  for (const [role, neighbour] of [
    [one, other],
    [other, one],
  ] as const) {
    const player = role.world.findPlayer(role.id)
    if (!player || !hasGarden(role) || !hasGarden(neighbour)) continue
    if (areNow) tellGardens(player, [neighbour])
    else player.post(neighbourGoneReply, { userId: neighbour.id })
  }
}
