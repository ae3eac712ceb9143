import { expect } from 'vitest'
import { roadPlaces } from '../../../../sandbox/content/places'
import { countMoney } from '../../../../sandbox/server/money'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { TimedEvent } from '../../../data/TimedEvent'
import { point } from '../../../scene/messages/sceneRecords'

const MERCHANT_RUN = 31201

play(
  'a merchant loses goods when he dies, wins goods from others, and is paid for what he delivers',
  async game => {
    const player = await game.enter('云中鹤')
    const { role } = player
    const hero = player.hero!
    game.world.calendar.skipToEvent(TimedEvent.merchants)
    await game.step(10)
    facade.copyTester.enterCopy(MERCHANT_RUN, 0)
    await game.until('the merchant run', () => hero.zone?.copyId === MERCHANT_RUN && game.find('skillIcon'))
    await game.arrive()
    const [robber, victim] = [...hero.zone!.heroes].filter(other => other !== hero)
    hero.hp = 1
    hero.hurt(1, robber!)
    await game.see('被人劫货，损失200份货物')
    victim!.hurt(victim!.hp, hero)
    await game.see('劫货成功，获得200份货物')
    await game.photograph('road')
    // A countdown shows the last seconds of the event.
    game.world.calendar.skipTo(game.world.calendar.findOpenEvent(TimedEvent.merchants)!.to - 80)
    await game.see('80秒')
    hero.hp = hero.maxHp
    const copper = countMoney(role!, 'copper')
    const goal = { ...roadPlaces.goal, x: roadPlaces.goal.x + 260 }
    hero.teleport(goal)
    hero.broadcast(ProtocolCodes.PLAYER_FIX_POS, out => {
      out.writeNumber(hero.id)
      point.write(out, goal)
    })
    await game.step(30)
    // The caption below the icon is a button, too.
    await game.press('skillBar')
    await game.see('货物提交，即将退出')
    expect(game.find('timeLabel')).toBeNull()
    await game.photograph('road-end')
    await game.until('the city', () => gameData.copyInfo.currentId <= 0, 400)
    expect(countMoney(role!, 'copper') - copper).toBe(150_000)
    await game.see('获得挑战奖励')
  },
)
