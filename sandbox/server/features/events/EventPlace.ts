import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { copies } from '../../../content/copies'
import { eventArrivals, type eventMaps } from '../../../content/eventWorld'
import { around } from '../../../content/places'
import { noteRun, type RunPlace } from '../../eventRuns'
import type { Gift } from '../../Inventory'
import { sendLetter } from '../../letters'
import { announce } from '../../notices'
import { honoured } from '../../privileges'
import type { Role } from '../../Role'
import { beginRecord, findRecord, type RunRecord } from '../../RunRecord'
import { rowsOf } from '../../rows'
import { grantTitle } from '../../titles'
import type { World } from '../../World'
import { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { measure, soften } from '../../world/measure'
import { Plant } from '../../world/Plant'
import { distance } from '../../world/space'
import { Wayfarer } from '../../world/Wayfarer'
import { findPeers } from '../../world/wayfarers'
import { findCopy } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'

export interface EventRules {
  copyId: number
  map: (typeof eventMaps)[keyof typeof eventMaps]
  /** When this run began and how long it lasts at most, where its hour has several. In seconds. */
  since?: number
  seconds?: number
  /** How many play: wayfarers fill the places that no player takes. */
  size: number
  /** Of the boxes for a certain score. */
  boxType?: number
  /** Of the awards by place, which come by mail when it is over. */
  awardType?: number
  /** How much stronger its monsters are than what befits the player. */
  factor?: number
  /** With what part of that they strike, where one fights for half an hour and never rests. */
  ease?: number
  /** Of the wayfarers, compared with who plays with them. */
  strength?: number
}

const COMPANION_STRENGTH = 0.7
const RETURN_TIME = 10_000
/** Between two who start together. */
const ELBOW_ROOM = 100
/** A shorter streak is not worth a word when it ends. */
const LEAST_STREAK = 3

/** The run that is under way. Some events run twice a day. */
export function findRun({ calendar }: World, copyId: number) {
  const events = copies.listEvents(copyId)
  return events.map(id => calendar.findOpen(id)).find(Boolean)
}

/** Where he was before, or else some others are. */
export function findSeat(hero: Hero, copyId: number, fits: (place: EventPlace) => boolean = () => true) {
  const places = [...hero.role.world.zones.places].filter(
    (place): place is EventPlace =>
      place instanceof EventPlace && place.copyId === copyId && place.isOpenTo(hero) && fits(place),
  )
  return places.find(place => place.knows(hero)) ?? places[0]
}

/** Of the run that is under way. */
export function findPresentRecord(role: Role, copyId: number) {
  const [run, record] = [findRun(role.world, copyId), findRecord(role, copyId)]
  return run && record?.since === run.from ? record : undefined
}

/** Nobody wins twice in the same run. */
export function hasPlayed(role: Role, copyId: number) {
  return findPresentRecord(role, copyId)?.isOver === true
}

/** Where an event is played by many. It ends with its hour; what it gave is told outside. */
export abstract class EventPlace extends Trial {
  /** Who is in its list, also when he has left, with the figure that he had last. */
  private readonly fighters = new Map<Role, Hero>()
  /** Whom each has beaten in a row. */
  private readonly streaks = new Map<Role, number>()
  /** Wayfarers who gave up their place to a player. */
  private readonly replaced = new Set<Role>()
  protected readonly since: number
  /** The ranking when it ended, before anybody was led out. */
  private result: readonly Hero[] | null = null

  constructor(
    hero: Hero,
    protected readonly rules: EventRules,
  ) {
    const { world } = hero.role
    const [mission] = findCopy(rules.copyId).missions
    const run = findRun(world, rules.copyId)
    const left = run ? run.to - world.clock.seconds : mission!.copyTime
    super([hero], rules.copyId, mission!, {
      mapId: rules.map.id,
      arrival: eventArrivals[rules.map.picture],
      seconds: Math.max(1, Math.min(left, rules.seconds ?? left)),
    })
    this.since = rules.since ?? run?.from ?? world.clock.seconds
    // Between the entry and the map: the panel that follows the event reads it when it is made.
    this.admitted.follow(({ hero }) => {
      this.showBoxes(hero)
      this.tellAll()
    })
    this.fell.follow((fallen, by) => {
      if (!(fallen instanceof Hero) || !(by instanceof Hero)) return
      this.countStreak(fallen, by)
      this.defeated(fallen, by)
    })
  }

  override get isOver() {
    return this.result !== null
  }

  protected override get endsWithHour() {
    return true
  }

  /** Whoever may come back finds it as it was. */
  protected override get isNeeded() {
    const mayReturn = (hero: Hero) => hero.player && !this.recordOf(hero).isOver
    return super.isNeeded || (!this.isOver && [...this.fighters.values()].some(mayReturn))
  }

  knows({ role }: Hero) {
    return this.fighters.has(role)
  }

  /** Others may join a player who is there, while a wayfarer can give up his place. */
  isOpenTo(hero: Hero) {
    const { length } = this.players
    const hasRoom = length > 0 && length < this.rules.size
    return !this.isOver && (this.knows(hero) || hasRoom)
  }

  /** The first one finds companions; later ones take the places of wayfarers. */
  join(hero: Hero) {
    if (this.fighters.size === 0) this.open(hero)
    else if (this.company.length >= this.rules.size) {
      const wayfarer = this.ranking.findLast(
        each => !each.player && this.company.includes(each) && this.canReplace(hero, each),
      )
      if (wayfarer) {
        this.replaced.add(wayfarer.role)
        wayfarer.comeHome()
      }
    }
    // Monsters stay as they befit who came first, and would be no match for them.
    if (this.monsters.size === 0)
      for (const each of this.company) if (each instanceof Wayfarer) each.growWith(hero)
    this.seat(hero)
  }

  /** Whether that one may give up his place to him. */
  protected canReplace(_hero: Hero, _wayfarer: Hero) {
    return true
  }

  /** With wayfarers who befit him. */
  open(hero: Hero) {
    this.populate()
    const { size, strength = COMPANION_STRENGTH } = this.rules
    for (const peer of this.choosePeers(hero).slice(0, size - 1)) {
      peer.matchWith(hero, strength)
      this.seat(peer)
    }
  }

  /** The best first. */
  protected choosePeers(hero: Hero) {
    return findPeers(hero)
  }

  /** The players who are there at its end, or would be if their line had not broken. */
  protected get faithful() {
    return [...this.fighters.values()].filter(hero => hero.player && this.recordOf(hero).place === this)
  }

  /** Nobody loses anything when it ends before its hour. */
  get isForsaken() {
    return this.rewarded.length === 0
  }

  /** Where players fight each other, its end pays those who stay. Elsewhere it also pays who did his part and has left. */
  private get rewarded() {
    if (this.isBattle) return this.faithful
    return [...this.fighters.values()].filter(hero => {
      const { place } = this.recordOf(hero)
      return hero.player && (place === this || (place === null && this.hasDoneHisPart(hero)))
    })
  }

  protected hasDoneHisPart(hero: Hero) {
    return this.scoreOf(hero) > 0
  }

  private get isBattle() {
    return copies.canPvp(this.copyId)
  }

  /** Whether its places go down in the list of the last run. Who fled from all the others leaves nothing to tell. */
  protected get isRemembered() {
    return [...this.fighters.values()].some(hero => hero.player && this.recordOf(hero).isOver)
  }

  /** Best first; who did nothing has a place, too, and nobody loses his own to who comes late. */
  get ranking(): readonly Hero[] {
    const isReplaced = ({ role }: Hero) => Number(this.replaced.has(role))
    return (
      this.result ??
      [...this.fighters.values()].sort(
        (one, other) =>
          isReplaced(one) - isReplaced(other) ||
          this.compare(one, other) ||
          other.role.self.combat - one.role.self.combat,
      )
    )
  }

  /** Below 0 when the first one did better. */
  protected compare(one: Hero, other: Hero) {
    return this.scoreOf(other) - this.scoreOf(one)
  }

  scoreOf(hero: Hero) {
    return this.tallyOf(hero).score
  }

  placeOf({ role }: Hero) {
    return this.ranking.findIndex(hero => hero.role === role) + 1
  }

  score(hero: Hero, points: number) {
    if (!this.fighters.has(hero.role)) return
    this.tallyOf(hero).score = Math.max(0, this.scoreOf(hero) + points)
  }

  /** Where his score is kept. */
  protected tallyOf(hero: Hero): { score: number } {
    return this.recordOf(hero)
  }

  /** Its hour is over. Whose line broke is paid with the others. */
  override close() {
    if (!this.result) {
      this.result = this.ranking
      for (const hero of this.rewarded) this.retire(hero)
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

  protected override strengthFor(row: MonsterTemplateInfo, factor: number) {
    return soften(measure(row, [this.challenger], factor), this.rules.ease ?? 1)
  }

  /** Who began it, or somebody who goes on without him. */
  protected get challenger() {
    const { players } = this
    const [first] = this.rivals
    return (players.find(({ role }) => role === first!.role) ?? players[0])?.hero ?? first!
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
    this.fighters.set(hero.role, hero)
    this.admit(hero, { at: this.refugeOf(hero) })
  }

  /** Whoever comes back goes on where he was; wayfarers play many runs at a time. */
  protected override enrol(hero: Hero) {
    const { role } = hero
    const known = findRecord(role, this.copyId)
    const isBack = hero.player !== undefined && known?.since === this.since
    const record = isBack ? known : beginRecord(role, this.copyId, this.since)
    // What another hunt of the same hour gave is in his bag or in a letter.
    if (record.isOver) record.gains = []
    if (!isBack) this.begin(hero, record)
    return record
  }

  /** With what he sets out. */
  protected begin(_hero: Hero, _record: RunRecord) {}

  protected chooseStart(_hero: Hero): Readonly<Point> {
    return this.arrival
  }

  /** Beside those who stand there already. */
  override refugeOf(hero: Hero) {
    const start = this.chooseStart(hero)
    const others = this.company.filter(other => other !== hero)
    const spots = [start, ...around(start, this.rules.size, ELBOW_ROOM)].map(spot =>
      this.ground.nearestOpen(spot),
    )
    const isFree = (spot: Readonly<Point>) => others.every(({ pos }) => distance(pos, spot) > ELBOW_ROOM / 2)
    return spots.find(isFree) ?? start
  }

  /** A player or wayfarer was beaten by another one. */
  protected defeated(_fallen: Hero, _by: Hero) {}

  /** He had a part in it. */
  protected slain(_hero: Hero, _monster: Monster) {}

  /** It is over for him: at the end for all, or before. */
  protected retire(hero: Hero) {
    const record = this.recordOf(hero)
    if (record.isOver) return
    record.isOver = true
    this.finish(hero)
  }

  /** What it gives to a player who has stayed until his end. */
  protected finish(hero: Hero) {
    this.reward(hero, honoured(hero.role, this.mission.awards[0] ?? []))
    const { awardType } = this.rules
    if (awardType) sendPlaceAward(hero.role, awardType, this.placeOf(hero), this.title)
  }

  /** Who goes before its end reads what that will bring. */
  protected override farewellTo(hero: Hero) {
    if (this.isOver) return super.farewellTo(hero)
    if (this.isBattle) return '活动尚未结束，结束时在场才有奖励'
    return this.hasDoneHisPart(hero) ? '活动尚未结束，奖励将在结束时发放' : super.farewellTo(hero)
  }

  /** Where he reads that he has his place. */
  protected get title() {
    return this.mission.name
  }

  /** For the lists of who was best. */
  protected listPlaces(): readonly RunPlace[] {
    return this.ranking.map((hero, i) => ({ role: hero.role, place: i + 1, score: this.scoreOf(hero) }))
  }

  protected getStage(hero: Hero) {
    return this.placeOf(hero)
  }

  /** Every player who struck it has slain it: beside a stronger one nobody would win anything. */
  protected lose(monster: Monster) {
    const { slayer, strikers } = monster
    for (const hero of strikers) {
      if (hero.ownZone === this && (hero.player || hero === slayer)) this.slain(hero, monster)
    }
  }

  private countStreak(fallen: Hero, by: Hero) {
    const broken = this.streaks.get(fallen.role) ?? 0
    const streak = (this.streaks.get(by.role) ?? 0) + 1
    this.streaks.set(fallen.role, 0).set(by.role, streak)
    fallen.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(0))
    by.player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(streak))
    const [winner, loser] = [by.role.self.nick, fallen.role.self.nick]
    announce(this.players, 50, [winner, streak])
    if (broken >= LEAST_STREAK) announce(this.players, 49, [loser, winner, broken])
  }

  /** They come back as long as the event lasts. Who goes on without a stronger one meets others, who befit him. */
  protected override bury(monster: Monster) {
    this.world.clock.after(RETURN_TIME, () => {
      const { id, row, home, maxHp } = monster
      if (this.result || row.isBoss) return
      const next = this.makeMonster(row, home, this.rules.factor ?? 1)
      if (next.maxHp >= maxHp) return monster.comeBack()
      this.monsters.delete(id)
      this.addMonster(next)
      next.comeBack()
    })
  }

  // ---- boxes

  /** Those that he may open by now and has not, by their rows. */
  protected listBoxes(hero: Hero): readonly { id: number; awards: readonly Gift[] }[] {
    const { boxes, rank } = this.recordOf(hero)
    return this.boxesFor(rank)
      .filter(({ id, exCondition }) => !boxes.has(id) && this.scoreOf(hero) >= exCondition[0]!)
      .map(({ id, awardList }) => ({ id, awards: awardList.map(([item, count]): Gift => [item!, count!]) }))
  }

  private boxesFor(rank: number) {
    const stage = Math.max(1, rank)
    return rowsOf(RankAwardTemplateInfo).filter(row => row.type === this.rules.boxType && row.stage === stage)
  }

  /** Whoever comes sees the boxes of his present immortal rank: what he opened before he rose stays open. */
  private showBoxes(hero: Hero) {
    const record = this.recordOf(hero)
    const { boxes } = record
    const rank = hero.role.self.xianwei
    const [former, present] = [this.boxesFor(record.rank), this.boxesFor(rank)]
    const places = former.flatMap(({ id }, place) => (boxes.delete(id) ? place : []))
    for (const place of places) boxes.add(present[place]!.id)
    // Those of another place wait until he is there again.
    if (boxes.size === places.length) record.rank = rank
  }

  /** Each pays once a run. Answers whether it did. */
  openBox(hero: Hero, boxId: number) {
    const box = this.listBoxes(hero).find(({ id }) => id === boxId)
    if (!box) return false
    this.recordOf(hero).boxes.add(boxId)
    this.reward(hero, box.awards)
    return true
  }

  protected override takeAlong(hero: Hero) {
    for (const { id } of this.listBoxes(hero)) this.openBox(hero, id)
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
