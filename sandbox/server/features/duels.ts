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
import { keep } from '../keep'
import { announce } from '../notices'
import { onFoot } from '../onFoot'
import type { Playing } from '../Player'
import { honoured, withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { grantTitle } from '../titles'
import type { World } from '../World'
import { LAST_PLACE, Ladder, TOP_PLACES } from './duels/Ladder'

const SECOND = 1000
const PLACE_AWARDS = 10
/** Who is a little weaker wins now and then. */
const LUCK = 0.1

const FAME = {
  [DuelOutcome.won]: { exp: 20_000, honour: 30, items: [[items.strengthStone, 2]] },
  [DuelOutcome.lost]: { exp: 5_000, honour: 10, items: [] },
} satisfies Record<number, { exp: number; honour: number; items: [number, number][] }>

/** How somebody stands with the altar. */
export const duelsOf = keep((_role: Role) => ({
  attempts: duelRules.attempts,
  /** When the next one comes back, in seconds; 0 while all are there. */
  nextAt: 0,
  fights: 0,
  /** The place for which an award waits, or 0. */
  awardPlace: 0,
}))

export const ladderOf = keep((_world: World) => new Ladder())

/** The altar where places are won from those who have them. */
export default function addDuels(world: World) {
  const ladder = ladderOf(world)
  world.peopled.follow(() => ladder.people(world))
  world.roleDeleted.follow(role => ladder.leave(role))
  world.spoilt.follow(crane => {
    ladder.take(55, crane)
    duelsOf(crane).awardPlace = 55
  })
  world.ownData.addDaily('DOUSHEN_INFO', tellState)
  world.day.follow(() => {
    for (const [place, role] of ladder) duelsOf(role).awardPlace = findAward(role, place) ? place : 0
  })
  world.clock.every(SECOND, () => {
    for (const player of world.playing()) if (restoreAttempts(player.role)) tellState(player)
  })
  // Clients forget with each hour how he stands there, and their red dot would go with his next level.
  world.hour.follow(() => {
    for (const player of world.playing()) tellState(player)
  })

  world.register(ProtocolCodes.DOUSHEN_INFO, player => {
    if (player.isPlaying()) tellState(player)
  })
  world.register(ProtocolCodes.DOUSHEN_RANK, player => {
    if (!player.isPlaying()) return
    const top = Array.from({ length: TOP_PLACES }, (_, i) => i + 1)
    const places = [...top, ...ladder.drawOpponents(player.role, world.chance)]
    const ranking = filled(DoushenRanking, { entries: places.map(place => describe(ladder, place)) })
    player.send(ProtocolCodes.DOUSHEN_RANK, out => ranking.writeTo(out))
  })
  world.register(ProtocolCodes.DOUSHEN_AWARD, player => {
    if (player.isPlaying()) takeAward(player)
  })
  world.answer(duelRequest, (player, { userId, rank }) => {
    if (mayFight(player, userId, rank)) fight(player, rank)
    else player.post(duelReply, { outcome: DuelOutcome.refused, rank: 0, exp: 0, honour: 0, items: [] })
    tellState(player)
  })
}

/** He pays for it where he has no attempt left. */
function mayFight(player: Playing, userId: number, place: number) {
  const { role } = player
  const ladder = ladderOf(role.world)
  const isThere = place >= 1 && place <= LAST_PLACE && (ladder.holderOf(place)?.id ?? 0) === userId
  if (!isThere || userId === role.id) {
    player.tip('对手的排名已变化')
    return false
  }
  if (place <= TOP_PLACES && ladder.placeOf(role) > duelRules.nearTheTop) {
    player.tip(`达到前${duelRules.nearTheTop}名才可挑战`)
    return false
  }
  restoreAttempts(role)
  const book = duelsOf(role)
  if (book.attempts === 0) return pay(player, { anyDiamonds: duelRules.price })
  book.attempts--
  if (book.nextAt === 0) book.nextAt = role.world.clock.seconds + duelRules.returnTime
  return true
}

/** The duel is told before what it gives: he watches it first. */
function fight(player: Playing, place: number) {
  const { role } = player
  const { world, self } = role
  const ladder = ladderOf(world)
  const foe = describe(ladder, place)
  const luck = 1 + LUCK * (2 * world.chance() - 1)
  const outcome = self.combat * luck >= foe.combat ? DuelOutcome.won : DuelOutcome.lost
  // The envoy leads newcomers to the altar, too: it teaches them less than a level.
  const exp = Math.min(FAME[outcome].exp, 10 * self.level ** 2)
  const award = { ...FAME[outcome], exp, honour: withPrivilege(role, 'honour', FAME[outcome].honour) }
  player.post(duelReply, { outcome, rank: place, ...award })
  const gifts: Gift[] = [[items.experience, award.exp], [items.honour, award.honour], ...award.items]
  deliver(role, gifts, { title: '斗神坛', text: '背包已满，奖励随信附上。' }, Gain.shownLater)
  duelsOf(role).fights++
  if (outcome === DuelOutcome.won && place < ladder.placeOf(role)) {
    const loser = ladder.holderOf(place)
    ladder.take(place, role)
    const rival = loser && world.findPlayer(loser.id)
    if (rival) tellState(rival)
    if (place <= TOP_PLACES) announce(world.playing(), 110, [self.nick, foe.nick, place])
  }
  world.done.tell(player, 'duel', place, 1)
}

function takeAward(player: Playing) {
  const { role } = player
  const book = duelsOf(role)
  const row = findAward(role, book.awardPlace)
  claim(player, {
    refusal: !row && '没有可领取的奖励',
    gifts: honoured(role, row?.awardList ?? []),
    take() {
      book.awardPlace = 0
      if (row!.tittleId > 0) grantTitle(role, row!.tittleId)
    },
    tell: tellState,
  })
}

/** Whether one has come back since the last time. */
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
    row => row.type === PLACE_AWARDS && row.stage === stage && row.minLevel <= place && place <= row.maxLevel,
  )
}

/** A guard is known by his place alone. */
function describe(ladder: Ladder, place: number) {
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
    styles: onFoot(styles),
  })
}

function tellState(player: Playing) {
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
