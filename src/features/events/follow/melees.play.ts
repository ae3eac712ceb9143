import { expect } from 'vitest'
import { arenaPlaces } from '../../../../sandbox/content/places'
import { lastRun } from '../../../../sandbox/server/eventRuns'
import type { Hero } from '../../../../sandbox/server/world/Hero'
import { distance } from '../../../../sandbox/server/world/space'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import { enterCopyRequest } from '../../copy/copyMessages'

async function enterMelee(game: Game, event: number, copyId: number) {
  const { hero } = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(event)
  await game.step(10)
  facade.copyTester.enterCopy(copyId, 0)
  await game.until('the melee', () => hero!.zone?.copyId === copyId && game.find('myScoreLabel'))
  await game.arrive()
  return hero!
}

const findFoe = (hero: Hero) =>
  [...hero.zone!.heroes].find(other => !other.player && hero.zone!.isFoe(hero, other))!

play(
  "in the melee of three camps the player scores against other camps, and can't attack his own",
  async game => {
    const hero = await enterMelee(game, TimedEvent.campMelee, 30301)
    const place = hero.zone!
    const comrades = [...place.heroes].filter(
      other => other !== hero && place.sideOf(other) === place.sideOf(hero),
    )
    expect(comrades.map(comrade => place.isFoe(hero, comrade))).toEqual([false, false])
    const foe = findFoe(hero)
    foe.hurt(foe.hp, hero)
    await game.until('the score', () => gameData.warDatas.daLuanDouInfo.selfScore === 10)
    await game.step(30)
    await game.photograph('camps')
    const own = [1, 2, 3].filter(camp => game.find(`ownFlag${camp}`))
    expect(own).toEqual([place.sideOf(hero)])
    expect(gameData.warDatas.daLuanDouInfo.camps.get(place.sideOf(hero))).toEqual({ players: 3, score: 10 })
    await game.skip(1)
    await game.see('你所在阵营获得第')
    await game.arrive()
    await game.photograph('camps-result')
  },
)

play("a player who has lost three lives in the melee is out, and can't enter again", async game => {
  const hero = await enterMelee(game, TimedEvent.melee, 31401)
  const foe = findFoe(hero)
  foe.hurt(foe.hp, hero)
  await game.step(30)
  await game.photograph('melee')
  expect(game.texts()).toEqual(expect.arrayContaining(['2命', '3命']))
  const die = () => {
    hero.hurt(hero.hp, findFoe(hero))
    hero.broadcastState()
  }
  for (let life = 2; life > 0; life--) {
    die()
    await game.see('10 钻原地复活')
    await game.press('btn2')
    await game.until('the player to revive', () => !hero.isDead && !game.texts().includes('10 钻原地复活'))
  }
  die()
  await game.see('0命')
  await game.step(30)
  expect(game.texts()).not.toContain('10 钻原地复活')
  await game.see('恭喜你获得第')
  await game.arrive()
  await game.photograph('melee-result')
  expect(lastRun(game.world, 31401).some(({ role }) => role === hero.role)).toBe(true)
  await game.press('outBtn')
  facade.copyTester.enterCopy(31401, 0)
  await game.see('生命数已用完')
  // Outside the melee, lives are not counted.
  hero.hurt(hero.hp, hero)
  hero.broadcastState()
  await game.see('安全复活')
})

play(
  'automatic fighting in the melee goes to the middle of the map, and attacks a player who stands still',
  async game => {
    const guest = game.addGuest('甲', { level: 60 })
    const hero = await enterMelee(game, TimedEvent.melee, 31401)
    for (const other of [...hero.zone!.heroes]) if (!other.player) other.comeHome()
    expect(distance(hero.pos, arenaPlaces.middle)).toBeGreaterThan(300)
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
    await game.until('the player in the middle', () => distance(hero.pos, arenaPlaces.middle) < 50)
    guest.post(enterCopyRequest, { copyId: 31401, mission: 0 })
    guest.arrive()
    const rival = guest.player.hero
    expect(rival.zone === hero.zone).toBe(true)
    await game.until('a wounded rival', () => rival.hp < rival.maxHp)
  },
)
