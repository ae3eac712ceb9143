import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { PanelTabType } from '../../../data/PanelTabType'

play('the gift of a VIP level is taken once, and pages turn with a finger', async game => {
  const { role } = await game.enter('云中鹤')
  role.self.vipLevel = 4
  await game.openTab(PanelTabType.vip)
  await game.see('VIP4')
  await game.step(60)
  await game.photograph('vip')

  const finger = new Finger()
  finger.down(600, 330).move([500, 330], [400, 330]).up(400, 330)
  await game.see('VIP5')
  finger.down(400, 330).move([500, 330], [600, 330]).up(600, 330)
  await game.until('the page before', () => !game.texts().includes('VIP5'))
  expect(role.inventory.count(items.boundDiamond)).toBe(0)
})
