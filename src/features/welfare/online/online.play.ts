import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'

play('an online gift can be claimed after a minute, and the next countdown begins', async game => {
  const player = await game.enter('云中鹤')
  const { inventory } = player.role
  const stones = inventory.count(items.strengthStone)
  facade.dispatcher.tell(EventNames.open_onlineAwardPanel)
  await game.see('00:00:5')
  await game.photograph('online-award')
  // A press before the time is up gives nothing.
  new Finger().press(game.find('getBtn')!)
  await game.skip(1)
  await game.until('a gift that is due', () => game.texts().includes('领取'))
  const before = countMoney(player.role, 'boundDiamonds')
  await game.press('getBtn')
  new Finger().press(game.find('getBtn')!)
  await game.see('00:04:5')
  expect([
    inventory.count(items.strengthStone) - stones,
    countMoney(player.role, 'boundDiamonds') - before,
  ]).toEqual([5, 10])
})
