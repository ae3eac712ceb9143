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

/** The rankings of each event's last run. */
export default function addEventRankings(world: World) {
  const answer = (
    code: number,
    copyId: number,
    describe: (places: readonly RunResult[], own: Pick<RunResult, 'place' | 'score' | 'layer'>) => WireRecord,
  ) =>
    world.register(code, player => {
      const places = lastRun(world, copyId)
      const own = places.find(({ role }) => role === player.role) ?? { place: 0, score: 0 }
      player.send(code, out => describe(places, own).writeTo(out))
    })

  answer(ProtocolCodes.LUANDOU2_RANK, copies.LUANDOU2_COPYID, (places, own) =>
    filled(LuanDou2Ranking, {
      ranks: places.map(place => filled(RankLuanDou2ItemInfo, describePlayer(place))),
      selfRank: own.place,
      selfScore: own.score,
    }),
  )
  answer(ProtocolCodes.WAR_OF_KINGS_RANK_INFO, copies.WANGZHE_COPYID, (places, own) =>
    filled(WarOfKingsRanking, {
      ranks: places.map(place =>
        filled(RankWarOfKingsItemInfo, {
          ...describePlayer(place),
          serverId: place.role.self.serverId,
          level: place.role.self.level,
          career: place.role.self.career,
          lianZhan: place.streak ?? 0,
        }),
      ),
      selfRank: own.place,
      selfScore: own.score,
    }),
  )
  answer(ProtocolCodes.WUSHEN_RANK, copies.WUSHEN_COPYID, (places, own) =>
    filled(WushenRanking, {
      selfLayer: own.layer ?? 0,
      selfRank: own.place,
      layers: LAYERS.map(layer =>
        places
          .filter(place => place.layer === layer)
          .map(place =>
            filled(RankWuShenItemInfo, {
              ...describePlayer(place),
              layer,
              career: place.role.self.career,
            }),
          ),
      ),
    }),
  )
}

function describePlayer({ role, place, score }: RunResult) {
  const { combat, xianwei, nick, styles } = role.self
  return { userId: role.id, rank: place, combat, xianwei, score, nick, styles: withoutMount(styles) }
}
