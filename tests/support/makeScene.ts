import { vi } from 'vitest'
import { gameData } from '../../src/core/roots'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import { SelfScenePlayerInfo } from '../../src/scene/models/SelfScenePlayerInfo'
import { SceneInfo } from '../../src/scene/SceneInfo'
import { SceneModule } from '../../src/scene/SceneModule'
import { WalkTester } from '../../src/scene/walk/WalkTester'
import { readGround } from './readGround'
import { makeRoots } from './roots'

export const SELF_ID = 7

/**
 * The scene's models without views and without a server. The test has to add the player's own character. Every other
 * character may be attacked. `sent` collects the requests to the server. In the drawn ground '#' is blocked.
 */
export function makeScene(ground = '.'.repeat(50)) {
  const { facade } = makeRoots()
  const selfInfo = new SelfPlayerInfo()
  selfInfo.userId = SELF_ID
  gameData.selfPlayerInfo = selfInfo

  const sent: [name: string, ...values: unknown[]][] = []
  const record =
    (name: string) =>
    (value: unknown, ...more: unknown[]) =>
      sent.push([name, structuredClone(value), ...more])
  const scene = new SceneModule()
  Object.assign(scene, {
    sceneMessageSender: {
      sendWalk: record('walk'),
      sendWalkStep: record('step'),
      sendRiderUp: record('rider'),
      sendFixPlayerPos: record('fix'),
      sendPickup: record('pickup'),
    },
    attackTester: {
      playerCanBeAttack: () => true,
      isFoe: () => true,
      monsterCanBeAttack: () => true,
      targetCanBeAttack: () => true,
      stopAFK: vi.fn(),
      startAFK: vi.fn(),
    },
    roleVisibleTester: { checkPlayerShow: () => true },
    pickupTester: { canPickup: () => true },
    flyTester: { doFly: vi.fn(() => true) },
    sceneController: { gotoMap: vi.fn() },
    scenePlayerController: { getPlayer: () => undefined },
    mapController: { updateVisibilityNow: vi.fn() },
  })
  const sceneInfo = new SceneInfo(scene)
  scene.sceneInfo = sceneInfo
  scene.walkTester = new WalkTester(scene)

  const map = readGround(ground)
  vi.spyOn(sceneInfo.sceneMapList, 'getMap').mockReturnValue(map)
  scene.mapEntry.mapData = map
  facade.stringUtils.astar.initFromData(map.gridSource, gameData.GRID_SIZE)

  const addSelf = (x: number, y: number) => {
    const self = new SelfScenePlayerInfo(selfInfo, scene)
    self.setPos({ x, y })
    self.speed = 5
    self.setHP(100, 100)
    sceneInfo.scenePlayerList.addPlayer(self)
    return self
  }
  return { scene, sceneInfo, selfInfo, sent, addSelf }
}
