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

export function tellHome(player: ActivePlayer) {
  if (hasGarden(player.role)) player.post(homeReply, gardenOf(player.role).describe())
}

export function tellNeighbours(player: ActivePlayer) {
  if (hasGarden(player.role)) tellGardens(player, neighboursOf(player.role))
}

function tellGardens(player: ActivePlayer, roles: readonly Role[]) {
  const homes = roles.map(role => gardenOf(role).describeToOthers())
  player.post(neighboursReply, filled(HomeFriendsRecord, { homes }))
}

// ---- to all players concerned

/** Updates this garden for all neighbours, except one who hears of it anyway. */
export function showGarden(role: Role, informed?: ActivePlayer) {
  for (const player of role.world.activePlayers()) {
    if (player !== informed && areNeighbours(player.role, role)) tellGardens(player, [role])
  }
}

/** Called when two roles have become neighbours, or are neighbours no longer. */
export function tellNeighbourhood(one: Role, other: Role) {
  tellOfNeighbour(one, other)
  tellOfNeighbour(other, one)
}

function tellOfNeighbour(role: Role, other: Role) {
  const player = role.world.findPlayer(role.id)
  if (!player || !hasGarden(role) || !hasGarden(other)) return
  if (areNeighbours(role, other)) tellGardens(player, [other])
  else player.post(neighbourGoneReply, { userId: other.id })
}
