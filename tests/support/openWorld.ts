import { vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { FigurePlayerInfo } from '../../src/features/player/FigurePlayerInfo'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import { ScenePlayerInfo } from '../../src/scene/models/ScenePlayerInfo'
import { SelfScenePlayerInfo } from '../../src/scene/models/SelfScenePlayerInfo'
import { SceneModule } from '../../src/scene/SceneModule'
import { FakeFiles } from './FakeFiles'
import { FakeServer } from './FakeServer'
import { fillAllTables } from './fillAllTables'
import { readGround } from './readGround'

export const SELF_ID = 7

/** The whole scene with its views, on a connection whose other end is the test. The ground is as in `makeScene`. */
export function openWorld(ground = '.'.repeat(50)) {
  FakeFiles.install()
  const server = FakeServer.connect()
  fillAllTables()
  const selfInfo = new SelfPlayerInfo()
  selfInfo.userId = SELF_ID
  gameData.selfPlayerInfo = selfInfo
  const scene = new SceneModule()
  scene.setup()
  const { sceneInfo } = scene
  const map = readGround(ground)
  vi.spyOn(sceneInfo.sceneMapList, 'getMap').mockReturnValue(map)
  facade.stringUtils.astar.initFromData(map.gridSource, gameData.GRID_SIZE)
  server.takeRequests()

  const addSelf = (x = 100, y = 20) => {
    const self = new SelfScenePlayerInfo(selfInfo, scene)
    self.setObjId(SELF_ID)
    self.setPos({ x, y })
    self.speed = 5
    self.setHP(100, 100)
    sceneInfo.scenePlayerList.addPlayer(self)
    return self
  }

  /** On the screen already. */
  const addMonster = (id: number, templateId: number, x: number, y = 20) => {
    const monster = new MonsterInfo(scene)
    monster.setObjId(id)
    monster.setTemplateId(templateId)
    monster.setPos({ x, y })
    monster.setHP(100, 100)
    sceneInfo.sceneMonsterList.addMonster(monster)
    steps(5)
    return monster
  }

  const addPlayer = (userId: number, x: number, y = 20) => {
    const figureInfo = new FigurePlayerInfo()
    figureInfo.userId = userId
    const player = new ScenePlayerInfo(figureInfo, scene)
    player.setObjId(userId)
    player.setPos({ x, y })
    player.setHP(100, 100)
    sceneInfo.scenePlayerList.addPlayer(player)
    steps(20)
    return player
  }
  return { server, scene, sceneInfo, selfInfo, addSelf, addMonster, addPlayer }
}

export function steps(count: number) {
  for (let i = 0; i < count; i++) engine.step()
}
