import { beforeEach, describe, expect, test, vi } from 'vitest'
import { maps, monsters, skills } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { SkillItem } from '../../features/player/SkillItem'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'

const WOLF = monsters.greyWolf.id
const DEAD = 0x80000005
/** In frames. Longer than the cooldown of the basic attack. */
const SECOND = 60

let world: ReturnType<typeof openWorld>
let scene: SceneModule
let sceneInfo: SceneInfo
let server: FakeServer
let self: SelfScenePlayerInfo
let now: number

function open(ground = '.'.repeat(40)) {
  world = openWorld(ground)
  ;({ scene, sceneInfo, server } = world)
  gameData.currentMapId = maps.valley.id
  gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!.afkPath = [{ x: 0, y: 0 }]
  self = world.addSelf(100, 20)
  now = 1e9
  vi.spyOn(gameData.serverTime, 'getSystemTime').mockImplementation(() => now)
  const slash = new SkillItem()
  slash.setSkill(skills.slash.id)
  slash.level = 1
  gameData.skillItemList.addSkill(slash)
}

beforeEach(() => open())

function play(frames: number) {
  for (let i = 0; i < frames; i++) {
    now += 1000 / SECOND
    runFrames(1)
  }
}

/** Ids of the targets attacked since the last call. */
const takeAttacks = () =>
  server
    .takeRequests()
    .filter(([code]) => code === ProtocolCodes.PLAYER_ATTACK)
    .map(([, payload]) => payload.at(-1))

/** Taps on the middle of the monster. */
function tap(monster: MonsterInfo) {
  const { mapLayer } = facade.layerManager
  const { x, y } = monster.getPos()
  scene.mapController.stageClick(x + mapLayer.x, mapLayer.y - y + 30)
}

describe('a tapped monster far away is attacked', () => {
  test.each<[when: string, before: (near: MonsterInfo) => void]>([
    ['when the player stands still', () => {}],
    [
      'right after an attack',
      near => {
        tap(near)
        play(4)
        expect(takeAttacks()).toEqual([5])
      },
    ],
    [
      'right after a kill',
      near => {
        tap(near)
        play(4)
        expect(takeAttacks()).toEqual([5])
        near.setHP(0, 100)
      },
    ],
    ['although another monster attacks the player', near => sceneInfo.targeting.selectAttacker(near)],
    ['during automatic fighting', () => scene.attackTester.startAFK()],
    [
      'on the way to another monster',
      () => {
        world.addMonster(7, WOLF, 450)
        sceneInfo.sceneMonsterList.removeMonster(5)
        scene.attackTester.startAFK()
        play(10)
        expect(self.isWalking).toBe(true)
      },
    ],
  ])('%s', (_when, before) => {
    const near = world.addMonster(5, WOLF, 180)
    const far = world.addMonster(6, WOLF, 700)
    before(near)
    tap(far)
    play(20)
    expect([self.isWalking, sceneInfo.getCurrentSelectObjInfo()]).toEqual([true, far])
    takeAttacks()
    play(3 * SECOND)
    expect(takeAttacks()[0]).toBe(6)
  })
})

test('a tap on a corpse goes through to the ground', () => {
  const wolf = world.addMonster(5, WOLF, 400)
  wolf.setServerState(DEAD)
  tap(wolf)
  play(10)
  expect([sceneInfo.getCurrentSelectObjInfo(), self.isWalking]).toEqual([null, true])
})

test('a dead player neither attacks nor walks, whatever he taps', () => {
  vi.spyOn(scene.scenePanelController, 'showRelivePanel').mockImplementation(() => {})
  const wolf = world.addMonster(5, WOLF, 180)
  tap(wolf)
  play(4)
  self.setServerState(DEAD)
  takeAttacks()
  tap(wolf)
  scene.mapController.stageClick(300, 300)
  scene.attackTester.startAFK()
  play(2 * SECOND)
  expect([self.stateInfo.getAttackCommon(), self.isWalking, takeAttacks()]).toEqual([true, false, []])
})

describe('a target that cannot be attacked', () => {
  test('ends the attack, with one tip', () => {
    const tips = recordTips()
    const friend = world.addPlayer(9, 200)
    for (const _tap of [1, 2]) scene.getView(friend)!.doMouseClick()
    play(SECOND)
    expect([tips, self.stateInfo.getAttackCommon()]).toEqual([['当前场景不能攻击'], true])
    scene.getView(friend)!.doMouseClick()
    expect(tips).toHaveLength(2)
  })

  test('does not end automatic fighting, but a tip says once why it is not attacked', () => {
    const tips = recordTips()
    sceneInfo.setCurrentSelectObjInfo(world.addPlayer(9, 200))
    scene.attackTester.startAFK()
    play(SECOND)
    world.addMonster(5, WOLF, 180)
    play(SECOND)
    expect([tips, takeAttacks()[0]]).toEqual([['当前场景不能攻击'], 5])
  })

  test('for lack of a path ends the attack with a tip', () => {
    open(`${'.'.repeat(10)}#${'.'.repeat(20)}`)
    const tips = recordTips()
    tap(world.addMonster(5, WOLF, 600))
    play(SECOND)
    expect([tips, self.stateInfo.getAttackCommon()]).toEqual([['对象在不可行走点'], true])
  })
})

test('automatic fighting on a blocked cell asks for a position correction, but not all the time', () => {
  open(`..#${'.'.repeat(30)}`)
  world.addMonster(5, WOLF, 400)
  self.setPos({ x: 100, y: 20 })
  scene.attackTester.startAFK()
  server.takeRequests()
  play(2 * SECOND)
  const fixes = server.takeRequests().filter(([code]) => code === ProtocolCodes.PLAYER_FIX_POS)
  expect(fixes).toHaveLength(1)
  server.send(ProtocolCodes.PLAYER_FIX_POS, '0000000000000007 008c 0014')
  play(3 * SECOND)
  expect(takeAttacks()).toContain(5)
})
