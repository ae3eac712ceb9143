import { vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { FakeFiles } from './FakeFiles'
import { FakeServer } from './FakeServer'
import { fillAllTables } from './fillAllTables'
import { readGround } from './readGround'
import { runFrames } from './runFrames'
import { Stage } from './Stage'

/**
 * Opens the game's scene with all its views, against a `FakeServer`. The test draws the ground, where '#' is blocked.
 * `addMonster` and `addPlayer` return when the new figure is on the screen, the methods of `stage` do not wait for
 * that.
 */
export function openWorld(ground = '.'.repeat(50)) {
  FakeFiles.install()
  const server = FakeServer.connect()
  fillAllTables()
  const stage = new Stage(null)
  const { scene, selfInfo } = stage
  const { sceneInfo } = scene
  const map = readGround(ground)
  vi.spyOn(sceneInfo.sceneMapList, 'getMap').mockReturnValue(map)
  scene.mapEntry.mapData = map
  facade.stringUtils.astar.initFromData(map.gridSource, gameData.GRID_SIZE)
  server.takeRequests()

  const addSelf = (x = 100, y = 20) => stage.addSelf({ x, y })

  const addMonster = (id: number, templateId: number, x: number, y = 20) => {
    const monster = stage.addMonster(templateId, { x, y }, id)
    runFrames(5)
    return monster
  }

  const addPlayer = (userId: number, x: number, y = 20) => {
    const player = stage.addPlayer({ x, y }, {}, userId)
    runFrames(20)
    return player
  }
  return { server, stage, scene, sceneInfo, selfInfo, addSelf, addMonster, addPlayer }
}
