import { expect } from 'vitest'
import { copies } from '../../../sandbox/content/copies'
import { maps } from '../../../sandbox/content/ids'
import { properties } from '../../../sandbox/content/properties'
import { sendStrength } from '../../../sandbox/server/growth'
import { countMoney } from '../../../sandbox/server/money'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { ask } from '../../ui/common/ask'

const CONGRATULATION = '恭喜你获得参与更高难度PVE挑战和PVP对抗活动资格'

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

play('who lies slain as his rank rises reads it behind the copy, and the next role does not', async game => {
  const player = await game.enter('云中鹤')
  let attack = 0
  game.world.strengths.push(({ id }) => properties({ attack: id === player.role.id ? attack : 0 }))
  const fallAndRise = async () => {
    facade.copyMessageSender.sendEnterCopy(copies.WAIGUAN_COPYID)
    await game.until('the copy', () => gameData.copyInfo.currentId > 0)
    await game.arrive()
    const { hero } = game.world.playing()[0]!
    hero.hurt(hero.hp, hero)
    hero.tellState()
    await game.see('10 钻原地复活')
    attack += 50_000
    sendStrength(game.world.playing()[0]!)
    await game.step(30)
    expect(game.texts()).not.toContain(CONGRATULATION)
  }
  await fallAndRise()
  facade.copyTester.exitCopy()
  await game.see(CONGRATULATION)
  await game.arrive()
  await game.press('OKBtn_Copy0')
  await fallAndRise()
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('听雪楼主')
  await game.step(30)
  expect(game.texts()).not.toContain(CONGRATULATION)
})
