import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { advanceProgressOf } from '../../../../sandbox/server/advance'
import { sendItems } from '../../../../sandbox/server/goods'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import { soulPoints } from '../soulPoints'

const { style_Horse: MOUNT, style_Wind: WINGS } = CommonStaticType
const { waiGuan_soul } = PanelTabType

const numberOf = (game: Game, name: string) => Number(game.find<QVLabel>(name)!.text)
const ringOf = (game: Game) => {
  const { x, y } = game.find('selectImg')!
  return [x, y]
}

play('after its eighth point a soul begins a new round', async game => {
  const { role } = await game.enter('云中鹤')
  // The panel opens with the companion of the weekday, the wings.
  await game.openTab(waiGuan_soul)
  expect(ringOf(game)).toEqual(soulPoints[WINGS]![0])
  await game.pressText('坐骑')
  await game.step(60)
  await game.photograph('soul')
  expect(ringOf(game)).toEqual(soulPoints[MOUNT]![7])
  for (const level of [8, 9]) {
    const fight = numberOf(game, 'combatLabel')
    const [attack, gain] = [numberOf(game, 'proValue1'), numberOf(game, 'proPlusValue1')]
    new Finger().press(game.find('upBtn')!)
    new Finger().press(game.find('upBtn')!)
    await game.step(90)
    expect(advanceProgressOf(role, MOUNT).soulLevel).toBe(level)
    expect(numberOf(game, 'proValue1')).toBe(attack + gain)
    expect(numberOf(game, 'combatLabel')).toBeGreaterThan(fight)
    expect(ringOf(game)).toEqual(soulPoints[MOUNT]![level - 8])
  }
  await game.photograph('soul-second-round')
  await game.pressText('仙宠')
  await game.see('已提升到顶级')
  expect(game.find('selectImg')).toBeNull()
  await game.step(30)
  await game.photograph('soul-top')
})

play('a player without soul pills is led to the recharge gifts that contain them today', async game => {
  const player = await game.enter('云中鹤')
  const { inventory } = player.role
  inventory.removeByTemplate(items.soulPill, inventory.count(items.soulPill))
  sendItems(player)
  await game.openTab(waiGuan_soul, 1)
  await game.pressText('获 得')
  await game.see('魂魄丹可通过每日累充获得')
  await game.pressText('飞羽')
  await game.pressText('获 得')
  await game.see('是否前往')
  await game.pressText('确定')
  await game.until('the daily payments', () => !game.find('selectImg') && game.find('closeBtn'))
  await game.step(60)
  await game.photograph('soul-payments')
})
