import { beforeEach, expect, test } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { loadInterface } from '../../../tests/support/loadInterface'
import { needContent } from '../../../tests/support/needContent'
import { openWorld } from '../../../tests/support/openWorld'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import { NumberPanel, NumberUse } from '../../ui/common/NumberPanel'
import type { ScenePanelController } from './ScenePanelController'
import { WorldMapPanel } from './WorldMapPanel'

const WAR_OF_KINGS = 30901

let controller: ScenePanelController

beforeEach(async () => {
  needContent()
  const { device } = engine.files
  controller = openWorld().scene.scenePanelController
  engine.files.device = device
  await loadInterface()
})

const getPanels = () => facade.layerManager.panelLayer.children.filter(child => 'modeValue' in child)

test('there is one panel of a kind, and a new one when it was closed', () => {
  controller.showWorldMapPanel()
  controller.showWorldMapPanel()
  const [first] = getPanels()
  expect([getPanels().length, first instanceof WorldMapPanel]).toEqual([1, true])
  ;(first as WorldMapPanel).dispose()
  controller.showWorldMapPanel()
  expect([getPanels().length, getPanels()[0] === first]).toEqual([1, false])
})

test('the dead are asked how to go on, except where kings fight', () => {
  gameData.copyInfo.currentId = WAR_OF_KINGS
  controller.showRelivePanel()
  expect(getPanels()).toHaveLength(0)
  gameData.copyInfo.currentId = 0
  controller.showRelivePanel()
  controller.showRelivePanel()
  expect(getPanels()).toHaveLength(1)
  controller.hideRelivePanel()
  controller.hideRelivePanel()
  expect(getPanels()).toHaveLength(0)
})

test('the keypad opens with what is to be used', () => {
  const template = gameData.allTemplates.itemTemplateList.getItem(items.copper)!
  const ask = () =>
    facade.dispatcher.dispatchEvent(
      new GameEvent(EventNames.common_showNumberPanel, facade.dispatcher, [
        NumberUse.use,
        template,
        1,
        3,
        5,
        5,
        controller,
        () => {},
      ]),
    )
  ask()
  ask()
  expect(getPanels().map(panel => panel.constructor)).toEqual([NumberPanel])
})

test('another map closes what belongs to this one', () => {
  controller.showWorldMapPanel()
  controller.showRelivePanel()
  facade.layerManager.onSceneChange()
  expect(getPanels()).toHaveLength(0)
})
