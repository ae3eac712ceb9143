import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { LuanDou2Ranking, WarOfKingsRanking, WushenRanking } from '../../../src/features/rank/rankings'
import {
  RankLuanDou2ItemInfo,
  RankWarOfKingsItemInfo,
  RankWuShenItemInfo,
} from '../../../src/features/rank/rankRecords'
import { filled, type WireRecord } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { lastRun, type RunResult } from '../eventRuns'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'

/** Layers of the war of gods, from heaven down to men. */
const LAYERS = [4, 3, 2]

/** The client lists this many places. Lengths of lists and ranks are sent as signed bytes. */
const LISTED_PLACES = 100

/** The player's own result in the last run. The rank is 0 if he has not taken part. */
type OwnResult = Pick<RunResult, 'rank' | 'score' | 'layer'>

/** The rankings of each event's last run. */
export default function addEventRankings(world: World) {
  const answerWithRanking = (
    code: number,
    copyId: number,
    describe: (results: readonly RunResult[], own: OwnResult) => WireRecord,
  ) =>
    world.register(code, player => {
      const results = lastRun(world, copyId)
      const listed = results.filter(({ rank }) => rank <= LISTED_PLACES)
      const own = results.find(({ role }) => role === player.role) ?? { rank: 0, score: 0 }
      const rank = Math.min(own.rank, LISTED_PLACES + 1)
      player.send(code, out => describe(listed, { ...own, rank }).writeTo(out))
    })
  answerWithRanking(ProtocolCodes.LUANDOU2_RANK, copies.LUANDOU2_COPYID, describeMelee)
  answerWithRanking(ProtocolCodes.WAR_OF_KINGS_RANK_INFO, copies.WANGZHE_COPYID, describeWarOfKings)
  answerWithRanking(ProtocolCodes.WUSHEN_RANK, copies.WUSHEN_COPYID, describeWarOfGods)
}

function describeMelee(results: readonly RunResult[], own: OwnResult) {
  return filled(LuanDou2Ranking, {
    ranks: results.map(result => filled(RankLuanDou2ItemInfo, describePlayer(result))),
    selfRank: own.rank,
    selfScore: own.score,
  })
}

function describeWarOfKings(results: readonly RunResult[], own: OwnResult) {
  const ranks = results.map(result => {
    const { serverId, level, career } = result.role.self
    const lianZhan = result.streak ?? 0
    return filled(RankWarOfKingsItemInfo, { ...describePlayer(result), serverId, level, career, lianZhan })
  })
  return filled(WarOfKingsRanking, { ranks, selfRank: own.rank, selfScore: own.score })
}

function describeWarOfGods(results: readonly RunResult[], own: OwnResult) {
  const describeLayer = (layer: number) =>
    results
      .filter(result => result.layer === layer)
      .map(result => {
        const { career } = result.role.self
        return filled(RankWuShenItemInfo, { ...describePlayer(result), layer, career })
      })
  return filled(WushenRanking, {
    selfLayer: own.layer ?? 0,
    selfRank: own.rank,
    layers: LAYERS.map(describeLayer),
  })
}

function describePlayer({ role, rank, score }: RunResult) {
  const { combat, xianwei, nick, styles } = role.self
  return { userId: role.id, rank, combat, xianwei, score, nick, styles: withoutMount(styles) }
}
