import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import type { ZhuoYaoItemInfo } from '../ZhuoYaoInfo'

play(
  'a player who has caught enough imps of all three kinds gets three boxes, and leaves the event',
  async game => {
    const { hero, role } = await game.enter('云中鹤')
    game.world.calendar.skipToEvent(TimedEvent.impHunt)
    await game.step(10)
    facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel)
    await game.step(30)
    await game.photograph('match')
    await game.until('the hunt', () => gameData.copyInfo.currentId > 0 && game.find('box1'))
    expect(game.find('getBtn')).toBeNull()
    await game.step(60)
    await game.photograph('imps')
    expect(game.texts().filter(text => text === '0/20')).toHaveLength(3)
    expect(game.texts().join(), 'what its seconds are').toMatch(/剩余时间,\d+秒/)
    // Automatic fighting finds all three kinds of imps.
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
    const [{ monsters }] = gameData.warDatas.zhuoyaoInfo.items as [ZhuoYaoItemInfo]
    await game.until('an imp of each kind', () => monsters.every(({ hasCount }) => hasCount > 0), 6000)
    await game.photograph('imps-caught')
    // The skill with the strong net also works right after the plain one.
    const { zhuoYao_pugong: net, zhuoYao_lianji: chain } = gameData.skillItemList
    await game.until('a throw of the plain net', () => net.getLeftCD() > 950)
    new Traveller(game).scene.sceneInfo.setCurrentSkill(chain)
    await game.until('a throw of the strong net', () => role.skillTimes.has(chain.id))
    // To save time, the test itself kills the imps that are still needed. They respawn, and bots catch some of them.
    const isDone = () => game.texts().some(text => text.includes('所有捉妖奖励'))
    for (let round = 0; round < 100 && !isDone(); round++) {
      for (const imp of hero.zone!.monsters.values()) if (!imp.isDead) imp.hurt(imp.hp, hero)
      await game.step(100)
    }
    expect(isDone()).toBe(true)
    await game.photograph('imps-done')
    await game.until('the city', () => gameData.copyInfo.currentId <= 0, 900)
    expect(hero.zone?.copyId ?? 0).toBe(0)
  },
)

play('the imp hunt has three entries a day, and a cancelled search does not lead into it', async game => {
  await game.enter('云中鹤')
  facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel)
  await game.see('活动尚未开启')
  game.world.calendar.skipToEvent(TimedEvent.impHunt)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel)
  await game.press('getBtn')
  await game.step(300)
  expect(gameData.copyInfo.currentId).toBeLessThanOrEqual(0)
  for (let i = 0; i < 3; i++) {
    facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel)
    await game.until('the hunt', () => gameData.copyInfo.currentId > 0 && game.find('box1'))
    facade.copyTester.exitCopy()
    await game.until('the city', () => gameData.copyInfo.currentId <= 0 && !game.find('box1'))
    await game.arrive()
  }
  facade.dispatcher.tell(EventNames.war_showZhuoYaoMatchPanel)
  await game.see('次数已用完')
  expect(game.find('getBtn')).toBeNull()
})
