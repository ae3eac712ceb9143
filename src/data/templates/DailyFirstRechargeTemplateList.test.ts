import { beforeEach, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import type { DailyFirstRechargeInfo } from '../../features/welfare/DailyFirstRechargeInfo'
import { filled } from '../../net/wire'
import {
  DailyFirstRechargeTemplateInfo,
  DailyFirstRechargeTemplateList,
} from './DailyFirstRechargeTemplateList'

const row = (id: number, condition: number, weekDay: number) =>
  filled(DailyFirstRechargeTemplateInfo, { id, condition, weekDay })

let table: DailyFirstRechargeTemplateList

beforeEach(() => {
  makeRoots()
  const monday = new Date(2024, 0, 8, 12).getTime() / 1000
  gameData.serverTime.syncTime(monday)
  table = fillTable(new DailyFirstRechargeTemplateList(), [
    row(1, 60, 1),
    row(2, 60, 1),
    row(3, 60, 2),
    row(4, 300, 1),
    row(5, 980, 7),
  ])
})

function record(times: number[], todayRecord: number[]) {
  const info: Partial<DailyFirstRechargeInfo> = { getRecordTimes: (_day, index) => times[index], todayRecord }
  gameData.dailyFirstRechargeInfo = info as DailyFirstRechargeInfo
}

test.each([
  { times: [1, 1, 1], today: [], awards: [1, 4, undefined], open: [60, 300] },
  { times: [2, 1, 1], today: [], awards: [2, 4, undefined], open: [60, 300] },
  { times: [2, 2, 1], today: [60, 300], awards: [1, 4, undefined], open: [60, 300] },
  // The last reward is repeated.
  { times: [3, 2, 1], today: [], awards: [2, 4, undefined], open: [60, 300] },
  { times: [4, 3, 1], today: [60], awards: [2, 4, undefined], open: [60, 300] },
])(
  'a daily recharge tier shows the reward claimed today, or else the next one (next: $times, claimed: $today)',
  ({ times, today, awards, open }) => {
    record(times, today)
    expect([60, 300, 980].map(condition => table.getTemplate(condition)?.id)).toEqual(awards)
    expect(table.getConditionList()).toEqual(open)
    expect(table.getMaxCondition()).toBe(Math.max(0, ...open))
  },
)
