import { beforeEach, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { filled } from '../../net/wire'
import { PropertyValue } from '../PropertyValue'
import { LilianTemplateInfo, LilianTemplateList } from './LilianTemplateList'
import { RongluTemplateInfo, RongluTemplateList } from './RongluTemplateList'
import { StrengthPropertyTemplateInfo, StrengthPropertyTemplateList } from './StrengthPropertyTemplateList'
import { WuhunTemplateInfo, WuhunTemplateList } from './WuhunTemplateList'

beforeEach(() => {
  makeRoots()
})

const attributes = (...values: number[]) => values.map((value, i) => new PropertyValue(i + 1, value))

test('weapon soul levels up to a limit share a table row for their price and bonus', () => {
  const table = fillTable(new WuhunTemplateList(), [
    filled(WuhunTemplateInfo, { level: 140, attList: attributes(9, 9, 9, 9, 9, 9, 9), needCopper: 500 }),
    filled(WuhunTemplateInfo, { level: 70, attList: attributes(1, 2, 3, 4, 5, 6, 7), needCopper: 100 }),
  ])
  expect(table._propertyTypeList).toEqual([1, 2, 3, 4, 5, 6, 7])
  expect([69, 70, 140].map(level => table.getInfoByLevel(level)?.level)).toEqual([70, 140, undefined])
  expect([7, 8, 71, 141].map(level => table.getNeedCopperByLevel(level))).toEqual([100, 200, 5500, undefined])
  expect(table.getAddPropertyByLevel(9)).toBe(2)
  expect(table.getTotalPropertyByLevel(9)).toEqual([2, 4, 3, 4, 5, 6, 7])
})

test('daily activity levels raise six properties in turn', () => {
  const table = fillTable(new LilianTemplateList(), [
    filled(LilianTemplateInfo, { maxLevel: 60, addAtts: attributes(1, 1, 1, 1, 1, 1) }),
    filled(LilianTemplateInfo, { maxLevel: 120, addAtts: attributes(5, 5, 5, 5, 5, 5) }),
  ])
  expect(table.getInfoByLevel(60)?.maxLevel).toBe(120)
  expect(table.getTotalPropertyByLevel(63)).toEqual([15, 15, 15, 10, 10, 10])
  expect([61, 121].map(level => table.getAddPropertyByLevel(level))).toEqual([5, 0])
})

test('a furnace level requires the experience of all levels up to it', () => {
  const table = fillTable(
    new RongluTemplateList(),
    [10, 20, 30].map((exp, i) => filled(RongluTemplateInfo, { level: i + 1, exp, attList: attributes(exp) })),
  )
  expect([1, 2, 3].map(level => table.getInfo(level)?.totalExp)).toEqual([10, 30, 60])
  expect([1, 2].map(type => table.getInfo(2)?.getProByType(type))).toEqual([20, 0])
})

test('strengthening properties are found by category and level, and a new table replaces them', () => {
  const row = (categoryId: number, strengthLevel: number) =>
    filled(StrengthPropertyTemplateInfo, {
      categoryId,
      strengthLevel,
      propertyAdd: attributes(strengthLevel),
    })
  const table = fillTable(new StrengthPropertyTemplateList(), [row(1, 1), row(1, 2), row(2, 15)])
  expect(table.getInfo(1, 2)?.propertyAdd).toEqual(attributes(2))
  expect([table.getInfo(2, 1), table.getInfo(3, 1)]).toEqual([undefined, undefined])
  expect(table.MAX_STRENGTH_LEVEL).toBe(15)
  fillTable(table, [row(3, 1)])
  expect([table.getInfo(1, 1), table.getInfo(3, 1)]).toEqual([undefined, expect.anything()])
})
