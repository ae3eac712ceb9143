import { expect } from 'vitest'
import { maps, monsters } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'

play('who fights by himself fells several foxes with one skill', async game => {
  const { hero } = await game.enter('云中鹤')
  const hand = new MenuHand(game)
  await hand.flyTo(maps.valley.id)
  hand.scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  const { self } = new Traveller(game)
  await game.until('a fight', () => self.stateInfo.getAFK(), 6000)
  await game.step(86)
  await game.photograph('fight')
  const foxes = [...hero!.zone!.monsters.values()].filter(({ row }) => row.id === monsters.foxSpirit.id)
  expect(foxes.filter(({ isDead }) => isDead).length).toBeGreaterThan(3)
})
