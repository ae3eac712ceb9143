import { afterEach, beforeEach, expect, test } from 'vitest'
import { equipId, items } from '../../sandbox/content/ids'
import { give } from '../../sandbox/server/goods'
import type { Playing } from '../../sandbox/server/Player'
import type { GameEvent } from '../../src/core/GameEvent'
import { facade, gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
import { EventNames } from '../../src/data/EventNames'
import { NumberPanel } from '../../src/ui/common/NumberPanel'
import { Game } from '../support/Game'

const RING = equipId(CategoryType.RING, 1)
const COPPER = 3

let game: Game
let player: Playing

beforeEach(async () => {
  game = await Game.start()
  player = await game.enter()
  await game.step(40)
})

afterEach(() => game.close())

const held = (templateId: number) => gameData.itemInfoList.getItemInfoByTempId(templateId)!
const copper = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(COPPER)!

test('a player puts on a ring and sells what he does not need, from the tips of his things', async () => {
  give(player, [[RING, 1]])
  await game.step(5)
  const ring = held(RING)
  facade.tipsManager.showBagItemTip(ring)
  await game.pressText('装备')
  // Sooner than it would put itself on.
  await game.step(20)
  expect(gameData.itemInfoList.getBodyEquipByType(CategoryType.RING)).toBe(ring)

  const before = copper()
  const potion = held(items.healingPotion)
  facade.tipsManager.showBagItemTip(potion)
  await game.pressText('出售')
  await game.until('the money', () => copper() > before)
  expect(held(items.healingPotion)).toBeUndefined()
  expect(game.texts()).not.toContain(potion.getName())
})

test('he opens twelve of his boxes at once', async () => {
  give(player, [[items.woodenBox, 20]])
  await game.step(10)
  const boxes = held(items.woodenBox)
  const owned = boxes.count
  type Request = ConstructorParameters<typeof NumberPanel>
  const open = ({ data }: GameEvent<Request>) => facade.layerManager.showPanel(new NumberPanel(...data!))
  facade.dispatcher.addEventListener(EventNames.common_showNumberPanel, open, game)
  facade.tipsManager.showBagItemTip(boxes)
  await game.pressText('使用')
  for (const key of ['numBtn1', 'numBtn2', 'buyBtn']) await game.press(key)
  await game.until('twelve boxes less', () => boxes.count === owned - 12)
})
