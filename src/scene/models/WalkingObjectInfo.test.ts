import { describe, expect, test } from 'vitest'
import { makeScene } from '../../../tests/support/makeScene'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { DirType } from '../../data/DirType'
import { EventNames } from '../../data/EventNames'
import { MonsterInfo } from './MonsterInfo'
import type { WalkingObjectInfo } from './WalkingObjectInfo'

function makeWalker(speed = 10) {
  const { scene } = makeScene()
  const walker = new MonsterInfo(scene)
  walker.speed = speed
  return walker
}

const at = (x: number, y: number) => ({ x, y })

describe('a walk', () => {
  test('follows its path at the right speed, faces forward and ends once', () => {
    const walker = makeWalker()
    const heard = recordEvents(walker, 'sceneInfo_walkStart', 'sceneInfo_walkComplete', 'playerInfo_dir')
    const path = [at(0, 0), at(100, 0), at(100, 50)]
    walker.setPath(path, () => heard.push(['callback']))
    runFrames(4)
    expect([walker.getPos(), walker.getDir(), walker.isWalking]).toEqual([
      at(40, 0),
      DirType.rightBottom,
      true,
    ])
    runFrames(20)
    expect([walker.getPos(), walker.isWalking]).toEqual([at(100, 50), false])
    expect(heard).toEqual([
      ['sceneInfo_walkStart'],
      ['playerInfo_dir'],
      ['sceneInfo_walkComplete'],
      ['callback'],
    ])
    expect(path).toHaveLength(3)
  })

  test('whose path starts a few steps behind does not turn the walker round', () => {
    const walker = makeWalker()
    walker.setPath([at(100, 0)])
    runFrames(4)
    const heard = recordEvents(walker, 'playerInfo_dir')
    walker.setPath([at(22, 0), at(200, 0)])
    runFrames(40)
    expect([walker.getPos(), heard]).toEqual([at(200, 0), []])
  })

  test('to the present position ends at once, and replaces the walk before it', () => {
    const walker = makeWalker()
    walker.setPath([at(100, 0)])
    runFrames(2)
    const heard = recordEvents(walker, 'sceneInfo_walkStart', 'sceneInfo_walkComplete')
    const { x, y } = walker.getPos()
    walker.setPath([at(x, y)], () => heard.push(['callback']))
    runFrames(20)
    expect(heard).toEqual([['sceneInfo_walkComplete'], ['callback']])
    expect(walker.getPos()).toEqual(at(x, y))
  })

  test('that is stopped sends no event and calls no callback', () => {
    const walker = makeWalker()
    const heard = recordEvents(walker, 'sceneInfo_walkComplete')
    walker.setPath([at(100, 0)], () => heard.push(['callback']))
    expect(walker.pathTarget).toEqual(at(100, 0))
    runFrames(2)
    walker.walkStop()
    runFrames(20)
    expect([heard, walker.getPos(), walker.pathTarget]).toEqual([[], at(20, 0), at(-1, -1)])
  })

  test('without a path ends the one before it, with an event', () => {
    const walker = makeWalker()
    walker.setPath([at(100, 0)])
    runFrames(2)
    const heard = recordEvents(walker, 'sceneInfo_walkComplete')
    walker.setPath(null)
    walker.setPath(null)
    runFrames(20)
    expect([heard.length, walker.getPos()]).toEqual([1, at(20, 0)])
  })

  test('can be replaced by a listener of its last step', () => {
    const walker = makeWalker()
    const heard = recordEvents(walker, 'sceneInfo_walkComplete')
    const turnBack = () => {
      if (walker.getPos().x === 100) walker.setPath([at(60, 0)], () => heard.push(['back']))
    }
    walker.addEventListener(EventNames.playerInfo_move, turnBack, heard)
    walker.setPath([at(100, 0)], () => heard.push(['there']))
    runFrames(30)
    expect([heard, walker.getPos()]).toEqual([[['sceneInfo_walkComplete'], ['back']], at(60, 0)])
  })

  test('can be followed by another one, which a listener of its end starts', () => {
    const walker = makeWalker()
    const arrived: string[] = []
    const goOn = () => {
      walker.removeEventListener(EventNames.sceneInfo_walkComplete, goOn, arrived)
      walker.setPath([at(50, 50)], () => arrived.push('second'))
    }
    walker.addEventListener(EventNames.sceneInfo_walkComplete, goOn, arrived)
    walker.setPath([at(50, 0)], () => arrived.push('first'))
    runFrames(20)
    expect([arrived, walker.getPos()]).toEqual([['first', 'second'], at(50, 50)])
  })

  test('changes its speed on the way', () => {
    const walker = makeWalker(10)
    walker.setPath([at(300, 0)])
    runFrames(2)
    walker.speed = 30
    runFrames(2)
    expect(walker.getPos()).toEqual(at(80, 0))
  })

  test('ends when the walker is disposed of', () => {
    const walker = makeWalker()
    walker.setPath([at(300, 0)])
    runFrames(2)
    walker.dispose()
    runFrames(2)
    expect(walker.getPos()).toEqual(at(20, 0))
  })
})

test('a new position sends an event, unless it is set silently or has not changed', () => {
  const walker = makeWalker()
  const heard = recordEvents(walker, 'playerInfo_move')
  walker.setPos(at(5, 5), false)
  walker.setPos(at(5, 5))
  expect(heard).toHaveLength(0)
  walker.setPos(at(6, 5))
  expect(heard).toHaveLength(1)
})

test.each([
  [10, 0, DirType.rightBottom],
  [0, 10, DirType.rightBottom],
  [-10, 0, DirType.leftBottom],
  [0, -10, DirType.rightTop],
  [-1, -10, DirType.leftTop],
])('facing the point %i, %i turns to one of the four diagonal directions', (x, y, dir) => {
  const walker = makeWalker()
  walker.faceToPoint(at(x, y))
  expect([walker.getDir(), walker.currentAngle]).toEqual([dir, Math.atan2(y, x)])
})

describe('HP', () => {
  test.each([
    [150, 100, 100],
    [-5, 100, 0],
  ])('set to %i of %i become %i, and a single event is sent', (current, total, expected) => {
    const walker = makeWalker()
    const heard = recordEvents(walker, 'playerInfo_hpUpdate')
    walker.setHP(current, total)
    walker.setHP(current, total)
    expect([walker.getHp(), walker.getMaxHp(), heard.length]).toEqual([expected, total, 1])
  })
})

describe('the local player', () => {
  test('reports his position at the start of each leg, every 40 pixels, and at the goal', () => {
    const { addSelf, sent } = makeScene()
    const self = addSelf(0, 0)
    self.speed = 10
    self.setPath([at(0, 0), at(100, 0), at(100, 25)])
    runFrames(30)
    expect(sent.map(([, x, y, index]) => [x, y, index])).toEqual([
      [0, 0, 0],
      [40, 0, 0],
      [80, 0, 0],
      [100, 0, 1],
      [100, 25, 1],
    ])
  })

  test.each([
    ['is stopped', (self: WalkingObjectInfo) => self.stand()],
    ['is sent to where he stands', (self: WalkingObjectInfo) => self.setPath([self.getPos()])],
  ])('reports his position when he %s', (_how, stop) => {
    const { addSelf, sent } = makeScene()
    const self = addSelf(0, 0)
    self.speed = 10
    self.setPath([at(100, 0)])
    runFrames(7)
    stop(self)
    expect(sent.map(([, x]) => x)).toEqual([0, 40, 70])
  })

  test('keeps his HP in `SelfPlayerInfo`, and sends an event with every update', () => {
    const { addSelf, selfInfo } = makeScene()
    const self = addSelf(0, 0)
    const heard = recordEvents(self, 'playerInfo_hpUpdate')
    self.setHP(-5, 80)
    self.setHP(-5, 80)
    expect([selfInfo.currentHp, self.getHp(), self.getMaxHp(), heard.length]).toEqual([0, 0, 80, 2])
  })

  test.each([
    ['......', 100, 120],
    ['..###.', 100, 40],
    ['.#####', 100, 0],
  ])('finds the nearest walkable point ahead on %s', (ground, dist, x) => {
    const { addSelf } = makeScene(ground)
    const self = addSelf(20, 20)
    expect(self.findPointForeword(dist)).toEqual(at(x, 20))
  })
})
