import { afterEach, beforeEach, expect, test } from 'vitest'
import { equipId, items } from '../../sandbox/content/ids'
import { give } from '../../sandbox/server/goods'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { GameEvent } from '../../src/core/GameEvent'
import { facade, gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
import { EventNames } from '../../src/data/EventNames'
import { NumberPanel } from '../../src/ui/common/NumberPanel'
import { Money } from '../../src/ui/common/pay'
import { Game } from '../support/Game'

const RING = equipId(CategoryType.RING, 1)

let game: Game
let player: ActivePlayer

beforeEach(async () => {
  game = await Game.start()
  player = await game.enter()
  await game.step(40)
})

afterEach(() => game.close())

const findItem = (templateId: number) => gameData.itemInfoList.getItemInfoByTempId(templateId)!
const countCopper = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(Money.copper)!

test('the buttons in the tip of an item put on a ring and sell a potion', async () => {
  give(player, [[RING, 1]])
  await game.step(5)
  const ring = findItem(RING)
  facade.tipsManager.showBagItemTip(ring)
  await game.pressText('装备')
  // New equipment is also put on automatically, but not so soon.
  await game.step(20)
  expect(gameData.itemInfoList.getBodyEquipByType(CategoryType.RING)).toBe(ring)

  const before = countCopper()
  const potion = findItem(items.healingPotion)
  facade.tipsManager.showBagItemTip(potion)
  await game.pressText('出售')
  await game.until('the money', () => countCopper() > before)
  expect(findItem(items.healingPotion)).toBeUndefined()
  expect(game.texts()).not.toContain(potion.getName())
})

test('the number on the keypad is the number of boxes that are opened', async () => {
  give(player, [[items.woodenBox, 20]])
  await game.step(10)
  const boxes = findItem(items.woodenBox)
  const owned = boxes.count
  type Request = ConstructorParameters<typeof NumberPanel>
  const open = ({ data }: GameEvent<Request>) => facade.layerManager.showPanel(new NumberPanel(...data!))
  facade.dispatcher.addEventListener(EventNames.common_showNumberPanel, open, game)
  facade.tipsManager.showBagItemTip(boxes)
  await game.pressText('使用')
  for (const key of ['numBtn1', 'numBtn2', 'buyBtn']) await game.press(key)
  await game.until('twelve boxes less', () => boxes.count === owned - 12)
})
