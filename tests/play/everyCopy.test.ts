import { isDeepStrictEqual } from 'node:util'
import { expect, test } from 'vitest'
import { copies } from '../../sandbox/content/copies'
import { equipId, items } from '../../sandbox/content/ids'
import { roadPlaces } from '../../sandbox/content/places'
import { descriptions } from '../../sandbox/content/texts/descriptions'
import { Clock, DAY } from '../../sandbox/server/Clock'
import { copyBookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { Guest } from '../../sandbox/server/Guest'
import { give } from '../../sandbox/server/goods'
import { mailsOf } from '../../sandbox/server/mails'
import { countMoney, findMoneyOfItem, type Money } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { addVeterans } from '../../sandbox/server/veterans'
import { World } from '../../sandbox/server/World'
import { gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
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
  meetEntryConditions,
  nameCopy,
  TOWERS,
} from '../support/copyAccess'
import { muteLog } from '../support/muteLog'
import { NOON } from '../support/noon'
import { play } from '../support/play'
import { reconnectPlayer } from '../support/reconnectPlayer'

/** Where monsters respawn for ever, the player stops after so many rounds. */
const MAX_ROUNDS = 60
/** Seconds within which the next wave comes. */
const MAX_WAVE_DELAY = 65
/** Seconds within which a copy for several players has found all of them. */
const MATCH_TIME = 5
const { TGPS_COPYID: MERCHANTS } = copies
const MONEY_KINDS: readonly Money[] = ['anyDiamonds', 'copper', 'honour', 'contribution']
const ADVICE = 'The files in sandbox/server/features that call "whenEntering" have the rules of the copies'

/** Names an item. Money and experience have the same name when they come as an item in a mail. */
function nameOf(id: number) {
  if (id === items.experience) return 'experience'
  return findMoneyOfItem(id) ?? `${findItemRow(id)?.name} (${id})`
}

/** Plays one copy on the server, without a client. */
class CopyPlayer {
  private guest: Guest
  private readonly world = new World(new Clock(NOON))
  /** The price in diamonds that the copy's page has shown for the entries so far. */
  private price = 0
  /** The ids of all items that lay on the ground. */
  readonly drops = new Set<number>()

  constructor(private readonly copyId: number) {
    const { veteran } = addVeterans(this.world)
    // The loot of monsters is the same in all runs.
    Object.assign(this.world, { random: () => 0 })
    this.guest = this.login(veteran)
    meetEntryConditions(veteran, copyId)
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
    if (!this.hero.assignedZone!.copyId) this.pass(MATCH_TIME)
    this.guest.arrive()
    const hint =
      'If it belongs to a timed event, EVENTS in src/data/templates/CopyTemplateList.ts must say so'
    if (!this.isInCopy) throw new Error(`The player cannot enter ${nameCopy(copyId)}. ${hint}`)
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
    for (const gift of [
      [equipId(CategoryType.SHOES, 1), 1],
      [items.skinStone, 999],
      [items.atlasPage, 999],
    ]) {
      while (give(this.guest.player, [gift]));
    }
  }

  skipMidnight() {
    this.world.calendar.skipTo(this.world.calendar.midnight() + DAY + 10)
  }

  /**
   * Takes this share of the hit points from every opponent, gathers all ripe plants, and goes on to the next floor if
   * it is open.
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

  /** Does enough for a reward: takes half the hit points of a single boss, or kills each of several opponents once. */
  earnReward() {
    const isBossFight = this.hero.zone!.listFoes(this.hero).length <= 1
    this.fightAndGather(isBossFight ? 0.5 : 1)
  }

  /** Plays until no opponent is left, and until the end of the copy's timed event. */
  finish() {
    for (let round = 0; round < MAX_ROUNDS && this.isInCopy; round++) {
      this.fightAndGather()
      this.waitForOpponents()
    }
    // The merchants' copy is won by bringing the goods to the end of the road.
    if (this.copyId === MERCHANTS) {
      this.hero.teleport(roadPlaces.goal)
      this.guest.ask(codes.TGPS_GET_AWARD)
    }
    if (!this.skipToEventEnd() && this.isInCopy) this.leave()
  }

  /** Waits until the next wave comes, or the copy ends. */
  private waitForOpponents() {
    for (let second = 0; second < MAX_WAVE_DELAY && this.isInCopy; second++) {
      this.pass(1)
      if (!this.hero.zone) this.guest.arrive()
      this.hero.hp = this.hero.maxHp
      // The client leaves the copy at this message.
      if (this.guest.hear(codes.COPY_FINISH).length > 0) this.leave()
      else if (this.hero.zone!.listFoes(this.hero).length > 0) return
    }
  }

  /** Skips to the end of the copy's timed event. Returns false if the copy has no event that is open now. */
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
    const wealth = new Map([['experience', self.exp]])
    const add = (name: string, count: number) => wealth.set(name, (wealth.get(name) ?? 0) + count)
    for (const money of MONEY_KINDS) add(money, countMoney(this.role, money))
    add('anyDiamonds', this.price)
    for (const { templateId, count } of inventory.listAll()) add(nameOf(templateId), count)
    for (const [id, count] of mailsOf(this.role).flatMap(({ gifts }) => gifts)) {
      add(nameOf(id!), count!)
    }
    return wealth
  }

  gainsSince(before: ReadonlyMap<string, number>) {
    const gains = [...this.countWealth()].map(([name, count]) => [name, count - (before.get(name) ?? 0)])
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
    this.world.clock.advance(seconds * 1000)
  }

  private login(role: Role) {
    this.guest = new Guest(this.world, role)
    this.guest.arrive()
    return this.guest
  }
}

type Interruption = (player: CopyPlayer) => void
const noInterruption = () => {}

/**
 * Plays a copy to its end, with an interruption in the middle. Returns what the player has gained, and the entries and
 * levels that he has used.
 */
function playToEnd(copyId: number, interrupt: Interruption, player = new CopyPlayer(copyId)) {
  const before = player.countWealth()
  player.enter()
  player.fightAndGather(0.5)
  interrupt(player)
  player.finish()
  return { gains: player.gainsSince(before), used: player.countUsed() }
}

const titled = (ids: readonly number[]) => ids.map(id => [nameCopy(id), id] as const)

test.each(titled(copyIds))(
  '%s gives the same rewards despite full bags, a lost connection or a new entry',
  (name, copyId) => {
    const usual = playToEnd(copyId, noInterruption)
    expect(usual.gains, `the rewards of ${name}. ${ADVICE}`).not.toEqual({})
    const compared = (cause: string) =>
      `the rewards of ${name} ${cause}, compared with the usual ones. ${ADVICE}`
    const hoarder = new CopyPlayer(copyId)
    hoarder.fillBags()
    expect(playToEnd(copyId, noInterruption, hoarder), compared('with full bags')).toEqual(usual)
    // Leaving a duel loses it, and the next entry leads to another one.
    if (copyId === DUEL) return
    const reconnected = playToEnd(copyId, player => player.reconnect())
    expect(reconnected, compared('after a lost connection')).toEqual(usual)
    const reentered = playToEnd(copyId, player => player.reenterTwice())
    expect(reentered.gains, compared('after leaving and entering it again')).toEqual(usual.gains)
    expect(reentered.used.entries, 'the entries for entering it three times').toBeLessThanOrEqual(
      3 * usual.used.entries,
    )
  },
)

test.each(titled(copyIds.filter(id => !eventByCopy.has(id))))(
  '%s, played over midnight, counts for the day on which it began',
  (name, copyId) => {
    const beforeMidnight = playToEnd(copyId, player => {
      player.finish()
      player.skipMidnight()
    })
    expect(beforeMidnight.used, `what yesterday's run has used of today's entries`).toEqual({
      entries: 0,
      levels: 0,
    })
    const overMidnight = playToEnd(copyId, player => player.skipMidnight())
    const compared = `${name}, played over midnight and compared with a run before midnight. ${ADVICE}`
    expect(overMidnight, compared).toEqual(beforeMidnight)
  },
)

test.each(titled([...eventByCopy.keys()]))(
  '%s gives the rewards that the calendar shows for its event',
  (_name, copyId) => {
    const event = eventByCopy.get(copyId)
    const { award } = rowsOf(TimingActivityTemplateInfo).find(({ templateId }) => templateId === event)!
    const player = new CopyPlayer(copyId)
    const { gains } = playToEnd(copyId, noInterruption, player)
    const missing = award.filter(id => !(nameOf(id) in gains) && !player.drops.has(id)).map(nameOf)
    const what = `rewards of event ${event} in sandbox/content/templates/events that the copy does not give`
    expect(missing, what).toEqual([])
  },
)

/**
 * Does enough for a reward in a timed event, then leaves or stays until its end. Returns all gains of the player, those
 * after he left, and the tips that he got.
 */
function playPart(copyId: number, leaveOrStay: Interruption) {
  const player = new CopyPlayer(copyId)
  const before = player.countWealth()
  player.enter()
  player.earnReward()
  leaveOrStay(player)
  const exitTip = player.readExitTip()
  const afterPart = player.countWealth()
  player.skipToEventEnd()
  return {
    gains: player.gainsSince(before),
    laterGains: player.gainsSince(afterPart),
    exitTip,
    finalTip: player.readExitTip(),
  }
}

test.each(titled([...eventByCopy.keys()].filter(id => id !== BOUNTY && id !== DUEL)))(
  'leaving %s early costs no rewards, or the player is warned',
  (_name, copyId) => {
    const whoStayed = playPart(copyId, noInterruption)
    expect(whoStayed.finalTip ?? '').not.toContain('尚未')
    const whoWasDisconnected = playPart(copyId, player => player.disconnect())
    expect(whoWasDisconnected.gains, 'the rewards after a lost connection').toEqual(whoStayed.gains)

    const { gains, laterGains, exitTip } = playPart(copyId, player => player.leave())
    const hasAllRewards = isDeepStrictEqual(gains, whoStayed.gains)
    const isWarned = /无法获得奖励/.test(descriptions.get(`copy_exit_${copyId}`) ?? '')
    const lost = `the text "copy_exit_${copyId}" in sandbox/content/templates/events/copies.ts must warn of lost rewards`
    expect(hasAllRewards || isWarned, lost).toBe(true)
    if (!exitTip) return
    const tip = `whether the tip "${exitTip}" announces`
    const hasLaterRewards = Object.keys(laterGains).length > 0
    expect(/将在结束时发放/.test(exitTip), `${tip} later rewards`).toBe(hasLaterRewards)
    expect(/结束时在场才有/.test(exitTip), `${tip} rewards for those who stay`).toBe(!hasAllRewards)
  },
)

play('after a lost connection the player can enter every copy again, at no extra cost', async game => {
  muteLog()
  const { role } = await game.enter('云中鹤')
  /** The used entries and the diamonds, as the player sees them. */
  const readCosts = (copyId: number) => {
    const { moneyInfo } = gameData.selfPlayerInfo!
    return {
      entries: gameData.statInfo.getCopyInfo(copyId).currentEnterCount,
      diamonds: moneyInfo.getMoneyCountByType(Purse.diamonds),
      boundDiamonds: moneyInfo.getMoneyCountByType(Purse.boundDiamonds),
    }
  }
  for (const copyId of copyIds) {
    meetEntryConditions(role!, copyId)
    await game.step(10)
    const before = readCosts(copyId)
    await enterCopy(game, copyId)
    await reconnectPlayer(game)
    const refund = `a lost connection gives the entry to ${nameCopy(copyId)} back. ${ADVICE}`
    expect(readCosts(copyId), refund).toEqual(before)
    await enterCopy(game, copyId)
    await leaveCopy(game)
  }
})
