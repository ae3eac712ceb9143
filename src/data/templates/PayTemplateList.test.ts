import { beforeEach, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { filled } from '../../net/wire'
import { PayTemplateInfo, PayTemplateList } from './PayTemplateList'

beforeEach(() => {
  makeRoots()
})

test('the offered products depend on the sales channel of the current account', () => {
  const product = (id: number, payType: number, agentId: number, price: number) =>
    filled(PayTemplateInfo, { id, payType, agentId, price, produceId: `p${id}` })
  const table = new PayTemplateList()
  fillTable(table, [product(5, 1, 0, 30), product(2, 1, 0, 6), product(3, 2, 0, 25), product(7, 1, 7, 30)])
  const gift = product(9, 10, 0, 30)
  const unpayable = product(8, 11, 0, 31)
  fillTable(table, [unpayable, gift])
  expect(table.getTemplateInfoList().map(({ id }) => id)).toEqual([2, 3, 5, 7, 8, 9])

  const offersThrough = (agentId: number) => {
    gameData.accountInfo.agentId = agentId
    return {
      packs: table.getRechargeList().map(({ id }) => id),
      monthCard: table.getMonthCardInfo()?.id,
      gift: table.getProduceIdForTemplateInfo(gift),
      unpayable: table.getProduceIdForTemplateInfo(unpayable),
    }
  }
  expect(offersThrough(9)).toEqual({ packs: [2, 5], monthCard: 3, gift: 'p5', unpayable: undefined })
  expect(offersThrough(7)).toEqual({ packs: [7], monthCard: 3, gift: 'p7', unpayable: undefined })
})
