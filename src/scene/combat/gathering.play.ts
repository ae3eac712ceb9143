import { expect } from 'vitest'
import { collects, items, maps } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import type { Game } from '../../../tests/support/Game'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

const SECOND = 60

const touch = () => facade.dispatcher.tell(EventNames.trigger_walkToCollect, collects.herb)

/** Beside the herbs; gives how many he has. */
async function comeToHerbs(game: Game) {
  const role = game.world.addRole('青云', 301, '青云', 1, 10)
  Object.assign(role, { mapId: maps.valley.id, place: valleyPlaces.herbBank })
  const player = await game.enter('青云')
  return { player, count: () => role.inventory.count(items.pillEssence) }
}

play('who gathers goes on, though he hears late that he has the last herb', async game => {
  const { player, count } = await comeToHerbs(game)
  const { send } = player
  player.send = (...news) => void game.clock.after(600, () => send.apply(player, news))
  touch()
  await game.step(40 * SECOND)
  expect(count()).toBeGreaterThan(8)
})

play('whoever touches again and again where herbs grow has them all the same', async game => {
  const { count } = await comeToHerbs(game)
  for (let second = 0; second < 40; second += 2) {
    touch()
    await game.step(2 * SECOND)
  }
  expect(count()).toBeGreaterThan(8)
})

play('where others were faster he waits for the next herb', async game => {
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

play('who begins to fight by himself while he gathers is not called back to the herbs', async game => {
  await comeToHerbs(game)
  const { self } = new Traveller(game)
  touch()
  await game.until('his work', () => self.getCollectId() > 0)
  await new MenuHand(game).press('afk')
  expect([self.stateInfo.getAFK(), self.getCollectId()]).toEqual([true, -1])
})
