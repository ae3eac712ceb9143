import { expect } from 'vitest'
import { collectPoints, items, maps } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import type { Game } from '../../../tests/support/Game'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

const SECOND = 60

const touch = () => facade.dispatcher.tell(EventNames.trigger_walkToCollect, collectPoints.herb)

/** Places the player beside the herbs. `count` returns how many of their items he has. */
async function comeToHerbs(game: Game) {
  const role = game.world.addRole('青云', 301, '青云', 1, 10)
  Object.assign(role, { mapId: maps.valley.id, pos: valleyPlaces.herbBank })
  const player = await game.enter('青云')
  return { player, count: () => role.inventory.count(items.pillEssence) }
}

play('gathering goes on although the messages of the server arrive late', async game => {
  const { player, count } = await comeToHerbs(game)
  const { send } = player
  player.send = (...news) => void game.clock.after(600, () => send.apply(player, news))
  touch()
  await game.step(40 * SECOND)
  expect(count()).toBeGreaterThan(8)
})

play('repeated requests to gather do not keep the player from gathering', async game => {
  const { count } = await comeToHerbs(game)
  for (let second = 0; second < 40; second += 2) {
    touch()
    await game.step(2 * SECOND)
  }
  expect(count()).toBeGreaterThan(8)
})

play('a player who finds no herb waits until one has grown back', async game => {
  const { player, count } = await comeToHerbs(game)
  const { zone } = player.hero
  const grow = (isRipe: boolean) => {
    for (const plant of zone!.plants.values()) {
      plant.isRipe = isRipe
      zone!.showPlant(plant)
    }
  }
  grow(false)
  touch()
  await game.step(5 * SECOND)
  expect(count()).toBe(0)
  grow(true)
  await game.step(5 * SECOND)
  expect(count()).toBeGreaterThan(0)
})

play('automatic fighting that is started while gathering ends the gathering', async game => {
  await comeToHerbs(game)
  const { self } = new Traveller(game)
  touch()
  await game.until('his work', () => self.getCollectId() > 0)
  await new MenuDriver(game).press('afk')
  expect([self.stateInfo.getAFK(), self.getCollectId()]).toEqual([true, -1])
})
