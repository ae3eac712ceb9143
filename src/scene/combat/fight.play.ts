import { expect } from 'vitest'
import { maps, monsters } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'

const SECOND = 60

play('who fights by himself fells several foxes with one skill', async game => {
  const { hero } = await game.enter('云中鹤')
  const hand = new MenuHand(game)
  await hand.flyTo(maps.valley.id)
  hand.scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  const { self } = new Traveller(game)
  await game.until('a fight', () => self.stateInfo.getAFK(), 6000)
  await game.step(44)
  await game.photograph('fight')
  const foxes = [...hero!.zone!.monsters.values()].filter(({ row }) => row.id === monsters.foxSpirit.id)
  expect(foxes.filter(({ isDead }) => isDead).length).toBeGreaterThan(3)
})

play('who has slain somebody rides on as soon as the fight is over', async game => {
  await game.enter('云中鹤')
  await new MenuHand(game).flyTo(maps.valley.id)
  const traveller = new Traveller(game)
  await traveller.walkTo(valleyPlaces.bambooGrove)
  await traveller.slay(await traveller.findMonster())
  await game.step(5 * SECOND)
  await traveller.mount()
})
