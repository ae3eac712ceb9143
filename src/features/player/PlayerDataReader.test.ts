import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { RollPropertyInfo } from '../../data/RollPropertyInfo'
import { type Codec, packed, record } from '../../net/wire'
import { BasePlayerInfo } from './BasePlayerInfo'
import { FigurePlayerInfo } from './FigurePlayerInfo'
import { ItemInfo } from './ItemInfo'
import { PlayerDataReader } from './PlayerDataReader'
import { PlayerDetailInfo } from './PlayerDetailInfo'
import {
  BasicPlayerRecord,
  DetailPlayerRecord,
  FigurePlayerRecord,
  godWeapons,
  ItemRecord,
  PlayerPropertyRecord,
  SelfPlayerRecord,
  stoneCategories,
  styleList,
} from './PlayerRecords'
import { SelfPlayerInfo } from './SelfPlayerInfo'
import { WeaponGodInfo } from './WeaponGodInfo'

const BASIC = `"云" 001e 02 012d 05`
const STYLES = `02 02 0001e240 0a 00000007 01`
const FIGURE = `${BASIC} ${STYLES} 0000000100000002 "青云" 03 0004 01 0000ffff 00000009`
const PROPERTIES = `0000000200000000 0000000000000064 0000000a 0000000b
  00000001 00000002 00000003 00000004 00000005 00000006 00000007 00000008 00000009 ffffffff`
const DETAIL = `${FIGURE} 0006 ${PROPERTIES}`
const MONEY = `00000064 00000065 00000066 00000067 00000068 00000069 01 01 0000000c 01 02 0000000d`
const SELF = `${DETAIL} "web_yun" 0000000100000000 ${MONEY} 0078 0000000e`
const ITEM = `000f4240 02 01 0063 0007 0003 00000e10 01 04 05 0006 00000008 02`
const STONES = `01 02 01 03 0000000000000190`
const GOD_WEAPONS = `03 01 0002 00 02 0003 01 03 0001 01`

const basic = { nick: '云', level: 30, career: 2, serverId: 301, vipLevel: 5 }
const figure = {
  ...basic,
  clubId: 2 ** 32 + 2,
  clubName: '青云',
  clubJob: 3,
  clubLevel: 4,
  pvpMode: 1,
  combat: 65535,
  teamId: 9,
}
const properties = {
  maxHP: 2 ** 33,
  currentHp: 100,
  attack: 10,
  defense: 11,
  propertys: [1, 2, 3, 4, 5, 6, 7, 8, 9, -1],
}
const detail = { ...figure, ...properties, xianwei: 6 }
const styles = { 2: 123456, 10: 7, 100: true }

let reader: PlayerDataReader

beforeEach(() => {
  makeRoots()
  reader = new PlayerDataReader()
})

/** Reads a record and checks that it was read to its end and not beyond. */
function read<T>(literal: string, fill: (input: ReturnType<typeof bytes>) => T) {
  const input = bytes(`${literal} ff`)
  const result = fill(input)
  expect(input.getPosition()).toBe(input.getLength() - 1)
  return result
}

test('each kind of player is filled with all fields of its record', () => {
  const base = new BasePlayerInfo()
  read(BASIC, input => reader.readPlayerBasic(base, input))
  expect(base).toMatchObject(basic)

  const other = new FigurePlayerInfo()
  read(FIGURE, input => reader.readPlayerFigure(other, input))
  expect(other).toMatchObject(figure)
  expect(other.characterInfo.getStyleList()).toEqual(styles)

  const looked = new PlayerDetailInfo()
  read(DETAIL, input => reader.readPlayerDetail(looked, input))
  expect(looked).toMatchObject(detail)

  const self = new SelfPlayerInfo()
  read(SELF, input => reader.readSelfPlayer(self, input))
  expect(self).toMatchObject({ ...detail, account: 'web_yun', exp: 2 ** 32, baggageMaxCount: 120 })
  expect(self.pvpChangeDate).toBe(14)
  expect(self.moneyInfo.list).toEqual([100, 101, 102, 103, 104, 105])
  expect([...self.moneyInfo.chongZhiScore, ...self.moneyInfo.xiaoFeiScore]).toEqual([
    [1, 12],
    [2, 13],
  ])
})

test('new property values replace all old ones', () => {
  const player = new PlayerDetailInfo()
  player.propertys = [9, 9, 9, 9, 9, 9, 9, 9, 9, 9, 9, 9]
  read(PROPERTIES, input => reader.setPlyerPropertys(player, input))
  expect(player).toMatchObject(properties)
})

test('reading an item again reports whether its bag has changed, and replaces its random properties', () => {
  const item = new ItemInfo()
  item.rollProperty.set(1, new RollPropertyInfo())
  expect(read(ITEM, input => reader.setItem(item, input))).toBe(true)
  expect(reader.setItem(item, bytes(ITEM))).toBe(false)
  expect(item).toMatchObject({ templateId: 1000000, bagType: 2, isBind: true, count: 99, qhLevel: 7 })
  expect(item).toMatchObject({ quality: 3, vaildDate: 3600000 })
  expect([...item.rollProperty.keys()]).toEqual([4])
  expect(item.rollProperty.get(4)).toMatchObject({ star: 5, id: 6, value: 8, quality: 2 })
})

test('gems and god weapons that a message does not contain stay as they are', () => {
  const stones = new Map([[2, new Map([[1, 50]])]])
  read(STONES, input => reader.setStoneInfo(stones, input))
  expect(stones).toEqual(
    new Map([
      [
        2,
        new Map([
          [1, 50],
          [3, 400],
        ]),
      ],
    ]),
  )

  const first = new WeaponGodInfo(1)
  const weapons = new Map([[1, first]])
  const used = read(GOD_WEAPONS, input => reader.setGodWeaponInfo(weapons, input))
  expect(used).toEqual({ type: 3, level: 1, isUse: true })
  expect(weapons.get(1)).toBe(first)
  expect(first.level).toBe(2)
  expect(reader.setGodWeaponInfo(weapons, bytes('01 03 0001 00'))).toBeNull()
})

test.each([
  ['outside copies', 0, 1, undefined],
  ['in the camp melee', 'DALUANDOU_COPYID', 1, 70],
  ['in the camp melee without a camp', 'DALUANDOU_COPYID', 0, undefined],
  ['in the imp hunt', 'ZUOYAO_COPYID', 0, 66],
] as const)('a player %s gets the buff for his figure, or none', (_where, copy, warState, buff) => {
  const { copyTemplateList } = gameData.allTemplates
  const currentId = copy === 0 ? 0 : copyTemplateList[copy]
  gameData.copyInfo.currentId = currentId
  expect(reader.getPlayerStyleBin(bytes('00 00'), warState)[10]).toBe(buff)
})

test.each<[string, string, Codec<unknown>]>([
  ['styles', STYLES, styleList],
  ['basic player', BASIC, record(BasicPlayerRecord)],
  ['figure', FIGURE, record(FigurePlayerRecord)],
  ['properties', PROPERTIES, record(PlayerPropertyRecord)],
  ['details', DETAIL, record(DetailPlayerRecord)],
  ['local player', SELF, record(SelfPlayerRecord)],
  ['item', ITEM, record(ItemRecord)],
  ['gems', STONES, stoneCategories],
  ['god weapons', GOD_WEAPONS, godWeapons],
])('a record that is read and written again has the same bytes: %s', (_name, literal, codec) => {
  expect([...packed(out => codec.write(out, codec.read(bytes(literal))))]).toEqual(bytes(literal).toArray())
})
