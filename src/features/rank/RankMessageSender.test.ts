import { expect, test } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { RankInfo } from './RankInfo'

test('each ranking is requested with its own message', () => {
  const server = FakeServer.connect()
  const { rankMessageSender: ranks } = facade
  ranks.sendGetRankInfo(2, 1, 20)
  ranks.sendCopyRankInfo(1, 1)
  ranks.sendGetJiazuWarRank()
  ranks.sendGetDouShenWarRank()
  ranks.sendGetDouShenWarInfo()
  ranks.sendGetWuShenRank()
  ranks.sendGetLuanDou2Rank()
  ranks.sendGetWarOfKingsRank()
  expect(server.takeRequests()).toEqual([
    request(codes.COMMONRANK_INFO, '02 01 14'),
    request(codes.COPYRANK_BAZHU, '01 01'),
    request(codes.JIAZU_WAR_SIGNRANK, '01 05'),
    request(codes.DOUSHEN_RANK),
    request(codes.DOUSHEN_INFO),
    request(codes.WUSHEN_RANK),
    request(codes.LUANDOU2_RANK),
    request(codes.WAR_OF_KINGS_RANK_INFO),
  ])
})

test('each reply is passed to its own ranking', () => {
  const server = FakeServer.connect()
  const read: unknown[] = []
  const note: ProxyHandler<RankInfo> = { get: (_info, name) => () => read.push(name) }
  gameData.rankInfo = new Proxy({} as RankInfo, note)
  const answers: [number, keyof RankInfo][] = [
    [codes.WUSHEN_RANK, 'initWushenRank'],
    [codes.LUANDOU2_RANK, 'initLuanDou2Rank'],
    [codes.JIAZU_WAR_SIGNRANK, 'initJiazuWarInfo'],
    [codes.COMMONRANK_INFO, 'initRankInfo'],
    [codes.COPYRANK_BAZHU, 'initCopyYaotaRankInfo'],
    [codes.DOUSHEN_RANK, 'initDoushenRank'],
    [codes.DOUSHEN_INFO, 'initDoushenInfo'],
    [codes.WAR_OF_KINGS_RANK_INFO, 'initWarOfKingsRank'],
  ]
  for (const [code] of answers) server.send(code)
  expect(read).toEqual(answers.map(([, name]) => name))
})
