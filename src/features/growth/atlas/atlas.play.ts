import { expect } from 'vitest'
import { items, soulStoneId } from '../../../../sandbox/content/ids'
import { fairies } from '../../../../sandbox/content/templates/growth/fashions'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVLabel } from '../../../ui/widgets/QVLabel'

const { tuJian, huanZhuang, tuJianYaoJing, property } = PanelTabType

const textOf = (game: Game, name: string) => game.find<QVLabel>(name)!.text
const numbers = (game: Game) => ['combatLabel', 'totalLabel', 'baseProValue'].map(name => textOf(game, name))
const pressUpgrade = (game: Game, card: number) =>
  new Finger().press(game.find('itemPanel')!.children[card]!.getChildByName('upBtn')!)

play('cards that are upgraded while another page is shown count in the totals', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(tuJian)
  await game.step(60)
  await game.photograph('atlas')
  const stars = () => Number(textOf(game, 'totalLabel'))
  const fight = () => Number(textOf(game, 'combatLabel'))
  const [before, strength] = [stars(), fight()]

  const answer = holdAnswers(player)
  for (const card of [0, 1, 2]) pressUpgrade(game, card)
  pressUpgrade(game, 0)
  await game.step(10)
  await game.pressText('天神宝物')
  await game.step(60)
  await game.photograph('atlas-treasures')
  answer()
  await game.step(60)
  expect(stars()).toBe(before + 3)
  expect(fight()).toBeGreaterThan(strength)
  await game.pressText('神将')
  await game.step(10)
  const told = numbers(game)
  await game.press('closeBtn')
  await game.openTab(tuJian)
  await game.step(60)
  expect(numbers(game)).toEqual(told)
})

play('an upgraded card adds its property and the bonus that it unlocks', async game => {
  await game.enter('云中鹤')
  await game.openTab(tuJian)
  await game.pressText('仙尊')
  await game.step(10)
  pressUpgrade(game, 0)
  await game.step(10)
  const readAttack = async () => {
    await game.openTab(property)
    await game.step(70)
    return Number(textOf(game, 'proValue2'))
  }
  const before = await readAttack()
  await game.openTab(tuJian)
  await game.pressText('仙尊')
  await game.step(10)
  await game.see('全1星激活下条属性')
  const [, promised = 0] = /\+(\d+)/.exec(textOf(game, 'upLabel')) ?? []
  const [, lit = 0] = /\+(\d+)/.exec(textOf(game, 'starProValue1')) ?? []
  pressUpgrade(game, 1)
  await game.see('全3星激活下条属性')
  expect(await readAttack()).toBe(before + Number(promised) + Number(lit))
})

play('a reward box of the atlas can be claimed only once', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(tuJian)
  await game.step(30)
  for (const card of [0, 1, 2]) pressUpgrade(game, card)
  await game.see('可领取')
  const iron = role.inventory.count(items.godIron)
  await game.press('box1')
  await game.pressText('领取')
  await game.press('box1')
  await game.step(60)
  expect(role.inventory.count(items.godIron)).toBe(iron + 5)
  expect(gameData.fashionInfo.tuJianAwardRecord).toEqual([5])
  await game.photograph('atlas-box')
})

play('the outfit sets count the pieces that the player owns', async game => {
  await game.enter('云中鹤')
  await game.openTab(huanZhuang)
  await game.see('碧落 3/4')
  await game.see('获得4个形象激活新属性')
  await game.step(60)
  await game.photograph('sets')
})

play('soul stones are spent only on a fairy that is shown', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(tuJianYaoJing)
  const dots = () => game.find('itemView')!.children.filter(card => card.getChildByName('popIcon')?.visible)
  // The red dots come some time after the login.
  await game.until('a dot on each card', () => dots().length === 8)
  await game.photograph('fairies')
  const stones = () => fairies.map(({ templateId }) => role.inventory.count(soulStoneId(templateId)))
  const before = stones()
  const area = game.find('itemView')!.toScene({ x: 400, y: 200 })
  const slide = (by: number) =>
    new Finger()
      .down(area.x, area.y)
      .move([area.x + by, area.y])
      .up(area.x + by, area.y)
  slide(-40)
  await game.step(10)
  expect(game.find('selectImg')).not.toBeNull()
  slide(-60)
  // "Coming soon" must not appear over the cards of the first page.
  expect(game.texts()).not.toContain('敬请期待')
  await game.see('敬请期待')
  await game.until('the second page', () => !game.find('selectImg'))
  await game.see('请选择妖精')
  expect(game.find('upBtn')).toBeNull()
  await game.photograph('fairies-second')
  expect(stones()).toEqual(before)
  await game.press(game.find('itemView')!.children[0]!)
  await game.see('可激活')
  await game.step(20)
  // The second tap of a double tap does not pay for the next star.
  await game.doubleTap(game.find('upBtn')!)
  await game.see('升星')
  await game.step(5)
  expect(stones()).toEqual([...before.slice(0, 8), before[8]! - 1])
})
