import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'

play('the panel shows what the next immortal rank requires, or that there is none', async game => {
  await game.enter('云中鹤')
  const self = gameData.selfPlayerInfo!
  const { list } = gameData.allTemplates.xianWeiTemplateList
  const open = async () => {
    facade.dispatcher.tell(EventNames.open_xianweiTipsPanel)
    await game.step(30)
  }
  await open()
  const { level, fightValue } = list.get(self.xianwei + 1)!
  const marks = () => [1, 2].map(place => game.find(`trueFlag${place}`) !== null)
  expect(marks()).toEqual([self.level >= level, self.combat >= fightValue])
  await game.see(`战力达到${fightValue}`)
  await game.photograph('rank')
  await game.press('closeBtn')
  self.xianwei = list.size
  await open()
  await game.see('已达最高仙位')
  expect([marks(), game.texts().some(text => text.includes('战力达到'))]).toEqual([[false, false], false])
  await game.photograph('rank-highest')
})
