import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, list, num64, optional, record, struct, u8 } from '../../net/wire'
import { DetailPlayerRecord, godWeapons, ItemRecord, stoneCategories } from './PlayerRecords'

// The server answers a look at another player with three messages: `lookReply`, then the one that
// `LookInfo.advanceFashionInitData` reads, then `lookCompareReply`.

export const lookRequest = message(ProtocolCodes.LOOK_PLAYER, { userId: num64, serverId: i16 })

export const lookReply = message(ProtocolCodes.LOOK_PLAYER, {
  userId: num64,
  player: record(DetailPlayerRecord),
  /** The worn pieces. */
  equipment: list(u8, record(ItemRecord)),
  skills: list(u8, struct({ id: i32, level: i16 })),
  stones: optional(stoneCategories),
  godWeapons: optional(godWeapons),
  marryName: nameStr,
  /** The sworn brothers of the player. */
  brothers: list(i8, struct({ place: i8, nick: nameStr })),
})

/** Values for the comparison window that the client cannot calculate from the other two messages. */
export const lookCompareReply = message(ProtocolCodes.LOOK_PLAYER_COMPARE, {
  baoShiFight: i32,
  wuHunLevel: optional(i16),
  rongLuLevel: optional(i16),
  huanZhuangFight: i32,
  tujianFight: i32,
  liLianLevel: optional(i16),
  xinFa: optional(struct({ level: i16, fight: i32 })),
  tuJianYaoJingFight: i32,
  titleFight: i32,
})
