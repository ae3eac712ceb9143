import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { play } from '../../../../tests/support/play'
import { PanelTabType } from '../../../data/PanelTabType'

play(
  'a new name may have five letters and a space behind them, but not be the name of another player',
  async game => {
    const player = await game.enter('云中鹤')
    const diamonds = () => countMoney(player.role, 'anyDiamonds')
    const before = diamonds()
    await game.openTab(PanelTabType.property)
    const names = [
      ['云', '角色名称长度为2-5个字', before],
      ['听雪楼主 ', '该名称已被使用', before],
      ['天外飞仙客 ', '改名成功', before - 500],
    ] as const
    for (const [name, answer, left] of names) {
      if (!game.texts().includes('改名')) await game.press('renameBtn')
      await game.press('nameLabel')
      await game.write(name)
      await game.photograph(`rename-${name.length}`)
      await game.press('btn1')
      await game.see(answer)
      expect(diamonds()).toBe(left)
      await game.step(90)
    }
    await game.see('天外飞仙客(Lv')
  },
)
