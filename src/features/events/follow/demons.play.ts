import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { give } from '../../../../sandbox/server/goods'
import { countMoney } from '../../../../sandbox/server/money'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import type { Label } from '../../../engine/Label'
import { isAffordable, listOffers } from './souls'

play(
  'demons drop souls, which can be exchanged for treasures, and a refresh of the offers costs diamonds',
  async game => {
    const player = await game.enter('云中鹤')
    const { role, hero } = player
    game.world.calendar.skipToEvent(TimedEvent.demonHunt)
    await game.step(10)
    facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel)
    await game.until('the hunt', () => gameData.copyInfo.currentId > 0 && game.find('duiHuanBtn'))
    await game.arrive()
    const demons = [...hero!.zone!.monsters.values()]
    for (const demon of demons.slice(0, 12)) demon.hurt(demon.hp, hero!)
    expect(new Set([...hero!.zone!.drops.values()].map(({ gift }) => gift[0]))).toEqual(
      new Set([items.demonSoul, items.devilSoul]),
    )
    await game.step(30)
    // Bots may have killed some of the twelve demons first, so their experience can be missing.
    expect(gameData.warDatas.lieMoInfo.exp).toBeGreaterThan(6 * 60 * role!.self.level)
    expect(game.find<Label>('expLabel')!.text, 'both in ten thousands').toMatch(/^\d{1,3}\/\d+万$/)
    await game.photograph('demons')
    give(game.world.activePlayers()[0]!, [
      [items.demonSoul, 60],
      [items.devilSoul, 30],
    ])
    hero!.zone!.monsters.clear()
    await game.step(120)
    await game.press('duiHuanBtn')
    await game.step(60)
    await game.photograph('exchange')
    const [offer] = listOffers()
    const needs = offer!.materialList.map(([, need = 0]) => need)
    expect([needs, needs.map(need => need - 1)].map(held => isAffordable(offer!, held))).toEqual([
      true,
      false,
    ])
    const souls = role!.inventory.count(items.demonSoul)
    const diamonds = countMoney(role!, 'anyDiamonds')
    await game.pressText('兑 换')
    await game.until('the exchange', () => role!.inventory.count(items.demonSoul) < souls)
    expect(game.texts()).not.toContain('刷新成功')
    // Waits until older tips are gone: only three fit on the screen.
    await game.step(120)
    await game.press('freshBtn')
    await game.pressText('确定')
    await game.see('刷新成功')
    expect(countMoney(role!, 'anyDiamonds')).toBe(diamonds - 2)
    await game.see('花费4钻石')
  },
)
