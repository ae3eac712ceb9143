import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'
import { ConditionCheck } from './ConditionCheck'

const [STONE, SILK] = [1, 2]

beforeEach(() => {
  makeRoots()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 30 })
  vi.spyOn(gameData.serverTime, 'getSystemTimeSec').mockReturnValue(1000)
  vi.spyOn(gameData.itemInfoList, 'getCountByTempId').mockImplementation(id => (id === STONE ? 5 : 0))
})

test.each<[Partial<ConditionCheck>, boolean]>([
  [{}, true],
  [{ needItems: [STONE, 5], needLevel: 30, needTime: 1000 }, true],
  [{ needItems: [STONE, 6] }, false],
  [{ needItems: [STONE, 1, SILK, 1] }, false],
  [{ needLevel: 31 }, false],
  [{ needTime: 1001 }, false],
])('the condition %o is met: %s', (condition, holds) => {
  expect(Object.assign(new ConditionCheck(), condition).doCheck()).toBe(holds)
})
