import { FriendRecord, friendsReply } from '../../src/features/social/friendMessages'
import { filled } from '../../src/net/wire'
import { keep } from './keep'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

export const friendsOf = keep((_role: Role) => new Set<Role>())
/** Two have become friends, or are none any more. */
export const friendshipsOf = keep((_world: World) => new Signal<[Role, Role]>())

export function areFriends(one: Role, other: Role) {
  return friendsOf(one).has(other)
}

/** Both have the other in their lists from now on. */
export function befriend(one: Role, other: Role) {
  friendsOf(one).add(other)
  friendsOf(other).add(one)
  tellFriend(one, other)
  tellFriend(other, one)
  friendshipsOf(one.world).tell(one, other)
}

export function part(one: Role, other: Role) {
  friendsOf(one).delete(other)
  friendsOf(other).delete(one)
  tellFriend(one, other)
  tellFriend(other, one)
  friendshipsOf(one.world).tell(one, other)
}

/** How it stands between a role and another one. */
export function tellFriend(role: Role, other: Role) {
  const friend = areFriends(role, other) ? describeFriend(other) : null
  role.world.findPlayer(role.id)?.post(friendsReply, { friends: [{ userId: other.id, friend }] })
}

export function describeFriend(role: Role) {
  const { nick, level, career, serverId, vipLevel, combat } = role.self
  const online = Number(role.world.findHero(role.id) !== undefined)
  return filled(FriendRecord, { nick, level, career, serverId, vipLevel, online, combat })
}
