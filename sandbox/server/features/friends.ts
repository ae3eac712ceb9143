import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  AddFriendResult,
  acceptAllRequest,
  acceptFriendRequest,
  addFriendReply,
  addFriendRequest,
  deleteFriendRequest,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  MAX_FRIENDS,
  recommendCountReply,
  recommendedReply,
} from '../../../src/features/social/friendMessages'
import { isSpouse } from '../bonds'
import {
  areFriends,
  befriend,
  describeFriend,
  friendshipsOf,
  friendsOf,
  sendFriend,
  unfriend,
} from '../friends'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import type { World } from '../World'
import { Bot } from '../world/Bot'
import { MAX_LATENCY_MS } from '../world/Cooldowns'

const RECOMMENDED = 1
const MOST_RECOMMENDED = 12
const FULL_LIST = '好友数量已达上限'

/**
 * Roles that have asked for this role's friendship, with the name that the client knows. They stay when they log out.
 */
const friendRequestsOf = perOwner((_role: Role) => new Map<Role, string>())
/**
 * When the role used today's recommendation, in milliseconds. One press sends several requests, which count as one use
 * even if some arrive later.
 */
const recommendationOf = perOwner((_role: Role) => ({ usedAt: 0 }))

/** Friends, friend requests and recommended players. */
export default function addFriends(world: World) {
  world.loginData.add('FRIEND_LIST_UPDATE', player => {
    const friends = [...friendsOf(player.role)].map(role => ({
      userId: role.id,
      friend: describeFriend(role),
    }))
    player.post(friendsReply, { friends })
  })
  world.loginData.add('FRIEND_RESPONSE', player => {
    for (const suitor of friendRequestsOf(player.role).keys()) tellRequest(player, suitor)
  })
  world.entered.listen(({ role }) => tellFriends(role, 1))
  world.left.listen(({ role }) => tellFriends(role, 0))
  world.nameOrLevelChanged.listen(role => {
    for (const friend of friendsOf(role)) sendFriend(friend, role)
    for (const player of world.activePlayers()) {
      const name = friendRequestsOf(player.role).get(role)
      if (name !== undefined && name !== role.self.nick) tellRequest(player, role)
    }
  })
  world.roleDeleted.listen(role => {
    for (const friend of friendsOf(role)) unfriend(role, friend)
    for (const other of world.roles.values()) friendRequestsOf(other).delete(role)
  })
  // Each may have asked the other.
  friendshipsOf(world).listen((one, other) => {
    friendRequestsOf(one).delete(other)
    friendRequestsOf(other).delete(one)
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) recommendationOf(role).usedAt = 0
  })

  world.answer(addFriendRequest, (player, { nick, flag }) => {
    if (flag === RECOMMENDED && !useRecommendation(player)) return player.tip('今日推荐次数已用完')
    const result = askForFriendship(player, findByNick(world, nick))
    if (result) player.post(addFriendReply, { result })
  })
  world.answer(acceptFriendRequest, (player, { userId, isAgree }) => answerRequest(player, userId, isAgree))
  world.answer(acceptAllRequest, (player, { userIds, isAgree }) => {
    for (const userId of userIds) answerRequest(player, userId, isAgree === 1)
  })
  world.answer(deleteFriendRequest, ({ role }, { userId }) => {
    const friend = world.roles.get(userId)
    if (friend && areFriends(role, friend) && !isSpouse(role, friend)) unfriend(role, friend)
  })
  // The client sends this after each of its friend requests, and takes the answer for the end of that request. So it
  // must never be sent without being asked for.
  world.register(ProtocolCodes.FRIEND_RECOMMEND_COUNT, player => {
    // Without an answer, the client would end each of its later requests one too late.
    if (!player.isPlaying()) throw new Error('Somebody waits who is not in the game yet')
    player.post(recommendCountReply, { count: recommendationOf(player.role).usedAt > 0 ? 0 : 1 })
  })
  world.register(ProtocolCodes.RECOMMEND_FRIEND_LIST, player => {
    if (player.isPlaying())
      player.post(recommendedReply, { players: recommend(player.role).map(describeRecommended) })
  })
}

function tellFriends(role: Role, online: number) {
  for (const { id, world } of friendsOf(role)) {
    world.findPlayer(id)?.post(friendStateReply, { userId: role.id, online })
  }
}

function findByNick({ roles }: World, nick: string) {
  return [...roles.values()].find(({ self }) => self.nick === nick)
}

/** Returns a result code, or nothing if the player has already been told. */
function askForFriendship(player: ActivePlayer, other: Role | undefined) {
  const { role } = player
  if (!other) return AddFriendResult.unknownName
  if (other === role) return AddFriendResult.himself
  if (areFriends(role, other)) return player.tip('你们已经是好友')
  if (friendsOf(role).size >= MAX_FRIENDS) return player.tip(FULL_LIST)
  const hero = role.world.findHero(other.id)
  if (!hero) return AddFriendResult.offline
  friendRequestsOf(other).set(role, role.self.nick)
  if (hero.player) tellRequest(hero.player, role)
  if (hero instanceof Bot) {
    hero.answerInvitation(isWilling => {
      if (friendRequestsOf(other).delete(role) && isWilling && friendsOf(role).size < MAX_FRIENDS)
        befriend(role, other)
    })
  }
  return AddFriendResult.asked
}

function tellRequest(player: ActivePlayer, suitor: Role) {
  const { id, self } = suitor
  const { serverId, nick, vipLevel, combat, career } = self
  friendRequestsOf(player.role).set(suitor, nick)
  player.post(friendRequestReply, { userId: id, serverId, nick, vipLevel, combat, career })
}

/** Only a role that was asked can accept. */
function answerRequest(player: ActivePlayer, userId: number, isWilling: boolean) {
  const { role } = player
  const suitor = role.world.roles.get(userId)
  if (!suitor && isWilling) return player.post(addFriendReply, { result: AddFriendResult.unknownName })
  if (!suitor || !friendRequestsOf(role).delete(suitor) || !isWilling || areFriends(role, suitor)) return
  if (friendsOf(role).size >= MAX_FRIENDS) player.tip(FULL_LIST)
  else if (friendsOf(suitor).size >= MAX_FRIENDS) player.tip('对方好友数量已达上限')
  else befriend(role, suitor)
}

function useRecommendation(player: ActivePlayer) {
  const recommendation = recommendationOf(player.role)
  const { now } = player.role.world.clock
  if (recommendation.usedAt > 0) return now - recommendation.usedAt <= MAX_LATENCY_MS
  recommendation.usedAt = now
  return true
}

/** Players and bots who are online, the nearest in level first. */
function recommend(role: Role) {
  const { world, self } = role
  const distance = (other: Role) => Math.abs(other.self.level - self.level)
  return [...world.activePlayers(), ...world.bots]
    .map(someone => someone.role)
    .filter(other => other !== role && other.self.level >= LevelType.shejiaoLevel && !areFriends(role, other))
    .sort((one, other) => distance(one) - distance(other))
    .slice(0, MOST_RECOMMENDED)
}

function describeRecommended({ id, self }: Role) {
  const { nick, level, vipLevel, combat, serverId, career } = self
  return { userId: id, nick, level, vipLevel, combat, serverId, career }
}
