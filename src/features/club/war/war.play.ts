import { expect } from 'vitest'
import { arenaPlaces } from '../../../../sandbox/content/places'
import { clubOf } from '../../../../sandbox/server/clubs'
import { clubWarRecordsOf } from '../../../../sandbox/server/clubWarRecords'
import type { Hero } from '../../../../sandbox/server/world/Hero'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { TimedEvent } from '../../../data/TimedEvent'

async function enter(game: Game) {
  const { hero, role } = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.clubWar)
  clubWarRecordsOf(game.world).signedUpClubs.add(clubOf(role!)!)
  await game.step(10)
  const { JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
  facade.copyTester.enterCopy(JIAZUWAR_COPYID, 0)
  await game.until('the club war', () => hero!.zone?.copyId === JIAZUWAR_COPYID && game.find('teamInfoView'))
  await game.arrive()
  return hero!
}

/** Gives the player a crystal, and sends all bots away so that nobody attacks him on his way. */
async function take(game: Game, hero: Hero) {
  const zone = hero.zone!
  for (const other of [...zone.heroes]) if (!other.player) other.comeHome()
  await new Traveller(game).walkTo(arenaPlaces.south)
  zone.gathered.emit(hero, [...zone.plants.values()][0]!)
  await game.until('the crystal', () => gameData.skillItemList.getState() === 1)
}

play('a crystal is handed in when the player passes a hand-in point of his side', async game => {
  const hero = await enter(game)
  await game.see('Lv.0')
  const exit = new MenuDriver(game).menu.icons.get('exit')!
  await game.until('the time that is left of this war', () => /^1[45]:\d\d$/.test(exit.getLabel()))
  await game.photograph('war')
  await take(game, hero)
  await game.step(20)
  await game.photograph('war-crystal')
  new Finger().press(new MenuDriver(game).menu.skillPad.children[0]!)
  await game.until('points', () => gameData.warDatas.jiazuWarInfo.selfScore === 10)
  expect(gameData.skillItemList.getState()).toBe(0)
  await game.step(60)
  expect(game.texts()).not.toContain('水晶已掉落')

  await take(game, hero)
  hero.hurt(hero.hp, hero)
  await game.see('水晶已掉落')
})

play('if the server refuses a crystal, the client hands it in again', async game => {
  const hero = await enter(game)
  await take(game, hero)
  const { menu, scene } = new MenuDriver(game)
  let count = 0
  scene.scenePanelController.warMessageSender.sendJiazuSubmit = () => count++
  new Finger().press(menu.skillPad.children[0]!)
  const answer = holdAnswers(hero.player!)
  await game.until('a request', () => count === 1)
  const { x, y } = arenaPlaces.west
  const traveller = new Traveller(game)
  await traveller.walkTo({ x: x + 120, y })
  expect(count).toBe(1)
  answer()
  await game.step()
  await traveller.walkTo(arenaPlaces.south)
  await traveller.walkTo({ x: x + 120, y })
  expect(count).toBeGreaterThan(1)
})

play('encouragements can be bought for the player and for the club', async game => {
  await enter(game)
  await game.press('inspireBtn')
  await game.see('全体攻击+0%')
  await game.step(20)
  await game.photograph('war-inspire')
  await game.press('inspireBtn')
  await game.see('提升')
  await game.pressText('确定')
  await game.until('the result', () => /鼓励成功|鼓舞失败/.test(game.texts().join()))
  const { personGuwuInfo } = gameData.warDatas.jiazuWarInfo
  expect(personGuwuInfo.some(({ level, addRate }) => level + addRate > 0)).toBe(true)
})
