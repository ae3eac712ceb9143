import { isDeepStrictEqual } from 'node:util'
import { expect, test } from 'vitest'
import { copies } from '../../sandbox/content/copies'
import { equipId, items } from '../../sandbox/content/ids'
import { roadPlaces } from '../../sandbox/content/places'
import { descriptions } from '../../sandbox/content/texts/describe'
import { Clock } from '../../sandbox/server/Clock'
import { copyBookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { Guest } from '../../sandbox/server/Guest'
import { give } from '../../sandbox/server/goods'
import { lettersOf } from '../../sandbox/server/letters'
import { countMoney, findMoneyOfItem, type Money } from '../../sandbox/server/money'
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
import {
  BOUNTY,
  copyIds,
  DUEL,
  enterCopy,
  eventByCopy,
  leaveCopy,
  openCopy,
  TOWERS,
} from '../support/copyAccess'
import { NOON } from '../support/noon'
import { play } from '../support/play'
import { reconnectPlayer } from '../support/reconnectPlayer'

const DAY = 86400
/** Where enemies respawn for ever, the player stops after so many rounds. */
const MAX_ROUNDS = 60
/** Seconds within which the next wave comes. */
const MAX_WAVE_DELAY = 65
const { TGPS_COPYID: MERCHANTS } = copies
const MONEY_KINDS: readonly Money[] = ['anyDiamonds', 'copper', 'honour', 'contribution']

/** Names an item. Money and experience have the same name when they come as an item in a mail. */
const nameOf = (id: number) => (id === items.experience ? 'experience' : (findMoneyOfItem(id) ?? `${id}`))

/** Plays one copy on the server, without a client. */
class Adventurer {
  private guest: Guest
  private readonly world = new World(new Clock(NOON))
  /** The price in diamonds that the copy's page has shown for the entries so far. */
  price = 0
  /** The ids of all items that lay on the ground. */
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

  get isInCopy() {
    return (this.hero.zone?.copyId ?? 0) > 0
  }

  enter() {
    const { copyId, guest } = this
    if (!eventByCopy.has(copyId)) this.price += priceOf(this.role, copyId) ?? 0
    if (copyId === DUEL) guest.ask(codes.WAR_OF_KINGS_MATCH)
    else if (copyId === BOUNTY) guest.post(enterBountyRequest, { position: 1, isTeam: 0 })
    else guest.post(enterCopyRequest, { copyId, mission: 1 })
    // Some copies first look for other players.
    if (!this.hero.assignedZone!.copyId) this.pass(5)
    this.guest.arrive()
    const hint = 'A timed event has its hours in CopyTemplateList.ts'
    expect(this.isInCopy, `Nobody comes into the copy ${copyId}. ${hint}`).toBe(true)
  }

  leave() {
    this.guest.ask(codes.COPY_EXIT)
    this.guest.arrive()
  }

  /** The tip that the player gets after the copy, or undefined if a window shows his rewards instead. */
  readExitTip() {
    this.guest.arrive()
    const tip = this.guest.hear(codes.SYS_MESS).at(-1)
    const hasResultWindow = this.guest.hear(copyResultReply).length > 0
    if (!tip || hasResultWindow) return undefined
    // The text follows the kind of the tip and two unused values.
    tip.readShort()
    tip.readInt()
    tip.readByte()
    return tip.readString()
  }

  disconnect() {
    this.guest.leave()
  }

  reenterTwice() {
    for (let i = 0; i < 2 && copyBookOf(this.role).countLeft(this.copyId) > 0; i++) {
      this.leave()
      this.enter()
    }
  }

  reconnect() {
    const { price } = this
    this.guest.leave()
    this.guest = this.login(this.role)
    this.enter()
    this.price = price
  }

  /** Adds these items until there is no room for another one. */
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

  /**
   * Takes this share of the hit points from every enemy, gathers all ripe plants, and goes on to the next floor if it
   * is open.
   */
  fightAndGather(share = 1) {
    const zone = this.hero.zone!
    for (const foe of zone.listFoes(this.hero)) foe.hurt(Math.ceil(foe.hp * share), this.hero)
    for (const plant of [...zone.plants.values()]) if (plant.isRipe) zone.gathered.emit(this.hero, plant)
    for (const { gift } of zone.drops.values()) this.drops.add(gift[0]!)
    if (this.guest.hear(codes.TGHJ_NEXT_FLOOR).length === 0) return
    this.guest.ask(codes.TGHJ_NEXT_FLOOR)
    this.guest.arrive()
  }

  /** Does enough for a reward: takes half the hit points of a single boss, or kills each of several enemies once. */
  doPart() {
    this.fightAndGather(this.hero.zone!.listFoes(this.hero).length > 1 ? 1 : 0.5)
  }

  /** Plays until no enemy is left, and until the end of the copy's timed event. */
  finish() {
    for (let round = 0; round < MAX_ROUNDS && this.isInCopy; round++) {
      this.fightAndGather()
      this.waitForEnemies()
    }
    // The merchants' copy is won by bringing the goods to the end of the road.
    if (this.copyId === MERCHANTS) {
      this.hero.teleport(roadPlaces.goal)
      this.guest.ask(codes.TGPS_GET_AWARD)
    }
    if (!this.skipToEventEnd() && this.isInCopy) this.leave()
  }

  /** Waits until the next enemies come, or the copy ends. */
  private waitForEnemies() {
    for (let second = 0; second < MAX_WAVE_DELAY && this.isInCopy; second++) {
      this.pass(1)
      if (!this.hero.zone) this.guest.arrive()
      this.hero.hp = this.hero.maxHp
      // The client leaves the copy at this message.
      if (this.guest.hear(codes.COPY_FINISH).length > 0) this.leave()
      else if (this.hero.zone!.listFoes(this.hero).length > 0) return
    }
  }

  /** Returns false if the copy belongs to no timed event that is open. */
  skipToEventEnd() {
    const opening = this.world.calendar.findOpenEvent(eventByCopy.get(this.copyId) ?? 0)
    if (opening) this.world.calendar.skipTo(opening.to + 1)
    return opening !== undefined
  }

  /**
   * Counts everything that the player owns, also in his mail. The prices of entries are added, as if he had not paid
   * them.
   */
  countWealth() {
    const { inventory, self } = this.role
    const all = new Map([['experience', self.exp]])
    const add = (what: string, count: number) => all.set(what, (all.get(what) ?? 0) + count)
    for (const money of MONEY_KINDS) add(money, countMoney(this.role, money))
    add('anyDiamonds', this.price)
    for (const { templateId, count } of inventory.listAll()) add(`${templateId}`, count)
    for (const [id, count] of lettersOf(this.role).flatMap(({ gifts }) => gifts)) {
      add(nameOf(id!), count!)
    }
    return all
  }

  gainsSince(before: ReadonlyMap<string, number>) {
    const gains = [...this.countWealth()].map(
      ([what, count]) => [what, count - (before.get(what) ?? 0)] as const,
    )
    return Object.fromEntries(gains.filter(([, count]) => count !== 0))
  }

  /** Counts the entries and tower levels that the player has used today. */
  countUsed() {
    const book = copyBookOf(this.role)
    return {
      entries: book.list().reduce((sum, { currentEnterCount }) => sum + currentEnterCount, 0),
      levels: TOWERS.reduce((sum, tower) => sum + book.countDoneToday(tower), 0),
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

type Incident = (hero: Adventurer) => void

/**
 * Plays a copy to its end, with an incident in the middle. Returns what the player has gained, and the entries and
 * levels that he has used.
 */
function playOut(copyId: number, incident: Incident, hero = new Adventurer(copyId)) {
  const before = hero.countWealth()
  hero.enter()
  hero.fightAndGather(0.5)
  incident(hero)
  hero.finish()
  return { gains: hero.gainsSince(before), used: hero.countUsed() }
}

/**
 * Does enough for a reward in a timed event, then leaves or stays until its end. Returns all gains of the player, those
 * after he left, and the tips that he got.
 */
function playPart(copyId: number, leaveOrStay: Incident) {
  const hero = new Adventurer(copyId)
  const before = hero.countWealth()
  hero.enter()
  hero.doPart()
  leaveOrStay(hero)
  const exitTip = hero.readExitTip()
  const afterPart = hero.countWealth()
  hero.skipToEventEnd()
  return {
    gains: hero.gainsSince(before),
    later: hero.gainsSince(afterPart),
    exitTip,
    finalTip: hero.readExitTip(),
  }
}

test.each(copyIds)(
  'copy %i gives the same rewards despite full bags, a lost connection or a new entry',
  copyId => {
    const usual = playOut(copyId, () => {})
    expect(usual.gains).not.toEqual({})
    const hoarder = new Adventurer(copyId)
    hoarder.fillBags()
    expect(playOut(copyId, () => {}, hoarder)).toEqual(usual)
    // Leaving a duel loses it, and the next entry leads to another one.
    if (copyId === DUEL) return
    expect(playOut(copyId, hero => hero.reconnect())).toEqual(usual)
    const { gains, used } = playOut(copyId, hero => hero.reenterTwice())
    expect(gains).toEqual(usual.gains)
    expect(used.entries).toBeLessThanOrEqual(3 * usual.used.entries)
  },
)

test.each(copyIds.filter(id => !eventByCopy.has(id)))(
  'copy %i, played over midnight, counts for the day on which it began',
  copyId => {
    const beforeMidnight = playOut(copyId, hero => {
      hero.finish()
      hero.sleepOverMidnight()
    })
    expect(beforeMidnight.used).toEqual({ entries: 0, levels: 0 })
    expect(playOut(copyId, hero => hero.sleepOverMidnight())).toEqual(beforeMidnight)
  },
)

test.each([...eventByCopy])(
  'copy %i gives the rewards that the calendar shows for event %i',
  (copyId, event) => {
    const { award } = rowsOf(TimingActivityTemplateInfo).find(({ templateId }) => templateId === event)!
    const hero = new Adventurer(copyId)
    const { gains } = playOut(copyId, () => {}, hero)
    const isGiven = (id: number) => nameOf(id) in gains || hero.drops.has(id)
    expect(award.filter(id => !isGiven(id))).toEqual([])
  },
)

test.each([...eventByCopy.keys()].filter(id => id !== BOUNTY && id !== DUEL))(
  'leaving copy %i early costs no rewards, or the player is warned',
  copyId => {
    const { gains: fullGains, finalTip = '' } = playPart(copyId, () => {})
    expect(finalTip).not.toContain('尚未')
    expect(playPart(copyId, hero => hero.disconnect()).gains).toEqual(fullGains)
    const { gains, later, exitTip } = playPart(copyId, hero => hero.leave())
    const hasFullGains = isDeepStrictEqual(gains, fullGains)
    const isWarned = /无法获得奖励/.test(descriptions.get(`copy_exit_${copyId}`) ?? '')
    expect(hasFullGains || isWarned).toBe(true)
    if (!exitTip) return
    expect(/将在结束时发放/.test(exitTip)).toBe(Object.keys(later).length > 0)
    expect(/结束时在场才有/.test(exitTip)).toBe(!hasFullGains)
  },
)

play('after a lost connection the player can enter every copy again, at no extra cost', async game => {
  const { role } = await game.enter('云中鹤')
  /** The used entries and the diamonds, as the player sees them. */
  const readCosts = (copyId: number) => {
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
    const before = readCosts(copyId)
    await enterCopy(game, copyId)
    await reconnectPlayer(game)
    expect([copyId, ...readCosts(copyId)]).toEqual([copyId, ...before])
    await enterCopy(game, copyId)
    await leaveCopy(game)
  }
})
