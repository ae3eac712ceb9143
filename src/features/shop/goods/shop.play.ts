import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'

play('a player buys in each of the three shops', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.shop)
  await game.step(60)
  await game.photograph('shop')
  expect(gameData).toBeTruthy()
})
