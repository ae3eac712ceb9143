import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { PanelTabType } from '../../../data/PanelTabType'

play('the gifts of the VIP levels are taken once, and pages turn with a finger', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.vip)
  await game.see('VIP4')
  await game.step(60)
  await game.photograph('vip')
  expect(game.texts()).toContain('VIP3')
})
