import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { copies } from '../../../content/copies'
import { eventArrivals, type eventMaps } from '../../../content/eventWorld'
import { around } from '../../../content/places'
import { type RunResult, saveRun } from '../../eventRuns'
import type { Gift } from '../../Inventory'
import { withHonourBonus } from '../../privileges'
import type { Role } from '../../Role'
import { beginRecord, findRecord, type RunRecord } from '../../RunRecord'
import { rowsOf } from '../../rows'
import { Bot } from '../../world/Bot'
import { findBotsByLevel } from '../../world/bots'
import { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { scaleMonster, weakenAttack } from '../../world/monsterStats'
import { Plant } from '../../world/Plant'
import { distance } from '../../world/space'
import { findCopy } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'
import { findOpenRun } from './openRun'
import { sendRankAward } from './rankAwards'
import { Streaks } from './Streaks'

export interface EventRules {
  copyId: number
  map: (typeof eventMaps)[keyof typeof eventMaps]
  /**
   * Start and longest duration of this run, in seconds. Only for events with several runs between their opening and
   * their end.
   */
  startedAt?: number
  seconds?: number
  /** Number of fighters. If there are fewer players, bots make up the number. */
  size: number
  /** The reward boxes that are unlocked by the score, one of `RankAwardType`. */
  boxType?: number
  /** The awards for the final ranking, one of `RankAwardType`. They come by mail after the event. */
  awardType?: number
  /** Strength of the monsters. 1 is a fair match for the player. */
  monsterStrength?: number
  /** Lowers the monsters' attack to this share, for long fights without a pause in which to heal. */
  monsterAttackShare?: number
  /** Strength of the bots, compared with the player's. */
  botStrength?: number
}

const DEFAULT_BOT_STRENGTH = 0.7
const RESPAWN_DELAY_MS = 10_000
/** Distance between two fighters at the start. */
const START_DISTANCE = 100

/** The instance in which the hero has fought before, or else one that he can join. */
export function findJoinableInstance(
  hero: Hero,
  copyId: number,
  isWanted: (instance: EventInstance) => boolean = () => true,
) {
  const joinable = [...hero.role.world.zones.instances]
    .filter(instance => instance instanceof EventInstance)
    .filter(instance => instance.copyId === copyId && instance.isOpenTo(hero) && isWanted(instance))
  return joinable.find(instance => instance.hasFighter(hero)) ?? joinable[0]
}

/**
 * A map on which several fighters take part in a timed event. It closes when the event ends; the result is shown
 * outside.
 */
export abstract class EventInstance extends Trial {
  /** In seconds. */
  protected readonly startedAt: number
  /** The event's name in the calendar. An event that takes place twice a day has two names. */
  private readonly nameInCalendar: string
  /** All fighters in the ranking, also those who have left. A player who comes back has a new `Hero`. */
  private readonly fighters = new Map<Role, Hero>()
  /** Bots that have made room for a player. */
  private readonly replacedBots = new Set<Role>()
  private readonly streaks = new Streaks()
  /** The ranking at the end of the event, before the fighters leave the map. Null until then. */
  private finalRanking: readonly Hero[] | null = null

  constructor(
    hero: Hero,
    protected readonly rules: EventRules,
  ) {
    const { world } = hero.role
    const [mission] = findCopy(rules.copyId).missions
    const run = findOpenRun(world, rules.copyId)
    const secondsLeft = run ? run.to - world.clock.seconds : mission.copyTime
    super([hero], rules.copyId, mission, {
      mapId: rules.map.id,
      arrival: eventArrivals[rules.map.site],
      seconds: Math.max(1, Math.min(secondsLeft, rules.seconds ?? secondsLeft)),
    })
    this.startedAt = rules.startedAt ?? run?.from ?? world.clock.seconds
    this.nameInCalendar = run?.row.name ?? mission.name
    // Sent before the map, since the follow panel reads this state when it is created.
    this.admitted.listen(({ hero }) => {
      this.updateBoxes(hero)
      this.sendStateToAll()
    })
    this.died.listen((fallen, winner) => {
      if (!(fallen instanceof Hero) || !(winner instanceof Hero)) return
      this.streaks.addVictory(winner, fallen, this.players)
      this.handleDefeat(fallen, winner)
    })
  }

  protected override get endsByCalendar() {
    return true
  }

  /** Sends the state of the event to the panels of all players: after each change, and when a player enters. */
  protected sendStateToAll() {}

  // ---- fighters

  hasFighter({ role }: Hero) {
    return this.fighters.has(role)
  }

  /** The heroes of all players who have taken part, including those who have left. */
  private get playerHeroes() {
    return [...this.fighters.values()].filter(hero => hero.player)
  }

  /** A player can join an instance in which others already play, as long as a bot can make room for him. */
  isOpenTo(hero: Hero) {
    const { length } = this.players
    const hasRoom = length > 0 && length < this.rules.size
    return !this.isOver && (this.hasFighter(hero) || hasRoom)
  }

  /** Bots join together with the first player. Each later player replaces one of them. */
  join(hero: Hero) {
    if (this.fighters.size === 0) this.addMonstersAndBots(hero)
    else if (this.participants.length >= this.rules.size) this.replaceBot(hero)
    // Beside monsters, bots do not become stronger: monsters stay as strong as the first player, and would be too weak.
    if (this.monsters.size === 0) this.strengthenBots(hero)
    this.addFighter(hero)
  }

  /** Scales monsters and bots to the strength of the first player. */
  addMonstersAndBots(hero: Hero) {
    this.spawnEventMonsters()
    const { size, botStrength = DEFAULT_BOT_STRENGTH } = this.rules
    for (const bot of this.chooseBots(hero).slice(0, size - 1)) {
      bot.matchStrengthOf(hero, botStrength)
      this.addFighter(bot)
    }
  }

  /** Bots for a player's run, the best choice first. */
  protected chooseBots(hero: Hero) {
    return findBotsByLevel(hero)
  }

  private strengthenBots(player: Hero) {
    for (const fighter of this.participants) if (fighter instanceof Bot) fighter.growToMatch(player)
  }

  /**
   * Sends the bot with the lowest rank home, to make room for the player. The bot loses its score: clients sort by score,
   * and would list it above the player.
   */
  private replaceBot(player: Hero) {
    const bot = this.ranking.findLast(
      hero => !hero.player && this.participants.includes(hero) && this.canReplace(player, hero),
    )
    if (!bot) return
    this.replacedBots.add(bot.role)
    bot.comeHome()
    this.scoreRecordOf(bot).score = 0
  }

  /** Whether this bot may make room for this player. */
  protected canReplace(_player: Hero, _bot: Hero) {
    return true
  }

  protected addFighter(hero: Hero) {
    this.fighters.set(hero.role, hero)
    this.admit(hero, { at: this.respawnPointOf(hero) })
  }

  /** A player who comes back continues his record. A bot begins a new one in each run. */
  protected override beginRun(hero: Hero) {
    const { role, player } = hero
    const former = findRecord(role, this.copyId)
    if (player && former?.startedAt === this.startedAt) {
      // After his reward a player may fight again in the same run. He has already received the earlier gains, so the
      // next result lists only the new ones.
      if (former.isComplete) former.unreadGains = []
      return former
    }
    const record = beginRecord(role, this.copyId, this.startedAt)
    this.initRecord(hero, record)
    return record
  }

  /** Stores what a fighter begins with in his new record, such as goods or swords. */
  protected initRecord(_hero: Hero, _record: RunRecord) {}

  protected chooseStartPoint(_hero: Hero): Readonly<Point> {
    return this.arrival
  }

  /** The hero's starting point, or a free spot beside it. */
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

  // ---- scores and ranking

  scoreOf(hero: Hero) {
    return this.scoreRecordOf(hero).score
  }

  addScore(hero: Hero, points: number) {
    if (!this.fighters.has(hero.role)) return
    this.scoreRecordOf(hero).score = Math.max(0, this.scoreOf(hero) + points)
  }

  /** The object that stores a hero's score. */
  protected scoreRecordOf(hero: Hero): { score: number } {
    return this.recordOf(hero)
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

  /** Negative if the first hero did better than the other one. */
  protected compare(one: Hero, other: Hero) {
    return this.scoreOf(other) - this.scoreOf(one)
  }

  rankOf({ role }: Hero) {
    return this.ranking.findIndex(hero => hero.role === role) + 1
  }

  /** Called when a player or bot is beaten by another one. */
  protected handleDefeat(_fallen: Hero, _winner: Hero) {}

  // ---- monsters and plants

  /** Spawns the monsters of the event's map at the points in their rows. */
  protected spawnEventMonsters() {
    for (const { id, birthPoints, sceneId } of rowsOf(MonsterTemplateInfo)) {
      if (sceneId === this.rules.map.id) this.spawnMonsters(id, birthPoints, this.monsterStrength)
    }
  }

  private get monsterStrength() {
    return this.rules.monsterStrength ?? 1
  }

  protected override statsFor(row: MonsterTemplateInfo, factor: number) {
    return weakenAttack(scaleMonster(row, [this.challenger], factor), this.rules.monsterAttackShare ?? 1)
  }

  /** The player to whose strength monsters are scaled: the first one, or another one when he has left. */
  protected get challenger() {
    const { players } = this
    const [first] = this.challengers
    return (players.find(({ role }) => role === first.role) ?? players[0])?.hero ?? first
  }

  /**
   * Every player who has hit the monster counts as its killer: otherwise weak players would win nothing beside a strong
   * one. A bot only counts if it has done the most damage.
   */
  protected handleDeath(monster: Monster) {
    const { topAttacker, attackers } = monster
    for (const hero of attackers) {
      const isKiller = hero.player !== undefined || hero === topAttacker
      if (isKiller && hero.assignedZone === this) this.handleKill(hero, monster)
    }
  }

  /** Called for each hero who counts as the monster's killer. */
  protected handleKill(_hero: Hero, _monster: Monster) {}

  /** Monsters respawn until the event ends; bosses do not. */
  protected override removeCorpse(monster: Monster) {
    if (monster.row.isBoss) return
    this.world.clock.after(RESPAWN_DELAY_MS, () => {
      if (!this.finalRanking) this.respawnMonster(monster)
    })
  }

  /** If the player for whom the monster was scaled has left and a weaker one remains, a weaker monster replaces it. */
  private respawnMonster(monster: Monster) {
    const rescaledMonster = this.makeMonster(monster.row, monster.home, this.monsterStrength)
    const isTooStrongNow = monster.maxHp > rescaledMonster.maxHp
    if (!isTooStrongNow) return monster.respawn()
    this.monsters.delete(monster.id)
    this.addMonster(rescaledMonster)
    rescaledMonster.respawn()
  }

  /** Adds a plant or another thing to gather, at the walkable point nearest to `pos`. */
  protected spawnPlant(collectId: number, pos: Readonly<Point>) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collectId)!
    const plant = new Plant(this.world.zones.nextId(), row, this.ground.nearestOpen(pos))
    this.addPlant(plant)
    this.showPlant(plant)
    return plant
  }

  // ---- the end

  override get isOver() {
    return this.finalRanking !== null
  }

  /** The map stays open as long as a player may come back to it. */
  protected override get shouldStayOpen() {
    const canReturn = (hero: Hero) => !this.isOver && !this.recordOf(hero).isComplete
    return super.shouldStayOpen || this.playerHeroes.some(canReturn)
  }

  /** Whether the map can be closed before the end of the event without a loss for any player. */
  get canCloseEarly() {
    return this.rewardedHeroes.length === 0
  }

  /** Ends the event and rewards the players, also those who have lost their connection. */
  override close() {
    if (!this.finalRanking) {
      this.finalRanking = this.ranking
      for (const hero of this.rewardedHeroes) this.endRunOf(hero)
      if (this.keepsRanking) saveRun(this.world, this.copyId, this.listResults())
    }
    super.close()
  }

  /**
   * Where players fight each other, only those who stay are rewarded; elsewhere also those who have contributed and
   * left.
   */
  private get rewardedHeroes() {
    if (this.isPvp) return this.playersAtEnd
    return this.playerHeroes.filter(hero => {
      const { instance } = this.recordOf(hero)
      const hasLeft = instance === null
      return instance === this || (hasLeft && this.hasContributed(hero))
    })
  }

  private get isPvp() {
    return copies.canPvp(this.copyId)
  }

  /** Players who are here at the end, or would be if they had not lost their connection. */
  protected get playersAtEnd() {
    return this.playerHeroes.filter(hero => this.recordOf(hero).instance === this)
  }

  protected hasContributed(hero: Hero) {
    return this.scoreOf(hero) > 0
  }

  /** Rewards a hero who has finished the run, only once: at the end of the event, or before. */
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
    if (!awardType) return
    sendRankAward(hero.role, { awardType, rank: this.rankOf(hero), eventName: this.eventName })
  }

  /** The event's name in the mail with the award. */
  protected get eventName() {
    return this.nameInCalendar
  }

  /**
   * Whether the ranking is stored as the event's latest result. If every player has left early, the former result
   * stays.
   */
  protected get keepsRanking() {
    return this.playerHeroes.some(hero => this.recordOf(hero).isComplete)
  }

  /** The ranking in the form in which it is stored as the event's latest result. */
  protected listResults(): readonly RunResult[] {
    return this.ranking.map((hero, i) => ({ role: hero.role, rank: i + 1, score: this.scoreOf(hero) }))
  }

  /** The result shows the hero's rank. */
  protected getResultStage(hero: Hero) {
    return this.rankOf(hero)
  }

  /** Tells a player who leaves early whether he will still be rewarded. */
  protected override getLeaveMessage(hero: Hero) {
    if (this.isOver) return super.getLeaveMessage(hero)
    if (this.isPvp) return '活动尚未结束，结束时在场才有奖励'
    return this.hasContributed(hero) ? '活动尚未结束，奖励将在结束时发放' : super.getLeaveMessage(hero)
  }

  // ---- reward boxes

  /** The boxes that the hero's score has unlocked and that he has not opened. */
  protected listBoxes(hero: Hero): readonly { id: number; awards: readonly Gift[] }[] {
    const { openedBoxes, immortalRank } = this.recordOf(hero)
    return this.listBoxRows(immortalRank)
      .filter(
        ({ id, exCondition: [neededScore] }) => !openedBoxes.has(id) && this.scoreOf(hero) >= neededScore,
      )
      .map(({ id, awardList }) => ({ id, awards: awardList.map(([item, count]): Gift => [item, count]) }))
  }

  /** Each immortal rank has boxes of its own, in the same order. */
  private listBoxRows(immortalRank: number) {
    const stage = Math.max(1, immortalRank)
    return rowsOf(RankAwardTemplateInfo).filter(row => row.type === this.rules.boxType && row.stage === stage)
  }

  /**
   * The player sees the boxes of his present immortal rank. Boxes that he opened at a lower immortal rank stay open.
   */
  private updateBoxes(hero: Hero) {
    const record = this.recordOf(hero)
    const { openedBoxes } = record
    const newImmortalRank = hero.role.self.xianwei
    const newRows = this.listBoxRows(newImmortalRank)
    const openedIndices = this.listBoxRows(record.immortalRank).flatMap(({ id }, i) =>
      openedBoxes.has(id) ? i : [],
    )
    // All maps of an event share the record. If the player has opened boxes on another map, that map needs the immortal
    // rank at which he opened them.
    const hasBoxesOfOtherMap = openedIndices.length < openedBoxes.size
    if (hasBoxesOfOtherMap) return
    record.immortalRank = newImmortalRank
    openedBoxes.clear()
    for (const i of openedIndices) openedBoxes.add(newRows[i].id)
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
