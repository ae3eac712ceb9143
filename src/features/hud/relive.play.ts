import { expect } from 'vitest'
import { maps } from '../../../sandbox/content/ids'
import { countMoney } from '../../../sandbox/server/money'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { ask } from '../../ui/common/ask'

play(
  'who falls again before he hears that he lives has bought one life, however often he pressed',
  async game => {
    const player = await game.enter('云中鹤')
    await new MenuHand(game).flyTo(maps.valley.id)
    const { hero, role } = player
    const fall = () => {
      hero!.hurt(hero!.hp, hero!)
      hero!.tellState()
    }
    const diamonds = () => countMoney(role!, 'diamonds')
    const before = diamonds()
    fall()
    await game.see('10 钻原地复活')
    const answer = holdAnswers(player)
    for (let press = 0; press < 5; press++) {
      await game.press('btn2')
      if (!hero!.isDead) fall()
    }
    expect(before - diamonds()).toBe(10)
    answer()
    await game.step(5)
    await game.see('10 钻原地复活')
    await game.press('btn2')
    await game.until('his next life', () => !hero!.isDead)
    expect(before - diamonds()).toBe(20)
  },
)

play('who has fallen answers one question at a time', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuHand(game).flyTo(maps.valley.id)
  hero!.hurt(hero!.hp, hero!)
  hero!.tellState()
  await game.see('10 钻原地复活')
  ask(null, { text: '是否退出？', yes: () => {} })
  await game.step(10)
  expect(game.texts()).not.toContain('10 钻原地复活')
  await game.pressText('取消')
  await game.see('10 钻原地复活')
})
