import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  AddFriendResult,
  addFriendReply,
  addFriendRequest,
  answerFriendRequest,
  answerFriendRequests,
  deleteFriendRequest,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  MAX_FRIENDS,
  recommendCountReply,
  recommendedPlayersReply,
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

/** The `flag` of a request to a recommended player. */
const RECOMMENDED = 1
const MAX_RECOMMENDED = 12
const LIST_IS_FULL = '好友数量已达上限'

/**
 * Roles that have asked for this role's friendship, with the name under which the client lists them. A request stays
 * when its sender logs out.
 */
const friendRequestsOf = perOwner((_role: Role) => new Map<Role, string>())
/**
 * When the player asked all recommended players for their friendship today, in milliseconds, or 0. One press of the
 * button sends a request to each of them. They count as one use, even if some arrive later.
 */
const recommendationOf = perOwner((_role: Role) => ({ usedAt: 0 }))

/** Friends, friend requests and recommended players. */
export default function addFriends(world: World) {
  keepFriendListsUpToDate(world)
  world.answer(addFriendRequest, (player, { nick, flag }) => {
    if (flag === RECOMMENDED && !useDailyRecommendation(player)) return player.tip('今日推荐次数已用完')
    askForFriendship(player, findByNick(world, nick))
  })
  world.answer(answerFriendRequest, (player, { userId, isAgree }) => answerRequest(player, userId, isAgree))
  world.answer(answerFriendRequests, (player, { userIds, isAgree }) => {
    for (const userId of userIds) answerRequest(player, userId, isAgree === 1)
  })
  world.answer(deleteFriendRequest, ({ role }, { userId }) => {
    const friend = world.roles.get(userId)
    if (friend && areFriends(role, friend) && !isSpouse(role, friend)) unfriend(role, friend)
  })
  // The client also sends this message to learn when the server has handled all earlier requests. So each message needs
  // exactly one answer.
  world.register(ProtocolCodes.FRIEND_RECOMMEND_COUNT, player => {
    if (!player.isPlaying()) throw new Error('The player is not in the game yet')
    player.post(recommendCountReply, { count: recommendationOf(player.role).usedAt > 0 ? 0 : 1 })
  })
  world.answerCode(ProtocolCodes.RECOMMEND_FRIEND_LIST, player => {
    player.post(recommendedPlayersReply, { players: listRecommended(player.role).map(describeRecommended) })
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) recommendationOf(role).usedAt = 0
  })
}

function keepFriendListsUpToDate(world: World) {
  world.loginData.add('FRIEND_LIST_UPDATE', sendFriends)
  world.loginData.add('FRIEND_RESPONSE', player => {
    for (const asker of friendRequestsOf(player.role).keys()) sendFriendRequest(player, asker)
  })
  world.playerEntered.listen(({ role }) => sendOnlineState(role, true))
  world.playerLeft.listen(({ role }) => sendOnlineState(role, false))
  world.nameOrLevelChanged.listen(role => {
    for (const friend of friendsOf(role)) sendFriend(friend, role)
    resendRequestsWithNewName(role)
  })
  world.roleDeleted.listen(role => {
    for (const friend of friendsOf(role)) unfriend(role, friend)
    for (const other of world.roles.values()) friendRequestsOf(other).delete(role)
  })
  // Removes the requests between the new friends: both may have asked.
  friendshipsOf(world).listen((one, other) => {
    friendRequestsOf(one).delete(other)
    friendRequestsOf(other).delete(one)
  })
}

function sendFriends(player: ActivePlayer) {
  const friends = [...friendsOf(player.role)].map(role => ({ userId: role.id, friend: describeFriend(role) }))
  player.post(friendsReply, { friends })
}

/** Tells the friends of a role whether it is online. */
function sendOnlineState(role: Role, isOnline: boolean) {
  for (const { id, world } of friendsOf(role)) {
    world.findPlayer(id)?.post(friendStateReply, { userId: role.id, online: Number(isOnline) })
  }
}

// ---- friend requests

function findByNick({ roles }: World, nick: string) {
  return [...roles.values()].find(({ self }) => self.nick === nick)
}

function askForFriendship(player: ActivePlayer, other: Role | undefined) {
  const { role } = player
  const sendResult = (result: number) => player.post(addFriendReply, { result })
  if (!other) return sendResult(AddFriendResult.unknownName)
  if (other === role) return sendResult(AddFriendResult.himself)
  if (areFriends(role, other)) return player.tip('你们已经是好友')
  if (friendsOf(role).size >= MAX_FRIENDS) return player.tip(LIST_IS_FULL)
  const hero = role.world.findHero(other.id)
  if (!hero) return sendResult(AddFriendResult.offline)
  friendRequestsOf(other).set(role, role.self.nick)
  if (hero.player) sendFriendRequest(hero.player, role)
  if (hero instanceof Bot) letBotAnswer(hero, role)
  sendResult(AddFriendResult.asked)
}

function letBotAnswer(bot: Bot, asker: Role) {
  bot.answerInvitation(isWilling => {
    const isStillAsked = friendRequestsOf(bot.role).delete(asker)
    const hasRoom = friendsOf(asker).size < MAX_FRIENDS
    if (isStillAsked && isWilling && hasRoom) acceptRequest(bot.role, asker)
  })
}

function acceptRequest(role: Role, asker: Role) {
  befriend(role, asker)
  asker.world.findPlayer(asker.id)?.tip(`${role.self.nick}已成为你的好友`)
}

function sendFriendRequest(player: ActivePlayer, asker: Role) {
  const { id, self } = asker
  const { serverId, nick, vipLevel, combat, career } = self
  friendRequestsOf(player.role).set(asker, nick)
  player.post(friendRequestReply, { userId: id, serverId, nick, vipLevel, combat, career })
}

function resendRequestsWithNewName(asker: Role) {
  for (const player of asker.world.activePlayers()) {
    const knownName = friendRequestsOf(player.role).get(asker)
    if (knownName !== undefined && knownName !== asker.self.nick) sendFriendRequest(player, asker)
  }
}

/** Only a role that was asked can accept. */
function answerRequest(player: ActivePlayer, askerId: number, isAccepted: boolean) {
  const { role } = player
  const asker = role.world.roles.get(askerId)
  if (!asker) {
    if (isAccepted) player.post(addFriendReply, { result: AddFriendResult.unknownName })
    return
  }
  const wasAsked = friendRequestsOf(role).delete(asker)
  if (!wasAsked || !isAccepted || areFriends(role, asker)) return
  if (friendsOf(role).size >= MAX_FRIENDS) player.tip(LIST_IS_FULL)
  else if (friendsOf(asker).size >= MAX_FRIENDS) player.tip('对方好友数量已达上限')
  else acceptRequest(role, asker)
}

// ---- recommended players

/** Returns whether the player may still ask recommended players today. */
function useDailyRecommendation(player: ActivePlayer) {
  const recommendation = recommendationOf(player.role)
  const { now } = player.role.world.clock
  if (recommendation.usedAt > 0) return now - recommendation.usedAt <= MAX_LATENCY_MS
  recommendation.usedAt = now
  return true
}

/** Players who are online and then bots, the nearest in level first. */
function listRecommended(role: Role) {
  const { world, self } = role
  const levelDifference = (other: Role) => Math.abs(other.self.level - self.level)
  const listCandidates = (people: readonly { role: Role }[]) =>
    people
      .map(person => person.role)
      .filter(
        other => other !== role && other.self.level >= LevelType.shejiaoLevel && !areFriends(role, other),
      )
      .sort((one, other) => levelDifference(one) - levelDifference(other))
  return [...listCandidates(world.activePlayers()), ...listCandidates(world.bots)].slice(0, MAX_RECOMMENDED)
}

function describeRecommended({ id, self }: Role) {
  const { nick, level, vipLevel, combat, serverId, career } = self
  return { userId: id, nick, level, vipLevel, combat, serverId, career }
}
