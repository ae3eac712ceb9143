import { beforeEach, describe, expect, test } from 'vitest'
import { monsters } from '../../../sandbox/content/ids'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { facade } from '../../core/roots'
import { DirType } from '../../data/DirType'
import type { Point } from '../../engine/geometry'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import type { SceneModule } from '../SceneModule'
import { JumpType } from './JumpBehavior'

let world: ReturnType<typeof openWorld>
let scene: SceneModule
let hero: ScenePlayerInfo

beforeEach(() => {
  world = openWorld()
  scene = world.scene
  world.addSelf()
  hero = world.addPlayer(9, 300)
})

describe('a jump', () => {
  const getHeight = () => scene.getView(hero)!.character!.getPosY() + hero.getPos().y - 20
  const jump = (point: Readonly<Point>, type: number) => {
    scene.getView(hero)!.doJump(point, type)
    const heights: number[] = []
    while (hero.stateInfo.jumping && heights.length < 50) {
      runFrames(1)
      heights.push(Math.round(getHeight()))
    }
    return heights
  }

  test.each([
    ['to another place', 460],
    ['on the spot', 300],
  ])('%s takes sixteen frames up and down, and ends the walk', (_where, x) => {
    hero.setPath([{ x: 900, y: 20 }])
    expect(jump({ x, y: 20 }, JumpType.high)).toEqual([
      0, 30, 60, 75, 82, 86, 88, 90, 90, 88, 86, 82, 75, 60, 30, 0,
    ])
    expect([hero.getPos(), hero.isWalking, hero.isCanMove()]).toEqual([{ x, y: 20 }, false, true])
  })

  test.each([
    ['after a hit', 'backwards', JumpType.hitBack, DirType.leftTop],
    ['of a killed fighter', 'backwards', JumpType.knockAway, DirType.leftTop],
    ['of any other type', 'forwards', 2, DirType.rightBottom],
  ])('%s slides %s over the ground for eight frames', (_what, _way, type, dir) => {
    expect(jump({ x: 380, y: 60 }, type)).toEqual(Array(8).fill(0))
    expect([hero.getPos(), hero.getDir()]).toEqual([{ x: 380, y: 60 }, dir])
  })

  test('postpones a walk that is requested meanwhile', () => {
    const wolf = world.addMonster(5, monsters.greyWolf.id, 400)
    const knockBack = () => scene.jumpTester.otherDoJump(wolf, { x: 460, y: 20 }, JumpType.hitBack)
    knockBack()
    runFrames(3)
    wolf.setPath([
      { x: 460, y: 20 },
      { x: 600, y: 20 },
    ])
    runFrames(4)
    expect(wolf.isWalking).toBe(false)
    runFrames(100)
    expect(wolf.getPos().x).toBe(600)
    knockBack()
    wolf.setPath([{ x: 600, y: 20 }])
    wolf.teleport({ x: 300, y: 20 })
    runFrames(100)
    expect(wolf.getPos().x).toBe(300)
  })

  test('ends at once when the fighter is knocked back', () => {
    const view = scene.getView(hero)!
    view.doJump({ x: 460, y: 20 }, JumpType.high)
    runFrames(3)
    scene.jumpTester.otherDoJump(hero, { x: 100, y: 20 }, JumpType.hitBack)
    runFrames(20)
    expect([hero.getPos().x, hero.stateInfo.jumping]).toEqual([100, false])
  })
})

test('a corpse that is thrown away does not move the respawned monster with the same id', () => {
  const corpse = world.addMonster(5, monsters.greyWolf.id, 400)
  corpse.setHP(0, 100)
  const respawned = world.addMonster(5, monsters.greyWolf.id, 600)
  scene.jumpTester.otherDoJump(corpse, { x: 460, y: 20 }, JumpType.knockAway)
  runFrames(20)
  expect([corpse.getPos().x, respawned.getPos().x]).toEqual([460, 600])
})

describe('the camera shake', () => {
  const getPlace = ({ x, y } = facade.layerManager.mapLayer) => [x, y]

  test('lasts 78 frames, and follows the camera', () => {
    facade.layerManager.setPos({ x: -100, y: 700 })
    scene.mapShakeBehavior.init(2)
    runFrames(2)
    expect(getPlace()).toEqual([-100, 712])
    runFrames(20)
    facade.layerManager.setPos({ x: -150, y: 710 })
    runFrames(54)
    expect(getPlace()).toEqual([-150, 709])
    runFrames(2)
    expect(getPlace()).toEqual([-150, 710])
    runFrames(20)
    expect(getPlace(facade.layerManager.effectLayer)).toEqual([-150, 710])
  })

  test('starts anew with the next hit', () => {
    facade.layerManager.setPos({ x: 0, y: 0 })
    scene.mapShakeBehavior.init()
    runFrames(2)
    scene.mapShakeBehavior.init()
    expect(getPlace()).toEqual([0, 0])
    runFrames(2)
    expect(getPlace()).toEqual([0, 6])
  })
})
