import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { DouShenTemplateInfo } from '../../../src/data/templates/DouShenTemplateList'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { DuelOutcome, duelReply, duelRequest } from '../../../src/features/events/eventMessages'
import { duelRules } from '../../../src/features/events/eventRules'
import { RankDouShenItemInfo } from '../../../src/features/rank/RankDouShenItemInfo'
import { DoushenRanking, DoushenState } from '../../../src/features/rank/rankings'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { deliver, pay } from '../goods'
import { Gain, type Gift } from '../Inventory'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import { withHonourBonus, withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { grantTitle } from '../titles'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'
import { LAST_PLACE, Ladder, TOP_PLACES } from './duels/Ladder'

const SECOND = 1000
/** The id that the client expects for a guard: a figure that holds a place which no role has taken. */
const GUARD_ID = 0
/** Combat power varies by this share in a duel, so that a slightly weaker fighter wins now and then. */
const LUCK_SHARE = 0.1

const DUEL_AWARDS = {
  [DuelOutcome.won]: { exp: 20_000, honour: 30, items: [[items.strengthStone, 2]] },
  [DuelOutcome.lost]: { exp: 5_000, honour: 10, items: [] },
} satisfies Record<number, { exp: number; honour: number; items: [number, number][] }>
/** A duel brings at most this much experience, times the square of the player's level. */
const MAX_EXPERIENCE_FACTOR = 10

/** A role's attempts, and the award that waits for it. */
export const duelsOf = perOwner((_role: Role) => ({
  attempts: duelRules.attempts,
  /** When the next attempt comes back, in seconds; 0 if none is missing. */
  nextAt: 0,
  fights: 0,
  /** The place for which an award can be claimed, or 0. */
  awardPlace: 0,
}))

export const ladderOf = perOwner((_world: World) => new Ladder())

/** The duel altar: a player who beats the holder of a better place takes that place. */
export default function addDuels(world: World) {
  const ladder = ladderOf(world)
  world.botsCreated.listen(() => ladder.placeBots(world))
  world.roleDeleted.listen(role => ladder.remove(role))
  world.veteransCreated.listen(veteran => {
    ladder.takePlace(55, veteran)
    duelsOf(veteran).awardPlace = 55
  })
  world.loginData.addDaily('DOUSHEN_INFO', sendDuelState)
  world.dayBegan.listen(() => {
    for (const [place, role] of ladder) duelsOf(role).awardPlace = findAward(role, place) ? place : 0
  })
  world.clock.every(SECOND, () => {
    for (const player of world.activePlayers()) if (restoreAttempts(player.role)) sendDuelState(player)
  })
  // The client forgets this state every hour. Without it, the red dot would disappear with the player's next level.
  world.hourBegan.listen(() => {
    for (const player of world.activePlayers()) sendDuelState(player)
  })

  world.answerCode(ProtocolCodes.DOUSHEN_INFO, sendDuelState)
  world.answerCode(ProtocolCodes.DOUSHEN_RANK, sendOpponents)
  world.answerCode(ProtocolCodes.DOUSHEN_AWARD, claimPlaceAward)
  world.answer(duelRequest, (player, { userId, rank }) => {
    if (mayChallenge(player, userId, rank) && payForDuel(player)) playDuel(player, rank)
    else player.post(duelReply, { outcome: DuelOutcome.refused, rank: 0, exp: 0, honour: 0, items: [] })
    sendDuelState(player)
  })
}

/** Sends the best places and those that the player can challenge. */
function sendOpponents(player: ActivePlayer) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const topPlaces = Array.from({ length: TOP_PLACES }, (_, i) => i + 1)
  const places = [...topPlaces, ...ladder.drawOpponents(role, role.world.random)]
  const ranking = filled(DoushenRanking, { entries: places.map(place => describeHolder(ladder, place)) })
  player.send(ProtocolCodes.DOUSHEN_RANK, out => ranking.writeTo(out))
}

// ---- a duel

/** Checks whether the player may challenge the holder of this place, and tells him why not. */
function mayChallenge(player: ActivePlayer, holderId: number, place: number) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const isPlace = place >= 1 && place <= LAST_PLACE
  const presentHolderId = ladder.holderOf(place)?.id ?? GUARD_ID
  if (!isPlace || presentHolderId !== holderId || holderId === role.id) {
    player.tip('对手的排名已变化')
    return false
  }
  if (place <= TOP_PLACES && ladder.placeOf(role) > duelRules.lastPlaceForTopDuels) {
    player.tip(`达到前${duelRules.lastPlaceForTopDuels}名才可挑战`)
    return false
  }
  return true
}

/** Uses up an attempt, or diamonds if none is left. Returns false if the player has too few. */
function payForDuel(player: ActivePlayer) {
  const { role } = player
  restoreAttempts(role)
  const duels = duelsOf(role)
  if (duels.attempts === 0) return pay(player, { anyDiamonds: duelRules.price })
  duels.attempts--
  if (duels.nextAt === 0) duels.nextAt = role.world.clock.seconds + duelRules.returnTime
  return true
}

/** The duel is sent before its awards, since the player watches it first. */
function playDuel(player: ActivePlayer, place: number) {
  const { role } = player
  const { world, self } = role
  const opponent = describeHolder(ladderOf(world), place)
  const luck = 1 + LUCK_SHARE * (2 * world.random() - 1)
  const outcome = self.combat * luck >= opponent.combat ? DuelOutcome.won : DuelOutcome.lost
  const award = getDuelAward(role, outcome)
  player.post(duelReply, { outcome, rank: place, ...award })
  const gifts: Gift[] = [[items.experience, award.exp], [items.honour, award.honour], ...award.items]
  deliver(role, gifts, { title: '斗神坛', text: '背包已满，奖励随信附上。' }, Gain.shownLater)
  duelsOf(role).fights++
  if (outcome === DuelOutcome.won) takePlace(role, place, opponent.nick)
  world.actionDone.emit(player, 'duel', place, 1)
}

function getDuelAward(role: Role, outcome: keyof typeof DUEL_AWARDS) {
  const { exp, honour, items } = DUEL_AWARDS[outcome]
  return {
    // A task leads newcomers to the altar, where a duel must bring them less than a whole level.
    exp: Math.min(exp, MAX_EXPERIENCE_FACTOR * role.self.level ** 2),
    honour: withPrivilege(role, 'honour', honour),
    items,
  }
}

/** The winner takes the place if it is better than his own. */
function takePlace(winner: Role, place: number, loserNick: string) {
  const { world, self } = winner
  const ladder = ladderOf(world)
  if (place >= ladder.placeOf(winner)) return
  const loser = ladder.holderOf(place)
  ladder.takePlace(place, winner)
  const losingPlayer = loser && world.findPlayer(loser.id)
  if (losingPlayer) sendDuelState(losingPlayer)
  if (place <= TOP_PLACES)
    announce(world.activePlayers(), NoticeType.duelRankReached, [self.nick, loserNick, place])
}

// ---- awards and attempts

function claimPlaceAward(player: ActivePlayer) {
  const { role } = player
  const duels = duelsOf(role)
  const row = findAward(role, duels.awardPlace)
  claim(player, {
    refusal: !row && '没有可领取的奖励',
    gifts: withHonourBonus(role, row?.awardList ?? []),
    markClaimed() {
      duels.awardPlace = 0
      if (row!.tittleId > 0) grantTitle(role, row!.tittleId)
    },
    sendState: sendDuelState,
  })
}

/** Returns whether an attempt has come back since the last call. */
function restoreAttempts(role: Role) {
  const duels = duelsOf(role)
  const before = duels.attempts
  while (duels.nextAt > 0 && duels.nextAt <= role.world.clock.seconds) {
    duels.attempts++
    duels.nextAt = duels.attempts < duelRules.attempts ? duels.nextAt + duelRules.returnTime : 0
  }
  return duels.attempts > before
}

/** The award for a place. It depends on the immortal rank. */
function findAward({ self }: Role, place: number) {
  const stage = Math.max(1, self.xianwei)
  return rowsOf(RankAwardTemplateInfo).find(
    row =>
      row.type === RankAwardType.duel &&
      row.stage === stage &&
      row.minLevel <= place &&
      place <= row.maxLevel,
  )
}

/** A place without a role is held by a guard, of whom only the combat power is known. */
function describeHolder(ladder: Ladder, place: number) {
  const role = ladder.holderOf(place)
  if (!role) {
    const guard = rowsOf(DouShenTemplateInfo).findLast(({ min }) => min <= place)
    return filled(RankDouShenItemInfo, {
      userId: GUARD_ID,
      rank: place,
      combat: guard?.fight ?? 0,
      nick: '守关者',
    })
  }
  const { level, serverId, properties, combat, career, nick, styles } = role.self
  return filled(RankDouShenItemInfo, {
    userId: role.id,
    level,
    serverId,
    rank: place,
    totalHp: properties.maxHP,
    combat,
    career,
    nick,
    styles: withoutMount(styles),
  })
}

function sendDuelState(player: ActivePlayer) {
  const { role } = player
  restoreAttempts(role)
  const { attempts, nextAt, fights, awardPlace } = duelsOf(role)
  const state = filled(DoushenState, {
    doushenSelfRank: ladderOf(role.world).placeOf(role),
    doushenAwardState: awardPlace > 0 ? 1 : 0,
    doushenAwardRank: awardPlace,
    doushenCount: attempts,
    doushenCD: nextAt,
    doushenFightCount: fights,
  })
  player.send(ProtocolCodes.DOUSHEN_INFO, out => state.writeTo(out))
}
