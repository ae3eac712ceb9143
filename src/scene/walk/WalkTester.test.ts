import { describe, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene } from '../../../tests/support/makeScene'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { gameData } from '../../core/roots'
import { LevelType } from '../../data/LevelType'
import { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import { GateTemplateInfo } from '../../data/templates/GateTemplateList'
import { NpcTemplateInfo } from '../../data/templates/NpcTemplateList'
import { filled } from '../../net/wire'
import { CollectInfo } from '../models/CollectInfo'
import { DropInfo } from '../models/DropInfo'

const HERE = 1
const ELSEWHERE = 2
const DEMON_HUNT = 31101

let world: ReturnType<typeof makeScene>

const at = (x: number, y = 20) => ({ x, y })

function enterWorld(ground?: string, x = 20) {
  world = makeScene(ground)
  gameData.currentMapId = HERE
  const self = world.addSelf(x, 20)
  self.speed = 20
  self.figureInfo.setLevel(LevelType.riderLevel)
  return { ...world, self, walkTester: world.scene.walkTester }
}

const requests = () => world.sent.filter(([name]) => name !== 'step')

describe('a walk', () => {
  test('is sent to the server, and ends at the given distance from its goal', () => {
    const { walkTester, self, scene } = enterWorld()
    const arrived = vi.fn()
    walkTester.walkToPoint(HERE, at(500), 100, arrived)
    expect(requests()).toEqual([['walk', [at(20), at(400)]]])
    expect(scene.attackTester.stopAFK).toHaveBeenCalled()
    runFrames(30)
    expect([self.getPos(), arrived.mock.calls.length]).toEqual([at(400), 1])
  })

  test.each([
    ['to a point beside the player', at(21), 0],
    ['without a goal', null, 0],
    ['to a point within the given distance', at(110), 100],
  ])('%s ends at once, with its callback', (_name, target, distance) => {
    const { walkTester } = enterWorld()
    const arrived = vi.fn()
    walkTester.walkToPoint(HERE, target, distance, arrived)
    expect([arrived.mock.calls.length, requests()]).toEqual([1, []])
  })

  test('does not start without a path', () => {
    const { walkTester, self } = enterWorld('..#..')
    const arrived = vi.fn()
    walkTester.walkToPoint(HERE, at(180), 0, arrived)
    runFrames(5)
    expect([self.isWalking, arrived.mock.calls.length, requests()]).toEqual([false, 0, []])
  })

  test('by the pad goes straight ahead, without a path search', () => {
    const { walkTester } = enterWorld('..#..')
    walkTester.walkToPoint(HERE, at(180), 0, null, false, false)
    expect(requests()).toEqual([['walk', [at(20), at(180)]]])
  })

  test('does not start for a dead player', () => {
    const { walkTester, self } = enterWorld()
    self.setServerState(0x80000005)
    walkTester.walkToPoint(HERE, at(180))
    expect(requests()).toEqual([])
  })

  test('from a blocked cell starts when the server has corrected the position', () => {
    const { walkTester, self } = enterWorld('#..')
    walkTester.walkToPoint(HERE, at(100))
    expect(requests()).toEqual([['fix', 60, 20]])
    self.teleport(at(60))
    walkTester.startPostponedWalk()
    expect(self.pathTarget).toEqual(at(100))
    self.stand()
    walkTester.startPostponedWalk()
    expect(self.isWalking).toBe(false)
  })

  test.each<[what: string, change: (world: ReturnType<typeof enterWorld>) => void]>([
    ['the player attacks', ({ self }) => self.stateInfo.setAttacking()],
    [
      'the player is on another map',
      ({ sceneInfo, addSelf }) => {
        sceneInfo.clear()
        gameData.currentMapId = ELSEWHERE
        addSelf(100, 20)
      },
    ],
  ])('from a blocked cell is dropped if %s before his position is corrected', (_what, change) => {
    const entered = enterWorld('#..')
    const { walkTester, scene, sceneInfo } = entered
    walkTester.walkToPoint(HERE, at(100))
    change(entered)
    sceneInfo.scenePlayerList.selfPlayer!.teleport(at(60))
    walkTester.startPostponedWalk()
    expect(requests()).toEqual([['fix', 60, 20]])
    expect(scene.flyTester.doFly).not.toHaveBeenCalled()
  })

  test.each([
    ['with a callback starts', true, false, true],
    ['to a tapped spot is dropped', false, false, false],
    ['with a callback is dropped during a fight', true, true, false],
  ])('%s when a root effect ends', (_name, hasCallback, attacks, begins) => {
    const { walkTester, self } = enterWorld()
    const canMove = vi.spyOn(self.buffInfo, 'getCanMove').mockReturnValue(false)
    walkTester.walkToPoint(HERE, at(100), 0, hasCallback ? vi.fn() : null)
    expect(self.isWalking).toBe(false)
    canMove.mockReturnValue(true)
    if (attacks) self.stateInfo.setAttacking()
    walkTester.startPostponedWalk()
    expect(self.isWalking).toBe(begins)
  })

  test('cannot start on a map without walkable cells', () => {
    const { walkTester } = enterWorld('###')
    expect([walkTester.fixToNearlyCanwalk(), requests()]).toEqual([false, []])
  })

  test('to a point on another map begins with a teleport, and is dropped if that is refused', () => {
    const { walkTester, scene, selfInfo } = enterWorld()
    const doFly = vi.spyOn(scene.flyTester, 'doFly').mockReturnValue(false)
    walkTester.walkToPoint(ELSEWHERE, at(100), 30)
    expect(selfInfo.scenePath).toBeNull()
    doFly.mockReturnValue(true)
    walkTester.walkToPoint(ELSEWHERE, at(100), 30)
    expect([selfInfo.scenePath, selfInfo.scenePathTarget, selfInfo.scenePathStopAtDistance]).toEqual([
      [0],
      at(100),
      30,
    ])
  })

  test('on this map cancels a planned teleport, but not a planned walk through gates', () => {
    const { walkTester, scene, selfInfo } = enterWorld()
    vi.spyOn(scene.flyTester, 'doFly').mockReturnValue(true)
    walkTester.walkToPoint(ELSEWHERE, at(100))
    walkTester.walkToPoint(HERE, at(100))
    expect([selfInfo.scenePath, selfInfo.scenePathTarget]).toEqual([null, null])
    selfInfo.setScenePath([7], at(100))
    walkTester.walkToPoint(HERE, at(60))
    expect(selfInfo.scenePath).toEqual([7])
  })
})

describe('the end of a path', () => {
  test.each([
    ['is moved back by the given distance', '.....', [at(20), at(180)], 60, [at(20), at(120)]],
    ['stays where it is if the new end would be blocked', '...#.', [at(20), at(180)], 40, [at(20), at(180)]],
    [
      'is removed if the last leg is shorter than the distance',
      '.....',
      [at(20), at(60), at(100)],
      50,
      [at(20), at(60)],
    ],
    ['stays where it is if the distance is 0', '.....', [at(20), at(60)], 0, [at(20), at(60)]],
  ])('%s', (_name, ground, path, distance, expected) => {
    expect(enterWorld(ground).walkTester.cutPathEnd(path, distance)).toEqual(expected)
  })
})

describe('riding', () => {
  test('starts by itself for walks over 600 pixels, without a tip where it is forbidden', () => {
    const { walkTester } = enterWorld()
    const tips = recordTips()
    walkTester.walkToPoint(HERE, at(620))
    walkTester.walkToPoint(HERE, at(621))
    expect(requests().map(([name]) => name)).toEqual(['walk', 'rider', 'walk'])
    gameData.copyInfo.currentId = DEMON_HUNT
    walkTester.walkToPoint(HERE, at(900))
    expect([requests().length, tips]).toEqual([4, []])
  })

  test('is refused with a tip that says why', () => {
    const { walkTester, self, selfInfo } = enterWorld()
    const tips = recordTips()
    self.setServerState(0x80000003)
    walkTester.doRider(true)
    self.setServerState(0x80000001)
    gameData.copyInfo.currentId = DEMON_HUNT
    walkTester.doRider(true)
    gameData.copyInfo.currentId = 0
    selfInfo.characterInfo.updateStyle({ 10: 5 })
    walkTester.doRider(true)
    selfInfo.characterInfo.updateStyle({ 10: 0 })
    self.figureInfo.setLevel(LevelType.riderLevel - 1)
    walkTester.doRider(true)
    const words = ['战斗状态无法乘骑', '当前场景无法乘骑', '变身状态无法乘骑', '坐骑5级开启']
    expect([tips, requests()]).toEqual([words, []])
  })

  test('sends one request to mount and one to dismount', () => {
    const { walkTester, selfInfo } = enterWorld()
    walkTester.doRider(false)
    walkTester.doRider(true)
    selfInfo.setIsHorse(true)
    walkTester.doRider(true)
    walkTester.doRider(false)
    expect(requests()).toEqual([
      ['rider', true],
      ['rider', false],
    ])
  })
})

describe('walking to an object', () => {
  test('drops are picked up from a distance, each with one request', () => {
    const { walkTester, scene } = enterWorld('.'.repeat(100))
    const [near, far] = [920, 1520].map((x, i) => {
      const drop = new DropInfo(scene)
      drop.setObjId(i + 1)
      drop.setPos(at(x))
      return drop
    })
    scene.pickupTester.canPickup = drop => drop.canPick()
    for (let times = 0; times < 2; times++) walkTester.walkToDrop(near!)
    expect(requests()).toEqual([['pickup', 1]])
    walkTester.walkToDrop(far!)
    runFrames(60)
    expect([requests().at(-1), scene.sceneInfo.scenePlayerList.selfPlayer?.getPos()]).toEqual([
      ['pickup', 2],
      at(520),
    ])
  })

  test('the player faces the NPC, whose panel opens', () => {
    const { walkTester, self, scene } = enterWorld()
    const showNpcPanel = vi.fn()
    Object.assign(scene, { scenePanelController: { showNpcPanel } })
    const npc = { templateId: 5, mapId: HERE, sceneX: 100, sceneY: 0, standPoints: [at(200)] }
    fillTable(gameData.allTemplates.npcTemplateList, [filled(NpcTemplateInfo, npc)])
    walkTester.walkToNPC(5)
    expect(walkTester.doubleClickCancel).toBe(true)
    runFrames(20)
    expect([self.getPos(), showNpcPanel.mock.calls]).toEqual([at(200), [[5]]])
    expect(self.currentAngle).toBe(Math.atan2(-20, -100))
  })

  test('the player passes the gate when he arrives', () => {
    const { walkTester, scene } = enterWorld()
    fillTable(gameData.allTemplates.gateTemplateList, [
      filled(GateTemplateInfo, { id: 3, mapId: HERE, pos: at(100) }),
    ])
    walkTester.walkToGate(3)
    runFrames(20)
    expect(scene.sceneController.gotoMap).toHaveBeenCalledWith(3)
  })

  test('a collect point is gathered from a short distance', () => {
    const { walkTester, scene, self, selfInfo } = enterWorld()
    selfInfo.level = 1
    const template = { id: 4, mapId: 0, places: [at(300)], maxLevel: 9 }
    fillTable(gameData.allTemplates.collectTemplateList, [filled(CollectTemplateInfo, template)])
    const collect = new CollectInfo(scene)
    collect.setObjId(8)
    collect.initTemplate(4)
    collect.setPos(at(200))
    scene.sceneInfo.sceneCollectList.addCollect(collect)

    walkTester.walkToCollect(collect)
    runFrames(20)
    expect([self.getPos(), self.getCollectId()]).toEqual([at(140), 8])
    // The player is already gathering one of this kind, so nothing changes.
    walkTester.walkToCollectByTemplateId(4)
    expect(self.getCollectId()).toBe(8)
    walkTester.walkToPoint(HERE, at(100))
    runFrames(20)
    walkTester.walkToCollectByTemplateId(4)
    expect(self.getCollectId()).toBe(-1)
    runFrames(30)
    expect([self.getPos(), self.getCollectId()]).toEqual([at(260), 8])
  })
})
