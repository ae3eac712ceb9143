import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { type Message, message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, list, num64, record, struct, tuple, u8, u16, wireRecord } from '../../net/wire'
import { styleList } from '../player/PlayerRecords'
import { withPlayerInfo } from '../rank/rankFigures'
import { TrialDamage, TrialState } from './ClubBossInfo'
import { TreasureDamage } from './XunBaoInfo'

/** The type of a message's decoded content. */
export type MessageContent<M> = M extends Message<infer T> ? Readonly<T> : never

// ---- searches for a match; their state is not sent for the war of kings and the war of gods

/** The state of a search for a match. With `noEntryLeft` it is over, because the player can't enter any more today. */
export const MatchState = { searching: 0, over: 1, noEntryLeft: 2 } as const

const matchReply = (code: number) => message(code, { result: i8 })

export const impHuntMatchReply = matchReply(ProtocolCodes.ZHUOYAO_MATCH)
export const treasureHuntMatchReply = matchReply(ProtocolCodes.COPY_XUNBAO_MATCH)
export const demonHuntMatchReply = matchReply(ProtocolCodes.LIEMO_MATCH_BEGIN)
export const illusionMatchReply = matchReply(ProtocolCodes.TGHJ_MATCH)

// ---- melees

/** A row in the ranking of the melee of three camps. */
export class DaLuanDouRankInfo extends wireRecord({
  /** The player's camp, 1 to 3. */
  warState: i8,
  rank: i16,
  userId: num64,
  nick: nameStr,
  level: i16,
  /** The combat power. */
  fighting: i32,
  score: i16,
}) {}

export const campMeleeReply = message(ProtocolCodes.DALUANDOU_INFO, {
  selfRank: u16,
  selfScore: u16,
  camps: list(i16, struct({ camp: i8, players: i32, score: i32 })),
})
export const campMeleeRankReply = message(ProtocolCodes.DALUANDOU_RANK, {
  ranks: list(i16, record(DaLuanDouRankInfo)),
})

/** A player in the melee of all against all. */
export class LuanDou2RankInfo extends wireRecord({
  userId: num64,
  /** 0 if the player has left. */
  online: i8,
  /** Lives left. */
  sign: i8,
  rank: i8,
  score: i32,
  nick: nameStr,
}) {}

export const meleeReply = message(ProtocolCodes.LUANDOU2_INFO, {
  players: list(i8, record(LuanDou2RankInfo)),
  self: record(LuanDou2RankInfo),
})

// ---- the war of gods; layer 1 is the trial, 4 is heaven

class Presence extends wireRecord({ userId: num64, online: i8 }) {}
/** The part of `WuShenRankInfo` that is only sent for players who are still in the layer. */
class Standing extends wireRecord({ rank: i8, score: i32, nick: nameStr, fight: i32 }) {}

/** A player in a layer of the war of gods. If he has left, his row in the message ends after `online`. */
export class WuShenRankInfo extends Presence {
  rank = 0
  /** How many holy swords the player carries. */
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

/** One of the three best players in a layer of the war of gods, with the data for his figure. */
export class WuShenHurtRankInfo extends withPlayerInfo(
  wireRecord({ userId: num64, career: i8, nick: nameStr, combat: num64, styles: styleList }),
) {}

export const warGodsLayerReply = message(ProtocolCodes.WUSHEN_INFO, {
  currentMission: i8,
  players: list(i8, record(WuShenRankInfo)),
  self: record(WuShenRankInfo),
})
/** The player's score and claimed awards in the trial, and how many players are in each layer of the war of gods. */
export const warGodsTrialReply = message(ProtocolCodes.WUSHEN_BOSS_HURTAWARD_INFO, {
  selfHurt: num64,
  layers: list(i8, struct({ layer: i8, players: i8 })),
  awardIds: list(i8, i32),
})
/** How many players are in a layer of the war of gods, and the best three of them. */
export const warGodsRankReply = message(ProtocolCodes.WUSHEN_CURRENTLAYER_RANK_INFO, {
  players: i8,
  best: list(i8, record(WuShenHurtRankInfo)),
})
/** The sandbox does not send this message. */
export const warGodsEntriesReply = message(ProtocolCodes.WUSHEN_BEGIN_TIME, { nums: i16 })

export const warGodsAwardRequest = message(ProtocolCodes.WUSHEN_BOSS_AWARD_GET, { awardId: i32, layer: i8 })
export const warGodsRankRequest = message(ProtocolCodes.WUSHEN_CURRENTLAYER_RANK_INFO, { layer: i8 })
export const warGodsEnterRequest = message(ProtocolCodes.WUSHEN_ENTER_LAYER, { awardId: i32, layer: i8 })

// ---- the club war; `warState` is the number of a side

const encouragements = list(i8, struct({ place: i8, level: i8, addRate: i8 }))

export const clubWarSigningReply = message(ProtocolCodes.JIAZU_WAR_SIGNNUM, { signType: i16 })
export const clubWarReply = message(ProtocolCodes.JIAZU_WAR_INFO, {
  clubs: list(i16, struct({ id: num64, score: i32, warState: i32 })),
  players: list(i16, struct({ rank: i16, score: i32, nick: nameStr })),
  selfScore: i32,
  selfRank: i16,
})
export const encouragementsReply = message(ProtocolCodes.JIAZU_WAR_GUWU, {
  own: encouragements,
  clubs: list(i8, struct({ warState: i32, slots: encouragements })),
})
/** `rate` is 0 after a success. After a failure the success rate of the next attempt rises by `rate` percent. */
export const encourageReply = message(ProtocolCodes.JIAZU_WAR_GUWURESULT, { rate: u8 })
/** How many crystals can still be gathered at the point `collectId` of the map. */
export const clubWarCrystalReply = message(ProtocolCodes.JIAZU_WAR_COLLECT, { collectId: i32, left: i8 })
/** Where each side delivers its crystals. */
export const clubWarPointsReply = message(ProtocolCodes.JIAZU_WAR_POINT, {
  points: list(i8, struct({ warState: i32, x: i16, y: i16 })),
})
/** `kind` is 1 for the player alone, and 2 for his whole club. `place` is the number of the property, from 1. */
export const encourageRequest = message(ProtocolCodes.JIAZU_WAR_GUWU, { kind: i8, place: i8 })

// ---- duels

export const duelRequest = message(ProtocolCodes.DOUSHEN_FIGTH, { userId: num64, rank: i32 })

export const DuelOutcome = { won: 0, lost: 1, refused: 2 } as const

/** Whether the duel took place. All outcomes above `lost` are refusals. */
export const wasFought = (outcome: number) => outcome <= DuelOutcome.lost

interface Duel {
  outcome: number
  /** The place that the player has fought for; 0 if the duel was refused. */
  rank: number
  exp: number
  honour: number
  items: [id: number, count: number][]
}

const duelAwards = struct({ exp: i32, honour: i32, items: list(i8, tuple<[number, number]>(i32, i8)) })

/** The message contains no `rank` if the duel was refused. */
export const duelReply: Message<Duel> = {
  code: ProtocolCodes.DOUSHEN_FIGTH,
  read(bytes) {
    const outcome = bytes.readByte()
    const rank = wasFought(outcome) ? bytes.readInt() : 0
    return { outcome, rank, ...duelAwards.read(bytes) }
  },
  write(bytes, { outcome, rank, ...awards }) {
    bytes.writeByte(outcome)
    if (wasFought(outcome)) bytes.writeInt(rank)
    duelAwards.write(bytes, awards)
  },
}

// ---- blessings

/** The kind of the current blessing, or 0. */
export const blessingReply = message(ProtocolCodes.CIFU_STATE, { kind: i8 })
export const openEnvelopeRequest = message(ProtocolCodes.CIFU_GET, { kind: i8 })
export const openEnvelopeReply = message(ProtocolCodes.CIFU_GET, { result: i8 })

// ---- the events of the day

export const impHuntReply = message(ProtocolCodes.ZHUOYAO_INFO, {
  exp: i32,
  monsters: list(i8, struct({ id: i32, count: i16 })),
  awardIds: list(i8, i32),
})
/** When the next imps appear, in seconds of server time. */
export const impHuntTimeReply = message(ProtocolCodes.ZHUOYAO_TIME, { monsterTime: i32 })
export const impHuntAwardRequest = message(ProtocolCodes.ZHUOYAO_AWARD, { awardId: i32 })

export const treasureHuntReply = message(ProtocolCodes.COPY_XUNBAO_INFO, { damage: record(TreasureDamage) })
export const clubTrialReply = message(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, {
  state: record(TrialState),
})
export const clubTrialDamageReply = message(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, {
  damage: record(TrialDamage),
})

export const illusionReply = message(ProtocolCodes.TGHJ_INFO, { floor: i8, score: i32, nextScore: i32 })
export const RewardState = { inBox: 0, drawn: 1 } as const
/** A reward in a box of the palace of illusions. */
export class TGHJItemInfo extends wireRecord({
  /** The place in the box, from 1. */
  place: i8,
  id: i32,
  count: i32,
  /** One of `RewardState`. */
  state: i8,
}) {}
export const illusionBoxReply = message(ProtocolCodes.TGHJ_BOX, {
  type: i8,
  items: list(i8, record(TGHJItemInfo)),
})
/** Place 0 means that the draw was refused. */
export const illusionDrawReply = message(ProtocolCodes.TGHJ_TRANS, { type: i8, place: i8 })
export const illusionBoxRequest = message(ProtocolCodes.TGHJ_BOX, { type: i8 })
export const illusionDrawRequest = message(ProtocolCodes.TGHJ_TRANS, { type: i8 })
export const illusionRefillRequest = message(ProtocolCodes.TGHJ_REFLESH, { type: i8 })

export const merchantsReply = message(ProtocolCodes.TGPS_INFO_LIST, {
  players: list(i8, struct({ userId: num64, goods: i16 })),
})

export const demonHuntOffersReply = message(ProtocolCodes.LIEMO_INFO, {
  refreshes: i8,
  offerIds: list(i8, i8),
})
export const demonHuntExperienceReply = message(ProtocolCodes.LIEMO_EXP_UPDATE, { exp: i32 })
export const demonHuntExchangeRequest = message(ProtocolCodes.LIEMO_DUIHUAN_AWARD, { offerId: i8 })

export const peoplesBossRankReply = message(ProtocolCodes.QMZF_RANK_INFO, {
  fighters: list(i8, struct({ userId: num64, nick: nameStr, damage: num64 })),
})
/** The player's own damage to the people's boss. The order of the fields differs from `peoplesBossRankReply`. */
export const peoplesBossOwnReply = message(ProtocolCodes.QMZF_PERSON_INFO, {
  userId: num64,
  damage: num64,
  nick: nameStr,
})
