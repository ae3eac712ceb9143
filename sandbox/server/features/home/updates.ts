import { homeReply, neighbourGoneReply, neighboursReply } from '../../../../src/features/home/homeMessages'
import { HomeFriendsRecord } from '../../../../src/features/home/homeRecords'
import { filled } from '../../../../src/net/wire'
import { areClubMates, clubOf } from '../../clubs'
import { areFriends, friendsOf } from '../../friends'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import { gardenOf, hasGarden } from './Garden'

/** Friends and members of the same club can visit each other. */
export function areNeighbours(one: Role, other: Role) {
  return (
    one !== other &&
    hasGarden(one) &&
    hasGarden(other) &&
    (areFriends(one, other) || areClubMates(one, other))
  )
}

/** Friends come first. */
export function neighboursOf(role: Role) {
  const mates = clubOf(role)?.members.map(({ person }) => role.world.roles.get(person.id)) ?? []
  const others = new Set([...friendsOf(role), ...mates])
  return [...others].filter(other => other !== undefined).filter(other => areNeighbours(role, other))
}

// ---- to one player

export function sendHome(player: ActivePlayer) {
  if (hasGarden(player.role)) player.post(homeReply, gardenOf(player.role).describe())
}

export function sendNeighbourGardens(player: ActivePlayer) {
  if (hasGarden(player.role)) sendGardens(player, neighboursOf(player.role))
}

function sendGardens(player: ActivePlayer, roles: readonly Role[]) {
  const homes = roles.map(role => gardenOf(role).describeToOthers())
  player.post(neighboursReply, filled(HomeFriendsRecord, { homes }))
}

// ---- to all players concerned

/** Updates this garden for all neighbours, except one who hears of it anyway. */
export function sendGardenToNeighbours(role: Role, informed?: ActivePlayer) {
  for (const player of role.world.activePlayers()) {
    if (player !== informed && areNeighbours(player.role, role)) sendGardens(player, [role])
  }
}

/** Called when two roles have become neighbours, or are neighbours no longer. */
export function updateNeighbourhood(one: Role, other: Role) {
  updateNeighbour(one, other)
  updateNeighbour(other, one)
}

function updateNeighbour(role: Role, other: Role) {
  const player = role.world.findPlayer(role.id)
  if (!player || !hasGarden(role) || !hasGarden(other)) return
  if (areNeighbours(role, other)) sendGardens(player, [other])
  else player.post(neighbourGoneReply, { userId: other.id })
}
