import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, record, struct, u8, u16, u32, wireRecord } from '../../net/wire'

/** How far a mount, a pet, wings and the like have come. */
export class AdvanceRecord extends wireRecord({
  /** Over all stages. */
  starCount: u16,
  // Pills eaten
  qiangNeng: u16,
  wuxing: u16,
  fight: u32,
  skills: list(u8, struct({ id: i32, level: u8 })),
  properties: list(u8, struct({ id: i32, value: u32 })),
}) {}

export const advanceItems = list(u8, struct({ type: u8, item: record(AdvanceRecord) }))
export const advanceEquips = list(i8, struct({ templateId: i32, star: u8, quality: u8 }))
export const soulLevels = list(i8, struct({ type: i8, level: i16 }))

// Each names only what has changed; all of it at login.

export const advanceReply = message(ProtocolCodes.ADVANCE_UPDATE, { items: advanceItems })
export const petReply = message(ProtocolCodes.PET_INFO_UPDATE, { item: record(AdvanceRecord) })
export const advanceEquipReply = message(ProtocolCodes.ADVANCE_EQUIP_UPDATE, { equips: advanceEquips })
export const soulLevelReply = message(ProtocolCodes.ADVANCE_SOUL_UPDATE, { souls: soulLevels })
