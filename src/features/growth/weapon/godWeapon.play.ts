import { expect, vi } from 'vitest'
import { equipmentOf } from '../../../../sandbox/server/equipment'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { muteServer } from '../../../../tests/support/muteServer'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVCheckBox } from '../../../ui/widgets/QVCheckBox'

const { weaponGod } = PanelTabType

const cardsOf = (game: Game) => game.find('weaponLayer')!.children
const press = (game: Game, card: number, name: string) =>
  new Finger().press(cardsOf(game)[card]!.getChildByName(name)!)
const ticks = (game: Game) =>
  cardsOf(game).map(card => (card.getChildByName('checkBox') as QVCheckBox).getSelected())

play('the fifth star of a god weapon activates the next god weapon', async game => {
  const player = await game.enter('云中鹤')
  const { godWeapons } = equipmentOf(player.role)
  await game.openTab(weaponGod)
  await game.step(60)
  await game.photograph('god-weapons')
  const said = vi.spyOn(facade.tipsManager.quickTip, 'show')
  const tips = () => said.mock.calls.splice(0).map(([text]) => text)

  // The server does not answer.
  const speak = muteServer(player)
  press(game, 0, 'checkBoxBtn')
  await game.step(30)
  speak()
  expect([tips(), ticks(game)]).toEqual([[], [true, false, false]])

  press(game, 0, 'upBtn')
  press(game, 0, 'upBtn')
  await game.step(30)
  expect([...godWeapons]).toEqual([
    [1, 5],
    [2, 1],
  ])
  expect(tips()).toEqual(['火云刀神兵激活成功', '神兵升星成功'])
  press(game, 1, 'checkBoxBtn')
  await game.step(30)
  expect([tips(), ticks(game)]).toEqual([['成功装上神兵'], [false, true, false]])
  press(game, 2, 'checkBoxBtn')
  expect(tips()).toEqual(['该神兵未激活'])
  await game.photograph('god-weapons-two')
})

play('a player without god weapons is led to the payment panel', async game => {
  await game.enter('听雪楼主')
  await game.openTab(weaponGod)
  await game.see('金箍棒达到蓝5星自动激活')
  await game.photograph('god-weapons-asleep')
  press(game, 0, 'upBtn')
  await game.see('再充值')
})
