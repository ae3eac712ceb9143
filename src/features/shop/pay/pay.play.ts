import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { Platform, PlatformButton } from '../../../../tests/support/Platform'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'

const { pay: PAY, leave: LEAVE } = PlatformButton

const platform = new Platform()

play(
  'diamonds are bought with real money, once for each payment',
  async game => {
    const { role } = await platform.enter(game, '云中鹤')
    const diamonds = countMoney(role, 'diamonds')
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
    await game.see('¥ 648')
    await game.step(30)
    await game.photograph('pay')

    // Two packs at once: one page.
    await game.pressText('¥ 198')
    await game.pressText('¥ 328')
    expect(platform.questions.length).toBe(1)
    expect(await platform.press(game, PAY)).toContain('198元')
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    await game.see('成为VIP')
    expect([role.self.vipLevel, gameData.selfPlayerInfo!.vipLevel]).toEqual([4, 4])

    // Who leaves the platform's page pays nothing, and may go on.
    await game.pressText('¥ 6')
    await platform.press(game, LEAVE)
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    for (let i = 0; i < 2; i++) {
      await game.pressText('¥ 648')
      await platform.press(game, PAY)
    }
    // His account there holds no more, and he reads so.
    await game.pressText('¥ 648')
    await platform.press(game, PAY)
    expect(await platform.press(game, 0)).toBe('平台账户余额不足')
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)
