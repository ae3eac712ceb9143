import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'

const HOUR = 3600_000

play('a player finds himself in the rankings, looks at others and comes back', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.rank)
  await game.see('天外散仙')
  await game.step(60)
  await game.photograph('rank')
  await game.pressText('坐骑榜')
  await game.step(90)
  await game.photograph('rank-riders')

  // Nobody vanishes at the full hour, when the model forgets its lists.
  const shown = game.texts().filter(text => text.endsWith('星')).length
  game.world.calendar.skipTo(game.world.clock.seconds + HOUR / 1000)
  await game.step(60)
  expect([gameData.rankInfo.lengthList.size, shown > 0]).toEqual([0, true])
  expect(game.texts().filter(text => text.endsWith('星')).length).toBe(shown)
  expect(player.role.self.nick).toBe('云中鹤')
})
