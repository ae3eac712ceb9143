import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  acceptAllRequest,
  acceptFriendRequest,
  addFriendReply,
  addFriendRequest,
  deleteFriendRequest,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  MOST_FRIENDS,
  recommendCountReply,
  recommendedReply,
} from '../../../src/features/social/friendMessages'
import { isSpouse } from '../bonds'
import { areFriends, befriend, describeFriend, friendshipsOf, friendsOf, part, tellFriend } from '../friends'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { MOST_DELAY } from '../world/Pauses'
import { Wayfarer } from '../world/Wayfarer'

const Result = { away: 1, asked: 2, himself: 3, unknown: 4 }
const RECOMMENDED = 1
const MOST_RECOMMENDED = 12
const FULL = '好友数量已达上限'

/** Who waits for an answer of somebody, also when he has left meanwhile, and under which name he is known. */
const suitorsOf = keep((_role: Role) => new Map<Role, string>())
/** When he asked recommended players today, in milliseconds: all that one press asks is one time, however it arrives. */
const recommendationOf = keep((_role: Role) => ({ usedAt: 0 }))

/** Friends, who would like to be one, and who might make one. */
export default function addFriends(world: World) {
  world.ownData.add('FRIEND_LIST_UPDATE', player => {
    const friends = [...friendsOf(player.role)].map(role => ({
      userId: role.id,
      friend: describeFriend(role),
    }))
    player.post(friendsReply, { friends })
  })
  world.ownData.add('FRIEND_RESPONSE', player => {
    for (const suitor of suitorsOf(player.role).keys()) tellSuitor(player, suitor)
  })
  world.entered.follow(({ role }) => tellFriends(role, 1))
  world.left.follow(({ role }) => tellFriends(role, 0))
  world.nameOrLevelChanged.follow(role => {
    for (const friend of friendsOf(role)) tellFriend(friend, role)
    for (const player of world.playing()) {
      const name = suitorsOf(player.role).get(role)
      if (name !== undefined && name !== role.self.nick) tellSuitor(player, role)
    }
  })
  world.roleDeleted.follow(role => {
    for (const friend of friendsOf(role)) part(role, friend)
    for (const other of world.roles.values()) suitorsOf(other).delete(role)
  })
  // Both may have asked.
  friendshipsOf(world).follow((one, other) => {
    suitorsOf(one).delete(other)
    suitorsOf(other).delete(one)
  })
  world.day.follow(() => {
    for (const role of world.roles.values()) recommendationOf(role).usedAt = 0
  })

  world.answer(addFriendRequest, (player, { nick, flag }) => {
    if (flag === RECOMMENDED && !useRecommendation(player)) return player.tip('今日推荐次数已用完')
    const result = ask(player, findByNick(world, nick))
    if (result) player.post(addFriendReply, { result })
  })
  world.answer(acceptFriendRequest, (player, { userId, isAgree }) => answer(player, userId, isAgree))
  world.answer(acceptAllRequest, (player, { userIds, isAgree }) => {
    for (const userId of userIds) answer(player, userId, isAgree === 1)
  })
  world.answer(deleteFriendRequest, ({ role }, { userId }) => {
    const friend = world.roles.get(userId)
    if (friend && areFriends(role, friend) && !isSpouse(role, friend)) part(role, friend)
  })
  // Behind each of his requests the client asks this, and takes the answer for the end of that one: it is never told
  // unasked.
  world.register(ProtocolCodes.FRIEND_RECOMMEND_COUNT, player => {
    // Without an answer all his later waits would end one too late.
    if (!player.isPlaying()) throw new Error('Somebody waits who is not in the game yet')
    player.post(recommendCountReply, { count: recommendationOf(player.role).usedAt > 0 ? 0 : 1 })
  })
  world.register(ProtocolCodes.RECOMMEND_FRIEND_LIST, player => {
    if (player.isPlaying()) player.post(recommendedReply, { players: recommend(player.role).map(describe) })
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

/** Says how it went, or has told why it did not. */
function ask(player: Playing, other: Role | undefined) {
  const { role } = player
  if (!other) return Result.unknown
  if (other === role) return Result.himself
  if (areFriends(role, other)) return player.tip('你们已经是好友')
  if (friendsOf(role).size >= MOST_FRIENDS) return player.tip(FULL)
  const hero = role.world.findHero(other.id)
  if (!hero) return Result.away
  suitorsOf(other).set(role, role.self.nick)
  if (hero.player) tellSuitor(hero.player, role)
  if (hero instanceof Wayfarer) {
    hero.decide(isWilling => {
      if (suitorsOf(other).delete(role) && isWilling && friendsOf(role).size < MOST_FRIENDS)
        befriend(role, other)
    })
  }
  return Result.asked
}

function tellSuitor(player: Playing, suitor: Role) {
  const { id, self } = suitor
  const { serverId, nick, vipLevel, combat, career } = self
  suitorsOf(player.role).set(suitor, nick)
  player.post(friendRequestReply, { userId: id, serverId, nick, vipLevel, combat, career })
}

/** Only who was asked can agree. */
function answer(player: Playing, userId: number, isWilling: boolean) {
  const { role } = player
  const suitor = role.world.roles.get(userId)
  if (!suitor && isWilling) return player.post(addFriendReply, { result: Result.unknown })
  if (!suitor || !suitorsOf(role).delete(suitor) || !isWilling || areFriends(role, suitor)) return
  if (friendsOf(role).size >= MOST_FRIENDS) player.tip(FULL)
  else if (friendsOf(suitor).size >= MOST_FRIENDS) player.tip('对方好友数量已达上限')
  else befriend(role, suitor)
}

function useRecommendation(player: Playing) {
  const recommendation = recommendationOf(player.role)
  const { now } = player.role.world.clock
  if (recommendation.usedAt > 0) return now - recommendation.usedAt <= MOST_DELAY
  recommendation.usedAt = now
  return true
}

/** Those who are there and nearest in level. */
function recommend(role: Role) {
  const { world, self } = role
  const distance = (other: Role) => Math.abs(other.self.level - self.level)
  return [...world.playing(), ...world.wayfarers]
    .map(someone => someone.role)
    .filter(other => other !== role && other.self.level >= LevelType.shejiaoLevel && !areFriends(role, other))
    .sort((one, other) => distance(one) - distance(other))
    .slice(0, MOST_RECOMMENDED)
}

function describe({ id, self }: Role) {
  const { nick, level, vipLevel, combat, serverId, career } = self
  return { userId: id, nick, level, vipLevel, combat, serverId, career }
}
