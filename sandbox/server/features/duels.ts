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
import { claim, mailUnclaimed } from '../claims'
import { deliver, pay } from '../goods'
import { Gain, type Gift } from '../Inventory'
import { notify } from '../mails'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import { withHonourBonus, withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { grantTitle } from '../titles'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'
import { LAST_RANK, Ladder, TOP_RANKS } from './duels/Ladder'

/** How often the server checks whether players have got back a duel attempt. */
const ATTEMPT_CHECK_INTERVAL_MS = 1000
/** The id that the client expects for a guard. Guards hold the ranks that no role has taken. */
const GUARD_ID = 0
/** The winner's client shows the duel for up to this long. */
const SHOWN_DUEL_MS = 9000
/** Combat power varies by this share in a duel, so that a slightly weaker fighter wins now and then. */
const LUCK_SHARE = 0.1

const DUEL_AWARDS = {
  [DuelOutcome.won]: { exp: 20_000, honour: 30, items: [[items.strengthStone, 2]] },
  [DuelOutcome.lost]: { exp: 5_000, honour: 10, items: [] },
} satisfies Record<number, { exp: number; honour: number; items: [number, number][] }>
/** A duel brings at most this much experience, times the square of the player's level. */
const MAX_EXPERIENCE_FACTOR = 10

/** A role's duels: the attempts that are left, and the award that it can claim. */
export const duelsOf = perOwner((_role: Role) => ({
  attempts: duelRules.attempts,
  /** When the next attempt comes back, in seconds; 0 if none is missing. */
  nextAt: 0,
  fights: 0,
  /** The rank for which an award can be claimed, or 0. */
  awardRank: 0,
}))

export const ladderOf = perOwner((_world: World) => new Ladder())

/** The duel altar: a player who beats the holder of a better rank takes over that rank. */
export default function addDuels(world: World) {
  const ladder = ladderOf(world)
  world.botsCreated.listen(() => ladder.placeBots(world))
  world.roleDeleted.listen(role => ladder.remove(role))
  world.veteransCreated.listen(veteran => {
    ladder.takeRank(55, veteran)
    duelsOf(veteran).awardRank = 55
  })
  world.loginData.addDaily('DOUSHEN_INFO', sendDuelState)
  world.dayBegan.listen(() => {
    for (const [rank, role] of ladder) {
      mailUnclaimedAward(role)
      duelsOf(role).awardRank = findAward(role, rank) ? rank : 0
    }
  })
  world.clock.every(ATTEMPT_CHECK_INTERVAL_MS, () => {
    for (const player of world.activePlayers()) if (restoreAttempts(player.role)) sendDuelState(player)
  })
  // The client forgets this state at each full hour. Unless it is sent again, the red dot disappears when the player's
  // level rises.
  world.hourBegan.listen(() => {
    for (const player of world.activePlayers()) sendDuelState(player)
  })

  world.answerCode(ProtocolCodes.DOUSHEN_INFO, sendDuelState)
  world.answerCode(ProtocolCodes.DOUSHEN_RANK, sendOpponents)
  world.answerCode(ProtocolCodes.DOUSHEN_AWARD, claimRankAward)
  world.answer(duelRequest, (player, { userId, rank }) => {
    if (mayChallenge(player, userId, rank) && payForDuel(player)) playDuel(player, rank)
    else player.post(duelReply, { outcome: DuelOutcome.refused, rank: 0, exp: 0, honour: 0, items: [] })
    sendDuelState(player)
  })
}

/** Sends the top of the ranking and the opponents that the player can challenge. */
function sendOpponents(player: ActivePlayer) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const topRanks = Array.from({ length: TOP_RANKS }, (_, i) => i + 1)
  const ranks = [...topRanks, ...ladder.drawOpponents(role, role.world.random)]
  const ranking = filled(DoushenRanking, { entries: ranks.map(rank => describeHolder(ladder, rank)) })
  player.send(ProtocolCodes.DOUSHEN_RANK, out => ranking.writeTo(out))
}

// ---- a duel

/** Checks whether the player may challenge the holder of this rank, and tells him why not. */
function mayChallenge(player: ActivePlayer, holderId: number, rank: number) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const exists = rank >= 1 && rank <= LAST_RANK
  const presentHolderId = ladder.holderOf(rank)?.id ?? GUARD_ID
  if (!exists || presentHolderId !== holderId || holderId === role.id) {
    player.tip('对手的排名已变化')
    return false
  }
  if (rank <= TOP_RANKS && ladder.rankOf(role) > duelRules.lastPlaceForTopDuels) {
    player.tip(`达到前${duelRules.lastPlaceForTopDuels}名才可挑战`)
    return false
  }
  return true
}

/** Uses up an attempt, or diamonds if none is left. Returns false if the player has too few diamonds. */
function payForDuel(player: ActivePlayer) {
  const { role } = player
  restoreAttempts(role)
  const duels = duelsOf(role)
  if (duels.attempts === 0) return pay(player, { anyDiamonds: duelRules.price })
  duels.attempts--
  if (duels.nextAt === 0) duels.nextAt = role.world.clock.seconds + duelRules.returnTime
  return true
}

/** Fights a duel. The result is sent before the awards, since the player first watches the duel. */
function playDuel(player: ActivePlayer, rank: number) {
  const { role } = player
  const { world, self } = role
  const opponent = describeHolder(ladderOf(world), rank)
  const luck = 1 + LUCK_SHARE * (2 * world.random() - 1)
  const outcome = self.combat * luck >= opponent.combat ? DuelOutcome.won : DuelOutcome.lost
  const award = getDuelAward(role, outcome)
  player.post(duelReply, { outcome, rank, ...award })
  const gifts: Gift[] = [[items.experience, award.exp], [items.honour, award.honour], ...award.items]
  deliver(role, gifts, { title: '斗神坛', text: '背包已满，奖励随信附上。' }, Gain.shownLater)
  duelsOf(role).fights++
  if (outcome === DuelOutcome.won) takeRank(role, rank, opponent.nick)
  world.actionDone.emit(player, 'duel', rank, 1)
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

/** The winner takes the loser's rank if it is better than his own. */
function takeRank(winner: Role, rank: number, loserNick: string) {
  const { world, self } = winner
  const ladder = ladderOf(world)
  if (rank >= ladder.rankOf(winner)) return
  const loser = ladder.holderOf(rank)
  ladder.takeRank(rank, winner)
  if (loser) reportLostRank(loser, `${self.nick}在斗神坛击败了你，夺走了第${rank}名`)
  if (rank > TOP_RANKS) return
  // An earlier announcement would reveal the result to the winner, who is still watching the duel.
  world.clock.after(SHOWN_DUEL_MS, () =>
    announce(world.activePlayers(), NoticeType.duelRankReached, [self.nick, loserNick, rank]),
  )
}

function reportLostRank(loser: Role, text: string) {
  const player = loser.world.findPlayer(loser.id)
  if (player) sendDuelState(player)
  notify(loser, '斗神坛战报', text)
}

// ---- awards and attempts

function claimRankAward(player: ActivePlayer) {
  const { role } = player
  const duels = duelsOf(role)
  const row = findAward(role, duels.awardRank)
  claim(player, {
    refusal: !row && '没有可领取的奖励',
    gifts: withHonourBonus(role, row?.awardList ?? []),
    markClaimed() {
      duels.awardRank = 0
      if (row!.tittleId > 0) grantTitle(role, row!.tittleId)
    },
    sendState: sendDuelState,
  })
}

/** Mails the award of the day that is over, if the role has not claimed it. */
function mailUnclaimedAward(role: Role) {
  const row = findAward(role, duelsOf(role).awardRank)
  if (!row) return
  const gifts = withHonourBonus(role, row.awardList)
  const isMailed = mailUnclaimed(role, { title: '斗神坛', rewards: '排名奖励', gifts })
  if (isMailed && row.tittleId > 0) grantTitle(role, row.tittleId)
}

/** Gives back the attempts that are due. Returns whether there were any. */
function restoreAttempts(role: Role) {
  const duels = duelsOf(role)
  const before = duels.attempts
  while (duels.nextAt > 0 && duels.nextAt <= role.world.clock.seconds) {
    duels.attempts++
    duels.nextAt = duels.attempts < duelRules.attempts ? duels.nextAt + duelRules.returnTime : 0
  }
  return duels.attempts > before
}

/** The award for a rank at the altar. It depends on the role's immortal rank, too. */
function findAward({ self }: Role, rank: number) {
  const stage = Math.max(1, self.xianwei)
  return rowsOf(RankAwardTemplateInfo).find(
    row =>
      row.type === RankAwardType.duel && row.stage === stage && row.minLevel <= rank && rank <= row.maxLevel,
  )
}

/** A rank that no role has taken is held by a guard, of whom only the combat power is known. */
function describeHolder(ladder: Ladder, rank: number) {
  const role = ladder.holderOf(rank)
  if (!role) {
    const guard = rowsOf(DouShenTemplateInfo).findLast(({ min }) => min <= rank)
    return filled(RankDouShenItemInfo, {
      userId: GUARD_ID,
      rank,
      combat: guard?.fight ?? 0,
      nick: '守关者',
    })
  }
  const { level, serverId, properties, combat, career, nick, styles } = role.self
  return filled(RankDouShenItemInfo, {
    userId: role.id,
    level,
    serverId,
    rank,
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
  const { attempts, nextAt, fights, awardRank } = duelsOf(role)
  const state = filled(DoushenState, {
    doushenSelfRank: ladderOf(role.world).rankOf(role),
    doushenAwardState: awardRank > 0 ? 1 : 0,
    doushenAwardRank: awardRank,
    doushenCount: attempts,
    doushenCD: nextAt,
    doushenFightCount: fights,
  })
  player.send(ProtocolCodes.DOUSHEN_INFO, out => state.writeTo(out))
}
