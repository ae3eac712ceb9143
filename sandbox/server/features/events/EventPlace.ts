import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { eventArrivals, type eventMaps } from '../../../content/eventWorld'
import { noteRun, type RunPlace } from '../../eventRuns'
import { keep } from '../../keep'
import { sendLetter } from '../../letters'
import { announce } from '../../notices'
import { honoured } from '../../privileges'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { grantTitle } from '../../titles'
import type { World } from '../../World'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { Plant } from '../../world/Plant'
import { findPeers } from '../../world/wayfarers'
import { findCopy } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'

export interface EventRules {
  copyId: number
  /** In the calendar; some run twice a day. */
  eventIds: readonly number[]
  map: (typeof eventMaps)[keyof typeof eventMaps]
  /** So long at most, where its hour has several runs. */
  seconds?: number
  /** How many play: wayfarers fill the places that no player takes. */
  size: number
  /** Of the awards by place, which come by mail when it is over. */
  awardType?: number
  /** How much stronger its monsters are than what befits the player. */
  factor?: number
  /** Of the wayfarers, compared with who plays with them. */
  strength?: number
}

const COMPANION_STRENGTH = 0.7
const RETURN_TIME = 10_000
/** A shorter streak is not worth a word when it ends. */
const LEAST_STREAK = 3

/** Which run of each event has given somebody what he won there, by its beginning. */
const endsOf = keep((_role: Role) => new Map<number, number>())

/** The run that is under way. */
export function findRun({ calendar }: World, { eventIds }: Pick<EventRules, 'eventIds'>) {
  return eventIds.map(id => calendar.findOpen(id)).find(Boolean)
}

/** Nobody wins twice in the same run. */
export function hasPlayed(role: Role, rules: EventRules) {
  const run = findRun(role.world, rules)
  return run !== undefined && endsOf(role).get(rules.copyId) === run.from
}

/** Where an event is played by many. It ends with its hour; what it gave is told outside. */
export abstract class EventPlace extends Trial {
  /** Also of those who have left. */
  readonly scores = new Map<Hero, number>()
  /** Whom each has beaten in a row. */
  private readonly streaks = new Map<Hero, number>()
  private isSettled = false
  /** Who has had what he won. */
  private readonly finished = new Set<Hero>()

  constructor(
    hero: Hero,
    protected readonly rules: EventRules,
  ) {
    const { world } = hero.role
    const [mission] = findCopy(rules.copyId).missions
    const run = findRun(world, rules)
    const left = run ? run.to - world.clock.seconds : mission!.copyTime
    super([hero], rules.copyId, mission!, {
      mapId: rules.map.id,
      arrival: eventArrivals[rules.map.picture],
      seconds: Math.max(1, Math.min(left, rules.seconds ?? left)),
    })
    // Between the entry and the map: the panel that follows the event reads it when it is made.
    this.admitted.follow(() => this.tellAll())
    this.fell.follow((fallen, by) => {
      if (!(fallen instanceof Hero) || !(by instanceof Hero)) return
      this.countStreak(fallen, by)
      this.defeated(fallen, by)
    })
  }

  get isOver() {
    return this.isSettled
  }

  /** The first one finds companions; later ones take the places of wayfarers. */
  join(hero: Hero) {
    if (this.company.length === 0) this.open(hero)
    else if (this.company.length >= this.rules.size) {
      const wayfarer = this.company.find(({ player }) => !player)
      if (wayfarer) this.scores.delete(wayfarer)
      wayfarer?.comeHome()
    }
    this.seat(hero)
  }

  /** With wayfarers who befit him. */
  open(hero: Hero) {
    this.populate()
    const { size, strength = COMPANION_STRENGTH } = this.rules
    for (const peer of findPeers(hero).slice(0, size - 1)) {
      peer.matchWith(hero, strength)
      this.seat(peer)
    }
  }

  /** Whether its places go down in the list of the last run. Who fled from all the others leaves nothing to tell. */
  protected get isRemembered() {
    return this.finished.size > 0
  }

  /** Best first; who did nothing has a place, too. */
  get ranking(): readonly Hero[] {
    return [...this.scores.keys()].sort(
      (one, other) =>
        this.scoreOf(other) - this.scoreOf(one) || other.role.self.combat - one.role.self.combat,
    )
  }

  scoreOf(hero: Hero) {
    return this.scores.get(hero) ?? 0
  }

  placeOf(hero: Hero) {
    return this.ranking.indexOf(hero) + 1
  }

  score(hero: Hero, points: number) {
    if (!this.scores.has(hero)) return
    this.scores.set(hero, Math.max(0, this.scoreOf(hero) + points))
  }

  /** Its hour is over, or the last player has gone. */
  override close() {
    if (!this.isSettled) {
      this.isSettled = true
      for (const hero of this.company) if (hero.player) this.retire(hero)
      if (this.isRemembered) noteRun(this.world, this.copyId, this.listPlaces())
    }
    super.close()
  }

  /** What everybody's panel shows, to one who comes in and to all after a change. */
  protected tellAll() {}

  /** Monsters of the event's map, where their rows say. */
  protected populate() {
    for (const { id, birthPoints, sceneId } of rowsOf(MonsterTemplateInfo)) {
      if (sceneId === this.rules.map.id) this.call(id, birthPoints, this.rules.factor ?? 1)
    }
  }

  /** Something to gather. */
  protected grow(collectId: number, place: Readonly<Point>) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collectId)!
    const plant = new Plant(this.world.zones.nextId(), row, this.ground.nearestOpen(place))
    this.addPlant(plant)
    this.showPlant(plant)
    return plant
  }

  protected seat(hero: Hero) {
    this.scores.set(hero, this.scoreOf(hero))
    this.admit(hero, { at: this.chooseStart(hero) })
  }

  protected chooseStart(_hero: Hero): Readonly<Point> {
    return this.arrival
  }

  override refugeOf(hero: Hero) {
    return this.chooseStart(hero)
  }

  /** A player or wayfarer was beaten by another one. */
  protected defeated(_fallen: Hero, _by: Hero) {}

  /** He took most of its life. */
  protected slain(_hero: Hero, _monster: Monster) {}

  /** It is over for him: at the end for all, or before. */
  protected retire(hero: Hero) {
    if (this.finished.has(hero)) return
    this.finished.add(hero)
    const run = findRun(this.world, this.rules)
    if (run) endsOf(hero.role).set(this.copyId, run.from)
    this.finish(hero)
  }

  /** What it gives to a player who has stayed until his end. */
  protected finish(hero: Hero) {
    this.reward(hero, honoured(hero.role, this.mission.awards[0] ?? []))
    const { awardType } = this.rules
    if (awardType) sendPlaceAward(hero.role, awardType, this.placeOf(hero), this.mission.name)
  }

  /** For the lists of who was best. */
  protected listPlaces(): readonly RunPlace[] {
    return this.ranking.map((hero, i) => ({ role: hero.role, place: i + 1, score: this.scoreOf(hero) }))
  }

  protected getStage(hero: Hero) {
    return this.placeOf(hero)
  }

  protected lose(monster: Monster) {
    const slayer: Fighter | undefined = monster.slayer
    if (slayer instanceof Hero) this.slain(slayer, monster)
  }

  private countStreak(fallen: Hero, by: Hero) {
    const broken = this.streaks.get(fallen) ?? 0
    const streak = (this.streaks.get(by) ?? 0) + 1
    this.streaks.set(fallen, 0).set(by, streak)
    fallen.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(0))
    by.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(streak))
    const players = this.company.flatMap(({ player }) => player ?? [])
    const [winner, loser] = [by.role.self.nick, fallen.role.self.nick]
    announce(players, 50, [winner, streak])
    if (broken >= LEAST_STREAK) announce(players, 49, [loser, winner, broken])
  }

  /** They come back as long as the event lasts. */
  protected override bury(monster: Monster) {
    this.world.clock.after(RETURN_TIME, () => {
      if (!this.isSettled && !monster.row.isBoss) monster.comeBack()
    })
  }
}

/** By the row for his immortal rank and his place. */
export function sendPlaceAward(role: Role, type: number, place: number, name: string, who = '你') {
  const stage = Math.max(1, role.self.xianwei)
  const rows = rowsOf(RankAwardTemplateInfo).filter(
    each => each.type === type && place >= each.minLevel && place <= each.maxLevel,
  )
  // Some events have one set for everybody.
  const row = rows.find(each => each.stage === stage) ?? rows[0]
  if (!row) return
  if (row.tittleId > 0) grantTitle(role, row.tittleId)
  sendLetter(role, {
    title: `${name}排名奖励`,
    text: `${who}在${name}中获得第${place}名，奖励随信附上。`,
    gifts: honoured(role, row.awardList),
  })
}
