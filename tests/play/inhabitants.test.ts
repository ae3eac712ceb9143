import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { items, maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { Drop } from '../../sandbox/server/world/Drop'
import type { Hero } from '../../sandbox/server/world/Hero'
import { moveToZone } from '../../sandbox/server/world/moveToZone'
import { facade } from '../../src/core/roots'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

let game: Game
let traveller: Traveller
/** The player's character on the server. */
let hero: Hero

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  game = await Game.start()
  hero = (await game.enter()).hero!
  traveller = new Traveller(game)
  moveToZone(hero, game.world.zones.get(maps.valley.id), valleyPlaces.bambooGrove)
  await game.until('the valley', () => hero.zone && facade.panelQuote.getLoadingPercent() === 0)
})

afterAll(() => game.close())

test('a monster that comes near is shown while the player stands still', async () => {
  const { sceneMonsterList } = traveller.scene.sceneInfo
  const stranger = await game.until('a monster beyond his sight', () =>
    [...hero.zone!.monsters.values()].find(({ id, isDead }) => !isDead && !sceneMonsterList.getMonster(id)),
  )
  stranger.pos = { ...hero.pos }
  stranger.hurt(1, hero)
  await game.until('the stranger', () => sceneMonsterList.getMonster(stranger.id))
})

test('an item that was refused to a dead player can be picked up after his revival', async () => {
  const zone = hero.zone!
  const drop = new Drop(game.world.zones.nextId(), [items.copper, 5], { ...hero.pos }, hero.id)
  hero.hp = 0
  zone.addDrop(drop)
  await game.until('a refusal', () => !zone.drops.has(drop.id))
  expect(zone.drops.size).toBe(1)
  hero.hp = hero.maxHp
  await game.until('the copper', () => zone.drops.size === 0)
})
