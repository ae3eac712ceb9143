import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'

play('x', async game => {
  await game.enter('云中鹤')
  const { scenePanelController } = new Traveller(game).scene
  scenePanelController.showSetPanel()
  await game.step(30)
  await game.photograph('settings')
  await game.press('contactGMBtn')
  await game.step(30)
  await game.photograph('gm')
  await game.press('closeBtn')
  facade.dispatcher.tell(EventNames.open_xianWeiUpLevelPanel, 4)
  await game.step(60)
  await game.photograph('rank-up')
})
