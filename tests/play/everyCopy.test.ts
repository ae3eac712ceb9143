import { isDeepStrictEqual } from 'node:util'
import { expect, test } from 'vitest'
import { copies } from '../../sandbox/content/copies'
import { equipId, items } from '../../sandbox/content/ids'
import { roadPlaces } from '../../sandbox/content/places'
import { descriptions } from '../../sandbox/content/texts/describe'
import { Clock } from '../../sandbox/server/Clock'
import { bookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { Guest } from '../../sandbox/server/Guest'
import { give } from '../../sandbox/server/goods'
import { lettersOf } from '../../sandbox/server/letters'
import { countMoney, findMoneyThing, type Money } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { addVeterans } from '../../sandbox/server/veterans'
import { World } from '../../sandbox/server/World'
import { gameData } from '../../src/core/roots'
import { ProtocolCodes as codes } from '../../src/data/ProtocolCodes'
import { TimingActivityTemplateInfo } from '../../src/data/templates/TimingActivityTemplateList'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { copyResultReply } from '../../src/features/copy/copyResults'
import { enterBountyRequest } from '../../src/features/copy/teamMessages'
import { Money as Purse } from '../../src/ui/common/pay'
import { BOUNTY, copyIds, DUEL, enterCopy, hours, leaveCopy, openCopy, TOWERS } from '../support/copyDoors'
import { loseLine } from '../support/loseLine'
import { NOON } from '../support/noon'
import { play } from '../support/play'

const DAY = 86400
const ROUNDS = 60
const A_WAVE = 65
const { TGPS_COPYID: ROAD } = copies
const PURSES: readonly Money[] = ['anyDiamonds', 'copper', 'honour', 'contribution']

/** Money and experience count as what they are, also in a letter. */
const nameOf = (id: number) => (id === items.experience ? 'experience' : (findMoneyThing(id) ?? `${id}`))

/** Somebody in one copy, who goes on in it whatever happens to him. */
class Adventurer {
  private guest: Guest
  private readonly world = new World(new Clock(NOON))
  /** What the pages ask for the entries that he has used. */
  price = 0
  /** What lay on the ground. */
  readonly drops = new Set<number>()

  constructor(private readonly copyId: number) {
    const { crane } = addVeterans(this.world)
    this.guest = this.login(crane)
    openCopy(crane, copyId)
  }

  get hero() {
    return this.guest.player.hero
  }

  get role() {
    return this.guest.role
  }

  get isIn() {
    return (this.hero.zone?.copyId ?? 0) > 0
  }

  enter() {
    const { copyId, guest } = this
    this.price += (hours.has(copyId) ? 0 : priceOf(this.role, copyId)) ?? 0
    if (copyId === DUEL) guest.ask(codes.WAR_OF_KINGS_MATCH)
    else if (copyId === BOUNTY) guest.post(enterBountyRequest, { position: 1, isTeam: 0 })
    else guest.post(enterCopyRequest, { copyId, mission: 1 })
    // Some are brought together with others first.
    if (!this.hero.ownZone!.copyId) this.pass(5)
    this.guest.arrive()
    const hint = 'A timed event has its hours in CopyTemplateList.ts'
    expect(this.isIn, `Nobody comes into the copy ${copyId}. ${hint}`).toBe(true)
  }

  leave() {
    this.guest.ask(codes.COPY_EXIT)
    this.guest.arrive()
  }

  /** What he reads outside; a window says by itself what he takes along. */
  readFarewell() {
    this.guest.arrive()
    const tip = this.guest.hear(codes.SYS_MESS).at(-1)
    tip?.readShort()
    tip?.readInt()
    tip?.readByte()
    return this.guest.hear(copyResultReply).length > 0 ? undefined : tip?.readString()
  }

  closeGame() {
    this.guest.leave()
  }

  leaveTwice() {
    for (let i = 0; i < 2 && bookOf(this.role).countLeft(this.copyId) > 0; i++) {
      this.leave()
      this.enter()
    }
  }

  loseLine() {
    const { price } = this
    this.guest.leave()
    this.guest = this.login(this.role)
    this.enter()
    this.price = price
  }

  fillBags() {
    for (const thing of [
      [equipId(8, 1), 1],
      [items.skinStone, 999],
      [items.atlasPage, 999],
    ]) {
      while (give(this.guest.player, [thing]));
    }
  }

  sleepOverMidnight() {
    this.world.calendar.skipTo(this.world.calendar.midnight() + DAY + 10)
  }

  /** Whoever he may fight loses so much of his life, and what grows there is his. */
  work(share = 1) {
    const zone = this.hero.zone!
    for (const foe of zone.listFoes(this.hero)) foe.hurt(Math.ceil(foe.hp * share), this.hero)
    for (const plant of [...zone.plants.values()]) if (plant.isRipe) zone.plucked.tell(this.hero, plant)
    for (const { gift } of zone.drops.values()) this.drops.add(gift[0]!)
    if (this.guest.hear(codes.TGHJ_NEXT_FLOOR).length === 0) return
    this.guest.ask(codes.TGHJ_NEXT_FLOOR)
    this.guest.arrive()
  }

  /** Half of a boss, or each of the others once. */
  doPart() {
    this.work(this.hero.zone!.listFoes(this.hero).length > 1 ? 1 : 0.5)
  }

  /** Until nobody is left, or for some rounds where they come again and again. */
  finish() {
    for (let round = 0; round < ROUNDS && this.isIn; round++) {
      this.work()
      for (let second = 0; second < A_WAVE && this.isIn; second++) {
        this.pass(1)
        if (!this.hero.zone) this.guest.arrive()
        this.hero.hp = this.hero.maxHp
        // Then the client leaves.
        if (this.guest.hear(codes.COPY_FINISH).length > 0) this.leave()
        else if (this.hero.zone!.listFoes(this.hero).length > 0) break
      }
    }
    if (this.copyId === ROAD) {
      this.hero.place(roadPlaces.goal)
      this.guest.ask(codes.TGPS_GET_AWARD)
    }
    if (!this.endHour() && this.isIn) this.leave()
  }

  /** Answers whether there is one. */
  endHour() {
    const opening = this.world.calendar.findOpen(hours.get(this.copyId) ?? 0)
    if (opening) this.world.calendar.skipTo(opening.to + 1)
    return opening !== undefined
  }

  /** In his bags, purses and letters. */
  own() {
    const { inventory, self } = this.role
    const all = new Map([['experience', self.exp]])
    const add = (what: string, count: number) => all.set(what, (all.get(what) ?? 0) + count)
    for (const money of PURSES) add(money, countMoney(this.role, money))
    add('anyDiamonds', this.price)
    for (const { templateId, count } of inventory.listAll()) add(`${templateId}`, count)
    for (const [id, count] of lettersOf(this.role).flatMap(({ gifts }) => gifts)) {
      add(nameOf(id!), count!)
    }
    return all
  }

  gainsSince(before: ReadonlyMap<string, number>) {
    const gains = [...this.own()].map(([what, count]) => [what, count - (before.get(what) ?? 0)] as const)
    return Object.fromEntries(gains.filter(([, count]) => count !== 0))
  }

  /** Of what he has a day. */
  countUsed() {
    const book = bookOf(this.role)
    return {
      entries: book.list().reduce((sum, { currentEnterCount }) => sum + currentEnterCount, 0),
      levels: TOWERS.reduce((sum, tower) => sum + book.countDone(tower, 'todayMaxMission'), 0),
    }
  }

  private pass(seconds: number) {
    this.world.clock.advanceTo(this.world.clock.time + seconds * 1000)
  }

  private login(role: Role) {
    this.guest = new Guest(this.world, role)
    this.guest.arrive()
    return this.guest
  }
}

type Mishap = (hero: Adventurer) => void

/** What he has in the end, and what he has used of today's entries and levels. Prices that the pages name are his own. */
function playOut(copyId: number, mishap: Mishap, hero = new Adventurer(copyId)) {
  const before = hero.own()
  hero.enter()
  hero.work(0.5)
  mishap(hero)
  hero.finish()
  return { gains: hero.gainsSince(before), used: hero.countUsed() }
}

/** What he has from the hour of an event in which he does his part and then leaves, or stays, and what he reads. */
function playPart(copyId: number, go: Mishap) {
  const hero = new Adventurer(copyId)
  const before = hero.own()
  hero.enter()
  hero.doPart()
  go(hero)
  const farewell = hero.readFarewell()
  const own = hero.own()
  hero.endHour()
  return {
    gains: hero.gainsSince(before),
    later: hero.gainsSince(own),
    farewell,
    lastWord: hero.readFarewell(),
  }
}

test.each(copyIds)(
  'in the copy %i whoever has full bags, loses his line or goes out and in has the same as others',
  copyId => {
    const quiet = playOut(copyId, () => {})
    expect(quiet.gains).not.toEqual({})
    const hoarder = new Adventurer(copyId)
    hoarder.fillBags()
    expect(playOut(copyId, () => {}, hoarder)).toEqual(quiet)
    // A duel that somebody leaves is lost, and the next one is another.
    if (copyId === DUEL) return
    expect(playOut(copyId, hero => hero.loseLine())).toEqual(quiet)
    const { gains, used } = playOut(copyId, hero => hero.leaveTwice())
    expect(gains).toEqual(quiet.gains)
    expect(used.entries).toBeLessThanOrEqual(3 * quiet.used.entries)
  },
)

test.each(copyIds.filter(id => !hours.has(id)))(
  'the copy %i belongs to the evening on which it began',
  copyId => {
    const early = playOut(copyId, hero => {
      hero.finish()
      hero.sleepOverMidnight()
    })
    expect(early.used).toEqual({ entries: 0, levels: 0 })
    expect(playOut(copyId, hero => hero.sleepOverMidnight())).toEqual(early)
  },
)

test.each([...hours])('the copy %i gives what the calendar promises for the event %i', (copyId, event) => {
  const { award } = rowsOf(TimingActivityTemplateInfo).find(({ templateId }) => templateId === event)!
  const hero = new Adventurer(copyId)
  const { gains } = playOut(copyId, () => {}, hero)
  const isGiven = (id: number) => nameOf(id) in gains || hero.drops.has(id)
  expect(award.filter(id => !isGiven(id))).toEqual([])
})

test.each([...hours.keys()].filter(id => id !== BOUNTY && id !== DUEL))(
  'who has done his part in the copy %i and leaves it early has in the end what others have, or reads that he loses it',
  copyId => {
    const { gains: whole, lastWord = '' } = playPart(copyId, () => {})
    expect(lastWord).not.toContain('尚未')
    expect(playPart(copyId, hero => hero.closeGame()).gains).toEqual(whole)
    const { gains, later, farewell } = playPart(copyId, hero => hero.leave())
    const isPaid = isDeepStrictEqual(gains, whole)
    const isWarned = /无法获得奖励/.test(descriptions.get(`copy_exit_${copyId}`) ?? '')
    expect(isPaid || isWarned).toBe(true)
    if (!farewell) return
    expect(/将在结束时发放/.test(farewell)).toBe(Object.keys(later).length > 0)
    expect(/结束时在场才有/.test(farewell)).toBe(!isPaid)
  },
)

play(
  'a player whose line breaks finds his way back into every copy, with all entries that he had',
  async game => {
    const { role } = await game.enter('云中鹤')
    /** As his pages show it. */
    const own = (copyId: number) => {
      const { moneyInfo } = gameData.selfPlayerInfo!
      return [
        gameData.statInfo.getCopyInfo(copyId).currentEnterCount,
        moneyInfo.getMoneyCountByType(Purse.diamonds),
        moneyInfo.getMoneyCountByType(Purse.boundDiamonds),
      ]
    }
    for (const copyId of copyIds) {
      openCopy(role!, copyId)
      await game.step(10)
      const before = own(copyId)
      await enterCopy(game, copyId)
      await loseLine(game)
      expect([copyId, ...own(copyId)]).toEqual([copyId, ...before])
      await enterCopy(game, copyId)
      await leaveCopy(game)
    }
  },
)
