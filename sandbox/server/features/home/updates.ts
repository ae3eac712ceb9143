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

/** The roles whose gardens the player can visit: friends first, then other members of his club. */
export function neighboursOf(role: Role) {
  const { roles } = role.world
  const clubMates = (clubOf(role)?.members ?? []).flatMap(({ person }) => roles.get(person.id) ?? [])
  const candidates = new Set([...friendsOf(role), ...clubMates])
  return [...candidates].filter(other => areNeighbours(role, other))
}

// ---- to one player

export function sendOwnGarden(player: ActivePlayer) {
  if (hasGarden(player.role)) player.post(homeReply, gardenOf(player.role).describe())
}

export function sendNeighbourGardens(player: ActivePlayer) {
  if (hasGarden(player.role)) sendGardens(player, neighboursOf(player.role))
}

function sendGardens(player: ActivePlayer, owners: readonly Role[]) {
  const homes = owners.map(owner => gardenOf(owner).describeToNeighbours())
  player.post(neighboursReply, filled(HomeFriendsRecord, { homes }))
}

// ---- to all players concerned

export function sendGardenToNeighbours(owner: Role, except?: ActivePlayer) {
  for (const player of owner.world.activePlayers()) {
    if (player !== except && areNeighbours(player.role, owner)) sendGardens(player, [owner])
  }
}

/** Called when two roles may have become neighbours, or are neighbours no longer. */
export function updateNeighbourhood(one: Role, other: Role) {
  addOrRemoveNeighbour(one, other)
  addOrRemoveNeighbour(other, one)
}

/** Adds the other role's garden to the gardens that the role's player can visit, or removes it. */
function addOrRemoveNeighbour(role: Role, other: Role) {
  const player = role.world.findPlayer(role.id)
  if (!player || !hasGarden(role) || !hasGarden(other)) return
  if (areNeighbours(role, other)) sendGardens(player, [other])
  else player.post(neighbourGoneReply, { userId: other.id })
}
