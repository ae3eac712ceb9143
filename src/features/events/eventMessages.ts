import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { type Message, message } from '../../net/message'
import { nameText } from '../../net/nameText'
import { i8, i16, i32, list, num64, record, struct, tuple, u8, u16, wireRecord } from '../../net/wire'
import { styleList } from '../player/PlayerRecords'
import { figured } from '../rank/rankFigures'
import { TrialDamage, TrialState } from './ClubBossInfo'
import { TreasureDamage } from './XunBaoInfo'

/** What a message tells, for those who are handed it. */
export type Told<M> = M extends Message<infer T> ? Readonly<T> : never

// ---- matches: all but the kings and the gods of war hear how they stand

/** What the server says of a match. Below `over` the player goes on waiting. */
export const MatchAnswer = { waiting: 0, over: 1, spent: 2 } as const

const matchReply = (code: number) => message(code, { result: i8 })

export const zhuoYaoMatchReply = matchReply(ProtocolCodes.ZHUOYAO_MATCH)
export const xunBaoMatchReply = matchReply(ProtocolCodes.COPY_XUNBAO_MATCH)
export const lieMoMatchReply = matchReply(ProtocolCodes.LIEMO_MATCH_BEGIN)
export const tghjMatchReply = matchReply(ProtocolCodes.TGHJ_MATCH)

// ---- melees

/** A place in the melee of three camps. */
export class DaLuanDouRankInfo extends wireRecord({
  /** The camp. */
  warState: i8,
  rank: i16,
  userId: num64,
  nick: nameText,
  level: i16,
  fighting: i32,
  score: i16,
}) {}

export const daLuanDouReply = message(ProtocolCodes.DALUANDOU_INFO, {
  selfRank: u16,
  selfScore: u16,
  camps: list(i16, struct({ camp: i8, players: i32, score: i32 })),
})
export const daLuanDouRankReply = message(ProtocolCodes.DALUANDOU_RANK, {
  ranks: list(i16, record(DaLuanDouRankInfo)),
})

/** Somebody in the melee in which everybody has some lives. */
export class LuanDou2RankInfo extends wireRecord({
  userId: num64,
  /** 0 for who has left. */
  online: i8,
  /** Lives left. */
  sign: i8,
  rank: i8,
  score: i32,
  nick: nameText,
}) {}

export const luanDou2Reply = message(ProtocolCodes.LUANDOU2_INFO, {
  players: list(i8, record(LuanDou2RankInfo)),
  self: record(LuanDou2RankInfo),
})

// ---- the war of gods

class Presence extends wireRecord({ userId: num64, online: i8 }) {}
class Standing extends wireRecord({ rank: i8, score: i32, nick: nameText, fight: i32 }) {}

/** Somebody in a layer of the gods. Of who has left it nothing more is told. */
export class WuShenRankInfo extends Presence {
  rank = 0
  /** The holy swords that he carries. */
  score = 0
  nick = ''
  fight = 0

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (this.online === 1) Object.assign(this, new Standing().readFrom(bytes))
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (this.online !== 1) return
    const { rank, score, nick, fight } = this
    Object.assign(new Standing(), { rank, score, nick, fight }).writeTo(bytes)
  }
}

/** One of the first three of a layer, whose figure is shown. */
export class WuShenHurtRankInfo extends figured(
  wireRecord({ userId: num64, career: i8, nick: nameText, combat: num64, styles: styleList }),
) {}

export const wuShenReply = message(ProtocolCodes.WUSHEN_INFO, {
  currentMission: i8,
  players: list(i8, record(WuShenRankInfo)),
  self: record(WuShenRankInfo),
})
export const wuShenHurtReply = message(ProtocolCodes.WUSHEN_BOSS_HURTAWARD_INFO, {
  selfHurt: num64,
  layers: list(i8, struct({ layer: i8, players: i8 })),
  awardIds: list(i8, i32),
})
export const wuShenRoomReply = message(ProtocolCodes.WUSHEN_CURRENTLAYER_RANK_INFO, {
  players: i8,
  best: list(i8, record(WuShenHurtRankInfo)),
})
export const wuShenCountReply = message(ProtocolCodes.WUSHEN_BEGIN_TIME, { nums: i16 })

/** Layers count from 1, the trial, to 4, heaven. */
export const wuShenAwardRequest = message(ProtocolCodes.WUSHEN_BOSS_AWARD_GET, { awardId: i32, layer: i8 })
export const wuShenRoomRequest = message(ProtocolCodes.WUSHEN_CURRENTLAYER_RANK_INFO, { layer: i8 })
export const wuShenEnterRequest = message(ProtocolCodes.WUSHEN_ENTER_LAYER, { awardId: i32, layer: i8 })

// ---- the war of clubs

const inspirations = list(i8, struct({ place: i8, level: i8, addRate: i8 }))

export const jiazuSignReply = message(ProtocolCodes.JIAZU_WAR_SIGNNUM, { signType: i16 })
export const jiazuWarReply = message(ProtocolCodes.JIAZU_WAR_INFO, {
  clubs: list(i16, struct({ id: num64, score: i32, warState: i32 })),
  players: list(i16, struct({ rank: i16, score: i32, nick: nameText })),
  selfScore: i32,
  selfRank: i16,
})
export const jiazuGuwuReply = message(ProtocolCodes.JIAZU_WAR_GUWU, {
  own: inspirations,
  clubs: list(i8, struct({ warState: i32, slots: inspirations })),
})
/** 0 when it worked, else by how many percent the chance has risen. */
export const jiazuGuwuResultReply = message(ProtocolCodes.JIAZU_WAR_GUWURESULT, { rate: u8 })
export const jiazuCollectReply = message(ProtocolCodes.JIAZU_WAR_COLLECT, { collectId: i32, left: i8 })
export const jiazuPointReply = message(ProtocolCodes.JIAZU_WAR_POINT, {
  points: list(i8, struct({ warState: i32, x: i16, y: i16 })),
})
/** Kind 1 is for oneself, 2 for the whole club; places are those of `JiazuWarInfo.guwuPropertyName` from 1 on. */
export const jiazuGuwuRequest = message(ProtocolCodes.JIAZU_WAR_GUWU, { kind: i8, place: i8 })

// ---- duels

export const duelRequest = message(ProtocolCodes.DOUSHEN_FIGTH, { userId: num64, rank: i32 })

export const DuelOutcome = { won: 0, lost: 1, refused: 2 } as const

interface Duel {
  outcome: number
  /** The place that was fought for; 0 when nobody fought. */
  rank: number
  exp: number
  honour: number
  items: [id: number, count: number][]
}

const duelAwards = struct({ exp: i32, honour: i32, items: list(i8, tuple<[number, number]>(i32, i8)) })

/** A place is named only where there was a fight. */
export const duelReply: Message<Duel> = {
  code: ProtocolCodes.DOUSHEN_FIGTH,
  read(bytes) {
    const outcome = bytes.readByte()
    const rank = outcome <= DuelOutcome.lost ? bytes.readInt() : 0
    return { outcome, rank, ...duelAwards.read(bytes) }
  },
  write(bytes, { outcome, rank, ...awards }) {
    bytes.writeByte(outcome)
    if (outcome <= DuelOutcome.lost) bytes.writeInt(rank)
    duelAwards.write(bytes, awards)
  },
}

// ---- blessings

/** The kind of the envelopes that rise, or 0. */
export const cifuStateReply = message(ProtocolCodes.CIFU_STATE, { kind: i8 })
export const cifuRequest = message(ProtocolCodes.CIFU_GET, { kind: i8 })
export const cifuReply = message(ProtocolCodes.CIFU_GET, { result: i8 })

// ---- the events of the day

export const zhuoYaoReply = message(ProtocolCodes.ZHUOYAO_INFO, {
  exp: i32,
  monsters: list(i8, struct({ id: i32, count: i16 })),
  awardIds: list(i8, i32),
})
/** In seconds of the server's clock. */
export const zhuoYaoTimeReply = message(ProtocolCodes.ZHUOYAO_TIME, { monsterTime: i32 })
export const zhuoYaoAwardRequest = message(ProtocolCodes.ZHUOYAO_AWARD, { awardId: i32 })

export const xunBaoReply = message(ProtocolCodes.COPY_XUNBAO_INFO, { damage: record(TreasureDamage) })
export const trialStateReply = message(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, {
  state: record(TrialState),
})
export const trialDamageReply = message(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, {
  damage: record(TrialDamage),
})

export const tghjReply = message(ProtocolCodes.TGHJ_INFO, { floor: i8, score: i32, nextScore: i32 })
/** One of the rewards of a box. */
export class TGHJItemInfo extends wireRecord({
  place: i8,
  id: i32,
  count: i32,
  /** 1 when it was drawn. */
  state: i8,
}) {}
export const tghjBoxReply = message(ProtocolCodes.TGHJ_BOX, {
  type: i8,
  items: list(i8, record(TGHJItemInfo)),
})
/** 0 is no place: the draw was refused. */
export const tghjDrawReply = message(ProtocolCodes.TGHJ_TRANS, { type: i8, place: i8 })
export const tghjBoxRequest = message(ProtocolCodes.TGHJ_BOX, { type: i8 })
export const tghjDrawRequest = message(ProtocolCodes.TGHJ_TRANS, { type: i8 })
export const tghjRefreshRequest = message(ProtocolCodes.TGHJ_REFLESH, { type: i8 })

export const tgpsReply = message(ProtocolCodes.TGPS_INFO_LIST, {
  players: list(i8, struct({ userId: num64, goods: i16 })),
})

export const lieMoReply = message(ProtocolCodes.LIEMO_INFO, { refreshes: i8, offerIds: list(i8, i8) })
export const lieMoExpReply = message(ProtocolCodes.LIEMO_EXP_UPDATE, { exp: i32 })
export const lieMoExchangeRequest = message(ProtocolCodes.LIEMO_DUIHUAN_AWARD, { offerId: i8 })

export const qmzfRankReply = message(ProtocolCodes.QMZF_RANK_INFO, {
  fighters: list(i8, struct({ userId: num64, nick: nameText, damage: num64 })),
})
/** In another order than in the ranking. */
export const qmzfOwnReply = message(ProtocolCodes.QMZF_PERSON_INFO, {
  userId: num64,
  damage: num64,
  nick: nameText,
})
