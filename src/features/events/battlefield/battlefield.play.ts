import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'

const NAMES = ['duels', 'gods', 'clubs', 'kings', 'melee']

play('each event shows its best', async game => {
  await game.enter('云中鹤')
  for (const [i, name] of NAMES.entries()) {
    await game.openTab(PanelTabType.warPlace, i + 1)
    await game.step(60)
    await game.photograph(name)
    facade.layerManager.uiPanelContainer!.close()
    await game.step()
  }
})
