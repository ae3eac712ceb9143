import { expect } from 'vitest'
import { lastRun } from '../../../../sandbox/server/eventRuns'
import type { Guest } from '../../../../sandbox/server/Guest'
import { mailsOf } from '../../../../sandbox/server/mails'
import type { Hero } from '../../../../sandbox/server/world/Hero'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { playSlowly } from '../../../../tests/support/playSlowly'
import { recordTips } from '../../../../tests/support/recordTips'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { TimedEvent } from '../../../data/TimedEvent'

const KINGS = 30901

async function startSearch(game: Game) {
  const player = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.kings)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showWOKMatchPanel)
  return player as typeof player & { hero: Hero }
}

/** Another player searches for an opponent, and finds the player who waits. */
async function joinSearch(game: Game, guest: Guest) {
  guest.ask(ProtocolCodes.WAR_OF_KINGS_MATCH)
  await game.until('the duel', () => guest.player.hero.assignedZone?.copyId === KINGS)
  guest.arrive()
  guest.ask(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN)
}

async function arriveAtFight(game: Game, hero: Hero) {
  await game.until('the duel', () => hero.zone?.copyId === KINGS && hero.zone.heroes.size === 2)
  await game.arrive()
  return [...hero.zone!.heroes].find(other => other !== hero)!
}

play(
  'after a won match of the war of kings the client shows the result, and searches for the next opponent',
  async game => {
    const { hero } = await startSearch(game)
    await game.photograph('match')
    const rival = await arriveAtFight(game, hero)
    expect(hero.zone!.isFoe(hero, rival)).toBe(false)
    await game.step(60)
    await game.photograph('opening')
    await game.until('the end of the countdown', () => hero.zone!.isFoe(hero, rival))
    await game.step(30)
    const { skillPad } = new MenuDriver(game).menu
    for (let blow = 0; blow < 12; blow++) {
      await game.press(skillPad.children[0]!)
      await game.step(50)
    }
    await game.photograph('fight')
    expect(rival.hp).toBeLessThan(rival.maxHp)
    rival.hurt(rival.hp, hero)
    await game.see('战斗胜利！获得100%奖励')
    await game.arrive()
    await game.photograph('won')
    expect(gameData.copyInfo.currentId).toBeLessThanOrEqual(0)
    await game.see('正在匹配')
    await game.press('getBtn')
    await game.step(300)
    expect(hero.zone!.copyId).toBe(0)
    expect(lastRun(game.world, KINGS).find(({ role }) => role === hero.role)).toMatchObject({
      score: 3,
      streak: 1,
    })
    await game.skip(1)
    expect(mailsOf(hero.role).at(-1)?.title).toBe('王者之战排名奖励')
  },
)

play('the war of kings matches two waiting players, and a player who disconnects loses', async game => {
  const guest = game.addGuest('甲', { level: 60 })
  const nextGuest = game.addGuest('乙', { level: 60 })
  const { hero } = await startSearch(game)
  await joinSearch(game, guest)
  const rival = await arriveAtFight(game, hero)
  expect(rival).toBe(guest.player.hero)
  await game.until('the end of the countdown', () => hero.zone!.isFoe(hero, rival))
  hero.hurt(hero.hp, rival)
  await game.see('战斗失利！仅获得50%奖励！')
  await game.arrive()
  await game.press('outBtn')
  await game.see('正在匹配')
  await joinSearch(game, nextGuest)
  await arriveAtFight(game, hero)
  nextGuest.leave()
  await game.see('战斗胜利！获得100%奖励')
})

play('in the war of kings a skill leads the player to an opponent who stands still', async game => {
  const guest = game.addGuest('甲', { level: 60 })
  const { hero } = await startSearch(game)
  await joinSearch(game, guest)
  const rival = await arriveAtFight(game, hero)
  await game.until('the end of the countdown', () => hero.zone!.isFoe(hero, rival))
  // Waits until the client knows that the fighters can be attacked.
  await game.step(30)
  const { skillPad } = new MenuDriver(game).menu
  await game.press(skillPad.children[0]!)
  await game.until('a wounded rival', () => rival.hp < rival.maxHp)
})

play(
  'in the war of kings no opponent attacks before the countdown is over, also on a slow phone',
  async game => {
    const { hero } = await startSearch(game)
    const count = () => Number(game.texts().find(text => /^\d$/.test(text)) ?? 0)
    // Lets time pass as on a slow phone, until the condition is met.
    const wait = async (isOver: () => boolean) => {
      while (!isOver()) await playSlowly(game, 0.1)
    }
    await wait(() => count() === 5)
    const rival = [...hero.zone!.heroes].find(other => other !== hero)!
    await wait(() => hero.zone!.isFoe(hero, rival))
    expect(count()).toBeLessThan(2)
  },
)

play('a match that ends after the war of kings is over leads to no further search', async game => {
  const { hero } = await startSearch(game)
  const rival = await arriveAtFight(game, hero)
  await game.until('the end of the countdown', () => hero.zone!.isFoe(hero, rival))
  await game.skip(1)
  rival.hurt(rival.hp, hero)
  await game.see('战斗胜利')
  await game.arrive()
  const heard = recordTips()
  await game.press('outBtn')
  await game.step(60)
  expect([game.find('getBtn'), heard]).toEqual([null, []])
})
