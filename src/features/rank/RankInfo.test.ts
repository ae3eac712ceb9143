import { beforeEach, expect, test } from 'vitest'
import { FakeServer } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import { DouShenTemplateInfo } from '../../data/templates/DouShenTemplateList'
import { ByteArray } from '../../net/ByteArray'
import { filled, i8, list, packed, record } from '../../net/wire'
import { RankDouShenItemInfo } from './RankDouShenItemInfo'
import type { RankInfo } from './RankInfo'
import { RankType } from './rankings'

const id = (value: number) => value.toString(16).padStart(16, '0')
/** Appearance of a figure: wings of stage 10, not riding. */
const LOOKS = '01 04 0000000a 00'

let server: FakeServer
let ranks: RankInfo

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  ranks = gameData.rankInfo
})

/** A row of the rank window. Only the first three ranks contain an appearance. */
const row = (place: number, name: string, club = '青云阁') =>
  `${id(place + 6)} 0${place} 0032 02 00000064 012d 0001 0000000b 0000000c "${name}" "云鸾" "${club}" 00000003 ${place < 4 ? LOOKS : ''}`

test('a new ranking replaces the old one of its type', () => {
  const heard = recordEvents(ranks, 'common_rankInfoUpdate')
  server.send(codes.COMMONRANK_INFO, `05 07 02 03 ${row(3, '甲', '')} ${row(4, '乙')} ${row(5, '丙')}`)
  const list = ranks.getRankList(RankType.rider)
  expect(
    [...list].map(([place, { userId, userName, petName }]) => [place, userId, userName, petName]),
  ).toEqual([
    [3, 9, '甲', '云鸾'],
    [4, 10, '乙', '云鸾'],
    [5, 11, '丙', '云鸾'],
  ])
  expect(list.get(3)).toMatchObject({ clubName: '', playerInfo: { userId: 9, career: 2 } })
  expect(list.get(3)!.playerInfo.characterInfo.getStyleList()).toMatchObject({ 4: 10 })
  expect([ranks.personalRanksList, ranks.totalPageList, ranks.lengthList].map(each => each.get(5))).toEqual([
    7, 2, 3,
  ])
  server.send(codes.COMMONRANK_INFO, '05 00 00 00')
  expect([ranks.getRankList(RankType.rider).size, ranks.lengthList.get(5)]).toEqual([0, 0])
  server.send(codes.COMMONRANK_INFO, `02 01 01 01 ${row(1, '甲', '')}`)
  expect(ranks.getRankList(RankType.xianWei).get(1)!.clubName).toBe('无')
  // The format of rows in an unknown ranking is not known, so they are not read.
  server.send(codes.COMMONRANK_INFO, '0c 07 02 03 ff')
  expect([ranks.getRankList(12).size, ranks.lengthList.get(12), ranks.personalRanksList.get(12)]).toEqual([
    0, 3, 7,
  ])
  expect(heard.map(([, type]) => type)).toEqual([5, 5, 2, 12])
  ranks.clearRankList(RankType.xianWei)
  expect(ranks.getRankList(RankType.xianWei).size).toBe(0)
})

test('a row in the ranking of outfits has a score for mount, pet, wings and clothes', () => {
  server.send(codes.COMMONRANK_INFO, `04 01 01 01 ${row(4, '甲')}`)
  expect(ranks.getRankList(RankType.fashion).get(4)).toMatchObject({
    fashionValue: 100,
    petValue: 11,
    riderValue: 12,
    wingValue: 3,
  })
})

test('NPC guards fill the ranks of the duel ranking that no player has taken', () => {
  fillTable(gameData.allTemplates.douShenTemplateList, [
    filled(DouShenTemplateInfo, { min: 1, level: 90, hp: 5000, fight: 700 }),
    filled(DouShenTemplateInfo, { min: 4, level: 40, hp: 900, fight: 60 }),
  ])
  const player = `01 ${id(7)} 0032 0000012d 00000003 ${id(800)} 00000064 00000002 "宁采" ${LOOKS}`
  const guard = (place: number) => `00 0000000${place}`
  server.send(codes.DOUSHEN_RANK, `0005 ${guard(1)} ${guard(2)} ${player} ${guard(4)} ${guard(5)}`)
  expect(ranks.doushenRanks.map(entry => [entry.rank, entry.career, entry.styles])).toEqual([
    [4, 1, { 2: 180001, 4: 1 }],
    [5, 2, { 2: 180101, 4: 1 }],
  ])
  expect(ranks.doushenTopList.get(1)).toMatchObject({
    career: 2,
    totalHp: 5000,
    playerInfo: { nick: '守关者', level: 90, combat: 700, serverId: -1 },
  })
  expect(ranks.getDoushenItemByRank(3)).toMatchObject({ userId: 7, nick: '宁采', totalHp: 800 })
  expect(ranks.getDoushenItemByRank(9)).toBeUndefined()

  const entries = [1, 3].map(place => ranks.getDoushenItemByRank(place)!)
  const written = new ByteArray()
  written.initFromBytes([...packed(out => list(i8, record(RankDouShenItemInfo)).write(out, entries))])
  expect(list(i8, record(RankDouShenItemInfo)).read(written)).toMatchObject(
    entries.map(({ rank, nick, styles }) => ({ rank, nick, styles })),
  )
})

test.each([
  ['a running wait for the next duel goes on', 1200, 1200],
  ['a wait of 900 seconds for the next duel begins', 800, 1900],
])('%s when the player fights a duel', (_name, before, after) => {
  gameData.serverTime.getSystemTimeSec = () => 1000
  server.send(codes.DOUSHEN_INFO, `00000009 01 00000008 05 ${id(before).slice(8)} 01 00000002 0003`)
  const heard = recordEvents(ranks, 'common_doushenCountUpdate')
  ranks.reduceDoushenCount()
  expect(ranks).toMatchObject({ doushenSelfRank: 9, doushenAwardState: 1, doushenCount: 4, doushenCD: after })
  expect(heard).toHaveLength(1)
})

test('event rankings are sorted by rank, but the war of gods first by its layers', () => {
  const god = (place: string, layer: string) =>
    `${id(1)} ${place} ${layer} 01 02 00000005 00000006 "甲" ${LOOKS}`
  server.send(codes.WUSHEN_RANK, `03 02 02 02 ${god('02', '02')} ${god('01', '02')} 01 ${god('14', '03')}`)
  expect(ranks.wushenRanks.map(({ layer, rank }) => [layer, rank])).toEqual([
    [3, 20],
    [2, 1],
    [2, 2],
  ])
  const club = (place: number) =>
    `0${place} 00000064 00000005 0014 "青云阁" ${place < 4 ? `"宁采" ${LOOKS} 02` : ''}`
  server.send(codes.JIAZU_WAR_SIGNRANK, `01 05 00000009 0002 03 ${club(4)} ${club(5)} ${club(1)}`)
  expect(ranks.jiazuWarRanks).toMatchObject([{ rank: 1, nick: '宁采', career: 2 }, { rank: 4 }, { rank: 5 }])
  const fighter = (place: number) => `${id(1)} 0${place} 00000064 01 00000005 "甲" ${place < 4 ? LOOKS : ''}`
  server.send(codes.LUANDOU2_RANK, `02 ${fighter(4)} ${fighter(3)} 04 00000005`)
  expect(ranks).toMatchObject({ luanDou2Ranks: [{ rank: 3 }, { rank: 4 }], luanDou2SelfRank: 4 })
  const king = `01 ${id(1)} 012d 0032 02 03 00000005 00000064 0007 "甲" ${LOOKS}`
  server.send(codes.WAR_OF_KINGS_RANK_INFO, `01 00000005 01 ${king}`)
  expect(ranks.warOfKingsRanks[0]).toMatchObject({ nick: '甲', lianZhan: 7, playerInfo: { combat: 100 } })
  server.send(codes.COPYRANK_BAZHU, `04 01 "甲" 00000021 00000064 02 ${LOOKS}`)
  expect(ranks.copyYaotaBazhuInfo).toMatchObject({ record: 33, playerInfo: { nick: '甲', career: 2 } })
})

test('rankings are cleared every hour, but open views can still draw the ranked players', () => {
  server.send(codes.COMMONRANK_INFO, `05 07 02 01 ${row(1, '甲')}`)
  server.send(codes.DOUSHEN_INFO, '00000009 01 00000008 05 00000000 01 00000002 0003')
  const { characterInfo } = ranks.getRankList(RankType.rider).get(1)!.playerInfo
  facade.dispatcher.tell(EventNames.global_hourUpdate, 1)
  expect(ranks.getRankList(RankType.rider).size).toBe(0)
  expect(ranks).toMatchObject({ doushenCount: 0, doushenAwardState: 0, doushenSelfRank: 0 })
  expect(characterInfo.getStyleList()).toMatchObject({ 4: 10 })
})
