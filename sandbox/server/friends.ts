import { FriendRecord, friendsReply } from '../../src/features/social/friendMessages'
import { filled } from '../../src/net/wire'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

export const friendsOf = perOwner((_role: Role) => new Set<Role>())
/** Emitted when two roles become friends or stop being friends. */
export const friendshipsOf = perOwner((_world: World) => new Signal<[Role, Role]>())

export function areFriends(one: Role, other: Role) {
  return friendsOf(one).has(other)
}

/** Adds each of the two roles to the other's list of friends. */
export function befriend(one: Role, other: Role) {
  friendsOf(one).add(other)
  friendsOf(other).add(one)
  reportFriendship(one, other)
}

export function unfriend(one: Role, other: Role) {
  friendsOf(one).delete(other)
  friendsOf(other).delete(one)
  reportFriendship(one, other)
}

function reportFriendship(one: Role, other: Role) {
  sendFriend(one, other)
  sendFriend(other, one)
  friendshipsOf(one.world).emit(one, other)
}

/** Tells a player whether the other role is his friend. */
export function sendFriend(role: Role, other: Role) {
  const friend = areFriends(role, other) ? describeFriend(other) : null
  role.world.findPlayer(role.id)?.post(friendsReply, { friends: [{ userId: other.id, friend }] })
}

export function describeFriend(role: Role) {
  const { nick, level, career, serverId, vipLevel, combat } = role.self
  const online = Number(role.world.findHero(role.id) !== undefined)
  return filled(FriendRecord, { nick, level, career, serverId, vipLevel, online, combat })
}
