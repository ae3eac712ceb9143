import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeScene } from '../../../tests/support/makeScene'
import { readScreen } from '../../../tests/support/readScreen'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import { RelivePanel } from '../../features/hud/RelivePanel'
import { WorldMapPanel } from '../../features/hud/WorldMapPanel'
import { QVLabel } from '../../ui/widgets/QVLabel'
import type { QVPanel } from '../../ui/widgets/QVPanel'

let now: number
let world: ReturnType<typeof makeScene>

beforeEach(async () => {
  now = 0
  engine.now = () => now
  world = makeScene()
  fillAllTables()
  await loadInterface()
})

/** Runs two frames, because in the first one the countdown may still see the old time. */
function wait(seconds: number) {
  now += seconds * 1000
  runFrames(2)
}

const press = (panel: QVPanel, name: string) => new Finger().press(panel.find(name))

const closeAll = () => facade.dispatcher.tell(EventNames.common_closeOtherPanel)

function closeAgain(open: () => QVPanel, close: (panel: QVPanel) => void) {
  const round = () => {
    const panel = open()
    facade.layerManager.showPanel(panel)
    close(panel)
    runFrames(4)
    return countLiveObjects()
  }
  const before = round()
  expect(round()).toEqual(before)
}

describe('a dead player', () => {
  const sendPlayerRelive = vi.fn()
  let panel: RelivePanel

  beforeEach(() => {
    sendPlayerRelive.mockReset()
    Object.assign(world.scene.sceneMessageSender, { sendPlayerRelive })
    panel = new RelivePanel({ sceneModule: world.scene })
    facade.layerManager.showPanel(panel)
  })

  const texts = () => ['timeLabel', 'btnLabel1', 'btnLabel2'].map(name => panel.find(name, QVLabel).text)

  test('can revive in a safe place after ten seconds, or at once where he died', () => {
    expect(texts()).toEqual(['30', '安全复活 10', '10 钻原地复活'])
    press(panel, 'btn1')
    press(panel, 'btn2')
    expect(sendPlayerRelive, 'before he can have seen it').not.toHaveBeenCalled()
    runFrames(24)
    press(panel, 'btn2')
    expect(sendPlayerRelive.mock.calls).toEqual([[2]])
    wait(9)
    expect(texts()).toEqual(['21', '安全复活 1', '10 钻原地复活'])
    press(panel, 'btn1')
    expect(sendPlayerRelive).toHaveBeenCalledTimes(1)
    wait(1)
    expect(texts()).toEqual(['20', '安全复活', '10 钻原地复活'])
    press(panel, 'btn1')
    expect(sendPlayerRelive).toHaveBeenLastCalledWith(1)
    expect(panel.parent, 'until the server answers').not.toBeNull()
  })

  test('is revived in a safe place if he does not choose in time, and may ask again', () => {
    wait(30)
    expect([texts()[0], sendPlayerRelive.mock.calls]).toEqual(['0', [[1]]])
    wait(10)
    expect([texts()[0], sendPlayerRelive.mock.calls]).toEqual(['0', [[1]]])
    press(panel, 'btn1')
    expect(sendPlayerRelive).toHaveBeenCalledTimes(2)
  })

  test('is not revived by a panel that was closed with the map', () => {
    closeAll()
    wait(30)
    expect([panel.parent, sendPlayerRelive.mock.calls]).toEqual([null, []])
    closeAgain(() => new RelivePanel({ sceneModule: world.scene }), closeAll)
  })
})

describe('the world map', () => {
  const open = (mapId: number) => {
    gameData.currentMapId = mapId
    const panel = new WorldMapPanel()
    facade.layerManager.showPanel(panel)
    return panel
  }

  test('shows where the player is, unless he is on a map that it does not have', () => {
    const mark = open(1004).find('personMark')
    expect([mark.visible, mark.getPosition()]).toEqual([true, { x: 679, y: 123 }])
    expect(open(2001).find('personMark').visible).toBe(false)
  })

  test('shows the names of its places', () => {
    open(1001)
    expect(readScreen(facade.gameScene).map(({ text }) => text)).toEqual(
      expect.arrayContaining(['青云城', '翠竹谷', '凌霄殿']),
    )
  })

  test('teleports the player to places for which his level is high enough', () => {
    const tips = recordTips()
    const flights = recordEvents(facade.dispatcher, 'trigger_flyToMap')
    const panel = open(1001)
    const valley = gameData.allTemplates.mapTemplateList.getMap(1002)!
    valley.requirements = [[1, 20]]
    world.selfInfo.level = 19
    press(panel, 'mapBtn2')
    expect([tips, flights]).toEqual([['达到20级可进入该地图。'], []])
    world.selfInfo.level = 20
    press(panel, 'mapBtn2')
    expect(flights).toEqual([['trigger_flyToMap', 1002]])
    world.selfInfo.level = 999
    press(panel, 'mapBtn9')
    expect([tips.at(-1), flights.length]).toEqual(['该地图暂未开放！', 1])
  })

  test('leaves nothing behind when it closes', () => {
    closeAgain(
      () => open(1001),
      panel => press(panel, 'closeBtn'),
    )
  })
})
