import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { copies } from '../../../content/copies'
import { eventArrivals, type eventMaps } from '../../../content/eventWorld'
import { around } from '../../../content/places'
import { type RunResult, saveRun } from '../../eventRuns'
import type { Gift } from '../../Inventory'
import { sendLetter } from '../../letters'
import { announce } from '../../notices'
import { withHonourBonus } from '../../privileges'
import type { Role } from '../../Role'
import { beginRecord, findRecord, type RunRecord } from '../../RunRecord'
import { rowsOf } from '../../rows'
import { grantTitle } from '../../titles'
import type { World } from '../../World'
import { Bot } from '../../world/Bot'
import { findBotsByLevel } from '../../world/bots'
import { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { scaleMonster, weakenAttack } from '../../world/monsterStats'
import { Plant } from '../../world/Plant'
import { distance } from '../../world/space'
import { findCopy } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'

const BROKEN_STREAK_NOTICE = 49
const STREAK_NOTICE = 50
export interface EventRules {
  copyId: number
  map: (typeof eventMaps)[keyof typeof eventMaps]
  /**
   * Start and longest duration of this run, in seconds, if the event has several runs between its opening and its end.
   */
  since?: number
  seconds?: number
  /** Number of fighters. Bots fill the places that no player takes. */
  size: number
  /** Type of the boxes for a certain score, in the table `RankAwardTemplateInfo`. */
  boxType?: number
  /** Type of the awards by place in the same table. They come by mail after the event. */
  awardType?: number
  /** Strength of the monsters; 1 is a fair match for the player. */
  monsterStrength?: number
  /** Lowers the monsters' attack to this share, for long fights without a pause in which to heal. */
  monsterAttackShare?: number
  /** Strength of the bots, compared with the player's. */
  botStrength?: number
}

const BOT_STRENGTH = 0.7
const RESPAWN_TIME = 10_000
/** Distance between two fighters at the start. */
const START_DISTANCE = 100
/** The end of a shorter streak is not announced. */
const MIN_BROKEN_STREAK = 3

/** The run that is open now. Some events run twice a day. */
export function findOpenRun({ calendar }: World, copyId: number) {
  const events = copies.listEvents(copyId)
  return events.map(id => calendar.findOpenEvent(id)).find(Boolean)
}

/** The place where the player was before, or else one that he can join. */
export function findJoinableInstance(
  hero: Hero,
  copyId: number,
  fits: (place: EventInstance) => boolean = () => true,
) {
  const places = [...hero.role.world.zones.instances].filter(
    (place): place is EventInstance =>
      place instanceof EventInstance && place.copyId === copyId && place.isOpenTo(hero) && fits(place),
  )
  return places.find(place => place.hasFighter(hero)) ?? places[0]
}

/** The role's record in the run that is open now. */
export function findRecordOfOpenRun(role: Role, copyId: number) {
  const run = findOpenRun(role.world, copyId)
  const record = findRecord(role, copyId)
  return run && record?.startedAt === run.from ? record : undefined
}

/** Whether the role has had all that the present run gives. */
export function hasPlayed(role: Role, copyId: number) {
  return findRecordOfOpenRun(role, copyId)?.isComplete === true
}

/** A timed event for several fighters. It closes when the event ends; the result is shown outside. */
export abstract class EventInstance extends Trial {
  /** Everybody in the ranking, also after leaving, with his latest hero object. */
  private readonly fighters = new Map<Role, Hero>()
  /** Number of opponents that each has beaten in a row. */
  private readonly streaks = new Map<Role, number>()
  /** Bots that have made room for a player. */
  private readonly replacedBots = new Set<Role>()
  protected readonly since: number
  /** The final ranking, taken before anybody is led out. */
  private finalRanking: readonly Hero[] | null = null

  constructor(
    hero: Hero,
    protected readonly rules: EventRules,
  ) {
    const { world } = hero.role
    const [mission] = findCopy(rules.copyId).missions
    const run = findOpenRun(world, rules.copyId)
    const left = run ? run.to - world.clock.seconds : mission.copyTime
    super([hero], rules.copyId, mission, {
      mapId: rules.map.id,
      arrival: eventArrivals[rules.map.picture],
      seconds: Math.max(1, Math.min(left, rules.seconds ?? left)),
    })
    this.since = rules.since ?? run?.from ?? world.clock.seconds
    // This is sent before the map, since the panel that follows the event reads it when it is made.
    this.admitted.listen(({ hero }) => {
      this.updateBoxRank(hero)
      this.sendStateToAll()
    })
    this.died.listen((fallen, by) => {
      if (!(fallen instanceof Hero) || !(by instanceof Hero)) return
      this.countStreak(fallen, by)
      this.handleDefeat(fallen, by)
    })
  }

  override get isOver() {
    return this.finalRanking !== null
  }

  protected override get endsByCalendar() {
    return true
  }

  /** The place stays as long as a player may come back to it. */
  protected override get shouldStayOpen() {
    const mayReturn = (hero: Hero) => hero.player && !this.recordOf(hero).isComplete
    return super.shouldStayOpen || (!this.isOver && [...this.fighters.values()].some(mayReturn))
  }

  hasFighter({ role }: Hero) {
    return this.fighters.has(role)
  }

  /** A new player can join another one, as long as a bot can make room. */
  isOpenTo(hero: Hero) {
    const { length } = this.players
    const hasRoom = length > 0 && length < this.rules.size
    return !this.isOver && (this.hasFighter(hero) || hasRoom)
  }

  /** The first player brings bots with him, and later players replace them. */
  join(hero: Hero) {
    if (this.fighters.size === 0) this.addMonstersAndBots(hero)
    else if (this.participants.length >= this.rules.size) this.replaceBot(hero)
    // The bots grow with a stronger player. Where there are monsters they stay as they are: the monsters were measured
    // against the first player, and would be no match for them.
    if (this.monsters.size === 0)
      for (const each of this.participants) if (each instanceof Bot) each.growToMatch(hero)
    this.addFighter(hero)
  }

  private replaceBot(player: Hero) {
    const bot = this.ranking.findLast(
      each => !each.player && this.participants.includes(each) && this.canReplace(player, each),
    )
    if (!bot) return
    this.replacedBots.add(bot.role)
    bot.comeHome()
  }

  /** Whether this bot may make room for this player. */
  protected canReplace(_player: Hero, _bot: Hero) {
    return true
  }

  /** Spawns the monsters, and adds bots that are measured against the first player. */
  addMonstersAndBots(hero: Hero) {
    this.spawnEventMonsters()
    const { size, botStrength = BOT_STRENGTH } = this.rules
    for (const peer of this.chooseBots(hero).slice(0, size - 1)) {
      peer.matchStrengthOf(hero, botStrength)
      this.addFighter(peer)
    }
  }

  /** Bots for a player's run, the best choice first. */
  protected chooseBots(hero: Hero) {
    return findBotsByLevel(hero)
  }

  /** Players who are here at the end, or would be if they had not lost their connection. */
  protected get playersAtEnd() {
    return [...this.fighters.values()].filter(hero => hero.player && this.recordOf(hero).instance === this)
  }

  /** No player loses a reward if this place is closed early. */
  get canCloseEarly() {
    return this.rewardedHeroes.length === 0
  }

  /**
   * Where players fight each other, only those who stay are rewarded; elsewhere also those who have done their part and
   * left.
   */
  private get rewardedHeroes() {
    if (this.isBattle) return this.playersAtEnd
    return [...this.fighters.values()].filter(hero => {
      const { instance } = this.recordOf(hero)
      return hero.player && (instance === this || (instance === null && this.hasContributed(hero)))
    })
  }

  protected hasContributed(hero: Hero) {
    return this.scoreOf(hero) > 0
  }

  private get isBattle() {
    return copies.canPvp(this.copyId)
  }

  /** Whether the ranking is kept as the event's last run. It is not if every player has left early. */
  protected get keepsRanking() {
    return [...this.fighters.values()].some(hero => hero.player && this.recordOf(hero).isComplete)
  }

  /** Best first, also with fighters who have no points. Bots that were replaced come last. */
  get ranking(): readonly Hero[] {
    const isReplaced = ({ role }: Hero) => Number(this.replacedBots.has(role))
    return (
      this.finalRanking ??
      [...this.fighters.values()].sort(
        (one, other) =>
          isReplaced(one) - isReplaced(other) ||
          this.compare(one, other) ||
          other.role.self.combat - one.role.self.combat,
      )
    )
  }

  /** Negative if the first one did better. */
  protected compare(one: Hero, other: Hero) {
    return this.scoreOf(other) - this.scoreOf(one)
  }

  scoreOf(hero: Hero) {
    return this.scoreRecordOf(hero).score
  }

  placeOf({ role }: Hero) {
    return this.ranking.findIndex(hero => hero.role === role) + 1
  }

  addScore(hero: Hero, points: number) {
    if (!this.fighters.has(hero.role)) return
    this.scoreRecordOf(hero).score = Math.max(0, this.scoreOf(hero) + points)
  }

  /** The object that stores a hero's score. */
  protected scoreRecordOf(hero: Hero): { score: number } {
    return this.recordOf(hero)
  }

  /** Ends the event and rewards the players, also those who have lost their connection. */
  override close() {
    if (!this.finalRanking) {
      this.finalRanking = this.ranking
      for (const hero of this.rewardedHeroes) this.endRunOf(hero)
      if (this.keepsRanking) saveRun(this.world, this.copyId, this.listPlaces())
    }
    super.close()
  }

  /** Sends what the panels of all players show: after each change, and when somebody enters. */
  protected sendStateToAll() {}

  /** Spawns the monsters of the event's map at the points in their rows. */
  protected spawnEventMonsters() {
    for (const { id, birthPoints, sceneId } of rowsOf(MonsterTemplateInfo)) {
      if (sceneId === this.rules.map.id) this.spawnMonsters(id, birthPoints, this.rules.monsterStrength ?? 1)
    }
  }

  protected override strengthFor(row: MonsterTemplateInfo, factor: number) {
    return weakenAttack(scaleMonster(row, [this.challenger], factor), this.rules.monsterAttackShare ?? 1)
  }

  /** The player against whom monsters are measured: the first one, or another one when he has left. */
  protected get challenger() {
    const { players } = this
    const [first] = this.challengers
    return (players.find(({ role }) => role === first.role) ?? players[0])?.hero ?? first
  }

  /** Adds something to gather. */
  protected spawnPlant(collectId: number, place: Readonly<Point>) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collectId)!
    const plant = new Plant(this.world.zones.nextId(), row, this.ground.nearestOpen(place))
    this.addPlant(plant)
    this.showPlant(plant)
    return plant
  }

  protected addFighter(hero: Hero) {
    this.fighters.set(hero.role, hero)
    this.admit(hero, { at: this.respawnPointOf(hero) })
  }

  /** A player who comes back continues his record. A bot begins a new one in each run. */
  protected override beginRun(hero: Hero) {
    const { role } = hero
    const known = findRecord(role, this.copyId)
    const isBack = hero.player !== undefined && known?.startedAt === this.since
    const record = isBack ? known : beginRecord(role, this.copyId, this.since)
    // The gains of an earlier hunt in this run have already been delivered.
    if (record.isComplete) record.unreadGains = []
    if (!isBack) this.initRecord(hero, record)
    return record
  }

  /** For what a fighter begins with. */
  protected initRecord(_hero: Hero, _record: RunRecord) {}

  protected chooseStartPoint(_hero: Hero): Readonly<Point> {
    return this.arrival
  }

  /** The starting point, or a free spot beside it. */
  override respawnPointOf(hero: Hero) {
    const start = this.chooseStartPoint(hero)
    const others = this.participants.filter(other => other !== hero)
    const spots = [start, ...around(start, this.rules.size, START_DISTANCE)].map(spot =>
      this.ground.nearestOpen(spot),
    )
    const isFree = (spot: Readonly<Point>) =>
      others.every(({ pos }) => distance(pos, spot) > START_DISTANCE / 2)
    return spots.find(isFree) ?? start
  }

  /** Called when a player or bot is beaten by another one. */
  protected handleDefeat(_fallen: Hero, _by: Hero) {}

  /** Called for each hero who had a part in a monster's death. */
  protected handleKill(_hero: Hero, _monster: Monster) {}

  /** Ends the run for one hero: at the end of the event, or before. */
  protected endRunOf(hero: Hero) {
    const record = this.recordOf(hero)
    if (record.isComplete) return
    record.isComplete = true
    this.rewardAtEnd(hero)
  }

  /** Rewards a player who has reached the end of his run. */
  protected rewardAtEnd(hero: Hero) {
    this.reward(hero, withHonourBonus(hero.role, this.mission.awards[0] ?? []))
    const { awardType } = this.rules
    if (awardType) sendPlaceAward(hero.role, awardType, this.placeOf(hero), this.eventName)
  }

  /** Tells a player who leaves early whether he will still be rewarded. */
  protected override farewellTo(hero: Hero) {
    if (this.isOver) return super.farewellTo(hero)
    if (this.isBattle) return '活动尚未结束，结束时在场才有奖励'
    return this.hasContributed(hero) ? '活动尚未结束，奖励将在结束时发放' : super.farewellTo(hero)
  }

  /** The event's name in the letter with the award. */
  protected get eventName() {
    return this.mission.name
  }

  /** The ranking as it is kept for the event's last run. */
  protected listPlaces(): readonly RunResult[] {
    return this.ranking.map((hero, i) => ({ role: hero.role, place: i + 1, score: this.scoreOf(hero) }))
  }

  protected getResultStage(hero: Hero) {
    return this.placeOf(hero)
  }

  /**
   * Every player who hit the monster counts as its killer: otherwise weak players would win nothing beside a strong
   * one.
   */
  protected handleDeath(monster: Monster) {
    const { topAttacker, attackers } = monster
    for (const hero of attackers) {
      if (hero.assignedZone === this && (hero.player || hero === topAttacker)) this.handleKill(hero, monster)
    }
  }

  private countStreak(fallen: Hero, by: Hero) {
    const broken = this.streaks.get(fallen.role) ?? 0
    const streak = (this.streaks.get(by.role) ?? 0) + 1
    this.streaks.set(fallen.role, 0).set(by.role, streak)
    fallen.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(0))
    by.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(streak))
    const winner = by.role.self.nick
    const loser = fallen.role.self.nick
    announce(this.players, STREAK_NOTICE, [winner, streak])
    if (broken >= MIN_BROKEN_STREAK) announce(this.players, BROKEN_STREAK_NOTICE, [loser, winner, broken])
  }

  /** Monsters respawn until the event ends. If a strong player has left, weaker ones come, who match the others. */
  protected override removeCorpse(monster: Monster) {
    this.world.clock.after(RESPAWN_TIME, () => {
      const { id, row, home, maxHp } = monster
      if (this.finalRanking || row.isBoss) return
      const next = this.makeMonster(row, home, this.rules.monsterStrength ?? 1)
      if (next.maxHp >= maxHp) return monster.respawn()
      this.monsters.delete(id)
      this.addMonster(next)
      next.respawn()
    })
  }

  // ---- boxes

  /** The boxes that the hero's score has unlocked and that he has not opened. */
  protected listBoxes(hero: Hero): readonly { id: number; awards: readonly Gift[] }[] {
    const { openedBoxes, boxRank } = this.recordOf(hero)
    return this.listBoxRows(boxRank)
      .filter(({ id, exCondition }) => !openedBoxes.has(id) && this.scoreOf(hero) >= exCondition[0])
      .map(({ id, awardList }) => ({ id, awards: awardList.map(([item, count]): Gift => [item, count]) }))
  }

  private listBoxRows(rank: number) {
    const stage = Math.max(1, rank)
    return rowsOf(RankAwardTemplateInfo).filter(row => row.type === this.rules.boxType && row.stage === stage)
  }

  /** The player sees the boxes of his present immortal rank. Those that he opened at a lower rank stay open. */
  private updateBoxRank(hero: Hero) {
    const record = this.recordOf(hero)
    const { openedBoxes } = record
    const rank = hero.role.self.xianwei
    const formerRows = this.listBoxRows(record.boxRank)
    const presentRows = this.listBoxRows(rank)
    const openedPlaces = formerRows.flatMap(({ id }, place) => (openedBoxes.delete(id) ? place : []))
    for (const place of openedPlaces) openedBoxes.add(presentRows[place].id)
    // If boxes of another place are left, the former rank is kept: it is needed to find their rows there.
    if (openedBoxes.size === openedPlaces.length) record.boxRank = rank
  }

  /** A box pays once in each run. Returns whether it did. */
  openBox(hero: Hero, boxId: number) {
    const box = this.listBoxes(hero).find(({ id }) => id === boxId)
    if (!box) return false
    this.recordOf(hero).openedBoxes.add(boxId)
    this.reward(hero, box.awards)
    return true
  }

  protected override claimRemaining(hero: Hero) {
    for (const { id } of this.listBoxes(hero)) this.openBox(hero, id)
  }
}

/** Mails the award for a place in the ranking, which depends on the immortal rank, and grants its title. */
export function sendPlaceAward(role: Role, type: number, place: number, name: string, who = '你') {
  const stage = Math.max(1, role.self.xianwei)
  const rows = rowsOf(RankAwardTemplateInfo).filter(
    each => each.type === type && place >= each.minLevel && place <= each.maxLevel,
  )
  // Some events have the same awards for all ranks.
  const row = rows.find(each => each.stage === stage) ?? rows[0]
  if (!row) return
  if (row.tittleId > 0) grantTitle(role, row.tittleId)
  sendLetter(role, {
    title: `${name}排名奖励`,
    text: `${who}在${name}中获得第${place}名，奖励随信附上。`,
    gifts: withHonourBonus(role, row.awardList),
  })
}
