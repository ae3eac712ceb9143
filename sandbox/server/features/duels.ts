import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { DouShenTemplateInfo } from '../../../src/data/templates/DouShenTemplateList'
import { RankAwardTemplateInfo } from '../../../src/data/templates/RankAwardTemplateList'
import { DuelOutcome, duelReply, duelRequest } from '../../../src/features/events/eventMessages'
import { duelRules } from '../../../src/features/events/eventRules'
import { RankDouShenItemInfo } from '../../../src/features/rank/RankDouShenItemInfo'
import { DoushenRanking, DoushenState } from '../../../src/features/rank/rankings'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { deliver, Gain, pay } from '../goods'
import type { Gift } from '../Inventory'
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

const TOP_PLACE_NOTICE = 110
const SECOND = 1000
const PLACE_AWARD_TYPE = 10
/** Combat power varies by this share in a duel, so that a slightly weaker fighter wins now and then. */
const LUCK_SHARE = 0.1

const DUEL_AWARDS = {
  [DuelOutcome.won]: { exp: 20_000, honour: 30, items: [[items.strengthStone, 2]] },
  [DuelOutcome.lost]: { exp: 5_000, honour: 10, items: [] },
} satisfies Record<number, { exp: number; honour: number; items: [number, number][] }>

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
  world.veteransCreated.listen(crane => {
    ladder.takePlace(55, crane)
    duelsOf(crane).awardPlace = 55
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

  world.register(ProtocolCodes.DOUSHEN_INFO, player => {
    if (player.isPlaying()) sendDuelState(player)
  })
  world.register(ProtocolCodes.DOUSHEN_RANK, player => {
    if (!player.isPlaying()) return
    const top = Array.from({ length: TOP_PLACES }, (_, i) => i + 1)
    const places = [...top, ...ladder.drawOpponents(player.role, world.random)]
    const ranking = filled(DoushenRanking, { entries: places.map(place => describeHolder(ladder, place)) })
    player.send(ProtocolCodes.DOUSHEN_RANK, out => ranking.writeTo(out))
  })
  world.register(ProtocolCodes.DOUSHEN_AWARD, player => {
    if (player.isPlaying()) takeAward(player)
  })
  world.answer(duelRequest, (player, { userId, rank }) => {
    if (payForDuel(player, userId, rank)) playDuel(player, rank)
    else player.post(duelReply, { outcome: DuelOutcome.refused, rank: 0, exp: 0, honour: 0, items: [] })
    sendDuelState(player)
  })
}

/** Uses up an attempt, or diamonds if none is left. Returns false if the duel cannot take place. */
function payForDuel(player: ActivePlayer, userId: number, place: number) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const isThere = place >= 1 && place <= LAST_PLACE && (ladder.holderOf(place)?.id ?? 0) === userId
  if (!isThere || userId === role.id) {
    player.tip('对手的排名已变化')
    return false
  }
  if (place <= TOP_PLACES && ladder.placeOf(role) > duelRules.lastPlaceForTopDuels) {
    player.tip(`达到前${duelRules.lastPlaceForTopDuels}名才可挑战`)
    return false
  }
  restoreAttempts(role)
  const book = duelsOf(role)
  if (book.attempts === 0) return pay(player, { anyDiamonds: duelRules.price })
  book.attempts--
  if (book.nextAt === 0) book.nextAt = role.world.clock.seconds + duelRules.returnTime
  return true
}

/** The duel is sent before its awards, since the player watches it first. */
function playDuel(player: ActivePlayer, place: number) {
  const { role } = player
  const { world, self } = role
  const ladder = ladderOf(world)
  const foe = describeHolder(ladder, place)
  const luck = 1 + LUCK_SHARE * (2 * world.random() - 1)
  const outcome = self.combat * luck >= foe.combat ? DuelOutcome.won : DuelOutcome.lost
  // A task leads newcomers to the altar, where a duel must teach them less than a whole level.
  const exp = Math.min(DUEL_AWARDS[outcome].exp, 10 * self.level ** 2)
  const award = {
    ...DUEL_AWARDS[outcome],
    exp,
    honour: withPrivilege(role, 'honour', DUEL_AWARDS[outcome].honour),
  }
  player.post(duelReply, { outcome, rank: place, ...award })
  const gifts: Gift[] = [[items.experience, award.exp], [items.honour, award.honour], ...award.items]
  deliver(role, gifts, { title: '斗神坛', text: '背包已满，奖励随信附上。' }, Gain.shownLater)
  duelsOf(role).fights++
  if (outcome === DuelOutcome.won && place < ladder.placeOf(role)) {
    winPlace(role, place)
    if (place <= TOP_PLACES) announce(world.activePlayers(), TOP_PLACE_NOTICE, [self.nick, foe.nick, place])
  }
  world.deedDone.emit(player, 'duel', place, 1)
}

function winPlace(role: Role, place: number) {
  const ladder = ladderOf(role.world)
  const loser = ladder.holderOf(place)
  ladder.takePlace(place, role)
  const rival = loser && role.world.findPlayer(loser.id)
  if (rival) sendDuelState(rival)
}

function takeAward(player: ActivePlayer) {
  const { role } = player
  const book = duelsOf(role)
  const row = findAward(role, book.awardPlace)
  claim(player, {
    refusal: !row && '没有可领取的奖励',
    gifts: withHonourBonus(role, row?.awardList ?? []),
    markClaimed() {
      book.awardPlace = 0
      if (row!.tittleId > 0) grantTitle(role, row!.tittleId)
    },
    sendState: sendDuelState,
  })
}

/** Returns whether an attempt has come back since the last call. */
function restoreAttempts(role: Role) {
  const book = duelsOf(role)
  const before = book.attempts
  while (book.nextAt > 0 && book.nextAt <= role.world.clock.seconds) {
    book.attempts++
    book.nextAt = book.attempts < duelRules.attempts ? book.nextAt + duelRules.returnTime : 0
  }
  return book.attempts > before
}

function findAward({ self }: Role, place: number) {
  const stage = Math.max(1, self.xianwei)
  return rowsOf(RankAwardTemplateInfo).find(
    row =>
      row.type === PLACE_AWARD_TYPE && row.stage === stage && row.minLevel <= place && place <= row.maxLevel,
  )
}

/** A place without a role is held by a guard, of whom only the combat power is known. */
function describeHolder(ladder: Ladder, place: number) {
  const role = ladder.holderOf(place)
  if (!role) {
    const guard = rowsOf(DouShenTemplateInfo).findLast(({ min }) => min <= place)
    return filled(RankDouShenItemInfo, { rank: place, combat: guard?.fight ?? 0, nick: '守关者' })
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
