import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, record, struct, u8, u16, u32, wireRecord } from '../../net/wire'

/** The state of one companion: a mount, a pet, wings and the like. */
export class AdvanceRecord extends wireRecord({
  /** Stars gained so far, over all stages. */
  starCount: u16,
  // How many potential pills and growth pills the companion has eaten
  qiangNeng: u16,
  wuxing: u16,
  fight: u32,
  skills: list(u8, struct({ id: i32, level: u8 })),
  properties: list(u8, struct({ id: i32, value: u32 })),
}) {}

export const companionList = list(u8, struct({ type: u8, item: record(AdvanceRecord) }))
export const companionEquipment = list(i8, struct({ templateId: i32, star: u8, quality: u8 }))
export const soulLevels = list(i8, struct({ type: i8, level: i16 }))

// At login each of these messages lists everything, later only what has changed.

export const companionsReply = message(ProtocolCodes.ADVANCE_UPDATE, { items: companionList })
export const petReply = message(ProtocolCodes.PET_INFO_UPDATE, { item: record(AdvanceRecord) })
export const companionEquipmentReply = message(ProtocolCodes.ADVANCE_EQUIP_UPDATE, {
  equips: companionEquipment,
})
export const soulLevelReply = message(ProtocolCodes.ADVANCE_SOUL_UPDATE, { souls: soulLevels })
